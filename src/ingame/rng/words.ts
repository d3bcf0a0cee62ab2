import type { BitmapText, Container, Text, TextStyleOptions } from 'pixi.js';
import { g } from '../canvas/g';

type Writing = Text | BitmapText;

/** Bold letters around a place of `parent`. */
export function words(parent: Container, x: number, y: number, size: number, fill: number, style?: TextStyleOptions) {
  const text = parent.addChild(g.text('', size, fill, { fontWeight: 'bold', ...style }));
  text.anchor.set(0.5);
  text.position.set(x, y);
  return text;
}

/** Writes it no wider than its room. */
export function writeWithin(text: Writing, content: string, room: number): void {
  if (text.text === content) return;
  text.text = content;
  text.scale.set(1);
  text.scale.set(Math.min(1, room / text.width));
}
