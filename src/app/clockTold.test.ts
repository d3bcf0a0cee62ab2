/*
 * Runs `clockTold` on fake timers against a clock that never answers, and logs each call that
 * resolves.
 */
import { expect, test, vi } from 'vitest';
import { $app } from './app';
import { clockTold } from './clockTold';

test('when the service never tells the time, only the first answer waits for it, for a second', async () => {
  vi.useFakeTimers();
  Object.assign($app, { timeKnown: () => new Promise(() => {}) });
  const shown: string[] = [];
  void clockTold().then(() => shown.push('first'));
  await vi.advanceTimersByTimeAsync(900);
  expect(shown).toEqual([]);
  // 900 + 200 = 1100 ms, past the limit of 1000.
  await vi.advanceTimersByTimeAsync(200);
  void clockTold().then(() => shown.push('second'));
  // `isExpected` is false by now, so promise callbacks suffice, without more time.
  await vi.advanceTimersByTimeAsync(0);
  vi.useRealTimers();
  expect(shown).toEqual(['first', 'second']);
});
