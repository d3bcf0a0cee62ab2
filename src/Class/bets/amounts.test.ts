/*
 * Checks the arithmetic of bets without any table or box: how chips add up within the limits,
 * which values the chips have, and how many challenges a wallet pays for. The rows are plain
 * numbers handed to the functions, and the only shared state is the settings in `$app`, which are
 * set again before each test.
 */
import { beforeEach, expect, test } from 'vitest';
import { $app } from '../../app/app';
import { chipValues, mostChallenges, tableLimits, withChip } from './amounts';

// With these settings the chips have the same values at every table.
beforeEach(() => Object.assign($app, { velkarmode: true, lgParamSetting: { betChipSet: 0 } }));

const AT_HIGHEST_BET = 'Amount exceeded the maximum table stakes!';
const NO_CHIPS_LEFT = 'Amount exceeded your remaining credit!';

// Chips are put on a bet one after the other, at a table whose lowest and highest bet are told as "min/max".
test.each<[string, limits: string, wallet: number, chips: number[], bet: number | string]>([
  ['chips add up', '10/100', 500, [10, 20], 30],
  ['the first chip makes at least the lowest bet', '25/100', 500, [10], 25],
  ['a bet ends at the highest one', '10/100', 500, [50, 40, 30], 100],
  ['the highest bet takes no further chip', '10/100', 500, [50, 50, 10], AT_HIGHEST_BET],
  ['nobody bets more than he has', '10/100', 75, [50, 40], 75],
  ['a bet of the whole wallet takes no further chip', '10/100', 75, [50, 40, 10], NO_CHIPS_LEFT],
  ['a player with less than the lowest bet can bet what he has', '10/100', 5, [20], 5],
  ['a whole wallet that is the highest bet counts as the highest bet', '10/100', 100, [50, 50, 10], AT_HIGHEST_BET],
  ['amounts with cents add up exactly', '0.1/1', 5, [0.1, 0.2], 0.3],
  ['where the table tells no limits, a bet ends with the wallet', '', 500, [50, 400, 100], 500],
])('%s', (_, forcedBet, wallet, chips, expected) => {
  const limits = { ...tableLimits(forcedBet), wallet };
  // A refusal is a text, and `Number` would turn it into NaN for the next chip. A row can
  // therefore expect a refusal only from its last chip.
  const bet = chips.reduce<number | string>((sum, chip) => withChip(Number(sum), chip, limits), 0);
  expect(bet).toBe(expected);
});

test('the values of the chips are the same at every table, unless a setting lets them follow the lowest bet', () => {
  expect(chipValues(500)).toEqual([1000, 5000, 10_000, 50_000, 100_000]);
  // This changes the object that `beforeEach` has just made, so the next test starts with 0 again.
  $app.lgParamSetting.betChipSet = 1;
  expect(chipValues(500)).toEqual([500, 1000, 1500, 2000, 2500]);
});

// The row with 0.6 and 0.1 guards against plain division, which gives 5.999999999999999 and would
// lose the sixth rival when rounded down. With a reserve, (1000 - 400) / 100 leaves six.
test.each<[string, min: number, wallet: number, reserve: number, rivals: number]>([
  ['as many others as his wallet pays for', 10, 35, 0, 3],
  ['as many others as his last cent pays for', 0.1, 0.6, 0, 6],
  ['nobody when he has too few chips', 10, 9, 0, 0],
  ['fewer others when his lost bet may cost still more', 100, 1000, 400, 6],
  ['nobody at a table without a lowest bet', 0, 1000, 0, 0],
])('a player can challenge %s', (_, min, wallet, reserve, rivals) => {
  expect(mostChallenges({ min, wallet }, reserve)).toBe(rivals);
});
