import { beforeEach, expect, test } from 'vitest';
import { $app } from '../../app/app';
import { chipValues, mostChallenges, tableLimits, withChip } from './amounts';

beforeEach(() => Object.assign($app, { velkarmode: true, lgParamSetting: { betChipSet: 0 } }));

const FULL = 'Amount exceeded the maximum table stakes!';
const BROKE = 'Amount exceeded your remaining credit!';

test.each<[string, limits: string, wallet: number, chips: number[], bet: number | string]>([
  ['chips add up', '10/100', 500, [10, 20], 30],
  ['the first chip makes at least the lowest bet', '25/100', 500, [10], 25],
  ['a bet ends at the highest one', '10/100', 500, [50, 40, 30], 100],
  ['and then no chip counts any more', '10/100', 500, [50, 50, 10], FULL],
  ['nobody bets more than he has', '10/100', 75, [50, 40], 75],
  ['not even one chip', '10/100', 75, [50, 40, 10], BROKE],
  ['the last chips may be less than the lowest bet', '10/100', 5, [20], 5],
  ['with a wallet of exactly the highest bet, that is the limit', '10/100', 100, [50, 50, 10], FULL],
  ['cents stay cents', '0.1/1', 5, [0.1, 0.2], 0.3],
  ['where the table tells no limits, the wallet is one', '', 500, [50, 400, 100], 500],
])('%s', (_, forcedBet, wallet, chips, expected) => {
  const limits = { ...tableLimits(forcedBet), wallet };
  const bet = chips.reduce<number | string>((sum, chip) => withChip(Number(sum), chip, limits), 0);
  expect(bet).toBe(expected);
});

test('the chips are the same at every table, unless the launch wants them to follow the lowest bet', () => {
  expect(chipValues(500)).toEqual([1000, 5000, 10_000, 50_000, 100_000]);
  $app.lgParamSetting.betChipSet = 1;
  expect(chipValues(500)).toEqual([500, 1000, 1500, 2000, 2500]);
});

test.each<[string, min: number, wallet: number, reserve: number, most: number]>([
  ['as many as the wallet pays for', 10, 35, 0, 3],
  ['to the last cent', 0.1, 0.6, 0, 6],
  ['none without chips', 10, 9, 0, 0],
  ['less what a lost bet may cost on top', 100, 1000, 400, 6],
  ['none at a table without a lowest bet', 0, 1000, 0, 0],
])('challenges: %s', (_, min, wallet, reserve, most) => {
  expect(mostChallenges({ min, wallet }, reserve)).toBe(most);
});
