import { inOwnCurrency, isCurrencyShown } from '../../app/texts/currencies';
import { abbrNumOnlyEN, checkNumCommas, displayNumber, noOfDecimals } from '../../app/texts/numbers';
import type { Amount, Currencies } from '../../wire/basics';

/** The part of a table on which its amounts depend: currencies, decimals, and whether it is a tournament. */
export interface TableMoney {
  readonly token: Partial<Currencies>;
  readonly decimal: number;
  readonly isTournament: 0 | 1;
}

/** The text for an amount, with at least the decimals of this table, and two at most. */
export function amountText(table: Pick<TableMoney, 'decimal'>, amount: Amount): string {
  return checkNumCommas(displayNumber(amount, 2, table.decimal));
}

/**
 * The text for an amount in the player's own currency, "USD ≈ 12.5". It is empty at tournaments, at tables in that same
 * currency, and for players who have none or have switched it off.
 */
export function localAmountText(table: TableMoney, amount: Amount, { isBrief = false } = {}): string {
  const { tbExCode, userExCode } = table.token;
  if (table.isTournament || !userExCode || userExCode === tbExCode) return '';
  if (!isCurrencyShown()) return '';
  const converted = inOwnCurrency(amount, table.token);
  // Where room is short, large amounts are shortened: "12.3k".
  if (isBrief && converted >= 10_000) return `${userExCode} ≈ ${abbrNumOnlyEN(converted, 1)}`;
  const decimals = noOfDecimals(converted, table.decimal);
  return `${userExCode} ≈ ${checkNumCommas(displayNumber(converted, decimals))}`;
}
