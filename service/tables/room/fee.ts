import type { Room } from './contract';

/**
 * The house's share of chips that were won, up to a ceiling. Where the pots of a hand share that ceiling, `taken` is
 * what the earlier ones have used of it.
 */
export function feeOf({ table: { rules }, toChips }: Room, won: number, taken = 0): number {
  return Math.max(0, Math.min(toChips(rules.maxTax) - taken, Math.floor((won * rules.roundTax) / 100)));
}
