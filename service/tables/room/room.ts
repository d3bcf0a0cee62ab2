import { isGame } from '../../../src/app/GameType';
import type { Player } from '../../../src/wire/basics';
import type { BettingEvents } from '../../../src/wire/betting';
import type { PeerTableEvents } from '../../../src/wire/peerTable';
import type { PlayerScore, Spectators } from '../../../src/wire/tableSocket';
import { fieldsOf, textOf } from '../../fields';
import { createRandom } from '../../luck';
import type { Table } from '../../model';
import { isRepeated } from '../../repeats';
import { tersely } from '../../terse';
import type { World } from '../../world';
import { bookkeeper } from './bookkeeper';
import { cashier } from './cashier';
import { chatter, showFaces } from './chatter';
import { createClock } from './clock';
import type { Announcement, Dealer, Person, Room, Seat, Voice } from './contract';
import { statistician } from './statistics';

export type * from './contract';

/** The seconds for which a cash table keeps the seat of a player who is off line. */
const seatKeptSeconds = 90;
/** The number of missed turns in a row that costs a player his seat at a cash table. */
const mostMissedTurns = 3;

export interface RoomOptions {
  world: World;
  table: Table;
  deal: (room: Room) => Dealer;
  isTournament?: boolean;
  announce?: (win: Announcement) => void;
}

export function createRoom({ world, table, deal, isTournament = false, announce = () => {} }: RoomOptions): Room {
  const chip = table.rules.decimal > 0 ? 0.01 : 1;
  const clock = createClock(world.speed);
  const people = new Map<string, Person>();
  const seats: Room['seats'] = Array.from({ length: table.item.maxPersons });

  /** Where the service is told to be terse or to repeat itself, it is so to people, not to bots. */
  function tell({ line, account }: Person, event: string, args: unknown[]): void {
    const said = world.isTerse && !account.isBot ? tersely(room.dealer.terse, event, args) : args;
    line?.send(event, said);
    if (!account.isBot && isRepeated(world, event)) line?.send(event, said);
  }

  const voice: Voice<Record<string, unknown[]>> = {
    to: (person, event, ...args) => tell(person, event, args),
    all(event, ...args) {
      for (const person of people.values()) tell(person, event, args);
    },
    others(speaker, event, ...args) {
      for (const person of people.values()) if (person !== speaker) tell(person, event, args);
    },
  };
  const say = voice as Voice<PeerTableEvents & Pick<BettingEvents, 'sitOut' | 'sitIn' | 'sitInRes'>>;

  // Among the cash tables, only those of hold'em and its kin offer a way to sit in again.
  const maySitOut = isTournament || isGame(table.gameId, 'Holdem1', 'Holdem3', 'Holdem6', 'Holdem10');

  const room: Room = {
    world,
    table,
    clock,
    random: createRandom(Math.floor(world.random() * 2 ** 32)),
    isTournament,
    people,
    gone: new Map(),
    leftWith: new Map(),
    seats,
    stacked: [],
    stackedTiles: [],
    house: 0,
    roundId: table.id * 100_000,
    toChips: (amount) => Math.round(amount / chip),
    toAmount: (chips) => (chip === 1 ? chips : chips / 100),
    nextRound: () => ++room.roundId,
    announce,
    voice: <Events>() => voice as unknown as Voice<Events>,
    isWatched: () => [...people.values()].some(({ account }) => !account.isBot) && room.tourney?.mayDeal() !== false,

    join(account, clubId, line, isBack = false) {
      const uid = String(account.uid);
      const presentPerson = people.get(uid);
      const score = room.gone.get(uid)?.score ?? { buyIn: 0, withdraw: 0, insuranceWin: 0 };
      const person: Person = presentPerson ?? { account, clubId, score };
      const oldLine = person.line;
      const isAsleep = !room.isWatched();
      people.set(uid, person);
      room.gone.delete(uid);
      if (isAsleep && !account.isBot && !room.tourney) room.dealer.wake();
      person.line = line;
      person.keepSeat?.();
      // The old connection has no say any more. It stays open: a client that is thrown out would come right back.
      oldLine?.send('tableDuplicated', []);
      // A player who left during a hand, and is back before its end, keeps his seat.
      if (person.seat?.leaveReason === 'left') person.seat.leaveReason = undefined;
      const [joined, joinedAgain] = room.dealer.joinCodes ?? ['00-04-000', '00-04-001'];
      room.dealer.introduce?.(person);
      say.to(person, 'joinResult', { code: isBack ? joinedAgain : joined });
      room.dealer.greet(person);
      showFaces(room, person);
      say.to(person, 'spectatorInfo', spectators(room));
      room.tourney?.greet(person);
      if (!presentPerson) say.others(person, 'spectatorUpdate', { add: { spectators: [playerOf(person)] } });
      return person;
    },

    lose(person, line) {
      if (person.line !== line) return;
      person.line = undefined;
      if (!person.seat) forget(person);
      else if (!isTournament) person.keepSeat = clock.afterReal(seatKeptSeconds, () => room.leave(person));
    },

    leave(person) {
      say.to(person, 'leaveResult', { status: 'success' });
      const { seat } = person;
      if (!seat) forget(person);
      else if (!isTournament) leaveSeat(seat, 'left');
      else {
        // A tournament keeps the seat of a player who leaves: he counts as off line, and the dealer acts for him.
        person.line = undefined;
        sitOut(person, true);
      }
    },

    sit(person, seatId, wallet) {
      const seat: Seat = { seatId, person, wallet, topUp: 0, withdrawal: 0, isSitOut: false, missedTurns: 0 };
      seats[seatId] = seat;
      person.seat = seat;
      person.score.buyIn += wallet;
      room.dealer.seatTaken(seat);
      say.all('spectatorUpdate', { delete: [person.account.uid], add: { players: [scoreOf(room, person)] } });
      return seat;
    },

    standUp(person) {
      const { seat } = person;
      if (!seat) return;
      if (room.dealer.isPlaying(seat)) say.all('stoodUp', { uid: person.account.uid, seatId: seat.seatId });
      leaveSeat(seat, 'stoodUp');
    },

    unseat: (seat) => freeSeat(seat, 'left'),

    settle() {
      countRound();
      if (room.tourney) {
        for (const seat of seats) if (seat?.missedTurns) sitOut(seat.person, true);
        return room.tourney.settle();
      }
      books.roundEnded();
      for (const seat of seats) {
        if (!seat) continue;
        cash.settle(seat);
        if (seat.missedTurns >= mostMissedTurns && !seat.leaveReason) {
          say.to(seat.person, 'idle', { msg: 'You have been idle for too long.' });
          seat.leaveReason = 'stoodUp';
        }
        if (seat.leaveReason) letGo(seat, seat.leaveReason);
      }
      cash.askForChips();
      const players = [...people.values()].filter(({ seat }) => seat).map((person) => scoreOf(room, person));
      say.all('spectatorUpdate', { add: { players } });
    },

    hear(person, event, args) {
      if (people.get(String(person.account.uid)) !== person) return;
      const hears = [room.tourney?.hears, room.dealer.hears, common].find((all) => all && Object.hasOwn(all, event));
      hears?.[event]?.(person, ...args);
    },

    close() {
      clock.close();
      for (const { line } of people.values()) line?.close();
      people.clear();
    },
    // The dealer is set last, because he needs the room.
    dealer: undefined as unknown as Dealer,
  };

  /** Frees a seat: at once, or at the end of the hand that it plays. */
  function leaveSeat(seat: Seat, why: NonNullable<Seat['leaveReason']>): void {
    if (room.dealer.isPlaying(seat)) {
      seat.leaveReason = why;
      room.dealer.giveUp(seat);
    } else letGo(seat, why);
  }

  /**
   * Frees a seat that plays no hand. A player who has left is told, since he may have stayed on line for his last hand.
   */
  function letGo(seat: Seat, why: NonNullable<Seat['leaveReason']>): void {
    if (why === 'left') say.to(seat.person, 'playerLeft', { uid: seat.person.account.uid, reason: why });
    freeSeat(seat, why);
  }

  /** Lets a player sit out, so that the dealer acts for his seat, or lets him sit in again. */
  function sitOut(person: Person, isSitOut: boolean): void {
    const { seat } = person;
    if (!seat || seat.isSitOut === isSitOut) return;
    const { seatId } = seat;
    seat.isSitOut = isSitOut;
    seat.missedTurns = 0;
    if (!isSitOut) say.to(person, 'sitInRes', { seatId });
    say.all(isSitOut ? 'sitOut' : 'sitIn', { seatId });
    if (isSitOut) room.dealer.giveUp(seat);
  }

  /** Frees a seat at once. At a cash table its chips go back to the player's club balance. */
  function freeSeat(seat: Seat, why: NonNullable<Seat['leaveReason']>): void {
    const { person, seatId } = seat;
    seats[seatId] = undefined;
    person.seat = undefined;
    if (!isTournament) cash.payBack(seat);
    books.seatFreed(person);
    room.dealer.seatFreed(person, seatId, why);
    if (why !== 'stoodUp' || !person.line) forget(person);
    else say.all('spectatorUpdate', { delete: [person.account.uid], add: { spectators: [playerOf(person)] } });
  }

  /** Takes a person off the list of those at the table; what he has won or lost there is kept. */
  function forget(person: Person): void {
    const uid = String(person.account.uid);
    if (people.get(uid) !== person) return;
    people.delete(uid);
    if (person.score.buyIn) room.gone.set(uid, person);
    const histories = person.score.buyIn ? [scoreOf(room, person)] : [];
    say.all('spectatorUpdate', { delete: [person.account.uid], add: { histories } });
  }

  const cash = cashier(room);
  const books = bookkeeper(room);
  const countRound = statistician(room);
  /** What happens with the events that players send at the tables of all games. */
  const common: Dealer['hears'] = {
    ...chatter(room),
    leaveTable: (person) => room.leave(person),
    withdraw: cash.withdraw,
    cancelWithdraw: cash.cancelWithdraw,
    gameControl(person, sent) {
      const fields = fieldsOf(sent);
      const command = textOf(fields.command);
      if (command === 'takeSeat' || command === 'reBuyIn') cash[command](person, fields);
      else if (command === 'standUp' && !isTournament) room.standUp(person);
      else if (command === 'getSpectators') say.to(person, 'spectatorInfo', spectators(room));
      else if (maySitOut && (command === 'sitOut' || command === 'sitIn')) sitOut(person, command === 'sitOut');
      else if (!room.dealer.command(person, command, fields)) {
        say.to(person, 'gameControlError', { command, code: '00-00-000', msg: 'Unknown command' });
      }
    },
  };

  room.dealer = deal(room);
  return room;
}

/** A person as the others at the table know him. */
export function playerOf({ account }: Person): Player {
  return { uid: account.uid, name: account.name, head: account.head };
}

/** Who has a seat at the table, who has played there and is gone, and who only watches. */
function spectators(room: Room): Spectators {
  const people = [...room.people.values()];
  return {
    players: people.filter(({ seat }) => seat).map((person) => scoreOf(room, person)),
    histories: [...room.gone.values()].map((person) => scoreOf(room, person)),
    spectators: people.filter(({ seat }) => !seat).map(playerOf),
  };
}

function scoreOf(room: Room, { account, seat, score }: Person): PlayerScore {
  const { buyIn, withdraw, insuranceWin } = score;
  return {
    uid: account.uid,
    name: account.name,
    buyIn: room.toAmount(buyIn),
    withdraw: room.toAmount(withdraw),
    winLoss: room.toAmount((seat ? seat.wallet + seat.topUp : 0) + withdraw - buyIn),
    insuranceWin: room.toAmount(insuranceWin),
  };
}
