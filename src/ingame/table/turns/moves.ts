import { roundTo } from '../../../app/texts/numbers';
import type { Amount, Id, SeatId } from '../../../wire/basics';
import type { PollPlayer, PreviousControl } from '../../../wire/betting';
import type { BettingSeat, BettingState } from '../betting/contract';

/** A hand in which players bet one after the other: hold'em and domino qq. */
export interface TurnHand extends BettingState {
  readonly seats: readonly TurnSeat[];
  readonly buttonSeat?: SeatId | undefined;
  /** True when the result has been told. */
  readonly isOver?: boolean;
}

/** A seat in a `TurnHand`, with its player and his last move. */
export interface TurnSeat extends BettingSeat {
  /** The player; absent while nobody is known to sit there. */
  readonly uid?: Id | undefined;
  /** The last move in this betting round, by its effect: a raise of all chips is "allIn". Blinds don't count. */
  readonly move?: PreviousControl['effectiveCommand'] | undefined;
  /** The betting round of `move`. After a reload, the move may be told before the hand is known to be in it. */
  readonly movedIn?: TurnHand['state'] | undefined;
  /** A bet of which a part was paid back: the `rest` that stays, and the betting round in which that happened. */
  readonly refund?: { readonly state: TurnHand['state']; readonly rest: Amount } | undefined;
}

/** The states of a hand in which players bet, in their order. */
const BETTING_ROUNDS: TurnHand['state'][] = ['PRE_FLOP', 'FLOP', 'TURN', 'RIVER'];

export const noBet = { bet: 0, move: undefined, movedIn: undefined };

export const isBetting = (hand: Pick<TurnHand, 'state'>) => BETTING_ROUNDS.includes(hand.state);

/**
 * Whether an event repeats the state of the hand for a player who has come back. Some servers write "undefined" for no.
 */
export const isRejoin = (rejoin: unknown) => Boolean(rejoin) && rejoin !== 'undefined';

export function withSeat<H extends TurnHand>(hand: H, seatId: SeatId, change: Partial<H['seats'][number]>): H {
  return { ...hand, seats: hand.seats.map((seat, id) => (id === Number(seatId) ? { ...seat, ...change } : seat)) };
}

/** The hand after the beginning of a turn. Its player is in the hand, even if a list of seats has said otherwise. */
export function withTurn<H extends TurnHand>(hand: H, turn: PollPlayer): H {
  const { seats } = withSeat<TurnHand>(hand, turn.seatId, { isPlaying: true, isFold: false });
  return { ...hand, seats, turn };
}

/**
 * The hand after a move. Several events tell the same move, so its bet only counts in its own betting round. A fold or
 * an all-in also counts in a later one, where it may be told for the first time. Once the hands have been opened, no
 * move counts.
 */
export function withMove<H extends TurnHand>(hand: H, move: PreviousControl | undefined): H {
  const seat = move && hand.seats[move.seatId];
  if (!move || !seat || hand.isRevealed) return hand;
  const isEarlier = seat.isPlaying && BETTING_ROUNDS.indexOf(move.state) < BETTING_ROUNDS.indexOf(hand.state);
  if (move.state !== hand.state && !isEarlier) return hand;
  const isFold = seat.isFold || move.effectiveCommand === 'fold';
  // A player who has got a part of his bet back has chips again: he isn't all in any more.
  const keptBet = isPaidBack(hand, move) ? seat.refund?.rest : undefined;
  const isAllIn = seat.isAllIn || (move.effectiveCommand === 'allIn' && keptBet === undefined);
  if (isEarlier) return { ...hand, seats: withSeat<TurnHand>(hand, move.seatId, { isFold, isAllIn }).seats };
  const bet = isFold ? seat.bet : (keptBet ?? move.amount ?? seat.bet);
  const { seats } = withSeat<TurnHand>(hand, move.seatId, { ...moveOf(hand, move), isFold, isAllIn, bet });
  return { ...hand, seats, totalPool: roundTo(hand.totalPool + bet - seat.bet, 2) };
}

/** Whether a part of this bet has been paid back since the move. */
export function isPaidBack(hand: TurnHand, move: PreviousControl): boolean {
  const refund = hand.seats[move.seatId]?.refund;
  return refund !== undefined && BETTING_ROUNDS.indexOf(move.state) <= BETTING_ROUNDS.indexOf(refund.state);
}

/**
 * The fields of a seat after a move. They are empty after a blind, after a move of an earlier betting round, and once
 * the hands have been opened.
 */
export function moveOf(hand: TurnHand, move: PreviousControl): Pick<TurnSeat, 'move' | 'movedIn'> {
  // After a reload a move may be told before the state of the hand, which is "JOIN" until then.
  const isCurrent = isBetting(hand)
    ? BETTING_ROUNDS.indexOf(move.state) >= BETTING_ROUNDS.indexOf(hand.state)
    : hand.state === 'JOIN';
  const isShown = isCurrent && !hand.isRevealed && !move.smallBlind && !move.bigBlind;
  return isShown ? { move: move.effectiveCommand, movedIn: move.state } : { move: undefined, movedIn: undefined };
}

/** A text that tells one move from all others of its hand. */
export const moveKey = ({ state, seatId, command, currentWallet }: PreviousControl) =>
  [state, seatId, command, currentWallet].join('-');

/** Returns the move if the seat that made it differs between the two states: the player has not seen the move yet. */
export function newMove(before: TurnHand, after: TurnHand, move?: PreviousControl): PreviousControl | undefined {
  const seatBefore = move && before.seats[move.seatId];
  const seatAfter = move && after.seats[move.seatId];
  const hasChanged =
    seatBefore &&
    seatAfter &&
    (seatBefore.move !== seatAfter.move || seatBefore.bet !== seatAfter.bet || seatBefore.isFold !== seatAfter.isFold);
  return hasChanged ? move : undefined;
}

/**
 * The move for the bubble at a seat: the player's last one in this betting round, until somebody else has bet more. An
 * all-in stays until the betting round is over, a fold until the last one is.
 */
export function bubbleOf(hand: TurnHand, seat: TurnSeat): TurnSeat['move'] {
  if (!isBetting(hand)) return undefined;
  if (seat.isFold) return 'fold';
  const highest = Math.max(...hand.seats.map(({ bet }) => bet));
  return seat.isAllIn || seat.bet >= highest ? seat.move : undefined;
}

/** The seats that are still in the hand, beginning to the left of the dealer. */
export function inTurn({ seats, buttonSeat = 0 }: TurnHand): SeatId[] {
  const order = seats.map((_, index) => (buttonSeat + 1 + index) % seats.length);
  return order.filter((seatId) => seats[seatId]?.isPlaying && !seats[seatId]?.isFold);
}
