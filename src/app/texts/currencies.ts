import type { Currencies } from '../../wire/basics';
import { store } from '../store';

/* The player's own currency and that of the table, as the device has last heard of them. */

/** What one unit of the table's currency is in the player's. */
export const getCurrencyExRate = () => (store.get('tbExRate') ?? 1) / (store.get('userExRate') ?? 1);

export const isSameCurrency = () => store.get('userExCode') === store.get('tbExCode');

/** Whether the player wants to read amounts in his own currency as well. */
export const isCurrencyShown = () => (store.get('userPreferences')?.showCurrency ?? 1) === 1;

/** Whether tables also tell amounts in the player's currency. */
export const isMultiCurrency = () => isCurrencyShown() && !isSameCurrency();

const CURRENCIES = ['tbExCode', 'tbExRate', 'userExCode', 'userExRate'] as const;

/** Of the table that was opened last. */
export function storedCurrencies(): Partial<Currencies> {
  return Object.fromEntries(CURRENCIES.flatMap((key) => (store.get(key) == null ? [] : [[key, store.get(key)]])));
}

/** A table opens. One that names no currency plays in the player's own. */
export function storeCurrencies(told: Partial<Currencies>): void {
  const own = { userExCode: told.userExCode ?? store.get('userExCode'), userExRate: told.userExRate };
  const all = { ...own, tbExCode: told.tbExCode ?? own.userExCode, tbExRate: told.tbExRate ?? own.userExRate };
  for (const key of CURRENCIES) store.set(key, all[key]);
}
