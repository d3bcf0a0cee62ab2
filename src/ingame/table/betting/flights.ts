import type { Container, PointData, Sprite } from 'pixi.js';
import { g } from '../../canvas/g';
import { ease, FRAME_SECONDS, lerp, TimeTween } from '../../TimeTween';

/** The time that a chip is on its way. */
const TRAVEL_SECONDS = 9 * FRAME_SECONDS;
/** The time after which the next chip starts. */
const GAP_SECONDS = 1.5 * FRAME_SECONDS;

/** How far the chips that travel together lie from one another: x and y of the first one, of the second, and so on. */
const SCATTER = [0, 0, -9, 6, 8, -5, 3, 9, -6, -8];

export interface Flights {
  /**
   * Lets chips fly, and resolves when the first one is there: true when the player has seen it come, false when it was
   * put there.
   */
  fly(from: PointData, to: PointData, chips: number, picture?: string): Promise<boolean>;
  /** Puts all chips that are on their way where they fly to. */
  land(): void;
  /** Takes away all chips that are on their way: what waits for them never comes. */
  drop(): void;
}

/** Makes chips travel over the felt. */
export function createFlights(felt: Container, scale: number): Flights {
  const flying = new Map<Container, (isSeen: boolean) => void>();

  function end(stream: Container): void {
    flying.delete(stream);
    stream.destroy({ children: true });
  }

  return {
    fly(from, to, count, picture = 'misc-betChip.png') {
      const stream = felt.addChild(g.group());
      const chips = Array.from({ length: count }, (): Sprite => {
        const chip = stream.addChild(g.sprite(picture));
        chip.anchor.set(0.5);
        chip.scale.set(scale);
        return chip;
      });
      return new Promise((resolve) => {
        const seconds = TRAVEL_SECONDS + (count - 1) * GAP_SECONDS;
        flying.set(stream, resolve);
        const draw = (p: number) => {
          for (const [index, chip] of chips.entries()) {
            const time = Math.min(Math.max((p * seconds - index * GAP_SECONDS) / TRAVEL_SECONDS, 0), 1);
            const progress = ease.smoothstep(time);
            const [x = 0, y = 0] = SCATTER.slice(2 * index);
            chip.position.set(lerp(from.x, to.x, progress) + x * scale, lerp(from.y, to.y, progress) + y * scale);
            // A chip that has arrived lies in the heap, which is drawn by whoever let it fly.
            chip.visible = time < 1;
          }
          if (p * seconds < TRAVEL_SECONDS) return;
          flying.delete(stream);
          resolve(true);
        };
        draw(0);
        TimeTween.instance.run(seconds, draw, { object: stream, onComplete: () => end(stream) });
      });
    },

    land() {
      for (const [stream, resolve] of [...flying]) {
        end(stream);
        resolve(false);
      }
    },

    drop() {
      for (const stream of [...flying.keys()]) end(stream);
    },
  };
}
