import { $app } from '../../app/app';
import { lettersOf } from '../../app/helpers/words';
import { make } from '../../app/pages/elements';
import { format_date } from '../../app/texts/dates';
import { cap, nameIn } from '../../app/texts/texts';
import { colouredBy, type Figure, figure, inStatement } from '../../rounds/figures';
import type { Id, Numeric, TourneyName } from '../../wire/basics';

/** The number under which statements count jackpots among the games. */
export const JACKPOT = 91;
/** The number under which statements count purchases of gems among the games. */
export const GEMS = 99;

/** The card style of all statements, whatever the player likes at the table. */
export const CARD_STYLE = 1;

/**
 * What a statement books for a tournament, by the numbers of `betType`. The page of a day leaves out the `unlisted`
 * bookings.
 */
export const BookingType = { registration: 0, result: 1, unlisted: 2, refund: 3, unregistration: 4, currencyFee: 9 };

export const smallText = (text: string) => make('small', '', text);

/** An amount of a statement, in the colour of its sign. */
export const statementAmount = (value: Figure) => figure(value, inStatement);

/** A ticket that was won or used: "+ 1 x Ticket", or the same with a minus. Of `count` only the sign matters. */
export const ticket = (count: number) => colouredBy(count, `${count > 0 ? '+' : '-'} 1 x ${cap('ticket')}`);

/**
 * The name of a game, or with `aof` 1 of its all-in-or-fold form. A game that this client does not know is called by
 * its number.
 */
export function gameName(gid: Id | undefined, aof: Numeric = 0): string {
  if (gid == null) return '-';
  const game = $app.GamesEnum[Number(gid)];
  return (game?.[Number(aof) === 1 ? 1 : 0] ?? game?.[0])?.nameCap ?? `${cap('game')} ${gid}`;
}

/**
 * The text key of a kind of tournament, by its number in `TourneyKind`; undefined for a cash table. An "XPNG" is an
 * "SNG" whose prize is drawn at the start.
 */
export const tourneyKindText = (type: Numeric): string | undefined => ['SNG', 'MTT', 'XPNG'][Number(type) - 1];

/** The name of a table or tournament, in the player's language where it has several. */
export function nameOf(name: string | Partial<TourneyName> | undefined): string {
  // A name of digits may come as a number.
  return typeof name === 'object' ? nameIn(name) : String(name ?? '');
}

/** Cuts a name of more than `longest` letters to the first `kept`, with two dots behind them. */
export function shortened(name: string, longest: number, kept: number): string {
  const letters = lettersOf(name);
  return letters.length > longest ? `${letters.slice(0, kept).join('')}..` : name;
}

/** Reads "2024-03-05 07:04" as it is written, in whichever time zone the device is. */
export function readTime(text: string | undefined): Date | undefined {
  const [, year, month, day, hour = 0, minute = 0] =
    /^(\d{4})-(\d\d?)-(\d\d?)(?:[ T](\d\d?):(\d\d))?/.exec(text ?? '') ?? [];
  return year ? new Date(Number(year), Number(month) - 1, Number(day), Number(hour), Number(minute)) : undefined;
}

/** Writes a time of the service by a pattern, or one some days later; "-" when there is none. */
export function timeText(text: string | undefined, pattern = 'MMM DD HH:mm', daysLater = 0): string {
  const time = readTime(text);
  if (daysLater) time?.setDate(time.getDate() + daysLater);
  return time ? format_date(time, pattern) : '-';
}

export const LONG_TIME = 'DD-MM-YYYY HH:mm';
