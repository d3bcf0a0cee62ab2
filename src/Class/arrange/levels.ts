import { inSlots, type Shape } from '../../ingame/arrange/arrangement';
import type { LaidHand, LevelType } from '../../wire/arrangeTable';
import type { Card } from '../../wire/basics';

/** The shape of a hand with so many cards, of which four go into two levels. */
export const twoLevels = (cards: number): Shape => ({ cards, tiers: [2, 2], isMirrored: true });

/** What a hand of two levels is worth. */
export interface Levels {
  /** What each level makes, the upper one first; of a claim, mostly its name alone. */
  types: LevelType[];
  /** True for a claim: four cards that win as a whole, as four of a kind do. */
  isClaim: boolean;
}

/** A hand as it is shown: its cards by place, and what they make. */
export function shownLevels({ cardLevels, cards = [], type = [null, null] }: LaidHand): {
  cards: Card[];
  levels: Levels;
} {
  const [lower = null, upper = null] = type;
  const laid = inSlots(twoLevels(4), cardLevels).filter((card) => card !== undefined);
  if (lower !== null && upper !== null) return { cards: laid, levels: { types: [upper, lower], isClaim: false } };
  // This claim is a pair on each level.
  if (upper === 'poPo') return { cards: laid, levels: { types: ['pair', 'pair'], isClaim: true } };
  return {
    cards: cards.length > 4 ? laid : cards.toReversed(),
    levels: { types: upper === null ? [] : [upper], isClaim: true },
  };
}
