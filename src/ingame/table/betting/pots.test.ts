import { expect, test } from 'vitest';
import { shownPots } from './pots';

// Each case: the seats that have paid into each pot, and the numbers of the pots that are shown.
test.each([
  ['those with more than one payer', [[0, 1, 2], [1, 2], [2]], [0, 1]],
  ['a single pot, though it has one payer', [[2]], [0]],
  ['none before the first bet', [], []],
])('pots on the felt: %s', (_, payers, shown) => {
  expect(shownPots(payers.map((fromSeatId) => ({ pot: 40, fromSeatId })))).toEqual(shown);
});
