/*
 * Checks how amounts pass between the currencies of table and player, and when the player's own is
 * shown as well. Conversions get their rates as arguments; the display test puts rates, codes and
 * the preference into `store` first.
 */
import { beforeEach, expect, it } from 'vitest';
import { store } from '../store';
import { getCurrencyExRate, inOwnCurrency, inTableCurrency, isMultiCurrency } from './currencies';

beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});

it.each([
  ['dollars of a player with rupiah', { tbExRate: 1, userExRate: 0.0000625 }, 5, 80_000],
  ['rupiah of a player with dollars', { tbExRate: 0.0000625, userExRate: 1 }, 80_000, 5],
  ['rates that come as text', { tbExRate: '1.5', userExRate: '0.5' }, 10, 30],
  ['no rate for the player', { tbExRate: 2 }, 10, 20],
  ['no rate for the table', { tbExRate: null, userExRate: 2 }, 10, 5],
  ['no rates', {}, 10, 10],
  ['rates of 0', { tbExRate: 0, userExRate: '0' }, 10, 10],
])('amounts are converted to the own currency and back: %s', (_, rates, atTable, own) => {
  // In the first case one dollar is worth 1 / 0.0000625 = 16,000 rupiah, so 5 become 80,000. The
  // way back swaps the two rates.
  expect(inOwnCurrency(atTable, rates)).toBe(own);
  expect(inTableCurrency(own, rates)).toBe(atTable);
});

it('the own currency shows when it is another one, unless the player has switched that off', () => {
  // One euro of the table is worth 2 dollars of the player, whose own rate counts as 1.
  store.set('tbExRate', 2);
  store.set('tbExCode', 'EUR');
  store.set('userExCode', 'USD');
  expect(getCurrencyExRate()).toBe(2);
  // `undefined` stands for a player who has never chosen, which counts as 1.
  const shown = [undefined, 1, '1', 0, '0'].map((showCurrency) => {
    store.set('userPreferences', { showCurrency } as object);
    return isMultiCurrency();
  });
  expect(shown).toEqual([true, true, true, false, false]);
  store.remove('userPreferences');
  // With equal codes there is nothing to convert, even though the preference is back at its
  // default.
  store.set('userExCode', 'EUR');
  expect(isMultiCurrency()).toBe(false);
});
