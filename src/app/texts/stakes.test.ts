import { beforeEach, expect, it } from 'vitest';
import { StakesMode } from '../StakesMode';
import { storeCurrencies } from './currencies';
import { getInsMinValueByStake, getMappingValue, getSliderSteps, insCalculateSteps } from './scales';
import { getPokerModeStakes, getTournamentMode } from './stakes';

beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});

const otherCurrency = () => storeCurrencies({ tbExCode: 'EUR', userExCode: 'USD', tbExRate: 1, userExRate: 2 });

it.each([
  [StakesMode.antes, { smallAmount: 2500 }, 'Ante 2.5k', ' USD ≈ 1.25k'],
  [StakesMode.namedAntes, { smallAmount: 2, ante: 0 }, 'Ante 2', ' USD ≈ 1'],
  [StakesMode.namedAntes, { smallAmount: 2, ante: 4 }, 'Ante 4', ' USD ≈ 2'],
  [StakesMode.namedAntes, { smallAmount: 2, ante: -1 }, '', ''],
  [StakesMode.blinds, { smallAmount: '2500', bigAmount: '5000' }, '2.5k/5k', ' USD ≈ 1.25k/2.5k'],
  [StakesMode.blinds, { smallAmount: 1, bigAmount: 0 }, '', ''],
  [StakesMode.blindsAndAntes, { smallAmount: 1, bigAmount: 2, ante: 0.5 }, '1/2 Ante 0.5', ' USD ≈ 0.5/1 USD ≈ 0.25'],
  [StakesMode.antesAndButton, { smallAmount: 2, postAnte: 3 }, 'Ante 2 Btn 5', ' USD ≈ 1 USD ≈ 2.5'],
  [StakesMode.antesAndButton, { smallAmount: 0.1, postAnte: 0.2 }, 'Ante 0.1 Btn 0.3', ' USD ≈ 0.05 USD ≈ 0.15'],
  [
    String(StakesMode.blindsAndOneAnte),
    { smallAmount: 1, bigAmount: 2, postAnte: 2 },
    '1/2 BB Ante 2',
    ' USD ≈ 0.5/1 USD ≈ 1',
  ],
  [9, { smallAmount: 1, bigAmount: 2 }, '', ''],
])('stakes of mode %s, %o: %s', (mode, record, stakes, localStakes) => {
  expect(getPokerModeStakes(mode, record)).toEqual({ stakes, localStakes: '' });
  otherCurrency();
  expect(getPokerModeStakes(mode, record)).toEqual({ stakes, localStakes });
  // 1 asks for the next level, 0 for the current one, which is not told here.
  expect(getTournamentMode({ next: record }, 1, mode)).toBe(stakes);
  expect(getTournamentMode({ next: record }, 0, mode)).toBe('');
});

// Each of the first 20 steps adds one unit, each of the next 20 adds five, then ten, 20 and 50. Step 100 is the largest
// buy-in, however far it is. `getMappingValue` takes the step, the unit, the least and the largest buy-in;
// `getSliderSteps` the least, the largest and the unit.
it('the buy-in slider goes from the least to the most', () => {
  const amounts = [0, 20, 30, 99, 100].map((step) => getMappingValue(step, 1, 10, 2000));
  expect(amounts).toEqual(['10.00', '30.00', '80.00', '1680.00', '2000.00']);
  expect(getMappingValue(50, 1, 10, 25)).toBe('25.00');
  expect([20, 21, 1670, 1671, -5].map((range) => getSliderSteps(10, 10 + range, 1))).toEqual([20, 21, 99, 100, 0]);
  expect(getSliderSteps(1, 1.1, 0.1)).toBe(1);
});

// Premiums up to 50 grow by 1, up to 100 by 5, up to 500 by 10, up to 2000 by 50, and then by 100 or more, in the
// smallest unit that the decimals allow. No step is smaller than the least premium, but for the last one.
// Each case: the least and the largest premium, the decimals, the number of steps, the first and the last premiums.
it.each([
  [1, 120, 0, 62, [1, 2, 3], [100, 110, 120]],
  [0.1, 37.5, 1, 88, [0.1, 0.2, 0.3], [36, 37, 37.5]],
  [10, 2345, 0, 84, [10, 20, 30], [2200, 2300, 2345]],
  [1, 50, 0, 50, [1, 2, 3], [48, 49, 50]],
  [1, 0, 0, 0, [0, 0, 0], [0, 0, 0]],
])('premiums from %d to %d with %d decimals', (min, max, decimals, steps, first, last) => {
  const scale = insCalculateSteps(min, max, decimals);
  const at = (position: number) => scale.valueToPremium(Math.max(0, position));
  expect(scale.totalSteps).toBe(steps);
  expect([1, 2, 3].map(at)).toEqual(first);
  expect([steps - 2, steps - 1, steps].map(at)).toEqual(last);
  for (let position = 0; position <= steps; position++) expect(scale.premiumToValue(at(position))).toBe(position);
});

it('a premium between two steps takes the larger one', () => {
  const scale = insCalculateSteps(1, 120);
  expect(scale.valueToPremium(scale.premiumToValue(57))).toBe(60);
  expect(scale.premiumToValue(5000)).toBe(scale.totalSteps);
  // The smallest premium goes by the table's small blind.
  expect([0.05, 0.1, 99.99, 100, 99999, 100000].map(getInsMinValueByStake)).toEqual([0.01, 0.1, 1, 10, 1000, 10000]);
});
