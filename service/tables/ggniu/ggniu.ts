import type { BetType, CountDown, GgniuEvents, GgniuState } from '../../../src/wire/ggniu';
import { amountOf, type Fields, textOf } from '../../fields';
import { seatInfo } from '../room/peerSeats';
import type { Dealer, Person, Room, Seat } from '../room/room';
import { type Banker, bankerRounds, openBooks } from './books';
import { createGgniuHistory } from './history';

/** The seconds of each phase. In "consolidate" betting is closed, and the banker not yet asked. */
const phaseSeconds = { bid: 12, topUp: 20, bet: 20, consolidate: 1.5, accept: 10, scratch: 15, showDown: 20, rest: 1 };

/** A part of the round, or the rest after it. */
interface Phase {
  name: keyof typeof phaseSeconds;
  /** Tells a player what the phase is about, when it begins or when he comes in the middle of it. */
  tell?(person: Person, countDown: CountDown): void;
  timeUp(): void;
}

/** Ggniu: the highest bidder has the bank for some rounds, and whoever bets scratches a card against his. */
export function dealGgniu(room: Room): Dealer {
  const { clock, toAmount } = room;
  const say = room.voice<GgniuEvents>();
  const books = openBooks(room);
  const history = createGgniuHistory(room);
  const { bets, minBid } = books;
  let round = { id: room.nextRound(), startTime: new Date().toISOString() };
  let state: GgniuState = 'RESET';
  /** The running phase; there is none while the table waits for players, or for somebody to watch. */
  let phase: (Phase & { endsAt: number; stop(): void }) | undefined;
  let highestBid: { seat: Seat; chips: number } | undefined;

  const uidOf = ({ person }: Seat) => person.account.uid;
  const nameFields = (seat: Seat) => ({ uid: uidOf(seat), playerName: seat.person.account.name });
  const players = () => [...room.people.values()].map(books.recordOf);
  const tellPlayers = () => say.all('playerInfo', players());
  /** Tells the players' chips. A terse server leaves out their bets: clients have to drop void ones by themselves. */
  function tellChips(): void {
    const chips = players().map(({ uid, wallet, bid }) => ({ uid, wallet, bid }));
    if (room.world.isTerse) say.all('newStander', { playerInfo: chips });
    else tellPlayers();
  }
  const tellRound = () => say.all('gameInfo', books.gameInfo(round.id, round.startTime));
  const leastNextBid = () => (highestBid ? highestBid.chips + Math.ceil(minBid / 10) : minBid);
  const isPhase = (...names: Phase['name'][]) => !!phase && names.includes(phase.name);

  function setState(newState: GgniuState): void {
    state = newState;
    say.all('stateChange', { newState });
  }

  function begin(next: Phase): void {
    phase?.stop();
    const seconds = phaseSeconds[next.name];
    // People get their time to decide, however fast the game runs.
    const ms = ['bid', 'topUp', 'bet', 'accept'].includes(next.name) ? clock.msForRealSeconds(seconds) : seconds * 1000;
    phase = { ...next, endsAt: clock.now() + ms, stop: clock.after(ms, next.timeUp) };
    for (const person of room.people.values()) next.tell?.(person, { countDownSeconds: seconds });
  }

  /** Starts a round if no phase is running, somebody watches, and two players have seats. */
  function startRound(): void {
    if (phase || !room.isWatched() || room.seats.filter(Boolean).length < 2) return;
    round = { id: room.nextRound(), startTime: new Date().toISOString() };
    const { banker } = books;
    if (banker) banker.rounds++;
    tellRound();
    if (!banker) auction();
    else if (banker.chips < minBid) demandTopUp(banker);
    else takeBets(banker);
  }

  function auction(): void {
    highestBid = undefined;
    setState('BIDBANKER');
    begin({
      name: 'bid',
      tell(person, countDown) {
        say.to(person, 'bidBankerStart', { minNextBid: toAmount(leastNextBid()), ...countDown });
        if (highestBid) say.to(person, 'bidBankerConfirmed', bidOf(highestBid));
      },
      timeUp() {
        if (!highestBid) return endRound();
        const banker = books.appoint(highestBid.seat, highestBid.chips);
        say.all('bankerSelected', { uid: uidOf(banker.seat), bid: toAmount(banker.chips) });
        tellRound();
        takeBets(banker);
      },
    });
  }

  const bidOf = ({ seat, chips }: NonNullable<typeof highestBid>) => ({
    ...nameFields(seat),
    amount: toAmount(chips),
    minNextBid: toAmount(leastNextBid()),
  });

  /** Asks a banker with too few chips for more; without them he loses the bank. */
  function demandTopUp({ seat, chips }: Banker) {
    const amounts = { min: toAmount(minBid - chips), max: toAmount(books.walletOf(seat)), bid: toAmount(chips) };
    if (amounts.max < amounts.min) return dismiss('bankerNoTopUp');
    begin({
      name: 'topUp',
      tell(person, { countDownSeconds, leftSeconds = 0 }) {
        // This event has only one name for the seconds, also for a player who comes in the middle.
        const seconds = { countDownSeconds: countDownSeconds ?? leftSeconds };
        say.to(person, 'bankerShouldBuyIn', { uid: uidOf(seat), ...amounts, ...seconds });
      },
      timeUp: () => dismiss('bankerNoTopUp'),
    });
  }

  function takeBets(banker: Banker): void {
    const betLimit = () =>
      room.seats.flatMap((seat) =>
        seat && seat !== banker.seat ? [{ uid: uidOf(seat), ...books.limitsOf(seat) }] : [],
      );
    tellChips();
    setState('PLACEBET');
    begin({
      name: 'bet',
      tell: (person, countDown) => say.to(person, 'placeBetStart', { betLimit: betLimit(), ...countDown }),
      timeUp() {
        setState('CONSOLIDATE');
        begin({ name: 'consolidate', timeUp: bets.size ? askBanker : endRound });
      },
    });
  }

  /** Lets the banker accept or reject all bets. */
  function askBanker(): void {
    const players = [...bets].map(([seat, { chips, type }]) => {
      return { uid: uidOf(seat), name: seat.person.account.name, bet: toAmount(chips), betType: type };
    });
    setState('ACCEPTBET');
    begin({
      name: 'accept',
      tell: (person, countDown) => say.to(person, 'acceptBetStart', { betInfo: { players }, ...countDown }),
      timeUp: () => dismiss('acceptBetEnd'),
    });
  }

  /** Deals the cards, which are numbers of three digits, and lets players scratch theirs open. */
  function scratch(banker: Banker): void {
    const cards = new Map([banker.seat, ...bets.keys()].map((seat) => [seat, Math.floor(room.random() * 1000)]));
    say.all('acceptBetConfirmed');
    setState('SCRATCH');
    begin({
      name: 'scratch',
      tell(person, countDown) {
        // Whoever has no card is told 0. His client knows that he has not bet, and shows none.
        const card = (person.seat && cards.get(person.seat)) ?? 0;
        say.to(person, person.seat === banker.seat ? 'bankerScratchCard' : 'scratchCard', { card, ...countDown });
      },
      timeUp() {
        const result = books.payBets(banker, cards);
        history.add(round.id, result);
        setState('SHOWDOWN');
        begin({
          name: 'showDown',
          tell: (person, countDown) => say.to(person, 'settle', { result, ...countDown }),
          timeUp: endRound,
        });
      },
    });
  }

  function dismiss(event: 'bankerNoTopUp' | 'rejectBetConfirmed' | 'acceptBetEnd'): void {
    say.all(event);
    books.banker = undefined;
    endRound(true);
  }

  /** Ends a round, and starts the next one after a short rest; `isVoid` when its banker was dismissed. */
  function endRound(isVoid = false): void {
    begin({
      name: 'rest',
      timeUp() {
        phase = undefined;
        startRound();
      },
    });
    bets.clear();
    if (books.banker?.rounds === bankerRounds) books.banker = undefined;
    setState('ENDROUND');
    // Chips that were bought during the round come to their seats now, and players who had to wait for its end leave.
    room.settle();
    tellChips();
    // When a banker was dismissed, a terse service leaves out this state.
    if (!isVoid || !room.world.isTerse) setState('RESET');
  }

  /* ---------- The players' moves ---------- */

  const wholeChips = ({ amount }: Fields) => room.toChips(amountOf(amount) ?? 0);
  const betOf = (seat: Seat, chips: number, betType: BetType) => ({
    ...nameFields(seat),
    amount: toAmount(chips),
    betType,
  });
  /** The banker, if he has this seat and this phase is running; otherwise false. */
  const asBanker = (seat: Seat, name: Phase['name']) => isPhase(name) && books.banker?.seat === seat && books.banker;

  /** Carries out each command. False when it is not allowed now, or not with this amount. */
  const commands: Record<string, (seat: Seat, fields: Fields) => boolean> = {
    bidBanker(seat, fields) {
      const chips = wholeChips(fields);
      if (!isPhase('bid') || chips < leastNextBid() || chips > seat.wallet) return false;
      highestBid = { seat, chips };
      say.all('bidBankerConfirmed', bidOf(highestBid));
      return true;
    },
    placeBet(seat, fields) {
      const chips = wholeChips(fields);
      const type = fields.betType === 'showhand' ? 'showhand' : 'normal';
      const { minBet, maxBet } = books.limitsOf(seat)[type];
      const isWithin = toAmount(chips) >= minBet && toAmount(chips) <= maxBet;
      if (!isPhase('bet') || seat === books.banker?.seat || bets.has(seat) || !isWithin) return false;
      bets.set(seat, { chips, type });
      say.all('placeBetConfirmed', betOf(seat, chips, type));
      return true;
    },
    cancelBet(seat) {
      const bet = bets.get(seat);
      if (!isPhase('bet') || !bet) return false;
      bets.delete(seat);
      say.all('cancelBetConfirmed', betOf(seat, bet.chips, bet.type));
      return true;
    },
    acceptBet(seat) {
      const banker = asBanker(seat, 'accept');
      if (banker) scratch(banker);
      return !!banker;
    },
    rejectBet(seat) {
      const banker = asBanker(seat, 'accept');
      if (banker) dismiss('rejectBetConfirmed');
      return !!banker;
    },
    topUpBanker(seat, fields) {
      const banker = asBanker(seat, 'topUp');
      const chips = wholeChips(fields);
      if (!banker) return false;
      if (fields.decline) dismiss('bankerNoTopUp');
      else if (banker.chips + chips < minBid || chips > books.walletOf(seat)) return false;
      else {
        banker.chips += chips;
        takeBets(banker);
      }
      return true;
    },
  };

  function greet(person: Person): void {
    say.to(person, 'stateChange', { newState: state });
    phase?.tell?.(person, { leftSeconds: Math.max(1, clock.secondsTo(phase.endsAt)) });
  }

  function introduce(person: Person): void {
    say.to(person, 'playerInfo', players());
    say.to(person, 'gameInfo', books.gameInfo(round.id, round.startTime));
    say.others(person, 'newStander', { playerInfo: [books.recordOf(person)] });
  }

  const stamp = ({ account }: Person) => ({ uid: account.uid, timestamp: Date.now() });

  return {
    history,
    // The fields that a terse service sends as text, or leaves out of each event: those of `optional` always, those of
    // `whenNone` when they are 0, false or empty. "*" stands for all events. `water` is set for a player whom the
    // banker had too few chips to pay.
    terse: {
      '*': { whenNone: ['water', 'bankerBidFee', 'bankerUid', 'winAfterFee'], asText: ['wallet'] },
      playerInfo: { whenNone: ['bid', 'bet'] },
      settle: { optional: ['cardColor'] },
    },
    // Nobody chooses a seat: players ask for the first one, and get any.
    seatsAnywhere: true,
    wake: startRound,
    introduce,
    greet,
    walletsChanged: tellChips,
    chipsNeeded: () => books.leastShowhand,
    // A banker has to stay when he has accepted the bets, and a player as soon as he can't take his bet back.
    isPlaying: (seat) =>
      seat === books.banker?.seat ? isPhase('scratch', 'showDown') : bets.has(seat) && !isPhase('bet', 'rest'),
    // The game waits for nobody: each phase ends at the latest when its time is over.
    giveUp() {},

    seatTaken({ person, seatId }) {
      say.to(person, 'seatAssigned', { assignedSeatId: seatId, seatInfo: seatInfo(room) });
      tellPlayers();
      startRound();
    },

    seatFreed(person, stoodUpSeatId, why) {
      const { uid } = person.account;
      const wasBanker = books.banker?.seat.person === person;
      for (const seat of bets.keys()) if (seat.person === person) bets.delete(seat);
      if (highestBid?.seat.person === person) highestBid = undefined;
      if (why === 'stoodUp') say.all('downgradeToStander', { uid, stoodUpSeatId, seatInfo: seatInfo(room) });
      else say.all(wasBanker ? 'bankerLeft' : 'playerLeft', { uid });
      if (!wasBanker) return;
      books.banker = undefined;
      if (phase && !isPhase('rest')) endRound();
    },

    command(person, command, fields) {
      if (command === 'sync') {
        introduce(person);
        greet(person);
      } else if (!Object.hasOwn(commands, command)) return false;
      else if (!person.seat || !commands[command]?.(person.seat, fields)) {
        // Clients know this code as "an unexpected situation".
        say.to(person, 'gameControlError', { command, code: '00-00-000', msg: 'Not possible now' });
      }
      return true;
    },

    hears: {
      chatText(person, sent) {
        const text = textOf(sent).trim();
        if (person.seat && text) say.all('chatText', { ...stamp(person), text });
      },
      chatImage(person, sent) {
        const url = textOf(sent, 1000);
        if (person.seat && /^https?:\/\//.test(url)) say.all('chatImage', { ...stamp(person), url });
      },
    },
  };
}
