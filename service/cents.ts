import type { Amount } from '../src/wire/basics';

/** An amount in whole cents, in which all money is reckoned. */
export const toCents = (amount: Amount) => Math.round(amount * 100);
