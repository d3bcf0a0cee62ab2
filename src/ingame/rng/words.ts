import type { Container, TextStyleOptions } from 'pixi.js';
import { g } from '../canvas/g';

/** Adds an empty text to `parent`, with its middle at this place. It is bold unless `style` says otherwise. */
export function addWords(
  parent: Container,
  x: number,
  y: number,
  size: number,
  fill: number,
  style?: TextStyleOptions,
) {
  const text = parent.addChild(g.text('', size, fill, { fontWeight: 'bold', ...style }));
  text.anchor.set(0.5);
  text.position.set(x, y);
  return text;
}
