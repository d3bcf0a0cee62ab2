import { BitmapFontManager, TextStyle } from 'pixi.js';
import { whenIdle } from '../../app/whenIdle';
import { FONT } from './g';

const DIGITS = '0123456789';
const AMOUNTS = `${DIGITS},.+-`;

/**
 * The fonts and styles in which `g.amount` writes, each with the digits and signs of its amounts: bold countdowns end
 * in "s", and amounts in the player's own currency have a "≈". Other letters are drawn with the first text that has
 * them.
 */
const FONT_STYLES = [
  [AMOUNTS, { fontFamily: FONT }],
  [`${AMOUNTS}s`, { fontFamily: FONT, fontWeight: 'bold' }],
  [`${AMOUNTS}≈`, { fontFamily: FONT, fontStyle: 'italic' }],
  [DIGITS, { fontFamily: 'DS-Digital' }],
] as const;

/**
 * Draws the characters of amounts while the client is idle. With each character that is new to its font, the picture of
 * them all goes to the graphics card again, which would delay a frame in the middle of a round.
 */
export function drawDigitsAhead(): void {
  for (const [characters, style] of FONT_STYLES)
    whenIdle(async () => BitmapFontManager.getFont(characters, new TextStyle(style)));
}
