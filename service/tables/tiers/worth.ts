import type { Card } from '../../../src/wire/basics';
import { height } from '../room/cards';

export interface TierWorth {
  /** How strong the tier is: the better one has more, equal ones have the same. */
  strength: number;
  /** The tier's points, or the name of what it makes. */
  type: number | string;
  /** Roughly how often the tier wins, 0 to 1: the ways to lay a hand that a player is shown are chosen by it. */
  odds: number;
}

/** Whether a card is a joker: all other cards have lower numbers. */
const isJoker = ({ alias }: Card) => alias > 400;
/** Whether a card is a jack, a queen or a king. */
export const isPicture = ({ rank }: Card) => rank > 10;

/**
 * How many cards there are of each height, which is the rank with the ace above the king: the most first, then the
 * highest. Jokers are left out.
 */
export function groupsOf(cards: readonly Card[]): { height: number; count: number }[] {
  const counts = new Map<number, number>();
  for (const card of cards) if (!isJoker(card)) counts.set(height(card), (counts.get(height(card)) ?? 0) + 1);
  return [...counts]
    .map(([height, count]) => ({ height, count }))
    .sort((a, b) => b.count - a.count || b.height - a.height);
}

/**
 * Counts a tier by points: the last digit of the sum, in which pictures count ten. A tier with a joker always has nine.
 * Three pictures beat any points, and equal cards beat three pictures.
 */
export function byPoints(cards: readonly Card[]): TierWorth {
  const groups = groupsOf(cards);
  const highest = Math.max(0, ...groups.map(({ height }) => height));
  // Grades up to 9 are points; 10 is three pictures, and 11 equal cards. Of equal grades, the highest card decides.
  const worth = (grade: number, type: TierWorth['type']) => ({
    type,
    strength: 15 * grade + highest,
    odds: (Math.min(grade, 10) + highest / 15) / 11,
  });
  if (cards.some(isJoker)) return worth(9, 9);
  if (cards.length > 1 && groups.length === 1) return worth(11, cards.length > 2 ? '3OfAKind' : 'pair');
  if (cards.length > 2 && cards.every(isPicture)) return worth(10, '3Picture');
  const points = cards.reduce((sum, { rank }) => sum + Math.min(rank, 10), 0) % 10;
  return worth(points, points);
}

/** The kinds of poker hands, the lowest first. */
const POKER_KINDS = [
  'High Card',
  'One Pair',
  'Two Pair',
  'Three of a Kind',
  'Straight',
  'Flush',
  'Full House',
  'Four of a Kind',
  'Straight Flush',
];
/**
 * The odds with which each of `POKER_KINDS` begins, for tiers of five cards and for smaller ones; the last number ends
 * them.
 */
const ODDS = { five: [0, 0.08, 0.33, 0.48, 0.55, 0.68, 0.82, 0.97, 0.99, 1], fewer: [0, 0.5, 0.98, 0.98, 1] };

/** Counts a tier as in poker; straights and flushes take five cards. Tiers of different sizes can be compared. */
export function byPoker(cards: readonly Card[]): TierWorth {
  const groups = groupsOf(cards);
  const [most, next] = groups.map(({ count }) => count);
  // In a straight from the ace to the five, the ace counts 1.
  const isWheel = groups.length === 5 && groups[0]?.height === 14 && groups[1]?.height === 5;
  const heights = isWheel ? [5, 4, 3, 2, 1] : groups.map(({ height }) => height);
  const [top = 0] = heights;
  const isStraight = heights.length === 5 && top - (heights[4] ?? 0) === 4;
  const isFlush = cards.length === 5 && cards.every(({ suit }) => suit === cards[0]?.suit);
  // Whether the cards make each of `POKER_KINDS`.
  const made = [
    true,
    most === 2,
    next === 2,
    most === 3,
    isStraight,
    isFlush,
    most === 3 && next === 2,
    most === 4,
    isStraight && isFlush,
  ];
  const kind = made.lastIndexOf(true);
  const [from = 0, to = 1] = (cards.length === 5 ? ODDS.five : ODDS.fewer).slice(kind);
  return {
    type: POKER_KINDS[kind] as string,
    // The kind counts most, then each of `heights` in turn: they are the digits of a number with the base 15.
    strength: [0, 1, 2, 3, 4].reduce((sum, place) => 15 * sum + (heights[place] ?? 0), kind),
    odds: from + (to - from) * ((top + (heights[1] ?? 0) / 15) / 15) ** 2,
  };
}
