/*
 * Opens a club's lobby on a bare page with a stubbed `$app`, then reads its heading and its menu
 * of clubs.
 */
import { expect, test } from 'vitest';
import { $app } from '../app/app';
import { read, setPage } from '../testing/page';

test('a club whose name came as a number has its lobby, and its place among the clubs to choose from', async () => {
  await setPage();
  document.body.innerHTML = '<main id="mainArea"></main>';
  await import('../app/settings');
  const nothing = () => {};
  const clubs = [
    { id: 1, name: 'Ace' },
    { id: 2, name: 888 },
  ];
  // Calls `show` before it returns, while the route's `isFresh` is still false, so the club is
  // shown without any notices.
  const watch = (show: (info: object) => void) => {
    show({ clubs });
    return nothing;
  };
  Object.assign($app, {
    routes: {},
    getBanners: nothing,
    loaded: nothing,
    navMenu: new Proxy({}, { get: () => nothing }),
    clubInfo: { startClubInfoInterval: nothing, watch },
  });
  await import('./gamelist');
  await $app.routes.gamelist?.('2');
  expect(read(document.querySelector('h1')!)).toBe('888');
  // The menu sorts with `localeCompare`, which needs 888 as a string and puts digits before
  // letters.
  expect([...document.querySelectorAll('.drop-down li img + span')].map(read)).toEqual(['888', 'Ace']);
});
