import { roundTo } from '../../../app/texts/numbers';
import type { Id, SeatId } from '../../../wire/basics';
import type { PreviousControl } from '../../../wire/betting';
import type { BettingSeat, BettingState } from '../betting';

/** A hand in which players bet one after the other: hold'em and domino qq. */
export interface TurnHand extends BettingState {
  readonly seats: readonly TurnSeat[];
  readonly buttonSeat?: SeatId | undefined;
}

export interface TurnSeat extends BettingSeat {
  /** Absent on a free seat. */
  readonly uid?: Id | undefined;
  /** The last move in this betting round; blinds are none. */
  readonly move?: PreviousControl['effectiveCommand'] | undefined;
}

const BETTING = new Set<string>(['PRE_FLOP', 'FLOP', 'TURN', 'RIVER']);

export const isBetting = (hand: TurnHand) => BETTING.has(hand.state);

export function withSeat<H extends TurnHand>(hand: H, seatId: SeatId, change: Partial<H['seats'][number]>): H {
  return { ...hand, seats: hand.seats.map((seat, id) => (id === Number(seatId) ? { ...seat, ...change } : seat)) };
}

/** A move is told several times; only in its own betting round it is more than a wallet. */
export function withMove<H extends TurnHand>(hand: H, move: PreviousControl | undefined): H {
  const seat = move && hand.seats[move.seatId];
  // Once the hands are open, an uncalled bet has gone back and the last move tells of a wallet that is no more.
  if (!move || !seat || hand.isRevealed) return hand;
  const change = (values: Partial<TurnSeat>) => ({
    ...hand,
    seats: withSeat<TurnHand>(hand, move.seatId, values).seats,
  });
  const wallet = move.currentWallet;
  if (move.state !== hand.state) return change({ wallet });
  const isFold = seat.isFold || move.effectiveCommand === 'fold';
  const bet = isFold ? seat.bet : (move.amount ?? seat.bet);
  return {
    ...change({ wallet, isFold, isAllIn: !isFold && wallet === 0, bet, move: moveOf(hand, move) }),
    totalPool: roundTo(hand.totalPool + bet - seat.bet, 2),
  };
}

export function moveOf({ state, isRevealed }: TurnHand, move: PreviousControl): TurnSeat['move'] {
  return move.state !== state || isRevealed || move.smallBlind || move.bigBlind ? undefined : move.effectiveCommand;
}

/** The move, if this is the first that is heard of it. */
export function newMove(before: TurnHand, after: TurnHand, move?: PreviousControl): PreviousControl | undefined {
  const was = move && before.seats[move.seatId];
  const is = move && after.seats[move.seatId];
  return was && is && (was.move !== is.move || was.bet !== is.bet || was.isFold !== is.isFold) ? move : undefined;
}

/** What the player last did, as long as it still holds: who was raised has yet to answer. */
export function bubbleOf(hand: TurnHand, seat: TurnSeat): TurnSeat['move'] {
  if (!isBetting(hand)) return undefined;
  if (seat.isFold) return 'fold';
  const highest = Math.max(...hand.seats.map(({ bet }) => bet));
  return seat.isAllIn || seat.bet >= highest ? seat.move : undefined;
}

/** The players of the hand, from the dealer's left on. */
export function inTurn({ seats, buttonSeat = 0 }: TurnHand): SeatId[] {
  const order = seats.map((_, index) => (buttonSeat + 1 + index) % seats.length);
  return order.filter((seatId) => seats[seatId]?.isPlaying && !seats[seatId]?.isFold);
}
