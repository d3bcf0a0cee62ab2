import type { Container } from 'pixi.js';
import type { Scope } from '../../app/scope';
import { frameLoop } from '../canvas/frameLoop';
import { type Ease, TimeTween, type Tween, type TweenEnd } from '../TimeTween';

/** Movements that can be awaited. When their scope ends they stop, and the code that awaits them never goes on. */
export interface Steps {
  /**
   * True when the scope of these steps has ended. Code that awaits anything else goes on even then: it looks here
   * before it shows more.
   */
  readonly isOver: boolean;
  /** Waits for so many seconds of the canvas, which stands still while the player is in the lobby. */
  wait(seconds: number): Promise<void>;
  /** Moves, scales, turns or fades an object until it is as `end` says. */
  to(object: Container, end: TweenEnd, seconds: number, ease?: Ease): Promise<void>;
  /** Calls `draw` on every frame with the progress of the movement, from 0 to 1. */
  run(seconds: number, draw: (p: number) => void, ease?: Ease): Promise<void>;
  /** Waits for a movement that was started elsewhere, such as that of chips. */
  join<Result>(other: Promise<Result>): Promise<Result>;
  /** Destroys a thing when the scope of these steps ends. Scenes that follow one another share a scope. */
  show<Thing extends Container>(thing: Thing): Thing;
}

export function createSteps(scope: Scope): Steps {
  const whenDone = (start: (onComplete: () => void) => Tween) =>
    new Promise<void>((resolve) => {
      const tween = start(() => {
        forget();
        resolve();
      });
      const forget = scope.add(() => tween.stop());
    });
  const withEase = (ease: Ease | undefined) => ease && { ease };
  const tweens = TimeTween.instance;
  return {
    wait: (seconds) => whenDone((onComplete) => tweens.wait(seconds, onComplete)),
    to: (object, end, seconds, ease) =>
      whenDone((onComplete) => tweens.to(object, end, seconds, { onComplete, ...withEase(ease) })),
    run: (seconds, draw, ease) =>
      whenDone((onComplete) => tweens.run(seconds, draw, { onComplete, ...withEase(ease) })),
    get isOver() {
      return scope.isClosed;
    },
    join: (other) =>
      new Promise((resolve, reject) => other.then((result) => scope.isClosed || resolve(result), reject)),
    show(thing) {
      scope.add(() => thing.destroyed || thing.destroy({ children: true }));
      return thing;
    },
  };
}

/** A scene: it shows what an event has changed, step by step. */
export type Scene = (steps: Steps) => Promise<void>;

/** The scenes that a table plays one after the other, while the game goes on. */
export interface Scenes {
  /** Plays a scene after those that already wait. While the canvas rests, the table is drawn at once as it is now. */
  play(scene: Scene): void;
  /** Draws the table as it is now, after a small change. While scenes are played, the change shows after the last. */
  update(): void;
  /** Drops all scenes, and draws the table at once as it is now. */
  settle(): void;
}

/** The most scenes that may wait. With more, all are dropped: the player would watch what is long over. */
const MOST_BEHIND = 2;

/**
 * Plays scenes one after the other. `catchUp` shows the table as it is now: after the last scene, when the scenes can't
 * keep up, and after small changes. It may also do what the scenes would have done, such as paying the wallets.
 */
export function createScenes(scope: Scope, catchUp: () => void): Scenes {
  const coming: Scene[] = [];
  let playing: Scope | undefined;

  function stop(): void {
    coming.length = 0;
    playing?.close();
    playing = undefined;
  }

  function settle(): void {
    stop();
    catchUp();
  }

  async function playAll(ownScope: Scope): Promise<void> {
    const steps = createSteps(ownScope);
    for (let scene = coming.shift(); scene; scene = coming.shift()) {
      try {
        await scene(steps);
      } catch (error) {
        // The player misses a movement, not the game.
        console.error(error);
      }
      if (playing !== ownScope) return;
    }
    settle();
  }

  return {
    play(scene) {
      if (coming.length === MOST_BEHIND || !frameLoop.isRunning) {
        settle();
        return;
      }
      coming.push(scene);
      if (playing) return;
      playing = scope.child();
      void playAll(playing);
    },
    update() {
      if (!playing) catchUp();
    },
    settle,
  };
}
