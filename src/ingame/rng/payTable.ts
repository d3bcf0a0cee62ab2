import type { VideoPokerHand } from '../../wire/videoPoker';

/** The hands that pay, the best one first, with the text key of their name and how many times the bet they pay. */
export const PAY_TABLE: Record<VideoPokerHand, { label: string; odds: number }> = {
  royalFlush: { label: 'royal flush', odds: 250 },
  straightFlush: { label: 'straight flush', odds: 50 },
  fourOfAKind: { label: 'four of a kind', odds: 20 },
  fullHouse: { label: 'full house', odds: 6 },
  flush: { label: 'flush', odds: 5 },
  straight: { label: 'straight', odds: 4 },
  threeOfAKind: { label: 'three of a kind', odds: 3 },
  twoPair: { label: 'two pair', odds: 2 },
  jacksOrBetter: { label: 'jacks or better', odds: 1 },
};

/** The hands that pay, the best one first. */
export const HANDS = Object.keys(PAY_TABLE) as VideoPokerHand[];

export const isPayingHand = (key: unknown): key is VideoPokerHand => HANDS.includes(key as VideoPokerHand);

/** The highest bet, as a multiple of the lowest one. */
export const MAX_MULTIPLIER = 5;

/** What the hand pays, as a multiple of the lowest bet. A royal flush pays more to a player who has bet the most. */
export function payout(hand: VideoPokerHand, multiplier: number): number {
  return multiplier * (hand === 'royalFlush' && multiplier === MAX_MULTIPLIER ? 800 : PAY_TABLE[hand].odds);
}
