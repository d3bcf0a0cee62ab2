import { expect, test } from 'vitest';
import { shownPots } from './pots';

test.each([
  ['what nobody answered is no pot', [[0, 1, 2], [1, 2], [2]], [0, 1]],
  ['unless there is nothing else', [[2]], [0]],
  ['before the first bet', [], []],
])('pots on the felt: %s', (_, payers, shown) => {
  expect(shownPots(payers.map((fromSeatId) => ({ pot: 40, fromSeatId })))).toEqual(shown);
});
