import { beforeEach, describe, expect, it } from 'vitest';
import { $app } from '../../app/app';
import { GameType, gamesOf } from '../../app/GameType';
import type { GameId } from '../../wire/basics';
import type { LgParamSetting } from '../../wire/settings';
import { balanceAtTable, buyInScale } from './buyInScale';
import { withdrawable } from './withdrawable';

beforeEach(() => {
  $app.velkarmode = true;
  $app.pokerGameIds = gamesOf('Holdem1', 'BankerPoker');
  $app.lgParamSetting = {} as LgParamSetting;
});

const seat = { gameId: GameType.Holdem1 as GameId, seatId: 3 };
/** The limits of a table in dollars for a player with 1050 of them. */
const dollars = { minChips: 40, maxChips: 1000, units: 1, balance: 1050 };

// The last argument of `buyInScale` is true for a top-up.
describe('the buy-in', () => {
  // `steps` is the last position of the slider, and `amounts` has the amount at some of its positions. Twenty steps
  // each are of 1, 5, 10, 20 and 50 units, and the last one ends at the maximum.
  it.each<[title: string, limits: Omit<typeof dollars, 'balance'>, steps: number, amounts: Record<number, number>]>([
    [
      '20 units has a position for each',
      { minChips: 1000, maxChips: 21_000, units: 1000 },
      20,
      { 7: 8000, 20: 21_000 },
    ],
    ['27 units ends with a shorter step', { minChips: 40, maxChips: 67, units: 1 }, 22, { 21: 65, 22: 67 }],
    ['a wide range ends at its maximum', { minChips: 0, maxChips: 5000, units: 1 }, 100, { 99: 1670, 100: 5000 }],
    ['cents is exact', { minChips: 0.1, maxChips: 0.7, units: 0.1 }, 6, { 0: 0.1, 2: 0.3, 6: 0.7 }],
    ['a single amount can’t be moved', { minChips: 40, maxChips: 40, units: 1 }, 0, { 0: 40 }],
  ])('the slider for %s', (_, limits, steps, amounts) => {
    const scale = buyInScale(limits, seat, false);
    expect(scale.steps).toBe(steps);
    for (const [position, amount] of Object.entries(amounts)) expect(scale.amountAt(Number(position))).toBe(amount);
  });

  // A player who comes back must bring at least `leaveAmount`, the chips with which he left: the server has raised his
  // `minChips` to it, and the table's limit doesn't hold for it.
  it.each<[title: string, limits: object, min: number, max: number]>([
    ['goes up to the table’s limit', {}, 40, 1000],
    ['leaves room for the tax, in whole dollars', { buyInTaxRate: '10' }, 40, 954],
    [
      'counts the balance in the table’s currency',
      { buyInTaxRate: 10, balance: 16_800_000, userExRate: 1 / 16_000, tbExRate: 1 },
      40,
      954,
    ],
    ['is at least what the player left with', { maxChips: 400, minChips: 500, leaveAmount: 500 }, 500, 500],
    [
      'is possible with a balance that just pays for the least amount and its tax',
      { minChips: 500, balance: 550, buyInTaxRate: 10 },
      500,
      500,
    ],
    [
      'is to the fraction what the player left with',
      { maxChips: 400, minChips: 700.555, leaveAmount: 700.555 },
      700.555,
      700.555,
    ],
    ['is whole cents', { minChips: 10.0049, maxChips: 20.0051 }, 10.01, 20],
  ])('%s: from %d to %d', (_, limits, min, max) => {
    expect(buyInScale({ ...dollars, ...limits }, seat, false)).toMatchObject({ min, max });
  });

  it.each([
    ['a balance below the least amount', { balance: 30, buyInTaxRate: 10 }, true],
    ['no balance', { balance: 0, minChips: 0, maxChips: 0 }, true],
    ['a maximum below the minimum', { maxChips: 30 }, false],
    ['the amount that the player left with', { maxChips: 400, minChips: 700.555, leaveAmount: 700.555 }, false],
  ])('is too dear for the player with %s: %s', (_, limits, isTooDear) => {
    expect(buyInScale({ ...dollars, ...limits }, seat, false).isTooDear).toBe(isTooDear);
  });

  it('begins at a position that depends on the game, on the seat, and on how far the slider goes', () => {
    const startOf = (gameId: GameId, seatId: number, maxChips: number) =>
      buyInScale({ minChips: 0, maxChips, units: 1 }, { gameId, seatId }, false).start;
    // At banker poker the slider begins at position 4, and at 22 for seat 0, which is the banker's. With 15 chips at
    // most, it ends at 15.
    expect([
      startOf(GameType.Holdem1, 0, 999),
      startOf(GameType.BankerPoker, 1, 999),
      startOf(GameType.BankerPoker, 0, 999),
      startOf(GameType.BankerPoker, 0, 15),
    ]).toEqual([0, 4, 22, 15]);
  });

  it('has equal steps at the poker tables of other editions', () => {
    $app.velkarmode = false;
    const scale = buyInScale(
      { minChips: 0.1, maxChips: 10, units: 0.1 },
      { gameId: GameType.BankerPoker, seatId: 0 },
      false,
    );
    expect([scale.start, scale.steps, ...[0, 2, 99].map(scale.amountAt)]).toEqual([0, 99, 0.1, 0.3, 10]);
  });

  it('goes from one whole amount to another in steps of 1000 with the launch flag for round amounts', () => {
    $app.lgParamSetting.topupRound = 1;
    const scale = buyInScale({ minChips: 1000.4, maxChips: 4999.7, units: 50 }, seat, false);
    expect([0, 1, 3, 4].map(scale.amountAt)).toEqual([1001, 2001, 4001, 4999]);
  });

  // The tax of 2 % is rounded up to whole cents.
  it.each<[title: string, isTopUp: boolean, leaveAmount: number, tax: number]>([
    ['a buy-in, without what the player brings back', false, 500, 2.05],
    ['a top-up', true, 500, 12.05],
  ])('taxes %s', (_, isTopUp, leaveAmount, tax) => {
    const scale = buyInScale({ ...dollars, buyInTaxRate: 2, leaveAmount }, seat, isTopUp);
    expect(scale.taxOf(602.1)).toBe(tax);
  });
});

it('the balance of a player with another currency is converted to that of the table', () => {
  expect(balanceAtTable({ balance: 80_000_000, userExRate: 1 / 16_000, tbExRate: 1 })).toBe(5000);
});

it.each<[title: string, wallet: number, limits: Parameters<typeof withdrawable>[0], most: number]>([
  ['whole units', 1050, { minReserveCredit: 100, maxChips: 2000, units: 100 }, 900],
  ['no more than the table’s limit', 5000, { minReserveCredit: 100, maxChips: 2000, units: 100 }, 2000],
  ['nothing below the reserve', 10, { minReserveCredit: 10, maxChips: 200, units: 10 }, 0],
  ['cents', 1, { minReserveCredit: 0.3, maxChips: 5, units: 0.1 }, 0.7],
])('a player can withdraw %s', (_, wallet, limits, most) => {
  expect(withdrawable(limits, wallet)).toBe(most);
});

it('a unit of which a cent is missing can’t be withdrawn', () => {
  expect(withdrawable({ maxChips: 1e6, minReserveCredit: 200_000, units: 20_000 }, 839_999.99)).toBe(620_000);
});
