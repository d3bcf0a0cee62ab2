import type { Amount } from '../src/wire/basics';

/** Money is reckoned in whole cents. */
export const toCents = (amount: Amount) => Math.round(amount * 100);
