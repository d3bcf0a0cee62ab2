/*
 * Checks how addresses are matched to pages, and what the router starts and stops around them. The
 * pages and services on `$app` are replaced by functions that write a word to `log`, so a test
 * compares the order of the calls as one line of text. `go` changes the address and returns that
 * line.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { storeUser } from '../../testing/user';
import { $app } from '../app';
import { store } from '../store';
import { findRoute, startRouter } from './router';

test.each([
  ['#/gamelist/12', 'gamelist', ['12']],
  ['#gamelist/12?x=1', 'gamelist', ['12']],
  ['#/tournament/tournament_event/5/88/1', 'tournament_event', ['5', '88', '1']],
  ['#/gametable/1', 'gametable', ['1']],
  ['#/gamelist/12/', undefined, undefined],
  ['#/gamelist', undefined, undefined],
  ['#/gamelist/1<img>', undefined, undefined],
  ['#/constructor', undefined, undefined],
])('%s opens %s', (hash, page, values) => {
  // For rows without a page, `page && …` yields undefined, which is what `findRoute` returns when
  // nothing matches.
  expect(findRoute(hash)).toEqual(page && { page, values });
});

const log: string[] = [];
const note = (what: string) => () => void log.push(what);
/**
 * The log is emptied first, so the result holds just the calls of this change. The wait is needed
 * because `hashchange` fires later and `dispatch` is asynchronous; going to the address already
 * shown would fire nothing.
 */
const go = async (hash: string) => {
  log.length = 0;
  location.hash = hash;
  await new Promise((resolve) => setTimeout(resolve, 20));
  return log.join(' ');
};

beforeEach(async () => {
  Object.assign($app, {
    routes: {
      home: note('home'),
      gamelist: note('gamelist'),
      gametable: note('gametable'),
      lb_verifypin: note('pin'),
      regist: note('regist'),
    },
    stage: { enterGame: note('canvas'), enterLobby: note('canvas-rests') },
    infoService: { connect: note('socket'), disconnect: note('no-socket') },
    startMarqueeInterval: note('news'),
    hideMarquee: note('no-news'),
    iniAppLiveStream: vi.fn(),
    gameTable: [],
  });
  storeUser({ isLogin: true });
  store.set('sid', 'u-1');
  // Repeated calls do no harm: `addEventListener` ignores a listener that is already registered,
  // so `dispatch` still runs once per change.
  startRouter();
  // Each test thus begins at home, with a page already shown, so the next change goes through
  // `leavePage`.
  await go('#/home');
});

test('each kind of page has its canvas, its notices and its socket', async () => {
  // The page itself is called first; `enterPage` then sees to the canvas, the notices and the
  // socket, in this order.
  expect(await go('#/gamelist/1')).toBe('gamelist canvas-rests news socket');
  // At the tables the socket stays as it was, and at the entry of the PIN the canvas does.
  expect(await go('#/gametable')).toBe('gametable canvas news');
  expect(await go('#/lb_verifypin')).toBe('pin no-news socket');
  // Home has no notices, and also ends the services of the session, which hides them once more.
  expect(await go('#/home')).toBe('home no-news no-news no-socket');
});

test('tables close, the last first, before the lobby opens; not between their own addresses', async () => {
  await go('#/gametable');
  $app.gameTable = [1, 2].map((idx) => ({ destroy: note(`closed${idx}`) })) as unknown as typeof $app.gameTable;
  expect(await go('#/gametable/1')).not.toContain('closed');
  // `leavePage` runs before the new page is called, and goes through a reversed copy of the list
  // while it removes tables from the original.
  expect(await go('#/gamelist/1')).toMatch(/^closed2 closed1 gamelist/);
  expect($app.gameTable).toEqual([]);
});

test('an address without a page leads home, and so does a page of the lobby for somebody who is not logged in', async () => {
  // The store is none of the pages that `beforeEach` installs.
  await go('#/store');
  // Leading home sets the address anew, which fires a second `hashchange`; only that one opens the
  // page, so the test has to wait for it.
  await vi.waitFor(() => expect(log).toContain('home'));
  expect(location.hash).toBe('#/');
  store.remove('sid');
  await go('#/gamelist/1');
  await vi.waitFor(() => expect(log).toContain('home'));
  expect(await go('#/regist')).toContain('regist');
});
