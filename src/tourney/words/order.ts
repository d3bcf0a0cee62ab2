import type { Tourney } from '../../wire/tourney';
import { getPrize, timeOf } from './format';
import { isStage, Stage } from './stages';

/* The orders in which tournaments are listed. Equals stay as the server sent them. */

/** Below 0 when the first tournament comes before the second one. */
type Order = (a: Tourney, b: Tourney) => number;

/**
 * The order by these values: by the first one, where that is equal by the second, and so on; the smallest comes first.
 */
const by =
  (...values: ((tourney: Tourney) => number)[]): Order =>
  (a, b) =>
    values.reduce((order, value) => order || value(a) - value(b), 0);

const compare = (a: string, b: string) => Number(a > b) - Number(a < b);
const typeOf = (tourney: Tourney) => Number(tourney.type);
const costOf = ({ buyIn, tax }: Tourney) => Number(buyIn) + Number(tax);

/**
 * The stages of a running tournament, in the reverse order of the lists: those that nobody can enter any more come
 * first there.
 */
const RUNNING: readonly number[] = [Stage.LateEntry, Stage.FullRunning, Stage.Running];

/**
 * Running tournaments come first, and then the order is by kind and by start. For those that run and are full, the end
 * of late registration counts in place of the start.
 */
const byStatus = by(
  ({ stage }) => -RUNNING.indexOf(Number(stage)),
  typeOf,
  ({ stage, lateEntryLeftTime, tourneyTime }) =>
    isStage(stage, 'FullRunning') ? Number(lateEntryLeftTime) : timeOf(tourneyTime),
);

const nameOf = ({ name }: Tourney) => String(name ?? '');

/** The worth of the prizes: money, or the number of seats that a satellite gives, each worth `satTicketAmt`. */
function prizeValue({ entries, buyIn, gtdPrizeAmt, isSatellite, satTicketAmt }: Tourney): number {
  const pool = Math.max(entries * Number(buyIn), Number(gtdPrizeAmt) || 0);
  if (!(Number(isSatellite) > 0)) return pool;
  const seats = pool / Number(satTicketAmt) || 0;
  // Money that is left over counts as one more seat besides its own fraction: 3.5 seats count as 4.5.
  return Number.isInteger(seats) ? seats : seats + 1;
}

/** The orders of the tournaments' own page, by text key. */
export const HOME_ORDERS = {
  'event time': byStatus,
  'event name': (a, b) => typeOf(a) - typeOf(b) || compare(nameOf(a), nameOf(b)),
  'Buy-In': by(typeOf, costOf),
  prize: by(typeOf, prizeValue),
  'player count': by(typeOf, ({ entries }) => -entries),
} satisfies Record<string, Order>;

export type SortingType = keyof typeof HOME_ORDERS;

export const sortTournamentTableList = (tourneys: readonly Tourney[], sortingType: SortingType) =>
  [...tourneys].sort(HOME_ORDERS[sortingType]);

/** 1 for a tournament whose name begins with a number above 0, else 0. */
const numbered = (tourney: Tourney) => Number(Number.parseInt(nameOf(tourney), 10) > 0);

/** The orders of a game's list by columns that it does not have in this edition. */
const COLUMN_ORDERS: Record<string, Order> = {
  'prize type': by((tourney) => getPrize(tourney).type),
  'buy-in': by(costOf),
  players: by(({ players }) => players),
  title: (a, b) =>
    a.name || b.name
      ? numbered(b) - numbered(a) || compare(nameOf(a).toLowerCase(), nameOf(b).toLowerCase())
      : Number(a.tyid) - Number(b.tyid),
};

/** Sorts a game's list by a column. By "status" it has one order, whatever `sortRole` says. */
export function sortTourneyList(tourneys: readonly Tourney[], sortType: string, sortRole: 'asc' | 'desc'): Tourney[] {
  if (sortType === 'status') return [...tourneys].sort(byStatus);
  const direction = sortRole === 'asc' ? 1 : -1;
  return [...tourneys].sort((a, b) => direction * (COLUMN_ORDERS[sortType]?.(a, b) ?? 0));
}
