import { make } from '../app/pages/elements';
import { checkNumCommas, displayNumber } from '../app/texts/numbers';
import type { Numeric } from '../wire/basics';
import './pictures.css';

/** An amount or a number of points as a record has it: it may be missing. */
export type Figure = Numeric | null | undefined;

/** A function that writes an amount without its sign. */
export type Writer = (size: number) => string;

/** The class for the colour of an amount. */
function signClass(value: Figure): 'positive' | 'negative' | 'neutral' {
  return Number(value) > 0 ? 'positive' : Number(value) < 0 ? 'negative' : 'neutral';
}

/** Writes an amount or points with the sign: "+1,200", "-3", "0". What is no number is a dash: a 0 would be wrong. */
export function signed(value: Figure, write: Writer): string {
  const amount = value == null || value === '' ? Number.NaN : Number(value);
  if (!Number.isFinite(amount)) return '-';
  return amount ? `${amount > 0 ? '+' : '-'}${write(Math.abs(amount))}` : '0';
}

/** An amount or a number of points that was won or lost, in its colour. */
export const figure = (value: Figure, write: Writer) => colouredBy(value, signed(value, write));

/** Content in the colour of an amount: won, lost, or neither. */
export const colouredBy = (value: Figure, ...content: (Node | string)[]) =>
  make('span', `figure ${signClass(value)}`, ...content);

/** Writes amounts as a table with so many decimals does: with at least as many, and at most two. */
export const atTable =
  (decimal: number): Writer =>
  (size) =>
    checkNumCommas(displayNumber(size, 2, decimal));

/** Writes amounts as statements do: cents only where there are some. */
export const inStatement: Writer = (size) => atTable(Number.isInteger(size) ? 0 : 2)(size);

/**
 * The classes of the medal for a place in a tournament: its metal, if any, and the size of its digits, which is smaller
 * when there are more.
 */
export function medalOf(place: number): string {
  const metal = ['gold-medal', 'silver-medal', 'bronze-medal'][place - 1] ?? '';
  return `${metal} ${['big', 'medium', 'small'][String(place).length - 1] ?? 'tiny'}`;
}
