import { buyInAt, ClubId } from '../../service/model';
import { brains } from '../../service/tables/dealers';
import type { Room } from '../../service/tables/room/contract';
import { someTemper } from '../../service/tables/room/temper';
import type { $app as app } from '../../src/app/app';
import { GameType } from '../../src/app/GameType';
import type { SocketTable } from '../../src/ingame/table/SocketTable';
import type { PollPlayer } from '../../src/wire/betting';
import { readTable } from './screen';
import { agrees, type Comparison, type Night, type Sitting, unlessReloading, until } from './sitting';

declare const $app: typeof app;

type Hear = (event: string, args: unknown[]) => void;

/**
 * The time within which the client has to offer a move. It is longer than the silence of a dead line, after which the
 * client has to connect anew before it hears that it may bet.
 */
const PATIENCE_MS = 45_000;

/** The time after which a move that has not arrived counts as lost, and the game goes on without it. */
const LOST_AFTER_MS = 1500;

/**
 * The longest that a phase of a game may take, by the table's clock. The time to decide runs by that clock too, not by
 * the one on the wall as for people (`afterReal`): here the brain of a bot decides.
 */
const LONGEST_PHASE_MS = 30_000;
/**
 * The time for which a seat is kept for a player whose line is lost. It stays as it is, however fast the service plays.
 */
const SEAT_KEPT_SECONDS = 90;

/**
 * Calls `hear` with each event that the room tells the player: once and in full, whatever his client gets. Returns the
 * function that ends it.
 */
export function overhear({ account }: Night, room: Room, hear: Hear): () => void {
  const voice = room.voice<Record<string, unknown[]>>();
  const { to, all, others } = voice;
  voice.to = (person, event, ...args) => {
    to(person, event, ...args);
    if (person.account === account) hear(event, args);
  };
  voice.all = (event, ...args) => {
    all(event, ...args);
    hear(event, args);
  };
  voice.others = (person, event, ...args) => {
    others(person, event, ...args);
    if (person.account !== account) hear(event, args);
  };
  return () => Object.assign(voice, { to, all, others });
}

/** The player at a table with seats: a bot's brain chooses his moves, and his client sends them. */
export function sitAt(night: Night, room: Room): Sitting {
  const { service, page, account, random } = night;
  const { table, clock, hear } = room;
  const person = () => room.people.get(String(account.uid));
  const isGgniu = table.gameId === GameType.ggniu;
  const { after, afterReal } = clock;
  clock.after = (ms, act) => after(Math.min(ms, LONGEST_PHASE_MS), act);
  clock.afterReal = (seconds, act) =>
    seconds < SEAT_KEPT_SECONDS ? clock.after(seconds * 1000, act) : afterReal(seconds, act);
  const temper = someTemper(random);
  /** Ends the wait for the move that was sent last. */
  let arrived = () => {};
  let roundId: number | undefined;
  let state: string | undefined;
  /** The player's bet at ggniu, while bets are taken. */
  let ownBet: number | undefined;
  let isOver = false;
  /** What the player was wrongly offered when he could have bet. */
  let wrongOffer: string | undefined;
  /** The brain that chooses the player's moves, and the person at the table for whom it was made. */
  let thinker: { self: object; think: Hear | undefined } | undefined;

  /** Sends a move by the client's socket. The game stands still until the move has arrived, or counts as lost. */
  async function send(event: string, args: unknown[]): Promise<void> {
    if (!person()?.line) return;
    const letGo = clock.hold();
    const heard = new Promise<void>((done) => {
      arrived();
      arrived = done;
    });
    const isSent = await page
      .evaluate(
        ([id, event, args]) => {
          const open = $app.gameTable?.find(({ tableId }) => Number(tableId) === id) as SocketTable | undefined;
          return open?.connection.send(event, ...args);
        },
        [table.id, event, args] as const,
      )
      .catch(unlessReloading);
    if (isSent) await Promise.race([heard, new Promise((done) => setTimeout(done, LOST_AFTER_MS))]);
    letGo();
  }

  /** Holds ggniu's betting until the client offers the player his bet. */
  async function expectOffer(): Promise<void> {
    const letGo = clock.hold();
    let offer: string | undefined;
    const mayBet = async () => {
      if (isOver || !person()?.line) return true;
      offer = (await readTable(page, table.id))?.offer;
      return offer === 'bet';
    };
    if (!(await until(mayBet, PATIENCE_MS))) wrongOffer = `${offer}`;
    letGo();
  }

  room.hear = (sender, event, args) => {
    // Ggniu's banker is asked whether he accepts the bets. Bots always do, so nearly every third yes is made a no.
    const acceptsBet = (args[0] as { command?: string } | undefined)?.command === 'acceptBet';
    hear(sender, event, acceptsBet && random() < 0.3 ? [{ command: 'rejectBet' }] : args);
    if (sender.account !== account) return;
    sitting.steps++;
    arrived();
  };

  const stop = overhear(night, room, (event, args) => {
    const self = person();
    if (event === 'gameInfo') roundId = (args[0] as { roundId?: number }).roundId;
    if (event === 'stateChange') {
      const { newState } = args[0] as { newState: string };
      if (newState !== state) ownBet = undefined;
      state = newState;
    }
    if (isGgniu && /^(place|cancel)BetConfirmed$/.test(event)) {
      const { uid, amount } = args[0] as { uid: number; amount: number };
      if (uid === account.uid) ownBet = event.startsWith('place') ? amount : undefined;
    }
    if (!self?.line) return;
    if (event === 'placeBetStart' && ownBet === undefined) {
      const { betLimit } = args[0] as { betLimit: { uid: number }[] };
      if (betLimit.some(({ uid }) => uid === account.uid)) void expectOffer();
    }
    if (event === (isGgniu ? 'settle' : 'result') && self.seat) sitting.rounds++;
    if (thinker?.self !== self) {
      const roomThroughClient: Room = { ...room, hear: (_, move, values) => void send(move, values) };
      thinker = { self, think: brains[table.gameId]?.(roomThroughClient, self, temper) };
    }
    thinker.think?.(event, args);
  });

  /** Takes a free seat, and buys as many chips as the table allows. */
  function buyIn(): Promise<void> | undefined {
    const free = room.seats.findIndex((seat) => !seat);
    if (free < 0) return undefined;
    // Where nobody chooses a seat, players ask for the first one and get any.
    const seatId = room.dealer.seatsAnywhere ? 0 : free;
    const { min, max } = buyInAt(table, seatId);
    const seat = { uid: account.uid, tableId: table.id, seatId };
    const token = service.world.grant({ kind: 'buyIn', ...seat, clubId: table.clubId, isTopUp: false, min, max });
    return send('gameControl', [{ command: 'takeSeat', ...seat, buyAmount: max, token }]);
  }

  const sitting: Sitting = {
    name: `game ${table.gameId} at table ${table.id}`,
    clock,
    rounds: 0,
    steps: 0,
    isJoined: () => Boolean(person()?.line),

    async tend() {
      const seat = person()?.seat;
      if (seat?.isSitOut) await send('gameControl', [{ command: 'sitIn' }]);
      else if (!seat && !room.isTournament) await buyIn();
    },

    async compare() {
      const { wallets = {}, texts = [], bets = [], pot } = (await readTable(page, table.id)) ?? {};
      const seats = room.seats.flatMap((seat) => (seat ? [seat] : []));
      const due = new Map(
        seats.map(({ seatId, person, wallet }) => [
          String(isGgniu ? person.account.uid : seatId),
          room.toAmount(wallet),
        ]),
      );
      // At ggniu the chips move when the show-down begins, but players are told their new wallets only when it is over.
      const isUntold = isGgniu && state === 'SHOWDOWN';
      const ids = new Set(isUntold ? [] : [...due.keys(), ...Object.keys(wallets)]);
      // The number of a round begins with that of its table.
      const round = texts.join(' ').match(new RegExp(`${table.id}\\d{5}`))?.[0];
      return [
        { what: 'round', drawn: round, due: roundId, isProgress: true },
        ...[...ids].map((id): Comparison => ({ what: `chips of ${id}`, drawn: wallets[id], due: due.get(id) })),
        ...(isGgniu && state === 'PLACEBET' ? [{ what: 'his bet', drawn: bets[0], due: ownBet }] : []),
        ...(wrongOffer ? [{ what: 'the way to a bet', drawn: wrongOffer, due: undefined, isProgress: true }] : []),
        ...(isGgniu ? [] : compareStakes(room, bets, pot)),
      ];
    },

    async end() {
      isOver = true;
      stop();
      room.hear = hear;
      Object.assign(clock, { after, afterReal });
    },
  };
  return sitting;
}

/**
 * Compares the bets and the pot of a running round. Its dealer tells them to anybody who comes in: here to a made-up
 * player.
 */
function compareStakes(room: Room, bets: string[], pot: string | undefined): Comparison[] {
  const player = room.seats.find((seat) => seat && room.dealer.isPlaying(seat))?.person;
  if (!player) return [];
  const events = new Map<string, unknown>();
  const line = { send: (event: string, [said]: unknown[]) => void events.set(event, said), close() {} };
  const account = { ...player.account, uid: -1, isBot: true };
  room.dealer.greet({ account, clubId: ClubId.globalLobby, score: player.score, line });

  const turn = events.get('pollPlayer') as PollPlayer | undefined;
  // After the result, and between two turns of a game with a dealer's button, chips are on their way to the pot or to
  // the winners, and can't be compared.
  if (!turn && (events.has('result') || events.has('buttonSelected'))) return [];
  const { totalPot } = (events.get('betInfo') ?? {}) as { totalPot?: number };
  if (totalPot) return [{ what: 'pot', drawn: pot, due: totalPot }];
  const seats = (events.get('playerInfo') ?? events.get('seatSummary') ?? []) as ({ amount?: number } | undefined)[];
  const unmatchedBets = [...bets];
  const stakes = seats.flatMap((seat): Comparison[] => {
    if (!seat?.amount) return [];
    const bet = { what: `a bet among ${bets}`, due: seat.amount };
    const index = unmatchedBets.findIndex((drawn) => agrees({ ...bet, drawn }));
    return [{ ...bet, drawn: index < 0 ? undefined : unmatchedBets.splice(index, 1)[0] }];
  });
  if (!turn) return stakes;
  const surplus = unmatchedBets.map((drawn) => ({ what: 'a further bet', drawn, due: undefined }));
  return [...stakes, ...surplus, { what: 'pot', drawn: pot, due: turn.totalPool }];
}
