import type { HandRank } from '../wire/basics';

/** The hands of poker, the best one first, each with an example whose cards are in the short deck too. */
const EXAMPLES: [HandRank, string][] = [
  ['royalFlush', 'A♠ K♠ Q♠ J♠ 10♠'],
  ['straightFlush', '10♥ 9♥ 8♥ 7♥ 6♥'],
  ['fourOfAKind', '9♠ 9♥ 9♦ 9♣ K♠'],
  ['fullHouse', 'J♠ J♥ J♣ 8♦ 8♠'],
  ['flush', 'A♦ J♦ 9♦ 8♦ 6♦'],
  ['straight', 'Q♣ J♦ 10♠ 9♥ 8♣'],
  ['threeOfAKind', 'Q♠ Q♥ Q♦ 9♣ 7♠'],
  ['twoPair', 'K♦ K♣ 8♠ 8♥ A♣'],
  ['onePair', 'A♠ A♥ J♣ 9♦ 7♣'],
  ['highCard', 'A♣ Q♦ 10♠ 8♥ 6♣'],
];

/**
 * The hands of poker, the best one first, each with an example. In the short deck a flush is rarer than a full house.
 */
export function pokerRanks(isShort: boolean): [HandRank, string][] {
  // Full house and flush have the indexes 3 and 4.
  return isShort ? EXAMPLES.toSpliced(3, 2, ...EXAMPLES.slice(3, 5).reverse()) : EXAMPLES;
}
