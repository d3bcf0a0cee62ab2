import { expect, test } from 'vitest';
import { $app } from '../../app/app';
import { formatNumber, ownAmount } from './amounts';

// Without decimals in the lobby, small stakes stay as they come: 0.5 does not become 0.50.
$app.lobbyDecimal = 0;

test.each<[value: number | string | undefined, text: string]>([
  [999, '999'],
  [1234, '1.2k'],
  [999_950, '1000k'],
  [1_000_000, '1m'],
  [1_250_000, '1.3m'],
  ['500/1000', '500/1k'],
  ['0.25/0.5', '0.25/0.5'],
  [undefined, ''],
])('%s fits a narrow cell as %s', (value, text) => expect(formatNumber(value)).toBe(text));

/** The rates of a table in rupiah for a player whose own currency is the dollar. */
const rupiah = { tbExCode: 'IDR', tbExRate: 0.0000625, userExCode: 'USD', userExRate: 1 };

// Two decimals are kept, or as many as a tiny amount needs to show something.
test.each<[value: string, text: string]>([
  ['5000/10000', 'USD ≈ 0.31/0.62'],
  ['2000000', 'USD ≈ 125'],
  ['100', 'USD ≈ 0.006'],
])('%s rupiah are %s, with the further digits cut off', (value, text) => expect(ownAmount(value, rupiah)).toBe(text));
