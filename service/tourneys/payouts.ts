import type { Amount } from '../../src/wire/basics';
import { toCents } from '../cents';

export interface Prize {
  amount: Amount;
  /** True for a seat in another tournament, which is worth `amount`. */
  isTicket: boolean;
}

/** The shares of the pool in per cent, by place. Each list holds from a number of entries on. */
export const shares: [from: number, percent: number[]][] = [
  [2, [100]],
  [5, [65, 35]],
  [10, [50, 30, 20]],
  [30, [40, 25, 15, 12, 8]],
  [100, [30, 20, 14, 10, 8, 6, 5, 4, 3]],
];

/**
 * The prizes that a pool pays, to the cent, best place first. Where the winners get seats in another tournament,
 * `ticket` is the worth of one; what is left over goes to the next player.
 */
export function prizesOf(pool: Amount, entries: number, ticket = 0): Prize[] {
  if (ticket) {
    const seats = Math.floor(toCents(pool) / toCents(ticket));
    const remainder = (toCents(pool) - seats * toCents(ticket)) / 100;
    const tickets = Array.from({ length: seats }, () => ({ amount: ticket, isTicket: true }));
    return remainder ? [...tickets, { amount: remainder, isTicket: false }] : tickets;
  }
  const percent = shares.findLast(([from]) => entries >= from)?.[1] ?? [100];
  return split(pool, percent).map((amount) => ({ amount, isTicket: false }));
}

/**
 * The prizes of players who went out together, and share the places from `place` on: a seat for each, or else
 * equal parts of what these places are worth.
 */
export function sharePlaces(prizes: Prize[], place: number, players: number): Prize[] {
  const won = prizes.slice(place - 1, place - 1 + players);
  if (won.length === players && won.every(({ isTicket }) => isTicket)) return won;
  const sum = won.reduce((total, { amount }) => total + amount, 0);
  return split(sum, Array(players).fill(1)).map((amount) => ({ amount, isTicket: false }));
}

/** Splits a sum by weights; odd cents go to the first. */
function split(sum: Amount, weights: number[]): Amount[] {
  const whole = weights.reduce((total, weight) => total + weight, 0);
  const parts = weights.map((weight) => Math.floor((toCents(sum) * weight) / whole));
  const odd = toCents(sum) - parts.reduce((total, part) => total + part, 0);
  return parts.map((part, at) => (part + (at ? 0 : odd)) / 100);
}

/** The prizes that can be drawn by lot, in buy-ins, and how often in a thousand each comes. */
const draws: [times: number, often: number][] = [
  [2, 700],
  [3, 200],
  [5, 80],
  [10, 18],
  [100, 2],
];

/** The greatest prize that can be drawn, in buy-ins. */
export const greatestDraw = Math.max(...draws.map(([times]) => times));

export function drawPrize(buyIn: Amount, random: () => number): Amount {
  let lot = random() * 1000;
  for (const [times, often] of draws) {
    // Each prize has `often` of the thousand lots.
    lot -= often;
    if (lot < 0) return buyIn * times;
  }
  // Never reached, since the lots add up to a thousand.
  return buyIn * 2;
}
