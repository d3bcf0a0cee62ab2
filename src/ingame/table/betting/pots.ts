import type { Pot } from '../../../wire/betting';

/**
 * The numbers of the pots that are shown. A pot into which only one seat has paid is left out, since its chips go back
 * to that seat; it is shown if it is the only one.
 */
export function shownPots(pots: readonly Pot[]): number[] {
  const leastPayers = pots.length > 1 ? 2 : 0;
  return pots.flatMap(({ fromSeatId }, index) => (fromSeatId && fromSeatId.length >= leastPayers ? [index] : []));
}

export const POT_COLOURS = ['red', 'blue', 'green', 'yellow', 'teal', 'orange', 'pink', 'purple'];
export const chipStack = (pot: number) => `misc-${POT_COLOURS[pot]}ChipStack.png`;

/** The greatest width of a row of pots, between the bets on both sides. A layout may set a smaller one. */
export const ROW_WIDTH = 560;

/**
 * The rows in which the pots stand, each with its upper edge and the greatest scale of its boxes. Pot 0 is the main
 * pot. `few` is for up to three side pots, and `many` for more. `column` replaces `few` at tables that are too narrow
 * for it. Only `few` leaves room for amounts in the player's own currency.
 */
export const potRows: Record<'few' | 'many' | 'column', { pots: number[]; y: number; scale?: number }[]> = {
  few: [
    { pots: [0], y: 70 },
    { pots: [1, 2, 3], y: 158 },
  ],
  many: [
    { pots: [0], y: 70 },
    { pots: [1, 2, 3], y: 128 },
    { pots: [4, 5, 6, 7], y: 180 },
  ],
  column: [
    { pots: [0], y: 70 },
    { pots: [1], y: 122, scale: 0.82 },
    { pots: [2], y: 159, scale: 0.82 },
    { pots: [3], y: 196, scale: 0.82 },
  ],
};
