/** The amounts that the player has entered, in big blinds or antes; undefined where he has entered none. */
export interface RebuyAmounts {
  /** Chips are bought when the player has fewer than this; if undefined, when he has too few for the next hand. */
  chipsLeft: number | undefined;
  /** Chips are bought until the player has this many; if undefined, up to the least buy-in. */
  addChips: number | undefined;
}

/** An amount that can't be saved, and why. */
export interface RebuyMistake {
  field: keyof RebuyAmounts;
  /** The text key of what is wrong. */
  msg: string;
}

/** The highest amount that the player can enter, in big blinds or antes. */
export const MOST_REBUY = 1000;
/** The least amount up to which chips can be bought, in big blinds or antes. */
export const LEAST_REBUY = 20;

/** The first thing that is wrong with the amounts; undefined when they can be saved. */
export function rebuyMistake({ chipsLeft, addChips }: RebuyAmounts): RebuyMistake | undefined {
  const fallUnder = (msg: string) => ({ field: 'chipsLeft', msg }) as const;
  const rebuy = (msg: string) => ({ field: 'addChips', msg }) as const;
  if (chipsLeft !== undefined && chipsLeft < 1) return fallUnder('Fall under amount cannot be lesser than 1');
  if (chipsLeft !== undefined && chipsLeft > MOST_REBUY)
    return fallUnder('Fall under amount cannot be greater than 1000');
  if (addChips === undefined) return undefined;
  if (addChips < LEAST_REBUY) return rebuy('Auto ReBuy amount cannot be lesser than 20');
  if (addChips < (chipsLeft ?? 0)) return rebuy('Auto ReBuy amount cannot be lesser than fall under amount');
  return addChips > MOST_REBUY ? rebuy('Auto ReBuy amount cannot be greater than 1000') : undefined;
}
