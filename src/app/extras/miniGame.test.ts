/*
 * Checks that `iniMiniGame` forgets a failed download, so that the second call adds a second
 * script element.
 */
import { expect, test, vi } from 'vitest';
import type { GameUser } from '../../wire/records';
import { $app } from '../app';
import { store } from '../store';

test('a mini-game whose library could not be loaded is tried again with the next call', async () => {
  vi.stubGlobal('BUILD_SETTINGS', { miniGameLibURL: 'https://games.test/lib.js' });
  $app.mg = '1';
  store.set('gameUser', {} as GameUser);
  store.set('sid', 'ann');
  const { iniMiniGame } = await import('./miniGame');
  const scripts: HTMLScriptElement[] = [];
  // Nothing is really downloaded: the script is only kept, so that its error can be fired by hand.
  vi.spyOn(document.head, 'append').mockImplementation((script) => void scripts.push(script as HTMLScriptElement));
  for (const count of [1, 2]) {
    // Not awaited yet, because the promise settles only after the error event below.
    const started = iniMiniGame();
    expect(scripts).toHaveLength(count);
    scripts.at(-1)?.dispatchEvent(new Event('error'));
    expect(await started).toBe(false);
  }
});
