import { expect, test } from 'vitest';
import { GameType } from '../../../app/GameType';
import { facingBet } from '../../../testing/facingBet';
import type { BetLimit } from '../../../wire/betting';
import type { RaiseChoice } from '../../../wire/records';
import { quickBetAmount, quickBetsOf } from './quickBets';
import { raiseAmount, raiseCommand, raiseSteps } from './raise';

/** The amounts at which the slider stops between these limits; its first steps are one `unit` each. */
const sliderAmounts = (min: number, max: number, unit: number, decimal = 0) => {
  const range = { min, max, unit, decimal };
  return Array.from({ length: raiseSteps(range) + 1 }, (_, step) => raiseAmount(range, step));
};

test('the slider begins with small steps, goes on with larger ones, and ends with all chips', () => {
  const amounts = sliderAmounts(40, 1000, 10);
  expect(amounts).toHaveLength(32);
  expect([0, 1, 15, 16, 30, 31].map((step) => amounts[step])).toEqual([40, 50, 190, 240, 940, 1000]);
});

test.each([
  ['of less than one unit', 40, 43, 10, 0],
  ['of nearly 500 units, whose last two steps are the same', 10, 4900, 10, 0],
  ['of thousands of units', 10, 1_000_000, 10, 0],
  ['in cents', 0.3, 25.55, 0.1, 2],
  ['whose unit is unknown', 1, 100, Number.NaN, 0],
])('a range %s never leaves its limits, nor the decimals of the table', (_, min, max, unit, decimal) => {
  const amounts = sliderAmounts(min, max, unit, decimal);
  expect([amounts[0], amounts.at(-1)]).toEqual([min, max]);
  for (const [step, amount] of amounts.entries()) {
    expect(amount).toBeGreaterThanOrEqual(amounts[step - 1] ?? min);
    expect(amount).toBe(Number(amount.toFixed(decimal)));
  }
});

/**
 * The limits of the turn: the last bet is 60, the least raise is to 100, and the player can bet up to 600. Raises are
 * totals: by the whole pot of 100, it is to 160.
 */
const limit: BetLimit = { ...facingBet, poolAmount: 100 };

// The numbers of some quick bets, as `quickBets` has them.
const THIRD_POT = 1;
const HALF_POT = 2;
const WHOLE_POT = 6;
const THREE_BETS = 8;
const ALL_IN = 9;

/** The command that a tap on a quick bet sends; "dim" where the button can't be tapped. */
function tap(bet: Exclude<RaiseChoice, 0>, change: Partial<BetLimit> = {}, decimal = 0) {
  const turnLimit = { ...limit, ...change };
  const amount = quickBetAmount(bet, turnLimit, decimal);
  return amount === undefined ? 'dim' : Object.values(raiseCommand(amount, turnLimit, decimal)).join(' ');
}

test.each([
  ['a third of the pot, without cents', tap(THIRD_POT, { minRaise: 93 }), 'raise 93'],
  ['a third of the pot at a table with cents', tap(THIRD_POT, { minRaise: 90 }, 2), 'raise 93.33'],
  ['a whole amount at a table with cents has two decimals', tap(HALF_POT, {}, 2), 'raise 110.00'],
  ['too little for a raise', tap(THIRD_POT), 'dim'],
  ['more than the player has', tap(WHOLE_POT, { poolAmount: 1000 }), 'dim'],
  ['three times the last bet', tap(THREE_BETS), 'raise 180'],
  ['exactly what the player has', tap(WHOLE_POT, { max: 160 }), 'allIn'],
  ['a first bet is sent as a raise', tap(WHOLE_POT, { canBet: 1, canRaise: 0, lastBet: 0 }), 'raise 100'],
  ['all in', tap(ALL_IN), 'allIn'],
  ['all in where the pot is the limit', tap(ALL_IN, { canAllIn: 0 }), 'dim'],
])('a quick bet: %s', (_, sent, expected) => {
  expect(sent).toBe(expected);
});

test('the quick bets are those of the settings, or else those of the game', () => {
  // `quickBets` explains the numbers from 1 to 9. Once the player has chosen any, the usual fourth is 4 in all games.
  expect(quickBetsOf(GameType.Holdem1, undefined, 4)).toEqual([1, 2, 3, 9]);
  expect(quickBetsOf(GameType.Holdem3, undefined, 4)).toEqual([1, 2, 3, 4]);
  expect(quickBetsOf(GameType.Holdem1, { 1: 5, 2: 0, 3: 7 }, 4)).toEqual([5, 2, 7, 4]);
  expect(quickBetsOf(GameType.DominoQQ, JSON.parse('{ "1": "0", "4": "9" }'), 4)).toEqual([1, 2, 3, 9]);
  expect(quickBetsOf(GameType.Holdem1, undefined, 3)).toEqual([1, 2, 3]);
});
