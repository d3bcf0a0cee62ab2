import { $app } from '../../app/app';
import { inOwnCurrency, isCurrencyShown } from '../../app/texts/currencies';
import { displayNumber, noOfDecimals } from '../../app/texts/numbers';
import type { Currencies } from '../../wire/basics';

/**
 * The short form of an amount: 1,234 is 1.2k, 1.25 million 1.3m. The two stakes of "500/1000" are shortened one by one,
 * and an absent amount is empty.
 */
export function formatNumber(value: number | string = ''): string {
  const [first = '', second] = String(value).split('/');
  return second === undefined ? shorten(first) : `${shorten(first)}/${shorten(second)}`;
}

/** Shortens a single amount. 0.5 becomes 0.50 where the lobby has two decimals, and stays where it has none. */
function shorten(text: string): string {
  const value = Number(text);
  if (value >= 1e6) return `${Math.round(value / 1e5) / 10}m`;
  if (value >= 1e3) return `${Math.round(value / 100) / 10}k`;
  if (Number.isInteger(value) || !$app.lobbyDecimal) return text;
  return displayNumber(value, $app.lobbyDecimal, 2);
}

/** Whether the amounts of a table or a tournament also show in the player's own currency. */
export const isForeign = ({ tbExCode, userExCode }: Currencies) =>
  Boolean(userExCode) && tbExCode !== userExCode && isCurrencyShown();

/** Writes an amount or the two stakes of a table in the player's currency: "USD ≈ 7.8k/15.6k". */
export function ownAmount(value: number | string | undefined, currencies: Currencies): string {
  if (value === undefined) return '';
  const parts = String(value)
    .split('/')
    .map((part) => inOwnCurrency(part, currencies))
    .map((amount) => displayNumber(amount, noOfDecimals(amount, 2)));
  return `${currencies.userExCode} ≈ ${formatNumber(parts.join('/'))}`;
}
