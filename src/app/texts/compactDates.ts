/*
 * Dates written as digits alone, "20240229", and months, "202402". Sums also take dates with "-" or "/" in them.
 * Functions with a C in their names count the years of the Minguo calendar, "1130229".
 */

export const addDay = (date: string, days: number) => write(new Date(read(date) + days * DAY_MS));

/** Adds months to a date. Where the new month has no such day, its last day is taken. */
export function addMonth(date: string, months: number): string {
  const digits = bare(date);
  const day = Number(digits.slice(6) || 1);
  const first = new Date(read(digits.slice(0, 6)));
  first.setUTCMonth(first.getUTCMonth() + months);
  const length = new Date(Date.UTC(first.getUTCFullYear(), first.getUTCMonth() + 1, 0)).getUTCDate();
  first.setUTCDate(Math.min(day, length));
  return write(first).slice(0, digits.length);
}

/** The number of days from one date to the other. */
export const getDtDiff = (from: string, to: string) => (read(to) - read(from)) / DAY_MS;

/** Adds days to a date of the Minguo calendar. */
export const addCday = (date: string, days: number) => toMinguo(addDay(fromMinguo(date), days));
/** Adds months to a date of the Minguo calendar. */
export const addCmonth = (date: string, months: number) => toMinguo(addMonth(fromMinguo(date), months));
/** The number of days from one date of the Minguo calendar to the other. */
export const getCdtDiff = (from: string, to: string) => getDtDiff(fromMinguo(from), fromMinguo(to));

/** Writes "20240229" as "2024-02-29", or with another `separator`. */
export const formatDateString = (date: string, separator = '-') =>
  [date.slice(0, 4), date.slice(4, 6), date.slice(6)].join(separator);

export const getLocalDate = (separator = '') => formatDateString(write(localNow()), separator);
/** The time of now in local time, "1530". */
export const getLocalTime = (separator = '') => localNow().toISOString().slice(11, 16).replace(':', separator);
export const getLocalDateTime = (separator = '') =>
  `${getLocalDate(separator)} ${localNow().toISOString().slice(11, 19)}`;
export const getTimestamp = () => Date.now();

const DAY_MS = 86_400_000;
const localNow = () => new Date(Date.now() - new Date().getTimezoneOffset() * 60_000);
const bare = (date: string) => date.replace(/[-/]/g, '');
const write = (date: Date) => date.toISOString().slice(0, 10).replaceAll('-', '');

function read(date: string): number {
  const digits = bare(date);
  return Date.UTC(Number(digits.slice(0, 4)), Number(digits.slice(4, 6)) - 1, Number(digits.slice(6) || 1));
}

const fromMinguo = (date: string) => `${Number(bare(date).slice(0, 3)) + 1911}${bare(date).slice(3)}`;
const toMinguo = (date: string) => `${String(Number(date.slice(0, 4)) - 1911).padStart(3, '0')}${date.slice(4)}`;
