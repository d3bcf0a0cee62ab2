/*
 * Deals one poker hand after another at a table and tells the players what happens. `begin` waits
 * for enough players, `deal` fills `round`, and after each move `goOn` chooses between the next
 * turn, the next street, the open run of the board and the showdown; `tellResult` pays the pots,
 * and `reset` clears `round` and begins anew. Many of these steps follow each other through timers
 * of `room.clock`, and they share `round`, which is undefined between hands. The rules return a
 * new `Hand` that replaces `round.hand`, and after a move or a refund `takeWallets` brings its
 * chips to the seats.
 */
import type { Card, SeatId } from '../../src/wire/basics';
import type { BetLimit, Move, PollPlayer, Pot, PreviousControl } from '../../src/wire/betting';
import type { HoldemEvents, HoldemGameInfo, HoldemPlayerInfo, HoldemResult, HoldemState } from '../../src/wire/holdem';
import { deck, shuffled } from './cards';
import { emojiGem } from './chatter';
import { amountOf, type Fields, fieldsOf, indexOf } from './fields';
import { createHistory, type History } from './history';
import { seatInfo } from './peerSeats';
import { type BestHand, bestHand, compare, lowestCard, type PokerGameId } from './ranking';
import type { Dealer, Person, Room, Seat } from './room';
import {
  act,
  blindSeats,
  choices,
  clockwise,
  contenders,
  type Hand,
  isAllIn,
  nextRound,
  payOut,
  pool,
  pots,
  refund,
  startHand,
} from './rules';
import { forcedBets, stakesOf } from './stakes';

/** Milliseconds that the players need to see what happened. */
const pace = { deal: 1000, flop: 1600, card: 1300, reveal: 2000, result: 300, reset: 500, absent: 600 };

/** Seconds. `grace`: an answer that comes with the last second still counts. */
const seconds = { start: 3, grace: 1, showDown: 8, fold: 6, extension: 30 };

/** Gems. */
const prices = { extensions: [10, 20], rabbit: 10, showDown: 20 };

export interface HoldemDealer extends Dealer {
  history: History;
  /** Between two hands. */
  isIdle(): boolean;
}

/** One hand from the shuffle to the last chip. */
interface Round {
  id: number;
  hand: Hand;
  /** Who has which place in this hand. */
  seats: Map<SeatId, Seat>;
  cards: Map<SeatId, Card[]>;
  /** All five from the start; `open` of them lie on the table. */
  board: Card[];
  open: number;
  last?: PreviousControl;
  /** The last move of each seat. */
  moves: Map<SeatId, PreviousControl>;
  /**
   * Set only while a seat is asked to act: `poll` creates it and `move` removes it, and without it
   * `bet` refuses any move.
   */
  turn?: Turn;
  /** The hands are open, nobody bets any more. */
  isRevealed: boolean;
  /** Cards that their players want to show at the end, by alias. */
  marked: Map<SeatId, Set<number>>;
  /**
   * `said` is kept to be repeated for somebody who comes back before `reset`; `endsAt` is a time
   * of the room's clock, from which `greet` works out the seconds left. While this is set, rabbits
   * and a compulsory showdown can be bought.
   */
  result?: { said: HoldemResult; endsAt: number };
  /** Who has bought the look at the missing cards. */
  rabbits: Set<Person>;
}

interface Turn {
  seatId: SeatId;
  endsAt: number;
  /**
   * How many were paid with gems; also the index of the next price in `prices.extensions`. The
   * free one for a lost line isn't counted.
   */
  extensions: number;
  /** Time given because the player is off line. */
  isProtected: boolean;
  stop: () => void;
}

/** Deals hold'em, omaha, 6+ and 5+, and their all-in-or-fold tables. */
export function dealHoldem(room: Room): HoldemDealer {
  const { clock, table, world } = room;
  const { rules } = table;
  const gameId = table.gameId as PokerGameId;
  const say = room.voice<HoldemEvents>();
  const history = createHistory(room);
  const stakes = stakesOf(table.item);
  // An all-in-or-fold table has that limit whatever its game; only otherwise does game 3, the one
  // with four own cards, get the pot limit.
  const limit = rules.isAoF ? 'all in or fold' : gameId === 3 ? 'pot limit' : 'no limit';

  let state: HoldemState = 'JOIN';
  // -1 until the first hand is dealt: `greet` then names no button, and `gameInfo` says 0.
  let buttonSeat: SeatId = -1;
  let roundId = room.nextRound();
  let round: Round | undefined;
  // True from the start of the countdown until its timer fires. Several events call `begin`, and
  // each of them would otherwise start a timer and deal a hand of its own.
  let isStarting = false;
  let polls = 0;

  // From one hand to the next

  const ready = () => room.seats.filter((seat): seat is Seat => !!seat && !seat.leaves && seat.wallet > 0);
  const missing = () => Math.max(0, rules.minPersons - ready().length);

  /** Begins the next hand as soon as there are players for it, and somebody to see it. */
  function begin(wait: number): void {
    if (round || isStarting) return;
    say.all('updateWaitingPlayers', { waitingPlayers: missing() });
    if (missing() || !room.isWatched()) return;
    isStarting = true;
    if (wait) say.all('countDown', { countDownSeconds: wait });
    clock.after(wait * 1000, () => {
      // Cleared before the players are counted again: some may have left during the countdown, and
      // the `begin` below would return at once if this were still true.
      isStarting = false;
      if (missing()) {
        say.all('cancelCountDown');
        begin(seconds.start);
      } else deal();
    });
  }

  function deal(): void {
    const players = ready();
    buttonSeat = clockwise(players, buttonSeat)[0]?.seatId ?? 0;
    const cards = shuffled(deck(lowestCard[gameId]), room.random);
    const own = gameId === 3 ? 4 : 2;
    const hand = startHand({ limit, bets: forcedBets(stakes, room.toChips), buttonSeat, players });
    roundId = room.nextRound();
    // Own cards and board are cut from the same shuffled array, so no card is dealt to two places.
    // With three players of two cards each, the first six go to the players and the next five to
    // the board, which is thus fixed before the first turn.
    round = {
      id: roundId,
      hand,
      seats: new Map(players.map((seat) => [seat.seatId, seat])),
      cards: new Map(players.map(({ seatId }) => [seatId, cards.splice(0, own)])),
      board: cards.splice(0, 5),
      open: 0,
      last: postedBlind(hand),
      moves: new Map(),
      isRevealed: false,
      marked: new Map(),
      rabbits: new Set(),
    };
    history.begin(round);
    takeWallets(hand);

    say.all('gameInfo', gameInfo());
    change('JOIN');
    for (const person of room.people.values()) {
      say.to(person, 'upgradeToPlayer', { upgradedSeatId: person.seat?.seatId, seatInfo: seatInfo(room) });
    }
    say.all('buttonSelected', { buttonSeat });
    change('PRE_FLOP', { currentPots: [], totalPool: totalPool() });
    tellPlayers();
    for (const person of room.people.values()) {
      const cards = ownCards(person);
      if (cards && person.seat) say.to(person, 'deal', { seatId: person.seat.seatId, cards });
      else say.to(person, 'dealed');
    }
    tellRanks();
    clock.after(pace.deal, goOn);
  }

  /** The blind counts as the first move, so that it shows as a bet. */
  function postedBlind(hand: Hand): PreviousControl | undefined {
    const seatId = hand.bets.big ? blindSeats(hand).big : hand.buttonSeat;
    const player = hand.players.find((each) => each.seatId === seatId);
    if (!player?.bet) return;
    const [amount, currentWallet] = [player.bet, player.wallet].map(room.toAmount) as [number, number];
    return { state: 'PRE_FLOP', seatId, command: 'call', effectiveCommand: 'bet', amount, currentWallet, bigBlind: 1 };
  }

  // The betting

  function goOn(): void {
    if (!round) return;
    const { hand } = round;
    // While somebody has to act, the street goes on. Otherwise the hand ends when fewer than two
    // contenders are left or the river is played; when all that is left is to open the board, the
    // hands open first, and else the next street is dealt, after which this runs again.
    if (hand.toAct !== undefined) poll(hand.toAct);
    else if (contenders(hand).length < 2 || hand.round === 'RIVER') showDown();
    else if (isAllIn(hand)) reveal();
    else nextStreet(goOn);
  }

  function poll(seatId: SeatId): void {
    const seat = round?.seats.get(seatId);
    if (!round || !seat) return;
    polls++;
    // `world.speed` stretches the time on the clock, and `turnOf` divides by it again: 15 seconds
    // at speed 4 are 60,000 ms here, and the player is told 15.
    const endsAt = clock.now() + rules.waitSec * 1000 * world.speed;
    round.turn = { seatId, endsAt, extensions: 0, isProtected: false, stop: () => {} };
    say.all('pollPlayer', turnOf(round, round.turn));
    if (isAbsent(seat)) round.turn.stop = clock.after(pace.absent, () => pass(seat));
    else wait(round.turn, seat);
  }

  // Stops the turn's old timer and sets a new one, so that a turn has one at most. When the time
  // and the grace are over, a player without a line gets one free extension per turn if the table
  // protects him. Anybody else, or he the second time, gets a mark in `silence` and is passed
  // over.
  function wait(turn: Turn, seat: Seat): void {
    turn.stop();
    turn.stop = clock.after(turn.endsAt - clock.now() + seconds.grace * 1000 * world.speed, () => {
      if (!seat.person.line && rules.isDCProtection && !turn.isProtected) {
        turn.isProtected = true;
        extend(turn, seat, true);
      } else {
        seat.silence++;
        pass(seat);
      }
    });
  }

  function extend(turn: Turn, seat: Seat, isOffLine: boolean): void {
    // Counts from the old end, or from now when that is past, as it can be during the grace: with
    // 5 seconds left the player has 35, and half a second too late he has 30.
    turn.endsAt = Math.max(turn.endsAt, clock.now()) + seconds.extension * 1000 * world.speed;
    wait(turn, seat);
    const { extension: extendSeconds } = seconds;
    say.all('extendPollPlayer', { seatId: seat.seatId, extendSeconds, ...(isOffLine && { disconnected: 1 }) });
  }

  const isAbsent = (seat: Seat) => seat.leaves !== undefined || seat.isSitOut;

  /** The service moves: a free look, else the cards are gone. */
  function pass(seat: Seat): void {
    // `move` acts for whoever is to act in `round.hand`, not for `seat`. So a timer that leads
    // here must not outlive its turn, and `move` stops it.
    if (!round) return;
    // Somebody who is leaving folds even where he could check; otherwise the hand could come back
    // to him on the next street.
    const canCheck = choices(round.hand)?.canCheck && !seat.leaves;
    move(canCheck ? 'check' : 'fold', 0, true);
  }

  // Tries a move of the player whose turn it is, and returns false when the rules refuse it; turn
  // and timer then go on. Otherwise it stores the new hand, and through `goOn` the next player may
  // already have been asked when it returns true.
  function move(command: Move, total: number, timeout = false): boolean {
    if (!round) return false;
    const moved = act(round.hand, command, total);
    if (!moved) return false;
    // Has to be over before `goOn`, which can set a new turn; an old timer would move for the next
    // player.
    round.turn?.stop();
    round.turn = undefined;
    const { seatId, effectiveCommand, bet } = moved.done;
    round.hand = moved.hand;
    // Before `round.last` is built, because its `currentWallet` is read from the seat.
    takeWallets(moved.hand);
    round.last = {
      state: moved.hand.round,
      seatId,
      command,
      effectiveCommand,
      amount: room.toAmount(bet),
      currentWallet: room.toAmount(round.seats.get(seatId)?.wallet ?? 0),
      ...(timeout && { timeout: 1 }),
    };
    round.moves.set(seatId, round.last);
    history.move(round.last);
    goOn();
    return true;
  }

  // Opens the cards of the next street and calls `then` when players have had time to see them:
  // `goOn` where betting can follow, `runOut` where it can't.
  function nextStreet(then: () => void): void {
    if (!round) return;
    round.hand = nextRound(round.hand);
    round.moves.clear();
    const { hand } = round;
    // Three cards for the flop, else the one after the open ones: with `open` at 3, `slice(3, 4)`
    // gives the fourth.
    const cards = round.board.slice(round.open, hand.round === 'FLOP' ? 3 : round.open + 1);
    round.open += cards.length;
    change(hand.round as HoldemState, { currentPots: currentPots(), totalPool: totalPool() });
    history.street(hand, cards);
    say.all('commonDeal', { cards });
    tellRanks();
    clock.after(hand.round === 'FLOP' ? pace.flop : pace.card, then);
  }

  /** Nobody can bet any more: the hands open, and the rest of the board comes by itself. */
  function reveal(): void {
    if (!round) return;
    // Taken before the refund, because the event shows the pots as they were and names separately
    // what goes back.
    const before = currentPots();
    const back = refund(round.hand);
    // From now on `ranksFor` gives all contenders' ranks to everybody, and `canHunt` says no,
    // since the rest of the board will be seen.
    round.isRevealed = true;
    if (back) {
      round.hand = back.hand;
      takeWallets(back.hand);
      history.refund(back.seatId, back.amount);
    }
    const shown = round;
    say.all('revealPrivateCards', {
      players: round.hand.players.map(({ seatId, isFold }) => ({
        seatId,
        uid: shown.seats.get(seatId)?.person.account.uid ?? '',
        isFold: isFold ? 1 : 0,
        privateCards: isFold ? [] : (shown.cards.get(seatId) ?? []),
      })),
      currentPots: before,
      previousControl: round.last,
      ...(back && {
        refund: {
          rid: round.id,
          seatId: back.seatId,
          stake: room.toAmount(back.stake),
          refundAmount: room.toAmount(back.amount),
          wallet: room.toAmount(round.seats.get(back.seatId)?.wallet ?? 0),
          show: 1,
          isRebuild: 0,
        },
      }),
    });
    tellRanks();
    // The bet has been shown; the next cards come without it.
    if (round.last) round.last = { ...round.last, amount: undefined };
    clock.after(pace.reveal, runOut);
  }

  // Opens street after street without a bet until the river lies there. All in before the flop,
  // that takes 2 + 1.6 + 1.3 + 1.3 = 6.2 seconds of the clock from `reveal` to the showdown.
  function runOut(): void {
    if (round?.hand.round === 'RIVER') showDown();
    else nextStreet(runOut);
  }

  // The end of the hand

  function showDown(): void {
    if (!round) return;
    change('SHOWDOWN', { currentPots: currentPots(), totalPool: totalPool() });
    // Marks set earlier take effect here. Later ones are shown by `markCard` itself, as the state
    // stays SHOWDOWN until `reset`.
    for (const [seatId, aliases] of round.marked) {
      for (const card of round.cards.get(seatId) ?? []) {
        if (aliases.has(card.alias)) say.all('revealCard', { seatId, card, reveal: 1 });
      }
    }
    clock.after(pace.result, tellResult);
  }

  function tellResult(): void {
    if (!round) return;
    const { hand, seats } = round;
    // False when all but one have folded: then no hands are ranked or shown, and `fee` is not
    // handed to `payOut`.
    const isContested = contenders(hand).length > 1;
    const hands = isContested ? rankings(round) : new Map<SeatId, BestHand>();
    const paid = payOut(hand, (contending) => bestOf(contending, hands), isContested ? fee : undefined);
    const wins = new Map<SeatId, number>();
    for (const { pot, fee, winnerSeatIds, wins: shares } of paid) {
      room.house += fee;
      for (const [index, seatId] of winnerSeatIds.entries()) {
        const seat = seats.get(seatId);
        const share = shares[index] ?? 0;
        // The wins go to the seats only, and the hand's wallets stay behind. A later `takeWallets`
        // for this round would take them away again.
        if (seat) seat.wallet += share;
        // What nobody answered only goes back.
        if (pot.fromSeatId.length > 1) wins.set(seatId, (wins.get(seatId) ?? 0) + share);
      }
    }

    const cards = round.cards;
    // These seconds are the clock's own, without `world.speed`, so the number told is smaller on a
    // fast table: 8 at speed 4 are told as 2.
    const countDown = isContested ? seconds.showDown : seconds.fold;
    const said: HoldemResult = {
      rid: round.id,
      countDownSeconds: Math.max(1, Math.round(countDown / world.speed)),
      players: hand.players.map(({ seatId, isFold }) => {
        const seat = seats.get(seatId);
        // Undefined for who has folded, and for a winner whom nobody contested, so that neither
        // one's cards are sent.
        const best = isFold ? undefined : hands.get(seatId);
        return {
          uid: seat?.person.account.uid ?? '',
          seatId,
          privateCards: best ? (cards.get(seatId) ?? []) : [],
          cards: best?.cards ?? [],
          isFold: isFold ? 1 : 0,
          ...(best && { type: best.type }),
          updatedWallet: room.toAmount(seat?.wallet ?? 0),
          winAfterFee: room.toAmount(wins.get(seatId) ?? 0),
          jackpotWin: 0,
        };
      }),
      pots: paid.map(({ pot, winnerSeatIds }) => ({ ...potOf(pot), winnerSeatIds })),
      rabbitCost: canHunt(round) ? prices.rabbit : 0,
      compulsorySDCost: rules.isCSD ? prices.showDown : 0,
      isRebuild: 0,
    };
    round.result = { said, endsAt: clock.now() + countDown * 1000 };
    history.end(round, said);
    say.all('result', said, 0);
    clock.after(countDown * 1000, reset);
  }

  function reset(): void {
    // Cleared before `room.settle`, because `isPlaying` looks here: with the round still set, the
    // seats that were dealt in would still count as playing.
    round = undefined;
    change('RESET', { currentPots: [], totalPool: 0 });
    room.settle();
    tellPlayers();
    clock.after(pace.reset, () => {
      change('JOIN');
      begin(0);
    });
  }

  function fee(pot: number, taken: number): number {
    // What is left of the maximum after the fees in `taken`: with a maximum of 100 chips and 80
    // taken, a pot of 1,000 at 5 % gives 20 instead of 50.
    const most = Math.max(0, room.toChips(rules.maxTax) - taken);
    return Math.min(most, Math.floor((pot * rules.roundTax) / 100));
  }

  // What the players are told

  function change(newState: HoldemState, more: { currentPots?: Pot[]; totalPool?: number } = {}): void {
    const previousState = state;
    state = newState;
    const previousControl = newState === 'JOIN' || newState === 'PRE_FLOP' ? undefined : round?.last;
    say.all('stateChange', { newState, previousState, ...more, ...(previousControl && { previousControl }) });
  }

  function gameInfo(): HoldemGameInfo {
    return {
      roundId,
      emojiGem,
      ...stakes,
      buttonSeat: Math.max(0, buttonSeat),
      serverTime: Date.now(),
      buyInTax: 0,
      winnerTax: 0,
      canWithdraw: rules.canWithdraw ? 1 : 0,
      buyOutCreditUnits: table.buyIn.units,
      minReserveCredit: table.buyIn.min,
      isTimeChips: 0,
      isFinalTable: 0,
    };
  }

  function playerInfo(viewer: Person): HoldemPlayerInfo[] {
    const seated = room.seats.filter((seat) => seat !== undefined).map((seat) => playerOf(seat.person));
    return viewer.seat ? seated : [...seated, playerOf(viewer)];
  }

  function playerOf({ account, seat }: Person): HoldemPlayerInfo {
    // Compares the seat itself, not just its number: who takes a chair that was left during the
    // hand isn't playing in it.
    const player =
      seat && round?.hand.players.find(({ seatId }) => round?.seats.get(seatId) === seat && seatId === seat.seatId);
    const move = seat && player && round?.moves.get(seat.seatId);
    return {
      uid: account.uid,
      name: account.name,
      head: account.head,
      ...(seat && { seatId: seat.seatId }),
      seated: seat ? 1 : 0,
      status: player ? 'playing' : 'occupied',
      isFold: player?.isFold ? 1 : 0,
      isAllIn: player && !player.isFold && player.wallet === 0 ? 1 : 0,
      isSitOut: seat?.isSitOut ? 1 : 0,
      amount: round?.result ? 0 : room.toAmount(player?.bet ?? 0),
      wallet: room.toAmount(seat?.wallet ?? 0),
      ...(move && { previousControl: move }),
    };
  }

  function tellPlayers(): void {
    for (const person of room.people.values()) say.to(person, 'playerInfo', playerInfo(person));
  }

  /** To each player what the own cards are worth; once the hands are open, all of them to everybody. */
  function tellRanks(): void {
    for (const person of room.people.values()) {
      const ranks = ranksFor(person);
      if (ranks.length) say.to(person, 'currentPokerRank', ranks, 0);
    }
  }

  function ranksFor(person: Person) {
    if (!round) return [];
    const { hand, isRevealed, seats } = round;
    const seen = contenders(hand).filter(({ seatId }) => isRevealed || seats.get(seatId)?.person === person);
    return seen.map(({ seatId }) => ({ seatId, cardType: (rankOf(seatId) as BestHand).type }));
  }

  function rankOf(seatId: SeatId): BestHand | undefined {
    const cards = round?.cards.get(seatId);
    return round && cards && bestHand(gameId, cards, round.board.slice(0, round.open));
  }

  function rankings({ hand }: Round): Map<SeatId, BestHand> {
    return new Map(contenders(hand).map(({ seatId }) => [seatId, rankOf(seatId) as BestHand]));
  }

  function turnOf({ hand, last, seats }: Round, turn: Turn): PollPlayer {
    const { seatId, endsAt, extensions } = turn;
    return {
      seatId,
      countDownSeconds: Math.round((endsAt - clock.now()) / 1000 / world.speed),
      betLimit: betLimit(hand),
      previousControl: last,
      currentWallet: room.toAmount(seats.get(seatId)?.wallet ?? 0),
      totalPool: totalPool(),
      currentPots: hand.round === 'PRE_FLOP' ? [] : streetPots(hand),
      extendPollPlayerCost: prices.extensions[extensions] ?? 0,
      extendPollPlayerCounter: extensions,
    };
  }

  function betLimit(hand: Hand): BetLimit | undefined {
    const can = choices(hand);
    const flag = (value: boolean) => (value ? 1 : 0);
    return (
      can && {
        canCheck: flag(can.canCheck),
        canCall: flag(can.canCall),
        canBet: flag(can.canBet),
        canRaise: flag(can.canRaise),
        canAllIn: flag(can.canAllIn),
        mustAllIn: flag(can.mustAllIn),
        callIncrement: room.toAmount(can.call),
        lastBet: room.toAmount(hand.highest),
        minRaise: room.toAmount(can.minRaise),
        max: room.toAmount(can.max),
        poolAmount: totalPool(),
      }
    );
  }

  const totalPool = () => (round ? room.toAmount(pool(round.hand)) : 0);
  const potOf = ({ pot, fromSeatId }: Pot): Pot => ({ pot: room.toAmount(pot), fromSeatId });
  const currentPots = () => (round ? pots(round.hand).map(potOf) : []);

  /** The pots without the bets of this round, which still lie in front of the seats. */
  function streetPots(hand: Hand): Pot[] {
    // `paid` is a player's whole stake in the hand: with 300 paid, of which 100 in this round, 200
    // count for the pots.
    const players = hand.players.map((player) => ({ ...player, paid: player.paid - player.bet }));
    return pots({ ...hand, players }).map(potOf);
  }

  /** The hand's chips are the seats' chips. */
  function takeWallets(hand: Hand): void {
    // Overwrites each seat's wallet with the hand's. Chips added to a seat in the middle of a hand
    // would be lost at the next move, so they have to wait for its end.
    for (const { seatId, wallet } of hand.players) {
      const seat = round?.seats.get(seatId);
      if (seat) seat.wallet = wallet;
    }
  }

  function ownCards(person: Person): Card[] | undefined {
    const { seat } = person;
    return seat && round?.seats.get(seat.seatId) === seat ? round.cards.get(seat.seatId) : undefined;
  }

  // What the players ask for

  function illegal(person: Person, msg: string): void {
    say.to(person, 'illegalAction', { msg });
  }

  function bet(person: Person, command: Move, amount: unknown) {
    const turn = round?.turn;
    const seat = turn && round?.seats.get(turn.seatId);
    if (!round || !turn || seat?.person !== person || seat.leaves) return illegal(person, 'Not your call!');
    const total = amountOf(amount) ?? 0;
    seat.silence = 0;
    // A refused move leaves turn and timer as they are, so the player is asked again below with
    // the time that is left.
    if (move(command, room.toChips(total))) return;
    illegal(person, 'This move is not allowed.');
    // The client has put its buttons away.
    say.to(person, 'pollPlayer', turnOf(round, turn));
  }

  function markCard(person: Person, fields: Fields): void {
    const alias = indexOf(fieldsOf(fields.card).alias);
    const card = ownCards(person)?.find((each) => each.alias === alias);
    if (!round || !card || !person.seat) return;
    const { seatId } = person.seat;
    const marks = round.marked.get(seatId) ?? new Set();
    round.marked.set(seatId, marks);
    const reveal = Number(fields.reveal) === 1 ? 1 : 0;
    if (reveal) marks.add(card.alias);
    else marks.delete(card.alias);
    // Before the showdown a mark is just remembered, and nobody is told.
    if (state === 'SHOWDOWN') say.all('revealCard', { seatId, card, reveal });
  }

  /** Somebody folded before all cards were open, and the rest was never shown. */
  const canHunt = ({ isRevealed, open }: Round) => !isRevealed && open < 5;

  /** Takes gems; without enough of them the answer is no. */
  function pay(person: Person, gems: number): { code: number; msg?: string; gemLeft: number } {
    const { account } = person;
    if (account.gems < gems) return { code: -13, msg: 'Insufficient Gems', gemLeft: account.gems };
    account.gems -= gems;
    return { code: 0, gemLeft: account.gems };
  }

  const tooLate = { code: 1, msg: 'It is too late for this.' };

  return {
    history,
    isIdle: () => round === undefined,

    wake() {
      begin(0);
      // Brings the table into the middle of a game: the clock skips on until 1 to 10 more turns
      // were begun and one is running, or gives up after some 500 steps. With no turns so far and
      // a random 0.37, the fourth turn is awaited.
      const last = polls + 1 + Math.floor(room.random() * 10);
      let steps = 0;
      clock.skip(() => steps++ > 500 || (polls >= last && round?.turn !== undefined));
    },

    greet(person, isBack) {
      say.to(person, 'gameInfo', gameInfo());
      say.to(person, 'newObserver', { seatInfo: seatInfo(room) });
      if (person.seat) {
        const { seatId, wallet } = person.seat;
        say.to(person, 'seatAssigned', {
          assignedSeatId: seatId,
          seatId,
          currentWallet: room.toAmount(wallet),
          seatInfo: seatInfo(room),
          playerInfo: playerInfo(person),
        });
      }
      if (buttonSeat >= 0) say.to(person, 'buttonSelected', { buttonSeat });
      if (!round) {
        say.to(person, 'stateChange', { newState: 'JOIN', previousState: 'RESET' });
        say.to(person, 'playerInfo', playerInfo(person));
        say.to(person, 'updateWaitingPlayers', { waitingPlayers: missing() });
        begin(seconds.start);
        return;
      }
      // The state first: players' bets and bubbles show in a betting round only.
      say.to(person, 'stateChange', {
        newState: state,
        previousState: state,
        currentPots: currentPots(),
        totalPool: totalPool(),
        rejoin: 1,
      });
      say.to(person, 'playerInfo', playerInfo(person));
      const cards = ownCards(person);
      say.to(person, 'cardInfo', {
        common: round.board.slice(0, round.open),
        hits: [0, 0],
        ...(cards && { private: cards }),
      });
      const ranks = ranksFor(person);
      if (ranks.length) say.to(person, 'currentPokerRank', ranks, 1);
      if (round.turn) say.to(person, 'pollPlayer', turnOf(round, round.turn));
      if (round.result) {
        const countDownSeconds = Math.max(1, Math.round((round.result.endsAt - clock.now()) / 1000 / world.speed));
        say.to(person, 'result', { ...round.result.said, countDownSeconds, isRebuild: 1 }, isBack ? 1 : 0);
      }
    },

    seatTaken(seat) {
      say.to(seat.person, 'seatAssigned', {
        assignedSeatId: seat.seatId,
        seatId: seat.seatId,
        currentWallet: room.toAmount(seat.wallet),
        seatInfo: seatInfo(room),
        playerInfo: playerInfo(seat.person),
      });
      say.others(seat.person, 'newStander', { seatInfo: seatInfo(room) });
      tellPlayers();
      begin(seconds.start);
    },

    seatFreed(person, seatId, why) {
      const { uid } = person.account;
      if (why === 'stoodUp') say.all('downgradeToStander', { uid, stoodUpSeatId: seatId, seatInfo: seatInfo(room) });
      else {
        const left = { uid, reason: why, seatId, seatInfo: seatInfo(room) };
        if (why === 'left') say.others(person, 'playerLeft', left);
        else say.all('playerLeft', left);
      }
      tellPlayers();
    },

    walletsChanged() {
      tellPlayers();
      begin(seconds.start);
    },

    // True until `reset` for everybody who was dealt in and still has that seat, also after a
    // fold.
    isPlaying: (seat) => round?.seats.get(seat.seatId) === seat,

    giveUp(seat) {
      const turn = round?.turn;
      if (turn?.seatId !== seat.seatId) return;
      turn.stop();
      turn.stop = clock.after(pace.absent, () => pass(seat));
    },

    command(person, command, fields) {
      if (command === 'revealCard') markCard(person, fields);
      else if (moves.has(command)) bet(person, command as Move, fields.amount);
      else return false;
      return true;
    },

    hears: {
      extendPollPlayer(person) {
        const turn = round?.turn;
        const seat = turn && round?.seats.get(turn.seatId);
        if (!turn || seat?.person !== person) return;
        const { seatId } = seat;
        const price = prices.extensions[turn.extensions];
        const paid = price === undefined ? tooLate : pay(person, price);
        // Counted up first, so that the answer names the next price: after the first for 10 it is
        // 20, after the second 0, and a third try finds no price and is too late.
        if (!paid.code) turn.extensions++;
        const extendPollPlayerCost = prices.extensions[turn.extensions] ?? 0;
        say.to(person, 'extendPollPlayerRes', { ...paid, seatId, extendPollPlayerCost });
        if (!paid.code) extend(turn, seat, false);
      },

      buyRabbit(person) {
        // The hand must be over with board cards unseen, and nobody pays twice for the same look.
        const isOpen = round?.result && canHunt(round) && person.seat && !round.rabbits.has(person);
        const paid = isOpen ? pay(person, prices.rabbit) : tooLate;
        say.to(person, 'buyRabbitRes', { ...paid, ...(!paid.code && { rabbit: round?.board }) });
        if (paid.code || !person.seat) return;
        round?.rabbits.add(person);
        say.others(person, 'playerUsedRabbit', { seatId: person.seat.seatId });
      },

      compulsoryShowDown(person) {
        const isOpen = round?.result && rules.isCSD && ownCards(person);
        const paid = isOpen ? pay(person, prices.showDown) : tooLate;
        const answer = { ...paid, uid: person.account.uid };
        // A refusal is for the one who asked; a paid showdown is told to all, followed by the
        // cards of the other seats, folded ones too.
        if (paid.code || !round) return say.to(person, 'compulsoryShowDownRes', answer);
        say.all('compulsoryShowDownRes', answer);
        for (const [seatId, cards] of round.cards) {
          if (seatId === person.seat?.seatId) continue;
          for (const card of cards) say.all('revealCard', { seatId, card, reveal: 1 });
        }
      },
    },
  };
}

const moves = new Set<string>(['fold', 'check', 'call', 'raise', 'allIn'] satisfies Move[]);

/** The seats with the best hand; several share. */
function bestOf(seats: SeatId[], hands: Map<SeatId, BestHand>): SeatId[] {
  const strength = (a: SeatId, b: SeatId) => compare(hands.get(a) as BestHand, hands.get(b) as BestHand);
  // Finds one of the best hands, and the filter then adds those equal to it. There must be at
  // least one seat, because `reduce` throws on an empty list without a start value.
  const best = seats.reduce((top, seatId) => (strength(seatId, top) > 0 ? seatId : top));
  return seats.filter((seatId) => strength(seatId, best) === 0);
}
