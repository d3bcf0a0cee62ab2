import type { Amount } from '../../src/wire/basics';
import type { Booking } from './bookings';

/** The number under which statements count jackpots among the games. */
const JACKPOT = 91;
/** The number under which statements count purchases of gems among the games. */
export const GEMS = 99;

export type BookLine<Kind extends Booking['kind']> = Extract<Booking, { kind: Kind }>;

export const ofKind = <Kind extends Booking['kind']>(lines: Booking[], ...kinds: Kind[]) =>
  lines.filter((line): line is BookLine<Kind> => kinds.includes(line.kind as Kind));

/** All lines but deposits and withdrawals. */
export const played = (lines: Booking[]) => ofKind(lines, 'round', 'jackpot', 'tourney', 'gems');

/** What some lines come to, in the player's currency. */
export const sumOf = (lines: Booking[]): Amount => lines.reduce((sum, { cents }) => sum + cents, 0) / 100;

/**
 * The tickets in some lines together: those that paid for jackpots, or those for tournaments, of which a used one
 * counts as -1.
 */
export const ticketsOf = (lines: { tickets?: number }[]) => lines.reduce((sum, { tickets = 0 }) => sum + tickets, 0);

/** The game under which a statement counts a line; `aof` is 1 for tables where players go all in or fold. */
export function gameOf(line: BookLine<'round' | 'jackpot' | 'tourney' | 'gems'>): { gid: number; aof: 0 | 1 } {
  if (line.kind === 'round') return { gid: line.place.gameId, aof: line.place.aof ?? 0 };
  return { gid: line.kind === 'tourney' ? line.tourney.gameId : line.kind === 'gems' ? GEMS : JACKPOT, aof: 0 };
}

/** Groups of the items that have the same key, in the order of their first items. */
export function grouped<T>(items: T[], keyOf: (item: T) => unknown): [T, ...T[]][] {
  const groups = new Map<string, [T, ...T[]]>();
  for (const item of items) {
    const key = JSON.stringify(keyOf(item));
    const group = groups.get(key);
    if (group) group.push(item);
    else groups.set(key, [item]);
  }
  return [...groups.values()];
}

/** A moment by the clock of the service, "2024-03-05 07:04". */
export function timeOf(ms: number): string {
  const local = ms - new Date(ms).getTimezoneOffset() * 60_000;
  return new Date(local).toISOString().slice(0, 16).replace('T', ' ');
}

/** The day of a moment by the clock of the service, "2024-03-05". */
export const dayOf = (ms: number) => timeOf(ms).slice(0, 10);

/** The numbers by which statements name what was booked for a tournament. */
const BET_TYPES = { registration: 0, result: 1, unregistration: 4 };

/**
 * What a statement tells of a single line that was booked for a tournament. With the result of a satellite, `other` is
 * the tournament for which a ticket was won.
 */
export function tourneyFieldsOf({ move, tourney, at, tickets = 0, other }: BookLine<'tourney'>) {
  return {
    betType: BET_TYPES[move],
    tyid: tourney.tyid,
    tyType: tourney.type,
    actionTime: timeOf(at),
    tyTime: timeOf(tourney.startsAt),
    tickets,
    ...(other && move === 'result' && { targetName: other.name }),
  };
}
