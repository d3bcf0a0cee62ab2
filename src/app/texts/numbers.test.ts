/*
 * Pins down how amounts are rounded, grouped, shortened, coloured and converted. Many cases are
 * values that binary fractions cannot hold exactly, where plain arithmetic would be off by one in
 * the last digit. `toBe` also tells texts from numbers, so the table fixes which of the two a
 * function returns.
 */
import { beforeEach, expect, it } from 'vitest';
import { store } from '../store';
import {
  abbrNum,
  abbrNumOnlyEN,
  checkNumCommas,
  commasToNumber,
  convertToDecimal,
  displayNumber,
  getPreciseDecimalNum,
  mul1000,
  myRound,
  noOfDecimals,
  numberWithCommas,
  processValue,
  roundDown,
  roundDownFixed,
  roundTo,
  roundUp,
  roundUpBalance,
} from './numbers';

// The Chinese cases store a language, which must not reach the cases after them.
beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});

// 0.7 - 0.4 gives 0.29999999999999993, which a plain floor would cut to 0.29. `Math.round(-2.5)`
// would give -2, not -3. Losses differ by function: `roundDownFixed` goes down, from -1.234 to
// -1.24, while `convertToDecimal` drops digits, from -1.239 to -1.23.
it.each([
  ['a balance is rounded down', roundDownFixed(1.994, 2), '1.99'],
  ['a balance is not shown lower by binary noise', roundDown(0.7 - 0.4, 2), 0.3],
  ['a value a hair below counts as reached', roundDownFixed(1.999999, 2), '2.00'],
  ['a loss is cut downwards', roundDownFixed(-1.234, 2), '-1.24'],
  ['costs are rounded up', roundUp(2.001, 2), 2.01],
  ['halves are exact', roundTo(1.005, 2), 1.01],
  ['halves of tiny values are exact', roundTo(1.5e-7, 7), 2e-7],
  ['halves go away from zero', myRound(-2.5), -3],
  ['thousands are grouped at tables without decimals', convertToDecimal(1234.567, 0), '1,234'],
  ['thousands are not grouped at tables with decimals', convertToDecimal(1234.567, 2), '1234.56'],
  ['a loss is cut towards zero at a table', convertToDecimal(-1.239, 2), '-1.23'],
  ['there is no minus before a zero', convertToDecimal(-0.001, 2), '0.00'],
  ['two decimals are kept where two are allowed', displayNumber(33.33, 2, 2), '33.33'],
  ['chips of whole-unit tables stay whole', displayNumber(500, 2, 0), '500'],
  ['a single decimal is filled up', displayNumber(0.5, 2, 2), '0.50'],
  ['an empty amount is 0', displayNumber('', 2, 2), '0.00'],
  ['thousandths are cut to whole ones', mul1000(1.0059), 1005],
  ['a balance can be rounded up', roundUpBalance(1.231, 2), '1.24'],
  ['thousands are grouped', checkNumCommas('-1234567.891'), '-1,234,567.891'],
  ['grouped thousands are read back, whatever separates them', commasToNumber('1,234`567.8'), '1234567.8'],
  ['an empty text is the number 0', numberWithCommas(''), 0],
  ['0 can be a text', checkNumCommas(0), '0'],
])('amounts: %s', (_, shown, expected) => expect(shown).toBe(expected));

// The unit has to fit the rounded amount: 999999 is 999.999 thousands, which would round to
// "1000k", so "1m" is expected. Beyond "t" there is no larger unit, and the number before it
// grows.
it.each([
  [999, '999'],
  [1000, '1k'],
  [1500, '1.5k'],
  [1234567, '1.23m'],
  [999999, '1m'],
  [999.9999, '1k'],
  [0.125, '0.13'],
  // Except in Chinese, amounts below 0 are written in full.
  [-5000, '-5000'],
  [1e15, '1000t'],
])('%d reads %s where room is short', (amount, text) => expect(abbrNum(amount, 2)).toBe(text));

// `noOfDecimals(2500)` is 0, which taken literally would lose the half of 2.5 thousands.
it('shortened thousands have decimals, though the whole amount needs none', () =>
  expect(abbrNum(2500, noOfDecimals(2500))).toBe('2.5k'));

it.each([
  ['cn', 999, '999'],
  ['cn', 1500, '1.5千'],
  ['cn', 25000, '2.5万'],
  ['tw', 12345678, '1234.57萬'],
  ['tw', 123456789, '1.23億'],
  ['cn', 12.5, '12.5'],
])('in %s, %d reads %s', (lang, amount, text) => {
  // `abbrNum` takes no language, so the stored preference has to be set before the call.
  store.set('preference', { lang });
  expect(abbrNum(amount, 2)).toBe(text);
});

it('amounts below 1000 are written as they are, where English forms are asked for', () => {
  // 999.999 keeps its decimals although one is asked for, whereas `abbrNum` turns 999.9999 into
  // "1k".
  expect([999.999, 1250, 999999].map((x) => abbrNumOnlyEN(x, 1))).toEqual(['999.999', '1.3k', '1m']);
});

it('a whole amount has no decimals, one above 1 has two, and a smaller one as many as it needs', () => {
  // The arrow function matters: `map` alone would pass the index as the second argument, the
  // number of decimals.
  expect([7, 2.5, 0.05, 0.125].map((x) => noOfDecimals(x))).toEqual([0, 2, 2, 3]);
  // The second argument is the number of decimals for amounts above 1; 0 stands for the usual two.
  expect([noOfDecimals(2.5, 0), noOfDecimals(2.5, 3)]).toEqual([2, 3]);
});

it('gains and losses have a class that colours them, and gains a plus', () => {
  expect([1234.5, -1, 0].map((x) => processValue(x, 2))).toEqual([
    { class: 'positive', text: '+1,234.50' },
    { class: 'negative', text: '-1.00' },
    { class: 'neutral', text: '0.00' },
  ]);
});

it('converted amounts lose no cent', () => {
  const cases = [
    [1000, 0.5, 500],
    [3, 1.1, 3.3],
    // Less than a cent keeps the first decimal that shows something.
    [0.5, 0.0123, 0.006],
    [0.3, 0.1, 0.03],
    [-20, 0.5, -10],
    [0.29, 100, 29],
    [1 / 3, 3, 1],
    [123456789.12, 1, 123456789.12],
    [0, 5, 0],
  ] as const;
  // 0.29 * 100 is 28.999999999999996 in binary, which cutting would turn into 28.
  for (const [rate, amount, converted] of cases) expect(getPreciseDecimalNum(rate, amount)).toBe(converted);
  // Goes through all rates from 0.01 to 9.99, as such errors strike only some of them.
  for (let cents = 1; cents < 1000; cents++) expect(getPreciseDecimalNum(cents / 100, 100)).toBe(cents);
});
