/*
 * Checks that the padding follows each new text: added for marks outside the usual height, taken
 * away again, and otherwise as the style asks.
 */
import { expect, test } from 'vitest';
import { g } from './g';

test('a text with marks above "É" or below "q" has more room than its style asks for, until they are gone', () => {
  const text = g.text('ผู้เล่น', 30);
  expect(text.style.padding).toBeGreaterThan(0);
  text.text = 'João';
  expect(text.style.padding).toBe(0);
  text.text = 'ẨN';
  expect(text.style.padding).toBeGreaterThan(0);
  expect(g.text('8.8', 30, 'white', { padding: 8 }).style.padding).toBe(8);
});
