import { BitmapFontManager, TextStyle } from 'pixi.js';
import { whenIdle } from '../../app/whenIdle';
import { FONT } from './g';

const DIGITS = '0123456789';
const AMOUNTS = `${DIGITS},.+-`;

/** The kinds of writing that `g.amount` is used with, and their usual signs. */
const WRITINGS = [
  [AMOUNTS, { fontFamily: FONT }],
  [`${AMOUNTS}s`, { fontFamily: FONT, fontWeight: 'bold' }],
  [`${AMOUNTS}≈`, { fontFamily: FONT, fontStyle: 'italic' }],
  [DIGITS, { fontFamily: 'DS-Digital' }],
] as const;

/**
 * Draws digits ahead: each sign that is new to its font costs a whole new sheet of them, and would hold up a frame in
 * the middle of a round.
 */
export function drawDigitsAhead(): void {
  for (const [signs, style] of WRITINGS) whenIdle(async () => BitmapFontManager.getFont(signs, new TextStyle(style)));
}
