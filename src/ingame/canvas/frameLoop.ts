import { $app } from '../../app/app';
import { UpdateListener } from '../UpdateListener';

/**
 * The most seconds that may pass for the canvas with one frame. Otherwise everything would jump whenever the browser
 * has drawn nothing for a while.
 */
const LONGEST_SECONDS = 0.1;

/** Chooses the frames of the display that are drawn: evenly, and no more than one in each interval. */
export class FrameClock {
  /** The time of the last frame that was drawn. */
  private lastMs: number;
  private dueMs: number;

  /** Starts the clock at `now`, in milliseconds. */
  constructor(
    private readonly intervalMs: number,
    now: number,
  ) {
    this.lastMs = now;
    this.dueMs = now + intervalMs;
  }

  /** Returns the seconds by which the picture goes on if a frame is due at `now` (ms), and 0 otherwise. */
  tick(now: number): number {
    // The frames of a display come a little early or late. Without this margin, an early one would be left out.
    if (now < this.dueMs - this.intervalMs / 8) return 0;
    const passed = now - this.lastMs;
    this.lastMs = now;
    this.dueMs += this.intervalMs;
    if (this.dueMs <= now) this.dueMs = now + this.intervalMs;
    return Math.min(passed / 1000, LONGEST_SECONDS);
  }
}

/** The id of the next frame that was asked for; 0 while the loop stands still. */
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

  /** Freezes the canvas until `resume` is called. Nothing in this edition calls either of them. */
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
