/*
 * Checks the period that the leader board names for a given day, and the rows that its page shows
 * for the current and the past months.
 */
import { expect, test, vi } from 'vitest';
import { $app } from '../app/app';
import { find } from '../app/pages/elements';
import { read, setPage } from '../testing/page';
import type { LeaderBoard } from '../wire/http/lobby';
import { leaderBoardDate } from './leaderboard';

// Months count from 0, so 2 is March. The 31st matters because April has no such day: a date
// merely moved on by a month would land in May. December has to carry into the next year.
test.each([
  [new Date(2024, 2, 31), '1-Mar-2024 1000 hrs to 1-Apr-2024 1000 hrs (GMT +7)'],
  [new Date(2024, 11, 5), '1-Dec-2024 1000 hrs to 1-Jan-2025 1000 hrs (GMT +7)'],
])('on %s the leader board counts the scores of "%s"', (day, period) => {
  expect(leaderBoardDate(day)).toBe(period);
});

test('a month without scores leaves those of the others, and a missing prize is no 0', async () => {
  await setPage();
  const boards = [
    { year: 2024, month: 3, data: [{ name: 'Annabel', turnOver: 9, prize: null }] },
    { year: 2024, month: 2, data: null },
    { year: 2024, month: 1, data: [{ name: 'Bernard', turnOver: 8, prize: 1500 }] },
  ] as unknown as LeaderBoard[];
  const nothing = () => {};
  // `routes` is left out, since a new object here would drop the route called below.
  Object.assign($app, {
    gameList: { getLeaderBoardApi: async () => boards },
    navMenu: new Proxy({}, { get: () => nothing }),
    clubInfo: { startClubInfoInterval: nothing },
    loaded: nothing,
  });
  document.body.innerHTML = '<main id="mainArea"></main>';
  await $app.routes.leaderboard?.();
  const rows = () => [...document.querySelectorAll('tbody tr')].map(read);
  // The boards arrive asynchronously, so the first rows are waited for; the switch to the past
  // months shows its rows at once.
  await vi.waitFor(() => expect(rows()).toEqual(['1 ANNA*** 9 -']));
  find(document, '[value="past"]').click();
  expect(rows()).toEqual(['1 BERN*** 8 1,500']);
});
