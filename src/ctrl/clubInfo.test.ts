/*
 * Drives the polling of clubs and balances with fake timers and a stubbed `fetch` whose answers
 * are queued request by request. The module under test keeps its record, request numbers and timer
 * from one test to the next, so `clearClubInfoInterval` runs after each. Answers held back by hand
 * arrive in another order than their requests.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { $app } from '../app/app';
import { store } from '../app/store';
import './clubInfo';

/** An answer of the service with so many gems, and the player's clubs. `nnn` is how many are online in a club. */
const answer = (gem: number) =>
  new Response(JSON.stringify({ gem, user: { secret: 1 }, clubs: [5, 0, 12].map((nnn) => ({ id: nnn, nnn })) }));
const fetching = vi.fn<() => Promise<Response>>();
$app.lines = [];
// `storeInfo` calls this with each answer it keeps, so without a stub a successful request would
// throw.
$app.toggleMiniGame = () => {};

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', fetching);
  document.body.innerHTML = '<div class="notice-container"></div>';
});
afterEach(() => {
  $app.clubInfo.clearClubInfoInterval();
  vi.useRealTimers();
});

test('a lost connection is told once, however long it lasts, and again the next time', async () => {
  const fail = () => Promise.reject(new TypeError('Failed to fetch'));
  let notices = 0;
  const noticesAfter: number[] = [];
  new MutationObserver((changes) => {
    for (const { addedNodes } of changes) notices += addedNodes.length;
  }).observe(document.querySelector('.notice-container') as Element, { childList: true });

  // The success in the fifth round ends the first outage, so the failure after it gives a second
  // notice, while the third and fourth rounds add none.
  for (const isConnected of [true, false, false, false, true, false]) {
    fetching.mockImplementationOnce(() => (isConnected ? Promise.resolve(answer(1)) : fail()));
    // The client asks every five seconds.
    if (noticesAfter.length) await vi.advanceTimersByTimeAsync(5000);
    else {
      $app.clubInfo.startClubInfoInterval();
      await vi.advanceTimersByTimeAsync(0);
    }
    noticesAfter.push(notices);
  }
  expect(noticesAfter).toEqual([0, 1, 1, 1, 1, 2]);
});

test('an answer that was overtaken does not bring back an old balance', async () => {
  let answerFirst = (_: Response) => {};
  fetching.mockReturnValueOnce(new Promise((resolve) => (answerFirst = resolve))).mockResolvedValueOnce(answer(700));
  const gems: number[] = [];
  const first = $app.clubInfo.getMyClubInfoApi();
  await $app.clubInfo.getMyClubInfoApi();
  $app.clubInfo.watch(({ gem }) => void gems.push(gem));
  // This request has the lower number, so its 1000 is dropped and its caller gets the 700 already
  // kept. The single 700 in `gems` comes from the call that `watch` makes at once.
  answerFirst(answer(1000));
  expect(await first).toMatchObject({ gem: 700 });
  expect(gems).toEqual([700]);
  // The record of the player, which the answer has as well, is not kept.
  expect($app.clubInfo.getClubInfo()).not.toHaveProperty('user');
});

test('the next player to log in sees no balances of the last one, even if an answer for that one comes later', async () => {
  let answerLast = (_: Response) => {};
  fetching.mockResolvedValueOnce(answer(700)).mockReturnValueOnce(new Promise((resolve) => (answerLast = resolve)));
  await $app.clubInfo.getMyClubInfoApi();
  const lastRequest = $app.clubInfo.getMyClubInfoApi();
  $app.clubInfo.clearClubInfoInterval();
  // `getClubInfo` falls back to the stored record, so clearing the memory alone would bring the
  // 700 back.
  store.remove('myClubsInfo');
  answerLast(answer(900));
  await lastRequest;
  expect($app.clubInfo.getClubInfo()).toBeUndefined();
});

test('the clubs with the fewest players come first, and those that tell no number count as empty', async () => {
  const clubs = [9, 8, null, 7, null, 6].map((nnn, id) => ({ id, nnn }));
  fetching.mockResolvedValueOnce(new Response(JSON.stringify({ clubs })));
  const info = await $app.clubInfo.getMyClubInfoApi();
  // Ids 2 and 4 count as 0 and keep their order; then come 6, 7, 8 and 9 players.
  expect(info?.clubs.map(({ id }) => id)).toEqual([2, 4, 5, 3, 1, 0]);
});
