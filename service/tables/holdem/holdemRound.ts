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
  /** The last change of the state as it was told, for those who come back. */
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
  /** All five cards of the board from the start; `open` of them lie on the table. */
  board: Card[];
  open: number;
  /** The last move of each seat in this betting round. */
  moves: Map<SeatId, PreviousControl>;
  /** True when the hands are open, and nobody bets any more. */
  isRevealed: boolean;
  /** How the hands were opened, for those who come back. */
  reveal?: HoldemEvents['revealPrivateCards'][0];
  /** Cards that their players want to show at the end, by alias. */
  marked: Map<SeatId, Set<number>>;
  result?: { said: HoldemResult; endsAt: number; hits: [turn: Flag, river: Flag] };
  /** The players who have looked at the missing cards. */
  rabbits: Set<Person>;
}

export function isIn(round: Round | undefined, seat: Seat | undefined): boolean {
  return seat !== undefined && round?.seats.get(seat.seatId) === seat;
}

export function cardsOf(round: Round | undefined, { seat }: Person): Card[] | undefined {
  return seat && isIn(round, seat) ? round?.cards.get(seat.seatId) : undefined;
}

/** The hands of the players who are still in, with the cards on the table. */
export function rankings({ gameId }: Play, round: Round): Map<SeatId, BestHand> {
  const board = round.board.slice(0, round.open);
  return new Map(
    contenders(round.hand).map(({ seatId }) => [seatId, bestHand(gameId, round.cards.get(seatId) ?? [], board)]),
  );
}

/** The seats with the best hand; several share. */
export function bestOf(seats: SeatId[], hands: Map<SeatId, BestHand>): SeatId[] {
  const strength = (a: SeatId, b: SeatId) => compare(hands.get(a) as BestHand, hands.get(b) as BestHand);
  const best = seats.reduce((top, seatId) => (strength(seatId, top) > 0 ? seatId : top));
  return seats.filter((seatId) => strength(seatId, best) === 0);
}
