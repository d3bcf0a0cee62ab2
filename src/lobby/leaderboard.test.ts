import { expect, test } from 'vitest';
import { leaderBoardDate } from './leaderboard';

test.each([
  [new Date(2024, 2, 31), '1-Mar-2024 1000 hrs to 1-Apr-2024 1000 hrs (GMT +7)'],
  [new Date(2024, 11, 5), '1-Dec-2024 1000 hrs to 1-Jan-2025 1000 hrs (GMT +7)'],
])('on %s the leader board counts the scores of "%s"', (day, period) => {
  expect(leaderBoardDate(day)).toBe(period);
});
