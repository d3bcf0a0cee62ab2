import type { Container } from 'pixi.js';
import { FRAME_SECONDS, TimeTween } from '../../TimeTween';

/** Makes a bet or a pot swell for a moment, because chips have arrived there. */
export function pulse(object: Container): void {
  const draw = (p: number) => object.scale.set(1 + 0.15 * Math.sin(p * Math.PI));
  TimeTween.instance.run(7 * FRAME_SECONDS, draw, { object });
}
