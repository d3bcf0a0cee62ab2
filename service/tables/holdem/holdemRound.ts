import type { Card, Flag, SeatId } from '../../../src/wire/basics';
import type { PreviousControl } from '../../../src/wire/betting';
import type { HoldemEvents, HoldemResult, HoldemState, HoldemStateChange } from '../../../src/wire/holdem';
import { contenders } from '../betting/rules';
import type { TurnRound } from '../betting/turns';
import { type BestHand, bestHand, compare, type PokerGameId } from '../room/ranking';
import type { Person, Room, Seat } from '../room/room';
import type { Stakes } from './stakes';

/** A poker table from one hand to the next. */
export interface Play {
  room: Room;
  gameId: PokerGameId;
  stakes: Stakes;
  state: HoldemState;
  /** The last change of the state as it was told, for those who come to the table later. */
  change?: HoldemStateChange;
  buttonSeat: SeatId;
  roundId: number;
  /** The running hand; there is none between two. */
  round?: Round;
}

/** One hand from the shuffle to the last chip. */
export interface Round extends TurnRound {
  id: number;
  cards: Map<SeatId, Card[]>;
  /** All five cards of the board, from the start. */
  board: Card[];
  /** The number of cards of the board that lie on the table. */
  openCount: number;
  /** The last move of each seat in this betting round. */
  moves: Map<SeatId, PreviousControl>;
  /** True when the hands were opened before the show-down, since nobody could bet any more. */
  isRevealed: boolean;
  /** The event with which the hands were opened, for those who come to the table later. */
  reveal?: HoldemEvents['revealPrivateCards'][0];
  /** The cards to show at the end, by alias: their players want it, or somebody has paid to see them. */
  marked: Map<SeatId, Set<number>>;
  /**
   * The result as it was told, and when it is over. `hits` says whether the turn card made an insurance pay, and
   * whether the river card did.
   */
  result?: { said: HoldemResult; endsAt: number; hits: [turn: Flag, river: Flag] };
  /** The players who have paid to see the cards of the board that were never dealt. */
  rabbits: Set<Person>;
}

/** Whether a seat takes part in the hand, folded or not. */
export function isIn(round: Round | undefined, seat: Seat | undefined): boolean {
  return seat !== undefined && round?.seats.get(seat.seatId) === seat;
}

/** A player's own cards; undefined when he has none. */
export function cardsOf(round: Round | undefined, { seat }: Person): Card[] | undefined {
  return seat && isIn(round, seat) ? round?.cards.get(seat.seatId) : undefined;
}

/** The hands of the players who are still in, with the cards on the table. */
export function rankings({ gameId }: Play, round: Round): Map<SeatId, BestHand> {
  const board = round.board.slice(0, round.openCount);
  return new Map(
    contenders(round.hand).map(({ seatId }) => [seatId, bestHand(gameId, round.cards.get(seatId) ?? [], board)]),
  );
}

/** Those of the seats that have the best hand: several, when their hands are equal. */
export function bestOf(seats: SeatId[], hands: Map<SeatId, BestHand>): SeatId[] {
  /** Above 0 when the hand of seat `a` beats that of seat `b`. */
  const lead = (a: SeatId, b: SeatId) => compare(hands.get(a) as BestHand, hands.get(b) as BestHand);
  const best = seats.reduce((top, seatId) => (lead(seatId, top) > 0 ? seatId : top));
  return seats.filter((seatId) => lead(seatId, best) === 0);
}
