/*
 * Drives the shared `TimeTween` by hand through `UpdateListener` broadcasts, so movements advance
 * by chosen seconds without a canvas or real time.
 */
import { Container } from 'pixi.js';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { TimeTween } from './TimeTween';
import { UpdateListener } from './UpdateListener';

const tweens = TimeTween.instance;
/** Draws so many frames, each `dt` seconds after the last one. */
const frames = (count: number, dt = 0.125) => {
  for (let i = 0; i < count; i++) UpdateListener.instance.broadcast(dt);
};

// The instance is shared, so a movement left running would go on in the next test.
afterEach(() => tweens.cleanUpAll());

describe('a movement', () => {
  it('arrives exactly, whatever the frames were like, and tells it once', () => {
    const chip = new Container({ x: 0.1, y: 7 });
    const onComplete = vi.fn();
    tweens.to(chip, { x: 0.7, scale: 0.3 }, 0.5, { onComplete });
    // 0.25 of 0.5 seconds is half the way: 0.1 to 0.7 gives 0.4.
    frames(2);
    expect(chip.x).toBeCloseTo(0.4);
    expect(onComplete).not.toHaveBeenCalled();
    frames(1, 0.0999);
    // The time passes 0.5 on the second of these frames (0.5499); the other three must not
    // complete it again.
    frames(5, 0.1);
    expect([chip.x, chip.y, chip.scale.x]).toEqual([0.7, 7, 0.3]);
    expect(onComplete).toHaveBeenCalledTimes(1);
  });

  it('survives a destroyed object and a broken callback beside it', () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const [gone, here] = [new Container(), new Container()];
    tweens.to(gone, { x: 100, scale: 2 }, 1);
    const broken = vi.fn(() => {
      throw new Error('broken');
    });
    tweens.wait(0.1, broken);
    tweens.to(here, { x: 100 }, 1);
    gone.destroy();
    // The wait throws on the first frame, at 0.125; `here` arrives on the eighth, at exactly 1.
    frames(8);
    expect(here.x).toBe(100);
    expect(broken).toHaveBeenCalledTimes(1);
  });
});
