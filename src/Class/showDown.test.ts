import { expect, test } from 'vitest';
import type { Card } from '../wire/basics';
import type { BankerResultPlayer } from '../wire/cardTable';
import { roundFrom, type ShowDown, showDownOf } from './showDown';

/** The players of a round in which seat 2 has the bank. */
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

test.each<[string, viewer: number | undefined, sides: Partial<ShowDown>]>([
  ['a player sees his side bets, won and undecided', 0, { returns: [3], sideGains: [{ seatId: 1, win: 5 }] }],
  ['and lost', 1, { returns: [], sideGains: [{ seatId: 0, win: -5 }] }],
  ['the banker sees what he pays and gets', 2, { returns: [], sideGains: [] }],
  ['a watcher as well', undefined, { returns: [], sideGains: [] }],
])('%s', (_, viewer, sides) => {
  expect(showDownOf(players, viewer, 2)).toEqual({ order: [3, 0, 1, 2], bankerGains, ...sides });
});

test('without a banker the hands open from the player on', () => {
  expect(roundFrom([4, 0, 2], 2)).toEqual([2, 4, 0]);
  expect(roundFrom([4, 0, 2], undefined)).toEqual([0, 2, 4]);
});
