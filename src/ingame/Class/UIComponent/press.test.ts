import { Container } from 'pixi.js';
import { expect, test, vi } from 'vitest';
import { onPress, whenMeant } from './press';

test('an amount that changes under the finger is not the one that the player meant', () => {
  vi.useFakeTimers();
  const act = vi.fn();
  const presses = whenMeant(act);
  const button = new Container();
  onPress(button, presses);
  const touch = (event: 'pointerdown' | 'pointerup') => button.emit(event, {} as never);

  vi.advanceTimersByTime(1000);
  touch('pointerdown');
  presses.renew();
  vi.advanceTimersByTime(1000);
  touch('pointerup');
  expect(act).not.toHaveBeenCalled();

  touch('pointerdown');
  touch('pointerup');
  expect(act).toHaveBeenCalledOnce();
  vi.useRealTimers();
});
