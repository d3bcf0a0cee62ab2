import { $app } from '../../app/app';
import { UpdateListener } from '../UpdateListener';

/** The longest time that one frame may stand for, so that nothing jumps after a stay in the lobby. */
const LONGEST_SECONDS = 0.1;

/**
 * Tells which of the display's frames are drawn: as many a second as asked for, evenly, however fast the display is.
 */
export class FrameClock {
  private last: number;
  private due: number;

  /** Starts the clock at `now`, in milliseconds: one frame is drawn in each interval. */
  constructor(
    private readonly intervalMs: number,
    now: number,
  ) {
    this.last = now;
    this.due = now + intervalMs;
  }

  /** The seconds since the last frame if one is due, else 0. */
  tick(now: number): number {
    // Displays are never quite on time; without the margin every other frame would slip to the next one.
    if (now < this.due - this.intervalMs / 8) return 0;
    const passed = now - this.last;
    this.last = now;
    this.due += this.intervalMs;
    if (this.due <= now) this.due = now + this.intervalMs;
    return Math.min(passed / 1000, LONGEST_SECONDS);
  }
}

let request = 0;
let isPaused = false;

/** Moves and draws the canvas. It runs while tables are shown, and only then. */
export const frameLoop = {
  /** Draws one frame; the canvas sets it. */
  draw: () => {},

  start(): void {
    frameLoop.stop();
    const clock = new FrameClock(1000 / $app.fps, performance.now());
    const step = (now: number) => {
      request = requestAnimationFrame(step);
      const dt = clock.tick(now);
      if (!dt || isPaused) return;
      UpdateListener.instance.broadcast(dt);
      frameLoop.draw();
    };
    request = requestAnimationFrame(step);
  },

  stop(): void {
    cancelAnimationFrame(request);
    request = 0;
  },

  /** Stops the picture, which goes on where it was. */
  pause(): void {
    isPaused = true;
  },
  resume(): void {
    isPaused = false;
  },

  get isRunning(): boolean {
    return request !== 0;
  },
};
