import { format_date, getDateDay } from '../../app/texts/dates';
import { translate } from '../../app/texts/texts';
import type { Amount } from '../../wire/basics';
import type { TambolaPattern, TambolaReportItem } from '../../wire/http/tambola';
import { getTambolaRanks, PATTERNS, PATTERNS_BY_SHARE } from '../parts/patterns';

/**
 * The time that the server adds to the times of rounds, and that is taken off them again. It is taken off the present
 * time as well: a day of the statement begins at 02:30.
 */
const SHIFT_MS = 2.5 * 3_600_000;
/** The number of days that the statement has, with today. */
const DAYS = 30;

/** The days of the statement, from today backwards. */
export function statementDays(now: number): { key: string; text: string }[] {
  return Array.from({ length: DAYS }, (_, daysAgo) => {
    const day = new Date(now - SHIFT_MS);
    day.setDate(day.getDate() - daysAgo);
    const name = translate(daysAgo ? getDateDay(day) : 'today', 'capitalize');
    return { key: format_date(day, 'YYYY-MM-DD'), text: `${format_date(day, 'DD/MM/YYYY')} ${name}` };
  });
}

/** The hour at which a round was played, "19:04"; empty when it is not known. */
export function roundTime(time: string): string {
  const playedAt = new Date(typeof time === 'string' ? time.replace(' ', 'T') : time).getTime();
  return Number.isNaN(playedAt) ? '' : format_date(playedAt - SHIFT_MS, 'HH:mm');
}

/**
 * The lines of a round: what it has won, and what its second chance has cost. That is up to three more balls (`extra`),
 * which a player can buy when a ticket misses one number.
 */
export function roundLines({ prizes, extra }: TambolaReportItem): { wins: [string, Amount?][]; extraStake: Amount } {
  const extraBalls = Object.values(extra ?? {});
  const total = (field: 'stake' | 'win') => extraBalls.reduce((sum, ball) => sum + (Number(ball[field]) || 0), 0);
  const won = PATTERNS_BY_SHARE.filter((pattern) => prizes?.[pattern] !== undefined);
  const wins = won.map((pattern): [string, Amount?] => [getTambolaRanks(pattern, 'capitalize'), prizes[pattern]]);
  if (total('win') > 0) wins.push([`${translate('extra bet', 'capitalize')} (${extraBalls.length})`, total('win')]);
  if (!won.length && !extraBalls.length) wins.push([translate('no prizes won', 'capitalize')]);
  return { wins, extraStake: total('stake') };
}

/** The place of a page in the list: "11 - 20 of 23 Rounds". */
export function pageText(page: number, sum: { rounds: number; pageItems: number }): string {
  const [rounds, size] = [Number(sum.rounds), Number(sum.pageItems)];
  if (!(rounds > 0)) return translate('no records', 'capitalize');
  return `${(page - 1) * size + 1} - ${Math.min(page * size, rounds)} of ${rounds} ${translate('rounds', 'capitalize')}`;
}

/** A background with an equal band for each prize. */
export function prizeBands(prizes: TambolaPattern[]): string {
  const width = 100 / prizes.length;
  // Each band begins one per cent behind the end of the one before.
  const bands = prizes.map(
    (prize, index) => `${PATTERNS[prize].colour} ${index && index * width + 1}% ${(index + 1) * width}%`,
  );
  return `linear-gradient(-45deg, ${bands.join(', ')})`;
}
