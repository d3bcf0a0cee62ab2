import type { Pot } from '../../../wire/betting';

/**
 * The numbers of the pots that are shown. What a single seat has paid goes back to it, unless there is nothing else.
 */
export function shownPots(pots: readonly Pot[]): number[] {
  const payers = pots.length > 1 ? 2 : 0;
  return pots.flatMap(({ fromSeatId }, index) => (fromSeatId && fromSeatId.length >= payers ? [index] : []));
}

/** The colours of the chips in the pots: each pot has its own. */
export const POT_COLOURS = ['red', 'blue', 'green', 'yellow', 'teal', 'orange', 'pink', 'purple'];
export const chipStack = (pot: number) => `misc-${POT_COLOURS[pot]}ChipStack.png`;

/** The greatest width of a row of pots: bets lie on both sides of it. */
export const ROW_WIDTH = 560;

/**
 * The rows in which the pots stand, the main pot alone in the first: how high each row is, and how large its pots are
 * at most. More than three side pots take the room of the lines in the player's own currency; so does a column, for
 * where a row is too wide.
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
