import type { Container, PointData } from 'pixi.js';
import { UpdateListener } from './UpdateListener';

/** The seconds of one frame of the canvas, for movements that are told in frames: `15 * FRAME_SECONDS`. */
export const FRAME_SECONDS = 1 / 30;

/** Turns progress in time into progress on the way. Both begin at 0 and end at 1. */
export type Ease = (p: number) => number;

export const ease = {
  linear: (p: number) => p,
  /** Arrives gently. */
  out: (p: number) => 1 - (1 - p) ** 3,
  /** Leaves gently and arrives gently. */
  inOut: (p: number) => (p < 0.5 ? 4 * p ** 3 : 1 - (2 - 2 * p) ** 3 / 2),
  smoothstep: (p: number) => p * p * (3 - 2 * p),
  sine: (p: number) => Math.sin((p * Math.PI) / 2),
  /** Goes a little too far, then back. */
  back: (p: number) => 1 + 2.7 * (p - 1) ** 3 + 1.7 * (p - 1) ** 2,
  /** Leaves at once and settles softly, as the seats do when the table turns. */
  inverseSineCubed: (p: number) => 1 - (1 - Math.sin((p * Math.PI) / 2)) ** 3,
} satisfies Record<string, Ease>;

/** The value that lies the part `t` of the way from `a` to `b`. */
export const lerp = (a: number, b: number, t: number) => a * (1 - t) + b * t;

export interface TweenOptions {
  ease?: Ease;
  /** The object that moves: the movement ends when it is destroyed. */
  object?: Container;
  onComplete?: () => void;
}

/** Where an object is going; what is left out stays. */
export interface TweenEnd {
  x?: number;
  y?: number;
  scale?: number | PointData;
  alpha?: number;
  rotation?: number;
  width?: number;
  height?: number;
}

/** A movement. It reaches its end exactly, whatever the frames were like, and only then calls `onComplete`. */
export class Tween {
  onComplete: (() => void) | null;
  /** True when the movement has completed, was stopped or cleared, or its object was destroyed. */
  done = false;
  private readonly ease: Ease;
  private readonly object: Container | undefined;
  /** The seconds for which the movement has run. */
  private ticker = 0;

  constructor(
    /** The seconds that the movement takes. */
    readonly durationTime: number,
    /** Draws the movement with so much of the way done: 0 is its beginning, 1 its end. */
    private readonly draw: (p: number) => void,
    options: TweenOptions,
  ) {
    this.ease = options.ease ?? ease.linear;
    this.object = options.object;
    this.onComplete = options.onComplete ?? null;
  }

  /** Goes on with the movement by `dt` seconds. */
  update(dt: number): void {
    if (this.object?.destroyed) this.done = true;
    if (this.done) return;
    this.ticker += dt;
    if (this.ticker < this.durationTime) {
      this.draw(this.ease(this.ticker / this.durationTime));
      return;
    }
    this.done = true;
    this.draw(1);
    this.onComplete?.();
  }

  /** Leaves the object where it is; `onComplete` never runs. */
  stop(): void {
    this.done = true;
  }
}

/** The running movements on the canvas. While the canvas has no frames (see `UpdateListener`), they stand still. */
export class TimeTween {
  static readonly instance = new TimeTween();

  private readonly tweens: Tween[] = [];

  private constructor() {
    UpdateListener.instance.subscribe(this.update, this);
  }

  /** Calls `draw` on every frame with the progress, which ends at 1: for all that `to` can't do. */
  run(seconds: number, draw: (p: number) => void, options: TweenOptions = {}): Tween {
    const tween = new Tween(seconds, draw, options);
    this.tweens.push(tween);
    return tween;
  }

  to(object: Container, end: TweenEnd, seconds: number, options: TweenOptions = {}): Tween {
    const { x, y, alpha, rotation } = object;
    // Reading width or height takes time, so only those that change are read.
    const width = end.width === undefined ? 0 : object.width;
    const height = end.height === undefined ? 0 : object.height;
    const scaleX = object.scale.x;
    const scaleY = object.scale.y;
    const endScale = typeof end.scale === 'number' ? { x: end.scale, y: end.scale } : end.scale;
    const draw = (p: number) => {
      if (end.x !== undefined) object.x = lerp(x, end.x, p);
      if (end.y !== undefined) object.y = lerp(y, end.y, p);
      if (endScale) object.scale.set(lerp(scaleX, endScale.x, p), lerp(scaleY, endScale.y, p));
      if (end.alpha !== undefined) object.alpha = lerp(alpha, end.alpha, p);
      if (end.rotation !== undefined) object.rotation = lerp(rotation, end.rotation, p);
      if (end.width !== undefined) object.width = lerp(width, end.width, p);
      if (end.height !== undefined) object.height = lerp(height, end.height, p);
    };
    return this.run(seconds, draw, { ...options, object });
  }

  /** Calls back after so many seconds in which the canvas moves; `stop` cancels the call. */
  wait(seconds: number, onComplete: () => void): Tween {
    return this.run(seconds, () => {}, { onComplete });
  }

  /** Goes on with all movements: `dt` seconds have passed since the last frame. */
  update(dt: number): void {
    const { tweens } = this;
    // A movement that begins in this loop takes its first step on the next frame.
    const count = tweens.length;
    for (let i = 0; i < count; i++) {
      try {
        tweens[i]?.update(dt);
      } catch (error) {
        // A movement that breaks is over: it must not hold up the others, nor break again on every frame.
        tweens[i]?.stop();
        console.error(error);
      }
    }
    let kept = 0;
    for (const tween of tweens) if (!tween.done) tweens[kept++] = tween;
    tweens.length = kept;
  }

  /**
   * Drops all movements and forgets them at once: perhaps no frame follows, and each would keep its table in memory.
   */
  cleanUpAll(): void {
    for (const tween of this.tweens.splice(0)) tween.stop();
  }
}
