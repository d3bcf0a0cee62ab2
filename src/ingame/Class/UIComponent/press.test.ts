/*
 * Emits pointer events straight on a container to check a press from finger down to finger up,
 * first with the hooks of `whenMeant`, then for the hit area alone.
 */
import { Container, Rectangle } from 'pixi.js';
import { expect, test, vi } from 'vitest';
import { onPress, whenMeant } from './press';

test('a button that changes while a finger is on it ignores that finger, and takes the next tap', () => {
  vi.useFakeTimers();
  const act = vi.fn();
  const presses = whenMeant(act);
  const button = new Container();
  onPress(button, presses);
  const touch = (event: 'pointerdown' | 'pointerup') => button.emit(event, {} as never);

  touch('pointerdown');
  // This takes back what the first `pointerdown` allowed, so lifting the finger does nothing,
  // however long it waits.
  presses.renew();
  // Right after the change the next tap would be ignored as well.
  vi.advanceTimersByTime(1000);
  touch('pointerup');
  expect(act).not.toHaveBeenCalled();

  touch('pointerdown');
  touch('pointerup');
  expect(act).toHaveBeenCalledOnce();
  vi.useRealTimers();
});

test('a button that shrinks under the finger still takes a finger on its edge', () => {
  // The button reaches from 400 to 600.
  const button = new Container({ x: 500, scale: 2, pivot: 50, hitArea: new Rectangle(0, 0, 100, 100) });
  onPress(button, {});
  const isUnder = (x: number) => button.hitArea?.contains(button.toLocal({ x, y: 0 }).x, 50);
  for (const event of ['pointerdown', 'pointerup'] as const) {
    button.emit(event, {} as never);
    // While pressed, the scale is 1.8, so 402 becomes local -4.4; the hit area maps that back to
    // 1, which is inside, as before the press.
    expect([398, 402, 598, 602].map(isUnder)).toEqual([false, true, true, false]);
  }
});
