import type { Container, TextStyleOptions } from 'pixi.js';
import { g } from '../canvas/g';

/** Bold letters around a place of `parent`. */
export function words(parent: Container, x: number, y: number, size: number, fill: number, style?: TextStyleOptions) {
  const text = parent.addChild(g.text('', size, fill, { fontWeight: 'bold', ...style }));
  text.anchor.set(0.5);
  text.position.set(x, y);
  return text;
}
