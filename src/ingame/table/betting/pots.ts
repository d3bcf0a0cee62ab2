import type { Pot } from '../../../wire/betting';

/** Which pots are shown, by number. What a single seat has paid goes back to it, unless there is nothing else. */
export function shownPots(pots: readonly Pot[]): number[] {
  const payers = pots.length > 1 ? 2 : 0;
  return pots.flatMap(({ fromSeatId }, index) => (fromSeatId && fromSeatId.length >= payers ? [index] : []));
}

/** The main pot stands alone, the side pots below it in rows: how high each row is, with few pots and with many. */
export const potRows = [
  { pots: [0], few: 70, many: 0 },
  { pots: [1, 2, 3], few: 175, many: 105 },
  { pots: [4, 5, 6], few: 250, many: 180 },
  { pots: [7], few: 300, many: 300 },
];
