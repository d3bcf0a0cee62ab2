/*
 * Runs the keep-alive timer through an hour of fake time and counts what it does. Requests and
 * line measurements are mocks, and the timer reads the page's address, the pause mark and the
 * network from shared state, which the test changes between its steps.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { storeUser } from '../../testing/user';
import { $app } from '../app';

const [sent, measured] = vi.hoisted(() => [vi.fn(), vi.fn()]);
vi.mock('../requests', () => ({ ajaxJsonp: sent }));
vi.mock('../start/lines', () => ({ getbandwidth: measured }));
await import('./session');

const MINUTE_MS = 60_000;

afterEach(() => {
  // Has to run before the real timers return, since the interval belongs to the fake ones.
  $app.clearExtendSession();
  vi.useRealTimers();
});

test('a player stays logged in by a word every minute, and with each sixth one the lines are measured', () => {
  vi.useFakeTimers();
  const checkConnection = vi.fn();
  Object.assign($app, {
    lines: [{ ms: 12, url: { api: 'a' } }],
    currentNetwork: { url: { api: 'a' } },
    infoService: { checkConnection },
  });
  storeUser({ isLogin: true });
  location.hash = '#/gamelist/1';
  $app.extendSession();
  // A second call doubles nothing.
  $app.extendSession();
  vi.advanceTimersByTime(60 * MINUTE_MS);
  // The counter passes 5 at each sixth report and starts again, so 60 reports give 10
  // measurements.
  expect([sent, checkConnection, measured].map(({ mock }) => mock.calls.length)).toEqual([60, 60, 10]);
  expect(sent).toHaveBeenLastCalledWith(
    'extendSession.php',
    { ms0: 12, api0: 'a', crtUrl: 'a' },
    { hidesProgress: true },
  );

  // While the player looks away, nothing is sent.
  $app.pauseAppTimer = Date.now();
  vi.advanceTimersByTime(5 * MINUTE_MS);
  expect(sent).toHaveBeenCalledTimes(60);

  // On the login page the session is no longer kept alive, after one last word.
  $app.pauseAppTimer = 0;
  location.hash = '#/';
  // The first of these five ticks stops the timer but still sends its report: 60 + 1 = 61.
  vi.advanceTimersByTime(5 * MINUTE_MS);
  expect(sent).toHaveBeenCalledTimes(61);
});
