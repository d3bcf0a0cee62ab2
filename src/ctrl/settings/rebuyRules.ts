/**
 * The amounts that the player has entered, in big blinds or antes. Without them, chips are bought when he is out of
 * them, and up to the least buy-in.
 */
export interface RebuyAmounts {
  chipsLeft: number | undefined;
  addChips: number | undefined;
}

export interface RebuyMistake {
  field: keyof RebuyAmounts;
  /** The text key of what is wrong. */
  msg: string;
}

export const MOST = 1000;
export const LEAST_REBUY = 20;

/** The first thing that is wrong with the amounts. */
export function rebuyMistake({ chipsLeft, addChips }: RebuyAmounts): RebuyMistake | undefined {
  const fallUnder = (msg: string) => ({ field: 'chipsLeft', msg }) as const;
  const rebuy = (msg: string) => ({ field: 'addChips', msg }) as const;
  if (chipsLeft !== undefined && chipsLeft < 1) return fallUnder('Fall under amount cannot be lesser than 1');
  if (chipsLeft !== undefined && chipsLeft > MOST) return fallUnder('Fall under amount cannot be greater than 1000');
  if (addChips === undefined) return undefined;
  if (addChips < LEAST_REBUY) return rebuy('Auto ReBuy amount cannot be lesser than 20');
  if (addChips < (chipsLeft ?? 0)) return rebuy('Auto ReBuy amount cannot be lesser than fall under amount');
  return addChips > MOST ? rebuy('Auto ReBuy amount cannot be greater than 1000') : undefined;
}
