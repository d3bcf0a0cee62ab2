import type { Pot } from '../../../wire/betting';

/** Which pots are shown, by number. What a single seat has paid goes back to it, unless there is nothing else. */
export function shownPots(pots: readonly Pot[]): number[] {
  const payers = pots.length > 1 ? 2 : 0;
  return pots.flatMap(({ fromSeatId }, index) => (fromSeatId && fromSeatId.length >= payers ? [index] : []));
}

/** Each pot has chips of its own colour. */
export const STACKS = ['red', 'blue', 'green', 'yellow', 'teal', 'orange', 'pink', 'purple'];
export const chipStack = (pot: number) => `misc-${STACKS[pot]}ChipStack.png`;

/** So wide a row may be: bets lie on both sides of it. */
export const ROW_WIDTH = 560;

/**
 * The main pot stands alone, the side pots below it in rows: how high each row is, and how large at most. More than
 * three of them take the room of the lines in the player's own currency; so does a column, for where a row is too wide.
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
