import type { Container, PointData, Sprite } from 'pixi.js';
import { g } from '../../canvas/g';
import { ease, FRAME_SECONDS, lerp, TimeTween } from '../../TimeTween';

const TRAVEL_SECONDS = 9 * FRAME_SECONDS;
/** The time after which the next chip starts. */
const GAP_SECONDS = 1.5 * FRAME_SECONDS;

/** The distance of each chip in a flight from the line along which they fly: x and y of the first, of the second, … */
const SCATTER = [0, 0, -9, 6, 8, -5, 3, 9, -6, -8];

export interface Flights {
  /**
   * Lets chips fly, and resolves when the first one arrives. The result is false when `land` has ended the flight
   * early.
   */
  fly(from: PointData, to: PointData, chips: number, picture?: string): Promise<boolean>;
  /** Ends the flights of which no chip has arrived yet, as if all had. The others end by themselves in a moment. */
  land(): void;
  /** Removes the flights of which no chip has arrived yet. Code that awaits them never goes on. */
  drop(): void;
}

export function createFlights(felt: Container, scale: number): Flights {
  /** The groups of which no chip has arrived yet, each with the function that resolves its promise. */
  const flying = new Map<Container, (isSeen: boolean) => void>();

  function remove(stream: Container): void {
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
            // A chip vanishes when it arrives. If chips are to lie there, the caller draws them.
            chip.visible = time < 1;
          }
          if (p * seconds < TRAVEL_SECONDS) return;
          flying.delete(stream);
          resolve(true);
        };
        draw(0);
        TimeTween.instance.run(seconds, draw, { object: stream, onComplete: () => remove(stream) });
      });
    },

    land() {
      for (const [stream, resolve] of [...flying]) {
        remove(stream);
        resolve(false);
      }
    },

    drop() {
      for (const stream of [...flying.keys()]) remove(stream);
    },
  };
}
