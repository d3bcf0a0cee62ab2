import type { Container, PointData, Sprite } from 'pixi.js';
import { g } from '../../canvas/g';
import { ease, FRAME, lerp, TimeTween } from '../../TimeTween';

/** A chip is this long on its way, and the next one starts so much later (s). */
const TRAVEL = 9 * FRAME;
const GAP = 1.5 * FRAME;

/** Chips that travel together don't lie exactly on one another. */
const SCATTER = [0, 0, -9, 6, 8, -5, 3, 9, -6, -8];

export interface Flights {
  /** Resolves when the first chip is there. False: it was put there, the player has not seen it come. */
  fly(from: PointData, to: PointData, chips: number, picture?: string): Promise<boolean>;
  /** Whatever is on its way is there at once. */
  land(): void;
  /** Nothing arrives any more. */
  drop(): void;
}

/** Chips that travel over the felt. */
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
        const seconds = TRAVEL + (count - 1) * GAP;
        flying.set(stream, resolve);
        const draw = (p: number) => {
          for (const [index, chip] of chips.entries()) {
            const time = Math.min(Math.max((p * seconds - index * GAP) / TRAVEL, 0), 1);
            const way = ease.smoothstep(time);
            const [x = 0, y = 0] = SCATTER.slice(2 * index);
            chip.position.set(lerp(from.x, to.x, way) + x * scale, lerp(from.y, to.y, way) + y * scale);
            // Those that are there lie in the heap, which is drawn by somebody else.
            chip.visible = time < 1;
          }
          if (p * seconds < TRAVEL) return;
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
