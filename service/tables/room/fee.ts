import type { Room } from './contract';

/** The house's share of chips that were won. A round's fees have a ceiling, of which `taken` is used up. */
export function feeOf({ table: { rules }, toChips }: Room, won: number, taken = 0): number {
  return Math.max(0, Math.min(toChips(rules.maxTax) - taken, Math.floor((won * rules.roundTax) / 100)));
}
