import { expect, onTestFinished, test, vi } from 'vitest';
import { $app } from '../../app/app';
import { notices } from '../../testing/harness';
import { setPage } from '../../testing/page';
import { openTambolaPage } from '../parts/page';
import { TambolaRoom } from './TambolaRoom';

/** The time of the service, a minute later than that of `Date.now`. */
const now = () => Date.now() + 60_000;

/** A ball that falls in so many seconds, or fell before. */
const ball = (num: number, seconds: number, prizes: object[] = []) => ({
  num,
  time: now() / 1000 + seconds,
  prizes,
  tickets: [],
  ranks: [],
});
const info = { tid: 7, name: 'Rome', price: 5, oneBallTime: 3, nowRound: { rid: 1 }, lastBalls: { balls: [] } };

/** Opens room 7. `clock` replaces functions of `$app` that tell the time; `extraBet` answers who buys a ball. */
async function openRoom(
  liveInfo: () => object,
  clock: object = {},
  extraBet = (): object | Promise<object> => ({}),
): Promise<HTMLElement> {
  document.body.innerHTML = '<div class="notice-container"></div><div id="mainArea"></div>';
  await setPage({
    'getLiveInfo.php': liveInfo,
    'getTambolaTables.php': () => ({ tables: [] }),
    'extraBet.php': extraBet,
  });
  const nothing = () => {};
  Object.assign($app, {
    fps: 30,
    getCurrentTime: now,
    timeKnown: async () => {},
    navMenu: { hideAllNavMenu: nothing, hideAllMainAreaTag: nothing },
    clubInfo: { watch: () => nothing, getMyClubInfoApi: nothing, getClubInfoById: nothing },
    playSound: nothing,
    stopAllSound: nothing,
    loaded: nothing,
    ...clock,
  });
  location.hash = '#/tambola/tbl_gametable/7';
  const page = (await openTambolaPage('game_tbl-main'))!;
  onTestFinished(() => page.scope.close());
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  new TambolaRoom(page, 7).ini();
  return page.root;
}

/** The number of balls that the page shows. A player who joins in between two balls sees the coming one already. */
const count = (root: HTMLElement) => root.querySelector('.ball-count')?.textContent;

test('balls fall by the clock of the service, and an answer that can’t be shown doesn’t end the asking', async () => {
  const lottery = { balls: [ball(7, -2), ball(11, 30), ball(12, 60)], prizeAmount: {}, potAmount: 0, ticketAmount: 0 };
  const event = [
    { command: 'lottery', data: lottery },
    { command: 'nextStake', data: { rid: 2, leftTime: 90, prizeAmount: {} } },
  ];
  const broken = [{ command: 'lottery', data: { balls: { 0: ball(7, -2) }, prizeAmount: {} } }];
  const liveInfo = vi.fn(() => ({ info, event })).mockReturnValueOnce({ info, event: broken } as never);

  vi.spyOn(console, 'error').mockReturnValue();
  const root = await openRoom(liveInfo);

  await vi.advanceTimersByTimeAsync(500);
  // The player reads that the first answer could not be shown: the balls of `broken` are no list.
  expect(notices()).toHaveLength(1);
  await vi.advanceTimersByTimeAsync(5000);
  expect(count(root)).toBe('2');
  expect(liveInfo).toHaveBeenCalledTimes(2);
});

test.each([
  ['at once', 200, '2'],
  ['late', 3000, '3'],
])('a round ends for a player whose fast clock is set right %s', async (_, knownAfterMs, firstCount) => {
  let isKnown = false;
  const balls = [ball(7, -2), ball(11, 25), ball(12, 30, [{ pattern: 'FullHouse', uids: [] }])];
  const lottery = { balls, prizeAmount: {}, tickets: { rid: 1, tickets: [] } };
  const liveInfo = vi.fn(() => ({ info, event: [{ command: 'lottery', data: lottery }] }));
  // Until the client knows the time of the service it is ten minutes ahead, and takes all balls for fallen.
  const root = await openRoom(liveInfo, {
    getCurrentTime: () => now() + (isKnown ? 0 : 600_000),
    timeKnown: async () => {
      await new Promise((resolve) => setTimeout(resolve, knownAfterMs));
      isKnown = true;
    },
  });
  await vi.advanceTimersByTimeAsync(2000);
  expect(count(root)).toBe(firstCount);
  await vi.advanceTimersByTimeAsync(20_000);
  expect(count(root)).toBe('2');
  const asked = liveInfo.mock.calls.length;
  await vi.advanceTimersByTimeAsync(20_000);
  expect([count(root), liveInfo.mock.calls.length > asked]).toEqual(['3', true]);
});

test.each([
  ['for as long as the player looks at his win', () => ({ ball: 7, winAmount: 10 }), 3500],
  ['not for long without an answer', () => new Promise<object>(() => {}), 15_000],
])('a ball bought in the last second keeps the second chance open, %s', async (_, extraBet, endsMs) => {
  const prizeAmount = 10;
  const offer = { rid: 1, leftTime: 2, prizeAmount, chips: 1, times: 0, bet: [], card: [[7]], leftNum: 7 };
  const sale = { rid: 2, leftTime: 60, prizeAmount: {} };
  let event: object = { command: 'extraBet', data: offer };
  const root = await openRoom(() => ({ info, event: [event] }), {}, extraBet);
  await vi.advanceTimersByTimeAsync(1000);
  root.querySelector<HTMLElement>('#revealBtn')?.click();
  event = { command: 'stake', data: sale };
  await vi.advanceTimersByTimeAsync(2500);
  expect(root.dataset.page).toBe('extraBet');
  await vi.advanceTimersByTimeAsync(endsMs - 2500);
  expect(root.dataset.page).toBe('buying');
});
