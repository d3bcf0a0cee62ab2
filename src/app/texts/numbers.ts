import type { Amount, Numeric } from '../../wire/basics';
import { $app, AppType } from '../app';
import { store } from '../store';

/*
 * Amounts as the player reads them. What he has is mostly cut: nobody shall read more than there is. Prices and some
 * figures of tables and rounds are rounded up.
 * Rounding moves the decimal point in the number's text, so 1.005 is 1.005 and not the binary fraction below it.
 */

/** Rounds to the nearest value with so many decimals; an exact half goes up. Negative decimals are tens, hundreds. */
export const roundTo = (x: number, decimals: number) => shift(Math.round(shift(x, decimals)), -decimals);
export const floorTo = (x: number, decimals: number) => shift(Math.floor(shift(x, decimals)), -decimals);
export const ceilTo = (x: number, decimals: number) => shift(Math.ceil(shift(x, decimals)), -decimals);

/** Rounds down, but a value that is next to nothing below a step counts as that step: 0.7 - 0.4 is 0.3. */
export const roundDown = (x: Numeric, decimals: number) => floorTo(withoutNoise(x, decimals), decimals);
export const roundUp = (x: Numeric, decimals: number) => ceilTo(withoutNoise(x, decimals), decimals);
export const roundDownFixed = (x: Numeric, decimals: number) => fixed(roundDown(x, decimals), decimals);
export const roundUpFixed = (x: Numeric, decimals: number) => fixed(roundUp(x, decimals), decimals);

/**
 * The number of whole units in an amount, exactly: 0.6 has six of 0.1, and 39,999.99 one of 20,000. A unit of 0 is in
 * no amount.
 */
export function wholeTimes(amount: Numeric, unit: Numeric): number {
  const [all = 0, one = 0] = [amount, unit].map((x) => Math.round(shift(Number(x), 6)));
  return all > 0 && one > 0 ? Number(BigInt(all) / BigInt(one)) : 0;
}

/** Rounds down to one decimal, or to none with 0 `decimals`, and writes the others as 0. */
export const roundDownZeroFixed = (x: Numeric, decimals: number) => fixed(roundDown(x, decimals && 1), decimals);

/**
 * Writes an amount with at most so many decimals, cut, and at least so many, filled with zeros. Thousands are not
 * grouped.
 */
export function displayNumber(value: Numeric, most: number, fewest = 0): string {
  const amount = Number(value) || 0;
  const cut = Math.sign(amount) * roundDown(Math.abs(amount), most);
  return fixed(cut, Math.max(Math.min(fewest, most), decimalsOf(cut)));
}

/** Cuts an amount to two decimals, towards zero, once it is rounded to four: that takes binary noise off it. */
export function floorDecimal(x: Numeric): string {
  const amount = Number(x);
  return fixed(Math.sign(amount) * floorTo(roundTo(Math.abs(amount), 4), 2), 2);
}

/**
 * Writes an amount of a table: at whole-unit tables grouped and without decimals, else with two decimals and no
 * grouping.
 */
export function convertToDecimal(x: Numeric, decimals = 0): string {
  return decimals > 0 ? floorDecimal(x) : checkNumCommas(roundDown(x, 0));
}

/**
 * Writes a balance with two decimals, rounded up to `decimals` of them unless `asIs` is true. With 0 `decimals` it is
 * always the nearest whole number.
 */
export function roundUpBalance(x: Numeric, decimals = 0, asIs = false): string {
  return balance(ceilTo, x, decimals, asIs);
}

/**
 * Writes a balance with two decimals, rounded down to `decimals` of them unless `asIs` is true. With 0 `decimals` it is
 * always the nearest whole number.
 */
export function roundDownBalance(x: Numeric, decimals = 0, asIs = false): string {
  return balance(floorTo, x, decimals, asIs);
}

/** Rounds to the nearest value; a half goes away from zero. */
export const myRound = (x: number, decimals = 0) => Math.sign(x) * roundTo(Math.abs(x), decimals);

/** An amount that was won or lost, with the class that colours it. */
export function processValue(
  x: Numeric,
  decimals: number,
): { class: 'positive' | 'negative' | 'neutral'; text: string } {
  const amount = Number(x);
  const text = checkNumCommas(roundDownFixed(amount, decimals));
  if (amount > 0) return { class: 'positive', text: `+${text}` };
  return { class: amount < 0 ? 'negative' : 'neutral', text };
}

/**
 * Groups the thousands: 1,234,567.891, in the edition of the app stores with "`" in place of each comma. Returns the
 * number 0 for 0, an empty text, null and undefined.
 */
export function numberWithCommas(x: Numeric | null | undefined): string | 0 {
  if (!x) return 0;
  const [whole = '', ...rest] = String(x).split('.');
  const separator = $app.appType === AppType.store ? '`' : ',';
  return [whole.replace(/\B(?=(\d{3})+$)/g, separator), ...rest].join('.');
}

/** Groups the thousands, like `numberWithCommas`, and always returns a text. */
export const checkNumCommas = (x: Numeric | null | undefined) => String(numberWithCommas(x));

/** Takes the separators of thousands out of an amount, "," or "`", and returns it as a text. */
export const commasToNumber = (text: Numeric) => String(text).replaceAll(/[,`]/g, '');

const UNITS = [
  ['t', 1e12],
  ['b', 1e9],
  ['m', 1e6],
  ['k', 1e3],
] as const;

/**
 * Shortens 1500 to 1.5k, in Chinese to 1.5千. With `decimals` 0, a shortened amount has up to two all the same. In
 * Chinese, an amount that has decimals is not shortened.
 */
export function abbrNum(x: Numeric, decimals: number): string {
  const lang = store.get('preference')?.lang;
  if (lang === 'cn' || lang === 'tw') return abbrChinese(x, lang);
  return abbreviate(roundTo(Number(x), decimals), decimals || 2);
}

/** Shortens an amount as in English, in every language; below 1000 nothing is rounded. */
export function abbrNumOnlyEN(x: Numeric, decimals: number): string {
  return Number(x) < 1000 ? String(x) : abbreviate(Number(x), decimals);
}

/**
 * The number of decimals that an amount needs: none for a whole one, two for 0.05, three for 0.125. For any other above
 * 1 it is the fallback, or 2 if that is 0.
 */
export function noOfDecimals(x: Numeric, fallback = 2): number {
  const amount = Number(x);
  if (Number.isInteger(amount)) return 0;
  return amount < 1 ? decimalsOf(amount) : fallback || 2;
}

/** The width of a text in Latin letters; others are twice as wide. */
export const getStrLen = (x: unknown) => (x == null ? 0 : String(x).replace(/[^\0-\xff]/g, '**').length);

/** Adds values up, each without its decimals. */
export const sum = (...values: Numeric[]) =>
  values.reduce<number>((total, value) => total + Number.parseInt(String(value), 10), 0);

/**
 * Converts an amount: the product is cut to two decimals, or for tiny amounts to the first that shows something.
 * Fifteen digits are what a product has; the rest is noise that would cost the player a cent.
 */
export function getPreciseDecimalNum(rate: Numeric, amount: Numeric): Amount {
  const product = Number((Number(rate) * Number(amount)).toPrecision(15));
  const size = Math.abs(product);
  for (let decimals = 2; decimals <= 6; decimals++) {
    const cut = floorTo(size, decimals);
    if (cut) return Math.sign(product) * cut;
  }
  return product;
}

/** Turns an amount into whole thousandths. */
export const mul1000 = (x: number) => Math.trunc(shift(x, 3));

/** An amount from its thousandths. When these are no whole number, it comes as a text with three decimals. */
export const div1000 = (x: number) => (Number.isInteger(x) ? x / 1000 : shift(x, -3).toFixed(3));

/** Moves the decimal point. */
function shift(x: number, places: number): number {
  const [digits, exponent = '0'] = String(x).split('e');
  return Number(`${digits}e${Number(exponent) + places}`);
}

const withoutNoise = (x: Numeric, decimals: number) => roundTo(Number(x), Math.max(decimals + 2, 5));

function fixed(x: number, decimals: number): string {
  return (myRound(x, decimals) || 0).toFixed(decimals);
}

function decimalsOf(x: number): number {
  const [digits = '', exponent = '0'] = String(x).split('e');
  return Math.max(0, (digits.split('.')[1]?.length ?? 0) - Number(exponent));
}

/** Writes a balance for `roundUpBalance` and `roundDownBalance`, which only differ in `round`. */
function balance(round: typeof ceilTo, x: Numeric, decimals: number, asIs: boolean): string {
  const amount = Number(x);
  if (!decimals) return fixed(amount, 0);
  return fixed(asIs ? amount : round(roundTo(amount, decimals + 2), decimals), 2);
}

function abbreviate(x: number, decimals: number): string {
  const at = UNITS.findIndex(([, size]) => size <= x);
  const unit = UNITS[at];
  if (!unit) return String(x);
  const value = roundTo(x / unit[1], decimals);
  const larger = UNITS[at - 1];
  return value >= 1000 && larger ? `${roundTo(value / 1000, decimals)}${larger[0]}` : `${value}${unit[0]}`;
}

/** Shortens an amount in Chinese. Where a unit has two signs, the second one is the traditional form, for "tw". */
function abbrChinese(x: Numeric, lang: 'cn' | 'tw'): string {
  const text = String(x);
  if (text.includes('.') || text.length < 4) return text;
  const [unit, size] = text.length < 5 ? ['千', 1e3] : text.length < 9 ? ['万萬', 1e4] : ['亿億', 1e8];
  return `${roundTo(Number(x) / size, 2)}${unit[lang === 'tw' ? unit.length - 1 : 0]}`;
}
