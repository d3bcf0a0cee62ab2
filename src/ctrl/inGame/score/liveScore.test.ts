/*
 * Opens the live score of a poker table with made-up players and a faked clock, then checks the
 * rows, the countdown and that hiding the panel leaves no timer running.
 */
import { expect, test, vi } from 'vitest';
import { $app } from '../../../app/app';
import { GameType } from '../../../app/GameType';
import { read, setPage } from '../../../testing/page';
import { showLiveScore } from './liveScore';

test('the score rounds wins down and losses up, and the time runs down to 0', async () => {
  await setPage({ 'getTableInfo.php': () => ({ table: { countDown: 1, remainTime: 3661 } }) });
  await import('../panels');
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
  const score = (name: string, winLoss?: number, insuranceWin = 0) => ({
    uid: name,
    name,
    buyIn: 1000,
    withdraw: 0,
    winLoss,
    insuranceWin,
  });
  const spectatorInfo = {
    players: [score('<b>', -12.341, 30), score('', 0), score('Cy', 12.345)],
    // Di has left the table.
    histories: [score('Di', undefined, 20)],
  };
  const table = {
    tableId: 5,
    gameId: GameType.Holdem1,
    selfUid: 1,
    token: {},
    tableInfo: { isInsurance: 1 },
    spectatorInfo,
  } as never;
  // The reply has no `getSec`, so the countdown starts from this clock, which moves only with the
  // faked `Date`.
  Object.assign($app, { gameTable: [table], getCurrentTime: () => Date.now() });
  await showLiveScore(table);

  expect([...document.querySelectorAll('#liveScoreTable tbody tr')].map(read)).toEqual([
    // The house has lost what insurance paid the players: 30 and 20.
    'Insurance - - -50.00',
    'Cy 1,000.00 0.00 +12.34',
    'Di 1,000.00 0.00 0.00',
    'NoName 1,000.00 0.00 0.00',
    '<b> 1,000.00 0.00 -12.35',
  ]);
  // The advances add up: 4001 seconds have passed at the last reading, more than the 3661 that
  // remained, so the time stops at 0. `advanceTimersByTime` returns `vi`, which is truthy, so
  // `read` runs even for 0 ms.
  const times = [0, 1000, 4_000_000].map(
    (ms) => vi.advanceTimersByTime(ms) && read(document.querySelector('#remainTime')!),
  );
  expect(times).toEqual(['01:01:01', '01:01:00', '00:00:00']);
  $app.gameTableFunc.hideMenu('#rightLiveScoreSec');
  expect(vi.getTimerCount()).toBe(0);
});
