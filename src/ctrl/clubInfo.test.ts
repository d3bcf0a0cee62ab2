import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { $app } from '../app/app';
import { store } from '../app/store';
import './clubInfo';

const answer = (gem: number) =>
  new Response(JSON.stringify({ gem, user: { secret: 1 }, clubs: [5, 0, 12].map((nnn) => ({ id: nnn, nnn })) }));
const fetching = vi.fn<() => Promise<Response>>();
$app.lines = [];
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
  const told: number[] = [];
  const fail = () => Promise.reject(new TypeError('Failed to fetch'));
  let shown = 0;
  new MutationObserver((changes) => {
    for (const { addedNodes } of changes) shown += addedNodes.length;
  }).observe(document.querySelector('.notice-container') as Element, { childList: true });

  for (const isThere of [true, false, false, false, true, false]) {
    fetching.mockImplementationOnce(() => (isThere ? Promise.resolve(answer(1)) : fail()));
    if (told.length) await vi.advanceTimersByTimeAsync(5000);
    else {
      $app.clubInfo.startClubInfoInterval();
      await vi.advanceTimersByTimeAsync(0);
    }
    told.push(shown);
  }
  expect(told).toEqual([0, 1, 1, 1, 1, 2]);
});

test('an answer that was overtaken does not bring back an old balance', async () => {
  let late = (_: Response) => {};
  fetching.mockReturnValueOnce(new Promise((resolve) => (late = resolve))).mockResolvedValueOnce(answer(700));
  const gems: number[] = [];
  const first = $app.clubInfo.getMyClubInfoApi();
  await $app.clubInfo.getMyClubInfoApi();
  $app.clubInfo.watch(({ gem }) => void gems.push(gem));
  late(answer(1000));
  expect(await first).toMatchObject({ gem: 700 });
  expect(gems).toEqual([700]);
  expect($app.clubInfo.getClubInfo()).not.toHaveProperty('user');
});

test('who logs in next does not see what the player before him had, nor what he was about to hear', async () => {
  let late = (_: Response) => {};
  fetching.mockResolvedValueOnce(answer(700)).mockReturnValueOnce(new Promise((resolve) => (late = resolve)));
  await $app.clubInfo.getMyClubInfoApi();
  const asked = $app.clubInfo.getMyClubInfoApi();
  $app.clubInfo.clearClubInfoInterval();
  store.remove('myClubsInfo');
  late(answer(900));
  await asked;
  expect($app.clubInfo.getClubInfo()).toBeUndefined();
});

test('the quietest clubs come first, also those that name no players', async () => {
  const clubs = [9, 8, null, 7, null, 6].map((nnn, id) => ({ id, nnn }));
  fetching.mockResolvedValueOnce(new Response(JSON.stringify({ clubs })));
  const info = await $app.clubInfo.getMyClubInfoApi();
  expect(info?.clubs.map(({ id }) => id)).toEqual([2, 4, 5, 3, 1, 0]);
});
