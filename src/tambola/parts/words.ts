import { fancyTimeFormat } from '../../app/texts/dates';
import { checkNumCommas, roundDownFixed } from '../../app/texts/numbers';
import { translate } from '../../app/texts/texts';
import type { Numeric } from '../../wire/basics';

/** The number of decimals of every amount in tambola. */
export const DECIMALS = 2;

/** Writes an amount. What is missing, or no number, is 0. */
export const amount = (value: Numeric | undefined) => checkNumCommas(roundDownFixed(Number(value) || 0, DECIMALS));

/** Writes a number of things: "1 Ticket", "3 Tickets". */
export function counted(count: Numeric | undefined, word: string): string {
  const number = Math.max(Number(count) || 0, 0);
  return `${number} ${translate(number > 1 ? `${word}s` : word, 'capitalize')}`;
}

/** Writes a time, "1:35"; one that has passed is "0:00". */
export const clock = (seconds: number) => fancyTimeFormat(Math.max(seconds, 0));
