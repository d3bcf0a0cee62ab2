import type { SeatId } from '../../../src/wire/basics';
import type { BettingRound, Move, PreviousControl } from '../../../src/wire/betting';

/* Betting in turn, at hold'em and domino qq: who acts, what is allowed, and the pots. Plain state in, new state out. */

/** The betting of one hand. All amounts are whole numbers of the table's smallest chip. */
export interface Hand {
  limit: BetLimitKind;
  bets: ForcedBets;
  buttonSeat: SeatId;
  round: BettingRound;
  /** The players in the order of their seats. */
  players: HandPlayer[];
  /** The seat that has to act; there is none when the betting round is over. */
  toAct?: SeatId;
  /**
   * The highest bet of this betting round: before the flop at least the full blind, even if its player had fewer
   * chips.
   */
  highest: number;
  /** What a full raise adds to the highest bet at least: as much as the last one, or at first the smallest bet. */
  raise: number;
  /** The number of bets and raises in this betting round; the blinds count as one. */
  raises: number;
  /**
   * The chips of an ante that the big blind has paid for the whole table. They go into the main pot, nobody has to
   * match them, and no player's `paid` has them.
   */
  dead: number;
}

/**
 * How much can be bet. With "free all in" there is no limit, and all in is a move of its own that is always allowed.
 */
export type BetLimitKind = 'no limit' | 'free all in' | 'pot limit' | 'all in or fold';

export interface HandPlayer {
  seatId: SeatId;
  /** The chips that the player can still bet. */
  wallet: number;
  /** The player's bet in this betting round. */
  bet: number;
  /** The chips that the player has paid in this hand, with the bet of this betting round. */
  paid: number;
  isFold: boolean;
  /** The highest bet when the player acted last. Without a full raise since then he may not raise again. */
  answered?: number;
}

/** What players have to pay before the cards come, in the table's smallest chips. */
export interface ForcedBets {
  /** The ante that everybody pays. */
  ante: number;
  /** The small blind. */
  small: number;
  /** The big blind. */
  big: number;
  /** The blind that the button alone pays, and others match. */
  buttonBlind: number;
  /** The ante that the big blind alone pays, for the whole table. */
  bigBlindAnte: number;
}

export interface Choices {
  canCheck: boolean;
  canCall: boolean;
  canBet: boolean;
  /** True also for the first bet of a betting round, which is made by the move "raise". */
  canRaise: boolean;
  canAllIn: boolean;
  /** True when the player can only go all in or fold. */
  mustAllIn: boolean;
  /** The chips that a call adds to the bet. */
  call: number;
  /** The lowest raise, as the whole bet of the betting round. */
  minRaise: number;
  /** The highest raise, as the whole bet of the betting round. */
  max: number;
}

/** A pot of the hand, in the table's smallest chips. */
export interface HandPot {
  pot: number;
  /** The seats that paid into the pot; a single payer gets it back. */
  fromSeatId: SeatId[];
  /** The chips that each seat of `fromSeatId` paid, in the same order. */
  contribution: number[];
  /** The seats that can win the pot. */
  contenders: SeatId[];
}

/** The betting at the beginning of a hand: antes and blinds are paid, and the first player has to act. */
export function startHand(start: {
  limit: BetLimitKind;
  bets: ForcedBets;
  buttonSeat: SeatId;
  players: { seatId: SeatId; wallet: number }[];
}): Hand {
  const { bets } = start;
  const hand: Hand = {
    ...start,
    round: 'PRE_FLOP',
    players: start.players
      .map(({ seatId, wallet }) => ({ seatId, wallet, bet: 0, paid: 0, isFold: false }))
      .sort((a, b) => a.seatId - b.seatId),
    highest: Math.max(bets.small, bets.big, bets.buttonBlind),
    raise: smallestBet(bets),
    raises: bets.big || bets.buttonBlind ? 1 : 0,
    dead: 0,
  };
  for (const player of hand.players) post(player, bets.ante, false);
  const { small, big } = blindSeats(hand);
  post(playerAt(hand, small), bets.small, true);
  post(playerAt(hand, big), bets.big, true);
  post(playerAt(hand, hand.buttonSeat), bets.buttonBlind, true);
  const bigBlind = playerAt(hand, big);
  hand.dead = Math.min(bets.bigBlindAnte, bigBlind?.wallet ?? 0);
  if (bigBlind) bigBlind.wallet -= hand.dead;
  hand.toAct = nextToAct(hand, bets.big ? big : hand.buttonSeat);
  return hand;
}

/** The seats that post the blinds. With two players the button posts the small one. */
export function blindSeats(hand: Pick<Hand, 'players' | 'buttonSeat'>): { small: SeatId; big: SeatId } {
  const [first, second, third] = clockwise(hand.players, hand.buttonSeat).map(({ seatId }) => seatId);
  return third === undefined
    ? { small: second ?? hand.buttonSeat, big: first ?? hand.buttonSeat }
    : { small: first as SeatId, big: second as SeatId };
}

/** What the seat to act may do; undefined when nobody has to act. */
export function choices(hand: Hand): Choices | undefined {
  const player = playerAt(hand, hand.toAct);
  if (!player) return;
  const stake = player.wallet + player.bet;
  const call = toCall(hand, player);
  if (hand.limit === 'all in or fold') {
    const none = { canCheck: false, canCall: false, canBet: false, canRaise: false };
    return { ...none, canAllIn: true, mustAllIn: true, call, minRaise: stake, max: stake };
  }
  const max = hand.limit === 'pot limit' ? Math.min(stake, hand.highest + pool(hand) + call) : stake;
  // A player who has acted may raise again only when others have added a full raise since, in one move or in several.
  const isReopened = player.answered === undefined || hand.highest - player.answered >= hand.raise;
  const mayRaise = stake > hand.highest && isReopened && rivalsOf(hand, player).some(hasChips);
  const mustAllIn = call >= player.wallet && stake < hand.highest;
  return {
    canCheck: call === 0,
    canCall: call > 0 && !mustAllIn,
    canBet: mayRaise && hand.highest === 0,
    canRaise: mayRaise,
    canAllIn: hand.limit === 'free all in' || mustAllIn || call === player.wallet || (mayRaise && max === stake),
    mustAllIn,
    call,
    minRaise: Math.min(hand.highest + hand.raise, max),
    max,
  };
}

/** The limits at which a player who can't cover the bet may call with all his chips; at the others he moves all in. */
const callsAllIn = new Set<BetLimitKind>(['no limit', 'pot limit']);

/** A move that a seat has made; `bet` is its whole bet in this betting round. */
export type MoveMade = Pick<PreviousControl, 'command' | 'effectiveCommand'> & { seatId: SeatId; bet: number };

/** Makes a move of the seat to act; a raise brings its whole bet to `total`. Undefined when it is not allowed. */
export function act(hand: Hand, command: Move, total = 0): { hand: Hand; done: MoveMade } | undefined {
  const can = choices(hand);
  const actor = playerAt(hand, hand.toAct);
  if (!can || !actor) return;
  const stake = actor.wallet + actor.bet;
  const bet = {
    fold: actor.bet,
    check: can.canCheck ? actor.bet : undefined,
    call: can.canCall || (can.mustAllIn && callsAllIn.has(hand.limit)) ? actor.bet + can.call : undefined,
    raise: can.canRaise && total >= can.minRaise && total <= can.max ? total : undefined,
    allIn: can.canAllIn ? stake : undefined,
  }[command];
  if (bet === undefined) return;

  const added = bet - actor.bet;
  const player: HandPlayer = {
    ...actor,
    wallet: actor.wallet - added,
    bet,
    paid: actor.paid + added,
    isFold: command === 'fold',
    answered: Math.max(bet, hand.highest),
  };
  const next: Hand = { ...hand, players: hand.players.map((each) => (each === actor ? player : each)) };
  const isRaise = bet > hand.highest;
  if (isRaise) {
    next.highest = bet;
    next.raise = Math.max(hand.raise, bet - hand.highest);
    next.raises = hand.raises + 1;
  }
  next.toAct = nextToAct(next, player.seatId);
  // A betting round's first bet is a "bet", then comes a "raise", and every later one is a "reRaise".
  const raised = (['bet', 'raise', 'reRaise'] as const)[Math.min(hand.raises, 2)];
  const effectiveCommand = command === 'fold' || command === 'check' ? command : isRaise ? raised : 'call';
  return {
    hand: next,
    done: {
      seatId: player.seatId,
      command,
      effectiveCommand: added > 0 && player.wallet === 0 ? 'allIn' : (effectiveCommand ?? 'raise'),
      bet,
    },
  };
}

/** Begins the next betting round, behind the button. */
export function nextRound(hand: Hand): Hand {
  const rounds: BettingRound[] = ['PRE_FLOP', 'FLOP', 'TURN', 'RIVER'];
  const next: Hand = {
    ...hand,
    round: rounds[rounds.indexOf(hand.round) + 1] ?? 'RIVER',
    players: hand.players.map((player) => ({ ...player, bet: 0, answered: undefined })),
    highest: 0,
    raise: smallestBet(hand.bets),
    raises: 0,
  };
  next.toAct = nextToAct(next, hand.buttonSeat);
  return next;
}

export function contenders(hand: Hand): HandPlayer[] {
  return hand.players.filter(({ isFold }) => !isFold);
}

/** Whether nobody can bet any more in this hand: no turn is open, and at most one who is still in has chips. */
export function isAllIn(hand: Hand): boolean {
  return hand.toAct === undefined && contenders(hand).filter(hasChips).length < 2;
}

/** The pots, the main one first. What nobody matched comes last, as a pot of its payer alone. */
export function pots(hand: Hand): HandPot[] {
  const excess = unmatched(hand);
  const paid = (player: HandPlayer) => player.paid - (player.seatId === excess?.seatId ? excess.amount : 0);
  const levels = [...new Set(contenders(hand).map(paid))].sort((a, b) => a - b);
  const result = levels.map((level, index): HandPot => {
    const below = levels[index - 1] ?? 0;
    // Players who folded may have paid more than anybody who is still in.
    const top = index === levels.length - 1 ? Number.POSITIVE_INFINITY : level;
    const payers = hand.players.filter((player) => paid(player) > below);
    const contribution = payers.map((player) => Math.min(paid(player), top) - below);
    return {
      pot: contribution.reduce((sum, part) => sum + part, index === 0 ? hand.dead : 0),
      fromSeatId: seatIds(payers),
      contribution,
      contenders: seatIds(contenders(hand).filter((player) => paid(player) >= level)),
    };
  });
  if (excess) {
    const seats = [excess.seatId];
    result.push({ pot: excess.amount, fromSeatId: seats, contribution: [excess.amount], contenders: seats });
  }
  return result.filter(({ pot }) => pot > 0);
}

/** What a player who is still in has paid beyond all others; undefined when nobody has. */
function unmatched(hand: Hand): { seatId: SeatId; amount: number } | undefined {
  const [first, second] = [...hand.players].sort((a, b) => b.paid - a.paid);
  const amount = (first?.paid ?? 0) - (second?.paid ?? 0);
  return first && amount > 0 && !first.isFold ? { seatId: first.seatId, amount } : undefined;
}

/**
 * Returns to its payer what was not matched; undefined when there is nothing to return. It is called when nobody can
 * bet any more. `stake` is the payer's bet before the refund, `amount` what he gets back.
 */
export function refund(hand: Hand): { hand: Hand; seatId: SeatId; amount: number; stake: number } | undefined {
  const excess = unmatched(hand);
  const payer = playerAt(hand, excess?.seatId);
  if (!excess || !payer) return;
  const { seatId, amount } = excess;
  // The refund is higher than the bet when it includes a part of the ante, which no opponent could pay in full.
  const bet = Math.max(payer.bet - amount, 0);
  const player = { ...payer, wallet: payer.wallet + amount, bet, paid: payer.paid - amount };
  const players = hand.players.map((each) => (each === payer ? player : each));
  return { hand: { ...hand, players }, seatId, amount, stake: payer.bet };
}

/** How a pot is paid out, in the table's smallest chips. */
export interface Payout {
  pot: HandPot;
  /** The house's share. */
  fee: number;
  winnerSeatIds: SeatId[];
  /** What each winner gets, in the order of the winners. */
  wins: number[];
}

/**
 * Shares the pots out. `best` picks the winners among the contenders of a pot; chips that don't divide go to the first
 * winners behind the button. `feeOf` returns the house's share of a pot, after what was `taken` from those before it.
 */
export function payOut(
  hand: Hand,
  best: (seats: SeatId[]) => SeatId[],
  feeOf: (pot: number, taken: number) => number = () => 0,
): Payout[] {
  const order = seatIds(clockwise(hand.players, hand.buttonSeat));
  let taken = 0;
  return pots(hand).map((pot) => {
    const winners = pot.contenders.length > 1 ? best(pot.contenders) : pot.contenders;
    const fee = pot.fromSeatId.length > 1 ? feeOf(pot.pot, taken) : 0;
    taken += fee;
    const winnerSeatIds = order.filter((seatId) => winners.includes(seatId));
    const share = Math.floor((pot.pot - fee) / winnerSeatIds.length);
    const odd = pot.pot - fee - share * winnerSeatIds.length;
    return { pot, fee, winnerSeatIds, wins: winnerSeatIds.map((_, index) => share + (index < odd ? 1 : 0)) };
  });
}

/** All chips in the pots, with the bets of this betting round. */
export function pool(hand: Hand): number {
  return hand.players.reduce((sum, player) => sum + player.paid, hand.dead);
}

/** The players once round the table: from the seat behind `seatId` to that seat itself. */
export function clockwise<T extends { seatId: SeatId }>(players: readonly T[], seatId: SeatId): T[] {
  return [
    ...players.filter((player) => player.seatId > seatId),
    ...players.filter((player) => player.seatId <= seatId),
  ];
}

/** The least that a player with enough chips can bet, or add by the first raise. */
function smallestBet(bets: ForcedBets): number {
  return bets.big || bets.buttonBlind || bets.ante;
}

function playerAt(hand: Hand, seatId: SeatId | undefined): HandPlayer | undefined {
  return hand.players.find((player) => player.seatId === seatId);
}

/** Takes an ante or a blind from a player, as far as his chips go. Only a blind counts as a bet. */
function post(player: HandPlayer | undefined, amount: number, isBlind: boolean): void {
  if (!player) return;
  const posted = Math.min(amount, player.wallet);
  player.wallet -= posted;
  player.paid += posted;
  if (isBlind) player.bet += posted;
}

function hasChips(player: HandPlayer): boolean {
  return player.wallet > 0;
}

function rivalsOf(hand: Hand, player: HandPlayer): HandPlayer[] {
  return contenders(hand).filter((other) => other.seatId !== player.seatId);
}

/** The chips that a player needs to call. Against players who are all in, only what they have bet has to be matched. */
function toCall(hand: Hand, player: HandPlayer): number {
  const rivals = rivalsOf(hand, player);
  const highest = rivals.some(hasChips) ? hand.highest : Math.max(0, ...rivals.map(({ bet }) => bet));
  return Math.min(player.wallet, Math.max(0, highest - player.bet));
}

/** The next seat behind `after` that has to act; there is none when the betting round is over. */
function nextToAct(hand: Hand, after: SeatId): SeatId | undefined {
  if (contenders(hand).length < 2) return;
  return clockwise(contenders(hand), after).find((player) => {
    if (!hasChips(player)) return false;
    return toCall(hand, player) > 0 || (player.answered === undefined && rivalsOf(hand, player).some(hasChips));
  })?.seatId;
}

function seatIds(players: readonly { seatId: SeatId }[]): SeatId[] {
  return players.map(({ seatId }) => seatId);
}
