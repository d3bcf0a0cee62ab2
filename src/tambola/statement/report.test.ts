import { expect, it } from 'vitest';
import type { TambolaReportItem } from '../../wire/http/tambola';
import { pageText, prizeBands, roundLines, roundTime, statementDays } from './report';

it('a day of the statement begins at half past two in the morning, and rounds come with times 2.5 hours ahead', () => {
  const days = statementDays(new Date(2026, 2, 1, 2, 29).getTime());
  expect(days.slice(0, 2)).toEqual([
    { key: '2026-02-28', text: '28/02/2026 Today' },
    { key: '2026-02-27', text: '27/02/2026 Fri' },
  ]);
  expect(days.at(-1)?.key).toBe('2026-01-30');
  expect(roundTime('2026-03-01 03:10:00')).toBe('00:40');
});

/** A ball of a second chance that did not win. */
const lost = { stake: '2', win: 0 };

// A round without prizes, or without a second chance, may have an empty list there. What a second chance has won is
// told with the number of its balls. "Housie" is here the prize for a full house.
it.each([
  ['nothing', {}, [], [['No Prizes Won']], 0],
  [
    'prizes',
    { FullHouse: 35, Early5: 5 },
    [],
    [
      ['Early Five', 5],
      ['Housie', 35],
    ],
    0,
  ],
  ['a lost second chance', [], { 1: lost, 2: lost }, [], 4],
  ['a won second chance', [], { 1: lost, 2: { stake: 2, win: 40 } }, [['Extra Bet (2)', 40]], 4],
])('a round with %s', (_, prizes, extra, wins, extraStake) => {
  expect(roundLines({ prizes, extra } as unknown as TambolaReportItem)).toEqual({ wins, extraStake });
});

it('the last page ends with the last round', () => {
  expect([2, 3].map((page) => pageText(page, { rounds: 23, pageItems: 10 }))).toEqual([
    '11 - 20 of 23 Rounds',
    '21 - 23 of 23 Rounds',
  ]);
});

it('a ball that completed two prizes has two bands', () => {
  expect(prizeBands(['Early5', 'TopLine'])).toBe('linear-gradient(-45deg, #02697c 0% 50%, #73040e 51% 100%)');
});
