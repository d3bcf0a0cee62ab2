import type { Container } from 'pixi.js';
import type { Scope } from '../../app/contracts/table';
import { type Ease, TimeTween, type Tween, type TweenEnd } from '../TimeTween';

/** Movements that can be awaited. When their scope ends they stop, and what waits for them never comes. */
export interface Steps {
  /** Seconds of the picture. */
  wait(seconds: number): Promise<void>;
  to(object: Container, end: TweenEnd, seconds: number, ease?: Ease): Promise<void>;
  run(seconds: number, draw: (p: number) => void, ease?: Ease): Promise<void>;
}

export function createSteps(scope: Scope): Steps {
  const until = (start: (onComplete: () => void) => Tween) =>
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
    wait: (seconds) => until((onComplete) => tweens.wait(seconds, onComplete)),
    to: (object, end, seconds, ease) =>
      until((onComplete) => tweens.to(object, end, seconds, { onComplete, ...withEase(ease) })),
    run: (seconds, draw, ease) => until((onComplete) => tweens.run(seconds, draw, { onComplete, ...withEase(ease) })),
  };
}

export type Scene = (steps: Steps) => Promise<void>;

/** What a table shows one after the other, while the game goes on. */
export interface Scenes {
  readonly isPlaying: boolean;
  /** Plays it after those that were there before. */
  play(scene: Scene): void;
  /** Drops what is playing and what was to come. */
  stop(): void;
}

/** More than this many behind, and the player would watch what is long over. */
const MOST_BEHIND = 2;

/** `settle` draws the table as it is now: after the last scene, and when the scenes can't keep up. */
export function createScenes(scope: Scope, settle: () => void): Scenes {
  const coming: Scene[] = [];
  let playing: Scope | undefined;

  function stop(): void {
    coming.length = 0;
    playing?.close();
    playing = undefined;
  }

  async function playAll(mine: Scope): Promise<void> {
    const steps = createSteps(mine);
    for (let scene = coming.shift(); scene; scene = coming.shift()) {
      try {
        await scene(steps);
      } catch (error) {
        // The player misses a movement, not the game.
        console.error(error);
      }
      if (playing !== mine) return;
    }
    stop();
    settle();
  }

  return {
    get isPlaying() {
      return playing !== undefined;
    },
    play(scene) {
      if (coming.length === MOST_BEHIND) {
        stop();
        settle();
        return;
      }
      coming.push(scene);
      if (playing) return;
      playing = scope.child();
      void playAll(playing);
    },
    stop,
  };
}
