import { describe, expect, it } from 'vitest';
import { FrameClock } from './frameLoop';

/**
 * The times of the frames that are drawn within ten seconds, on a display whose frames are `jitter` ms early or late.
 */
function frameTimes(hertz: number, jitter = 0): number[] {
  const clock = new FrameClock(1000 / 30, 0);
  const times: number[] = [];
  for (let frame = 1; frame <= hertz * 10; frame++) {
    const now = (frame * 1000) / hertz + (frame % 2 ? jitter : -jitter);
    if (clock.tick(now)) times.push(now);
  }
  return times;
}

describe('the frame cap', () => {
  it.each([
    [60, 0],
    [60, 0.3],
    [90, 0],
    [120, 0.3],
    [144, 0],
  ])('draws 30 even frames a second on a display of %i Hz (jitter %f ms)', (hertz, jitter) => {
    const times = frameTimes(hertz, jitter);
    expect(times.length).toBeGreaterThanOrEqual(298);
    expect(times.length).toBeLessThanOrEqual(301);
    const gaps = times.slice(1).map((time, i) => time - (times[i] ?? 0));
    // The gaps differ by no more than one frame of the display, and by the jitter at both of its ends.
    expect(Math.max(...gaps) - Math.min(...gaps)).toBeLessThan(1000 / hertz + 2 * jitter + 0.01);
  });

  it('counts a minute without frames as a tenth of a second, and draws no extra frames after it', () => {
    const clock = new FrameClock(1000 / 30, 0);
    expect(clock.tick(60_000)).toBe(0.1);
    expect(clock.tick(60_017)).toBe(0);
    expect(clock.tick(60_034)).toBeCloseTo(0.034);
  });
});
