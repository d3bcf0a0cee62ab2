import type { TambolaPattern, TicketCard } from '../../src/wire/http/tambola';
import { shuffled } from '../luck';

/* What tickets look like, and which of them win. Money is in cents. */

/** The numbers on the balls. */
export const NUMBERS = Array.from({ length: 90 }, (_, index) => index + 1);

/** The share of the pool that each pattern wins, in per cent. */
const SHARES: Record<TambolaPattern, number> = {
  Early5: 5,
  Corners: 15,
  TopLine: 15,
  MiddleLine: 15,
  BottomLine: 15,
  FullHouse: 35,
};
export const PATTERNS = Object.keys(SHARES) as TambolaPattern[];

const COLUMNS = [0, 1, 2, 3, 4, 5, 6, 7, 8];
/** The column of a number, from 0: 1 to 9 stand in the first, 80 to 90 in the last. */
const columnOf = (num: number) => Math.min(Math.floor(num / 10), 8);

/** Makes a ticket with five numbers in each row. A column has one to three of its own numbers, rising from the top. */
export function makeCard(random: () => number): TicketCard {
  let rows: number[][];
  do rows = [0, 1, 2].map(() => shuffled(COLUMNS, random).slice(0, 5));
  while (new Set(rows.flat()).size < COLUMNS.length);

  const numbers = shuffled(NUMBERS, random);
  const columns = COLUMNS.map((column) =>
    numbers
      .filter((num) => columnOf(num) === column)
      .slice(0, rows.filter((row) => row.includes(column)).length)
      .sort((a, b) => a - b),
  );
  return rows.map((row) => COLUMNS.map((column) => (row.includes(column) && columns[column]?.shift()) || 0));
}

/** The numbers in some cells of a ticket, of which the empty ones hold 0. */
export const numbersOf = (cells: number[] = []) => cells.filter((num) => num > 0);

/** How many numbers a ticket still lacks for each prize, when the balls in `fallen` are out. */
export function missing(card: TicketCard, fallen: ReadonlySet<number>): Record<TambolaPattern, number> {
  const [top = [], middle = [], bottom = []] = card.map(numbersOf);
  const countMissing = (numbers: number[]) => numbers.filter((num) => !fallen.has(num)).length;
  const all = countMissing([...top, ...middle, ...bottom]);
  return {
    // Any five of the fifteen numbers will do.
    Early5: Math.max(0, all - 10),
    Corners: countMissing([top, bottom].flatMap((row) => [...row.slice(0, 1), ...row.slice(-1)])),
    TopLine: countMissing(top),
    MiddleLine: countMissing(middle),
    BottomLine: countMissing(bottom),
    FullHouse: all,
  };
}

/** The prizes that a pool pays. Odd cents go with the full house. */
export function prizesOf(pool: number): Record<TambolaPattern, number> {
  const prizes = { ...SHARES };
  for (const pattern of PATTERNS) prizes[pattern] = Math.floor((pool * SHARES[pattern]) / 100);
  prizes.FullHouse += pool - PATTERNS.reduce((sum, pattern) => sum + prizes[pattern], 0);
  return prizes;
}

export interface Win<Ticket> {
  pattern: TambolaPattern;
  /** The place of the ball that completes the pattern, from 0. */
  at: number;
  ticket: Ticket;
  cents: number;
}

/** The wins when the balls fall in this order. Tickets that complete a pattern with the same ball share its prize. */
export function winsOf<Ticket extends { card: TicketCard }>(
  tickets: Ticket[],
  order: number[],
  pool: number,
): Win<Ticket>[] {
  const prizes = prizesOf(pool);
  const openPatterns = new Set(PATTERNS);
  const fallen = new Set<number>();
  const wins: Win<Ticket>[] = [];
  for (const [at, num] of order.entries()) {
    fallen.add(num);
    const needs = tickets.map(({ card }) => missing(card, fallen));
    for (const pattern of openPatterns) {
      const winners = tickets.filter((_, index) => needs[index]?.[pattern] === 0);
      for (const [place, ticket] of winners.entries()) {
        const oddCent = place < prizes[pattern] % winners.length ? 1 : 0;
        wins.push({ pattern, at, ticket, cents: Math.floor(prizes[pattern] / winners.length) + oddCent });
        openPatterns.delete(pattern);
      }
    }
    if (!openPatterns.size) break;
  }
  return wins;
}

/**
 * An order in which this ticket wins the top line early, and lacks one number when another ticket wins the full house.
 * The round ends then, and the player who was one number short gets a second chance.
 */
export function luckyOrder(card: TicketCard, random: () => number): number[] {
  const top = numbersOf(card[0]);
  const [lastNumber = 0, ...lowerNumbers] = shuffled(numbersOf(card.slice(1).flat()), random);
  const others = shuffled(NUMBERS, random).filter((num) => !card.flat().includes(num));
  return [
    ...shuffled([...top, ...others.splice(0, 4)], random),
    ...shuffled([...lowerNumbers, ...others.splice(0, 20)], random),
    ...others,
    lastNumber,
  ];
}
