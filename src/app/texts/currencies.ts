import type { Amount, Currencies, Numeric } from '../../wire/basics';
import { isSet } from '../flags';
import { store } from '../store';
import { getPreciseDecimalNum } from './numbers';

/* The player's own currency and that of the table, as this window has last heard of them. */

type Rates = Partial<Record<'tbExRate' | 'userExRate', Numeric | null>>;

/**
 * The worth of one unit of a table's or tournament's currency in the player's. A rate that is not told, or 0, counts as
 * 1.
 */
export const exchangeRate = ({ tbExRate, userExRate }: Rates) => (Number(tbExRate) || 1) / (Number(userExRate) || 1);

/** An amount of a table or tournament, in the player's currency. */
export const inOwnCurrency = (amount: Numeric, rates: Rates): Amount =>
  getPreciseDecimalNum(exchangeRate(rates), amount);

/** An amount of the player's, in the currency of a table or tournament. */
export const inTableCurrency = (amount: Numeric, { tbExRate, userExRate }: Rates): Amount =>
  inOwnCurrency(amount, { tbExRate: userExRate, userExRate: tbExRate });

/** The worth of one unit of the last table's currency in the player's. */
export const getCurrencyExRate = () => exchangeRate(storedCurrencies());

export const isSameCurrency = () => store.get('userExCode') === store.get('tbExCode');

/** Whether the player wants to read amounts in his own currency as well. */
export const isCurrencyShown = () => isSet(store.get('userPreferences')?.showCurrency ?? 1);

/** Whether tables also tell amounts in the player's currency. */
export const isMultiCurrency = () => isCurrencyShown() && !isSameCurrency();

const CURRENCIES = ['tbExCode', 'tbExRate', 'userExCode', 'userExRate'] as const;

/** The currencies of the table that was opened last, or for which the player has asked to buy chips since. */
export function storedCurrencies(): Partial<Currencies> {
  return Object.fromEntries(CURRENCIES.flatMap((key) => (store.get(key) == null ? [] : [[key, store.get(key)]])));
}

/** Stores the currencies of a table. One that names none plays in the player's own. */
export function storeCurrencies(told: Partial<Currencies>): void {
  const own = { userExCode: told.userExCode ?? store.get('userExCode'), userExRate: told.userExRate };
  const all = { ...own, tbExCode: told.tbExCode ?? own.userExCode, tbExRate: told.tbExRate ?? own.userExRate };
  for (const key of CURRENCIES) store.set(key, all[key]);
}
