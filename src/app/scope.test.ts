/*
 * Uses fake timers to check that closing a scope silences its timers, listeners, frame callbacks
 * and children, while closing a child spares its parent.
 */
import { expect, test, vi } from 'vitest';
import { UpdateListener } from '../ingame/UpdateListener';
import { createScope } from './scope';

test('nothing of a closed table runs on', () => {
  vi.useFakeTimers();
  const scope = createScope();
  const run = vi.fn();
  scope.after(10, run);
  scope.every(10, run);
  scope.onFrame(run);
  scope.listen(window, 'storage', run);
  scope.child().every(10, run);
  scope.close();
  // The scope is closed by now, so these two calls return before they start a timer or subscribe.
  scope.after(10, run);
  scope.onFrame(run);

  vi.advanceTimersByTime(100);
  UpdateListener.instance.broadcast(0.1);
  window.dispatchEvent(new Event('storage'));
  expect(run).not.toHaveBeenCalled();
  vi.useRealTimers();
});

test('a round that ends leaves the rest of its table running', () => {
  vi.useFakeTimers();
  const table = createScope();
  const ticks = vi.fn();
  table.every(10, ticks);
  const round = table.child();
  const roundTicks = vi.fn();
  round.every(10, roundTicks);
  round.close();
  // 30 ms hold three ticks of 10 ms.
  vi.advanceTimersByTime(30);
  expect(ticks).toHaveBeenCalledTimes(3);
  expect(roundTicks).not.toHaveBeenCalled();
  table.close();
  vi.useRealTimers();
});
