import type { Container } from 'pixi.js';
import { ease, FRAME_SECONDS } from '../TimeTween';
import type { Steps } from './scenes';

type Turnable<P> = Container & {
  show(piece?: P): void;
  /** Raises the card or tile above the felt: 0 is on the felt, 1 the highest. */
  raise(height: number): void;
};

/** Turns a card or a tile over until it shows the face of `piece`, or its back without one. */
export function turnOver<P>(view: Turnable<P>, steps: Steps, piece?: P): Promise<void> {
  // Only the width is scaled on the way, and in the end it has the scale of the height again.
  const scale = view.scale.y;
  const draw = (p: number) => {
    if (p >= 0.5) view.show(piece);
    view.scale.x = scale * Math.max(Math.abs(Math.cos(p * Math.PI)), 0.02);
    view.raise(Math.sin(p * Math.PI) * 0.6);
  };
  return steps.run(8 * FRAME_SECONDS, draw, ease.smoothstep);
}
