import { expect, onTestFinished, test, vi } from 'vitest';
import { $app } from '../../app/app';
import { notices } from '../../testing/harness';
import { setPage } from '../../testing/page';
import { openTambolaPage } from '../parts/page';
import { TambolaRoom } from './TambolaRoom';

/** The device's clock is a minute slow. */
const now = () => Date.now() + 60_000;

test('balls fall by the clock of the service, and an answer that can’t be shown doesn’t end the asking', async () => {
  const ball = (num: number, after: number) => ({
    num,
    time: now() / 1000 + after,
    prizes: [],
    tickets: [],
    ranks: [],
  });
  const lottery = { balls: [ball(7, -2), ball(11, 30), ball(12, 60)], prizeAmount: {}, potAmount: 0, ticketAmount: 0 };
  const event = [
    { command: 'lottery', data: lottery },
    { command: 'nextStake', data: { rid: 2, leftTime: 90, prizeAmount: {} } },
  ];
  const info = { tid: 7, name: 'Rome', price: 5, oneBallTime: 3, nowRound: { rid: 1 }, lastBalls: { balls: [] } };
  const broken = [{ command: 'lottery', data: { balls: { 0: ball(7, -2) }, prizeAmount: {} } }];
  const liveInfo = vi.fn(() => ({ info, event })).mockReturnValueOnce({ info, event: broken } as never);

  document.body.innerHTML = '<div class="notice-container"></div><div id="mainArea"></div>';
  await setPage({ 'getLiveInfo.php': liveInfo, 'getTambolaTables.php': () => ({ tables: [] }) });
  const nothing = () => {};
  Object.assign($app, {
    getCurrentTime: now,
    timeKnown: async () => {},
    navMenu: { hideAllNavMenu: nothing, hideAllMainAreaTag: nothing },
    clubInfo: { watch: () => nothing, getMyClubInfoApi: nothing, getClubInfoById: nothing },
    playSound: nothing,
    stopAllSound: nothing,
    loaded: nothing,
  });
  vi.spyOn(console, 'error').mockReturnValue();
  location.hash = '#/tambola/tbl_gametable/7';
  const page = (await openTambolaPage('game_tbl-main'))!;
  onTestFinished(() => page.scope.close());
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  new TambolaRoom(page, 7).ini();

  await vi.advanceTimersByTimeAsync(500);
  expect(notices()).toHaveLength(1);
  await vi.advanceTimersByTimeAsync(5000);
  expect(page.root.querySelector('.ball-count')?.textContent).toBe('2');
  expect(liveInfo).toHaveBeenCalledTimes(2);
});
