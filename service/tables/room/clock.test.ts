import { afterEach, expect, test, vi } from 'vitest';
import { createClock } from './clock';

afterEach(() => vi.useRealTimers());

test('a clock that was stopped goes on from there when all who have stopped it let go', () => {
  vi.useFakeTimers();
  // It runs ten times as fast as the one on the wall, so 1000 of its milliseconds take 100.
  const clock = createClock(10);
  const ring = vi.fn();
  clock.after(1000, ring);
  vi.advanceTimersByTime(60);
  const [first, second] = [clock.hold(), clock.hold()];
  // Letting go twice counts once: the second holder still stops the clock.
  first();
  first();
  vi.advanceTimersByTime(5000);
  second();
  vi.advanceTimersByTime(39);
  expect(ring).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(ring).toHaveBeenCalledOnce();
});
