import type { Card } from '../../../src/wire/basics';
import { fieldsOf, wholeNumberOf } from '../../fields';
import type { TierGame } from './tierGames';
import type { TierWorth } from './worth';

/** The cards of each tier, the bottom tier first. */
export type Tiers = Card[][];

/**
 * The tiers that a client sent, in the cards that it was dealt; undefined unless each tier has its size, and each card
 * was dealt and is laid once.
 */
export function readTiers(game: TierGame, cards: readonly Card[], sent: unknown): Tiers | undefined {
  if (!Array.isArray(sent) || sent.length !== game.tiers.length) return undefined;
  const dealtCard = (sentCard: unknown) => cards.find(({ alias }) => alias === wholeNumberOf(fieldsOf(sentCard).alias));
  // A tier of one card comes as the card itself.
  const tiers = sent.map((tier) => [tier].flat().map(dealtCard));
  const laidCards = tiers.flat();
  const isWhole = tiers.every(({ length }, tier) => length === game.tiers[tier]) && !laidCards.includes(undefined);
  return isWhole && new Set(laidCards).size === laidCards.length ? (tiers as Tiers) : undefined;
}

/** Whether a game allows these tiers: in some, no tier may beat the one below it. */
export function isInOrder(game: TierGame, tiers: Tiers): boolean {
  const strengths = tiers.map((tier) => game.worth(tier).strength);
  return !game.isOrdered || strengths.every((strength, tier) => strength <= (strengths[tier - 1] ?? strength));
}

/** The three most promising ways to lay a hand, each with other kinds of tiers, as far as there are three. */
export function hintsFor(game: TierGame, cards: readonly Card[]): Tiers[] {
  // A set of cards is a number with one bit for each card.
  const cardsOf = (set: number) => cards.filter((_, index) => set & (1 << index));
  const sets = Array.from({ length: 1 << cards.length }, (_, set) => {
    const tier = cardsOf(set);
    return game.tiers.includes(tier.length) ? { set, size: tier.length, ...game.worth(tier) } : undefined;
  });
  /** The best way to lay each combination of kinds. Its `odds` add up how often each tier wins, roughly. */
  const best = new Map<string, { odds: number; sets: number[] }>();

  /** Lays the next tier in every way that the cards of the set `left` allow, and then those above it. */
  function fill(laid: (TierWorth & { set: number })[], left: number): void {
    const size = game.tiers[laid.length];
    if (size === undefined) {
      const kind = laid.map(({ type }) => type).join();
      const odds = laid.reduce((sum, tier) => sum + tier.odds, 0);
      if (odds > (best.get(kind)?.odds ?? -1)) best.set(kind, { odds, sets: laid.map(({ set }) => set) });
      return;
    }
    const highestStrength = (game.isOrdered ? laid.at(-1)?.strength : undefined) ?? Number.POSITIVE_INFINITY;
    // The loop goes through all sets of cards within `left`.
    for (let set = left; set; set = (set - 1) & left) {
      const tier = sets[set];
      if (tier?.size === size && tier.strength <= highestStrength) fill([...laid, tier], left ^ set);
    }
  }

  fill([], sets.length - 1);
  const found = [...best.values()].sort((a, b) => b.odds - a.odds).slice(0, 3);
  return found.map((hint) => hint.sets.map((set) => cardsOf(set).sort((a, b) => a.rank - b.rank)));
}
