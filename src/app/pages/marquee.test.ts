import { expect, test, vi } from 'vitest';
import { storeUser } from '../../testing/user';
import { $app } from '../app';
import { store } from '../store';

vi.mock('../requests', () => ({ ajaxJsonp: async () => ({ items: [{ content: '<b>Cup</b> at 20:00' }] }) }));
vi.stubGlobal('BUILD_SETTINGS', {});
let finish = () => {};
HTMLElement.prototype.animate = () => {
  const run = { cancel: () => {}, onfinish: () => {} };
  finish = () => run.onfinish();
  return run as unknown as Animation;
};
await import('./marquee');
const strip = document.querySelector<HTMLElement>('#marquee');

test('notices run in the lobby, and again after a look at the login page', async () => {
  storeUser({});
  store.set('sid', 'u-1');
  location.hash = '#/gamelist/1';
  for (const _visit of [1, 2]) {
    $app.startMarqueeInterval();
    await new Promise((resolve) => setTimeout(resolve));
    // On the first visit the strip runs empty, until the notices have come.
    finish();
    expect([strip?.hidden, strip?.innerHTML]).toEqual([false, '<span><b>Cup</b> at 20:00</span>']);
    // The way to the login page hides the strip.
    $app.hideMarquee();
    expect(strip?.hidden).toBe(true);
  }
});
