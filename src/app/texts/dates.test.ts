/*
 * Checks the texts for dates, times and durations, and the sums with dates written as digits.
 */
import { expect, it } from 'vitest';
import { addCday, addMonth, getDtDiff } from './compactDates';
import { fancyTimeFormat, format_date, formatDate, getDateText, msToTime, ordinalSuffix, secToTime } from './dates';

/**
 * Months count from 0, so this is 9 February. It is built in local time and written in local time,
 * so the results hold in any time zone.
 */
const pastMidnight = new Date(2024, 1, 9, 0, 5, 7);

// Each row holds a title, the result and what it should be. For the days left, 26 hours make 1 day
// and 2 hours; only the 11 minutes reach ten and stay a number.
it.each([
  ['a date', formatDate(pastMidnight).join('-'), '2024-02-09'],
  ['midnight', format_date(pastMidnight, 'DD/MM/YY hh:mm A'), '09/02/24 12:05 AM'],
  ['the parts of a date', getDateText(pastMidnight), { day: 9, month: 'FEB', year: 2024, hour: '00', min: '05' }],
  ['under a minute', fancyTimeFormat(59.9), '0:59'],
  ['over a minute', fancyTimeFormat(65), '1:05'],
  ['over an hour', fancyTimeFormat(3605), '1:00:05'],
  ['clock', secToTime(3725), '01:02:05'],
  ['short clock', secToTime(65, '0:00'), '1:05'],
  ['a clock begins anew after a day', secToTime(25 * 3600), '01:00:00'],
  ['days to seconds left, from 10 on as numbers', msToTime(((26 * 60 + 11) * 60 + 5) * 1000), ['01', '02', 11, '05']],
  ['leap day', addMonth('2024-01-31', 1), '20240229'],
  ['months alone', addMonth('202411', 3), '202502'],
  ['across a year', getDtDiff('20231231', '2024/03/01'), 61],
  ['a year of the Minguo calendar', addCday('1121231', 1), '1130101'],
])('%s', (_, shown, expected) => expect(shown).toEqual(expected));

it('ordinal numbers have their endings', () => {
  // 112 leaves 12 after `% 100`, a teen, and so gets "th" despite its final 2.
  expect([1, 2, 3, 4, 11, 12, 13, 21, 112].map(ordinalSuffix)).toEqual([
    'st',
    'nd',
    'rd',
    'th',
    'th',
    'th',
    'th',
    'st',
    'th',
  ]);
});
