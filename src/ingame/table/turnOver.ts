import type { Container } from 'pixi.js';
import { ease, FRAME_SECONDS } from '../TimeTween';
import type { Steps } from './scenes';

type Turnable<P> = Container & { show(piece?: P): void; raise(height: number): void };

/** Turns a card or a tile over; without `piece`, it shows its back then. */
export function turnOver<P>(view: Turnable<P>, steps: Steps, piece?: P): Promise<void> {
  const width = view.scale.y;
  const draw = (p: number) => {
    if (p >= 0.5) view.show(piece);
    view.scale.x = width * Math.max(Math.abs(Math.cos(p * Math.PI)), 0.02);
    view.raise(Math.sin(p * Math.PI) * 0.6);
  };
  return steps.run(8 * FRAME_SECONDS, draw, ease.smoothstep);
}
