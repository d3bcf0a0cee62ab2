import { inSlots, type Shape } from '../../ingame/arrange/arrangement';
import type { LaidHand, LevelType } from '../../wire/arrangeTable';
import type { Card } from '../../wire/basics';

/** The shape of a hand of so many cards, with two levels of two. The server counts a level's cards from the right. */
export const twoLevels = (cards: number): Shape => ({ cards, tiers: [2, 2], isMirrored: true });

/** What a hand of two levels is worth. */
export interface Levels {
  /** What each level makes, the upper one first. A claim has its name alone, if it is told, or a pair on each level. */
  types: LevelType[];
  /** True for a claim: four cards that win as a whole, as four of a kind do. */
  isClaim: boolean;
}

/** How a hand is shown: its cards, in the order of their places at the seat, and what its levels make. */
export function shownLevels({ cardLevels, cards = [], type = [null, null] }: LaidHand): {
  cards: Card[];
  levels: Levels;
} {
  const [lower = null, upper = null] = type;
  const laid = inSlots(twoLevels(4), cardLevels).filter((card) => card !== undefined);
  if (lower !== null && upper !== null) return { cards: laid, levels: { types: [upper, lower], isClaim: false } };
  // The claim "po po" is a pair on each level.
  if (upper === 'poPo') return { cards: laid, levels: { types: ['pair', 'pair'], isClaim: true } };
  // Where only four cards are dealt, those of another claim are shown from the last one to the first, however they were
  // laid. Of more cards, the levels say which four make the claim.
  return {
    cards: cards.length > 4 ? laid : cards.toReversed(),
    levels: { types: upper === null ? [] : [upper], isClaim: true },
  };
}
