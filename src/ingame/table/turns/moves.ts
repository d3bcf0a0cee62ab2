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

export interface TurnSeat extends BettingSeat {
  /** The player; absent on a free seat. */
  readonly uid?: Id | undefined;
  /** The last move in this betting round; a blind is none. */
  readonly move?: PreviousControl['effectiveCommand'] | undefined;
  /** The betting round of that move. */
  readonly movedIn?: TurnHand['state'] | undefined;
  /** What is left of the bet after part of it went back, and the betting round in which that happened. */
  readonly refund?: { readonly state: TurnHand['state']; readonly rest: Amount } | undefined;
}

const BETTING: TurnHand['state'][] = ['PRE_FLOP', 'FLOP', 'TURN', 'RIVER'];

/** What a seat has bet and done when a betting round begins. */
export const noBet = { bet: 0, move: undefined, movedIn: undefined };

export const isBetting = (hand: Pick<TurnHand, 'state'>) => BETTING.includes(hand.state);

/** Whether an event tells a player who comes back how things stand. Servers write "undefined" where they mean no. */
export const isRejoin = (rejoin: unknown) => Boolean(rejoin) && rejoin !== 'undefined';

export function withSeat<H extends TurnHand>(hand: H, seatId: SeatId, change: Partial<H['seats'][number]>): H {
  return { ...hand, seats: hand.seats.map((seat, id) => (id === Number(seatId) ? { ...seat, ...change } : seat)) };
}

/** The hand with this turn. A player who is asked has a hand to play, whatever the lists have said. */
export function withTurn<H extends TurnHand>(hand: H, turn: PollPlayer): H {
  const { seats } = withSeat<TurnHand>(hand, turn.seatId, { isPlaying: true, isFold: false });
  return { ...hand, seats, turn };
}

/**
 * The hand after this move, which is told several times. It counts in its own betting round only, and not once the
 * hands are open.
 */
export function withMove<H extends TurnHand>(hand: H, move: PreviousControl | undefined): H {
  const seat = move && hand.seats[move.seatId];
  if (!move || !seat || hand.isRevealed || move.state !== hand.state) return hand;
  const isFold = seat.isFold || move.effectiveCommand === 'fold';
  const rest = isPaidBack(hand, move) ? seat.refund?.rest : undefined;
  const isAllIn = seat.isAllIn || (move.effectiveCommand === 'allIn' && rest === undefined);
  const bet = isFold ? seat.bet : (rest ?? move.amount ?? seat.bet);
  const { seats } = withSeat<TurnHand>(hand, move.seatId, { ...moveOf(hand, move), isFold, isAllIn, bet });
  return { ...hand, seats, totalPool: roundTo(hand.totalPool + bet - seat.bet, 2) };
}

/** Whether the move is older than what went back to its player. */
export function isPaidBack(hand: TurnHand, move: PreviousControl): boolean {
  const refund = hand.seats[move.seatId]?.refund;
  return refund !== undefined && BETTING.indexOf(move.state) <= BETTING.indexOf(refund.state);
}

/** What a seat keeps of a move: nothing of a blind, nor of a betting round that is over. */
export function moveOf(hand: TurnHand, move: PreviousControl): Pick<TurnSeat, 'move' | 'movedIn'> {
  const isToCome = isBetting(hand) ? BETTING.indexOf(move.state) >= BETTING.indexOf(hand.state) : hand.state === 'JOIN';
  const isShown = isToCome && !hand.isRevealed && !move.smallBlind && !move.bigBlind;
  return isShown ? { move: move.effectiveCommand, movedIn: move.state } : { move: undefined, movedIn: undefined };
}

/** A text that tells one move from all others of its hand. */
export const moveKey = ({ state, seatId, command, currentWallet }: PreviousControl) =>
  [state, seatId, command, currentWallet].join('-');

/** The move, if this is the first that is heard of it. */
export function newMove(before: TurnHand, after: TurnHand, move?: PreviousControl): PreviousControl | undefined {
  const old = move && before.seats[move.seatId];
  const seat = move && after.seats[move.seatId];
  const hasChanged = old && seat && (old.move !== seat.move || old.bet !== seat.bet || old.isFold !== seat.isFold);
  return hasChanged ? move : undefined;
}

/**
 * The move that is written at a seat: the player's last one, as long as it still holds. A player who was raised has yet
 * to answer.
 */
export function bubbleOf(hand: TurnHand, seat: TurnSeat): TurnSeat['move'] {
  if (!isBetting(hand)) return undefined;
  if (seat.isFold) return 'fold';
  const highest = Math.max(...hand.seats.map(({ bet }) => bet));
  return seat.isAllIn || seat.bet >= highest ? seat.move : undefined;
}

/** The seats that are still in the hand, from the dealer's left on. */
export function inTurn({ seats, buttonSeat = 0 }: TurnHand): SeatId[] {
  const order = seats.map((_, index) => (buttonSeat + 1 + index) % seats.length);
  return order.filter((seatId) => seats[seatId]?.isPlaying && !seats[seatId]?.isFold);
}
