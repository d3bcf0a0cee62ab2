/*
 * Checks that a closed poll leaves no failure behind that would keep the next one silent.
 */
import { expect, test, vi } from 'vitest';
import { poll } from './poll';
import { createScope } from './scope';

test('a page that was left before its request failed does not silence the notices of the next one', async () => {
  let fail = () => {};
  const [first, second] = [createScope(), createScope()];
  poll(first, 5000, () => new Promise((resolve) => (fail = () => resolve(false))));
  first.close();
  fail();
  await new Promise((done) => setTimeout(done));
  const ask = vi.fn(async (_silent: boolean) => true);
  poll(second, 5000, ask);
  second.close();
  // False means not silent: the late failure was not counted, since the first scope had closed.
  expect(ask).toHaveBeenCalledWith(false);
});
