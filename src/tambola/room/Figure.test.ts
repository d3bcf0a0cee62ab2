/*
 * Checks with a faked clock that a figure takes its length from its file even when that arrives
 * after `play` was called.
 */
import { expect, test, vi } from 'vitest';
import { $app } from '../../app/app';
import { createScope } from '../../app/scope';
import { Figure } from './Figure';

test('an animation whose file comes late plays to its own end', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('BUILD_SETTINGS', { cacheVersion: '' });
  Object.assign($app, { fps: 25, gameHtmlPath: '' });
  vi.spyOn(Image.prototype, 'decode').mockResolvedValue(undefined);
  // One object answers both requests, as the animation data and as the atlas with `frames` and
  // `meta`.
  const file = { skeleton: { images: 'a.json' }, animations: { Win: { events: [{ time: 5 }] } }, frames: {}, meta: {} };
  vi.stubGlobal('fetch', async () => {
    await new Promise((arrive) => setTimeout(arrive, 300));
    return { json: async () => file };
  });

  let hasEnded = false;
  const figure = new Figure(document.createElement('canvas'), 'win.json', createScope());
  void figure.play('Win').then(() => {
    hasEnded = true;
  });
  // An animation without a file would end after 3 seconds.
  await vi.advanceTimersByTimeAsync(4800);
  expect(hasEnded).toBe(false);
  // The end comes one frame early, at 5 - 1/25 = 4.96 seconds, which lies between the two checks.
  await vi.advanceTimersByTimeAsync(200);
  expect(hasEnded).toBe(true);
});
