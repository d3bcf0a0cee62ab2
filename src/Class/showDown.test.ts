import { expect, test } from 'vitest';
import type { Card } from '../wire/basics';
import type { BankerResultPlayer } from '../wire/cardTable';
import { type ShowDown, seatOrderFrom, showDownOf } from './showDown';

/** What the players of a round have won from one another, by seat; the banker sits on seat 2. */
const players = [
  { seatId: 0, bets: { 2: 10, 1: 5, 3: 0 } },
  { seatId: 1, bets: { 2: -20, 0: -5 } },
  { seatId: 2, bets: {} },
  { seatId: 3, bets: { 2: 0, 0: 0 } },
].map(
  ({ seatId, bets }) =>
    ({
      seatId,
      sideBetList: Object.entries(bets).map(([other, win]) => ({ seatId: Number(other), win })),
    }) as unknown as BankerResultPlayer<Card>,
);

const bankerGains = [
  { seatId: 0, win: 10 },
  { seatId: 1, win: -20 },
  { seatId: 3, win: 0 },
];

test.each<[string, seat: number | undefined, sideBets: Partial<ShowDown>]>([
  ['a player his won and undecided ones', 0, { tiedSeats: [3], sideGains: [{ seatId: 1, win: 5 }] }],
  ['a player his lost one', 1, { tiedSeats: [], sideGains: [{ seatId: 0, win: -5 }] }],
  ['the banker none', 2, { tiedSeats: [], sideGains: [] }],
  ['a watcher none', undefined, { tiedSeats: [], sideGains: [] }],
])('everybody sees the bets with the banker, and of the side bets %s', (_, seat, sideBets) => {
  // Hands open round the table, from the seat behind the banker's to his own.
  expect(showDownOf(players, seat, 2)).toEqual({ order: [3, 0, 1, 2], bankerGains, ...sideBets });
});

// Games for one pot ask for this order with the player's seat. 5KP names no seat, so all see the same order there.
test('without a banker, hands open round the table: from the named seat on, or else from the lowest', () => {
  expect(seatOrderFrom([4, 0, 2], 2)).toEqual([2, 4, 0]);
  expect(seatOrderFrom([4, 0, 2], undefined)).toEqual([0, 2, 4]);
});
