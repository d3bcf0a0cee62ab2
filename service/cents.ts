import type { Amount } from '../src/wire/basics';

/** An amount in whole cents, in which the books and the players' credit are kept. */
export const toCents = (amount: Amount) => Math.round(amount * 100);
