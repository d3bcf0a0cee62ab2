/** What the player has entered, in big blinds or antes. Undefined: when out of chips, and up to the least buy-in. */
export interface RebuyAmounts {
  chipsLeft: number | undefined;
  addChips: number | undefined;
}

export interface RebuyMistake {
  field: keyof RebuyAmounts;
  /** A text key. */
  msg: string;
}

export const MOST = 1000;
export const LEAST_REBUY = 20;

/** The first thing that is wrong with the amounts. */
export function rebuyMistake({ chipsLeft, addChips }: RebuyAmounts): RebuyMistake | undefined {
  const fallUnder = (what: string) => ({ field: 'chipsLeft', msg: `Fall under amount cannot be ${what}` }) as const;
  const rebuy = (what: string) => ({ field: 'addChips', msg: `Auto ReBuy amount cannot be ${what}` }) as const;
  if (chipsLeft !== undefined && chipsLeft < 1) return fallUnder('lesser than 1');
  if (chipsLeft !== undefined && chipsLeft > MOST) return fallUnder('greater than 1000');
  if (addChips === undefined) return undefined;
  if (addChips < LEAST_REBUY) return rebuy('lesser than 20');
  if (addChips < (chipsLeft ?? 0)) return rebuy('lesser than fall under amount');
  return addChips > MOST ? rebuy('greater than 1000') : undefined;
}
