import { isChinese, translate } from './texts';

/** A moment: a `Date`, its milliseconds, or a text that `Date` can read. It is written in the time of the device. */
export type Time = Date | number | string;

const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];
const DAYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;

/** The parts of a date: [2024, "03", "01"]. */
export function formatDate(time: Time): [year: number, month: string, day: string] {
  const date = new Date(time);
  return [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())];
}

/** The short English name of a month, 1 to 12. */
export const getMonth = (month: number | string): string | undefined => MONTHS[Number(month) - 1];

/** The parts of a date as the player reads them: the month as "FEB", hour and minute with two digits. */
export function getDateText(time: Time): { day: number; month: string; year: number; hour: string; min: string } {
  const date = new Date(time);
  return {
    day: date.getDate(),
    month: translate(getMonth(date.getMonth() + 1), 'upper'),
    year: date.getFullYear(),
    hour: twoDigits(date.getHours()),
    min: twoDigits(date.getMinutes()),
  };
}

/** The day of the week, "mon". */
export const getDateDay = (time: Time) => DAYS[new Date(time).getDay()];

/** Writes a day of the month: 7 as "7", in Chinese as "7日". */
export const setDateByLang = (day: number | string) =>
  isChinese() ? `${Number.parseInt(String(day), 10)}日` : String(day);
/** Writes a year: 2024 as "2024", in Chinese as "2024年". */
export const setYearByLang = (year: number | string) => (isChinese() ? `${year}年` : String(year));

/** Writes a date by a pattern: "DD/MM/YYYY", "DD/MM/YY", "hh:mm A" and the like. */
export function format_date(time: Time, pattern: string): string {
  const date = new Date(time);
  const hour = date.getHours();
  const parts: Record<string, string> = {
    YYYY: String(date.getFullYear()),
    YY: twoDigits(date.getFullYear() % 100),
    MMM: MONTHS[date.getMonth()] ?? '',
    MM: twoDigits(date.getMonth() + 1),
    DD: twoDigits(date.getDate()),
    HH: twoDigits(hour),
    hh: twoDigits(hour % 12 || 12),
    mm: twoDigits(date.getMinutes()),
    ss: twoDigits(date.getSeconds()),
    A: hour < 12 ? 'AM' : 'PM',
  };
  return pattern.replace(/YYYY|YY|MMM|MM|DD|HH|hh|mm|ss|A/g, (token) => parts[token] ?? token);
}

/** Writes 65 seconds as 1:05, an hour and more as 1:00:05. */
export function fancyTimeFormat(seconds: number): string {
  const { hours, minutes, secondsLeft } = split(seconds);
  return hours > 0
    ? `${hours}:${twoDigits(minutes)}:${twoDigits(secondsLeft)}`
    : `${minutes}:${twoDigits(secondsLeft)}`;
}

/** The days, hours, minutes and seconds of a time: below ten as a text, "07", else as a number. */
export function msToTime(ms: number): [days: Part, hours: Part, minutes: Part, seconds: Part] {
  const { hours, minutes, secondsLeft } = split(ms / 1000);
  return [part(Math.floor(hours / 24)), part(hours % 24), part(minutes), part(secondsLeft)];
}

type Part = string | number;
const part = (value: number): Part => (value < 10 ? twoDigits(value) : value);

/**
 * Writes seconds as a clock, "01:02:05", which begins anew after a day. Another `format` leaves out the hours or the
 * seconds.
 */
export function secToTime(seconds: number, format?: '0:00' | '00:00' | 'hh:mm' | 'hh:mm:ss'): string {
  const { hours, minutes, secondsLeft } = split(seconds);
  switch (format) {
    case '0:00':
      return `${minutes}:${twoDigits(secondsLeft)}`;
    case '00:00':
      return `${twoDigits(minutes)}:${twoDigits(secondsLeft)}`;
    case 'hh:mm':
      return `${twoDigits(hours % 24)}:${twoDigits(minutes)}`;
    default:
      return `${twoDigits(hours % 24)}:${twoDigits(minutes)}:${twoDigits(secondsLeft)}`;
  }
}

/** The suffix of an ordinal number: "st", "nd", "rd" or "th". */
export function ordinalSuffix(n: number): string {
  const isTeen = Math.floor((n % 100) / 10) === 1;
  return (!isTeen && ['th', 'st', 'nd', 'rd'][n % 10]) || 'th';
}

export const getOrdinal = (n: number) => `${n}${ordinalSuffix(n)}`;

function split(seconds: number): { hours: number; minutes: number; secondsLeft: number } {
  const whole = Math.trunc(seconds);
  return { hours: Math.trunc(whole / 3600), minutes: Math.trunc((whole % 3600) / 60), secondsLeft: whole % 60 };
}

/** Writes a number with at least two digits: 7 as "07". */
export const twoDigits = (value: number) => String(value).padStart(2, '0');

/** Writes seconds as hours, minutes and seconds, "1:02:05", with as many digits as the hours have. */
export const toHHMMSS = (seconds: number) => secToTime(seconds).replace(/^\d+/, String(split(seconds).hours));
/** Writes seconds as hours, minutes and seconds, "01:02:05"; of a hundred hours and more, the last two digits show. */
export const secondsToHms = (seconds: number) =>
  secToTime(seconds).replace(/^\d+/, twoDigits(split(seconds).hours % 100));
