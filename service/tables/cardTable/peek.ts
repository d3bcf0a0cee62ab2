import type { SeatId } from '../../../src/wire/basics';
import type { CardTable, Looking } from './cardTable';

/** Opens the time in which players only look at what they were dealt, and say when they have. */
export function openPeek(_table: CardTable, setDone: (seatId: SeatId) => void): Looking {
  return {
    seconds: 14,
    told: ({ type: handRank }) => (handRank ? { type: handRank } : {}),
    hears: { cardPeeked: ({ seat }) => seat && setDone(seat.seatId) },
  };
}
