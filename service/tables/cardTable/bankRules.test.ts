/*
 * Checks how chips move between a banker and the players, and between players who challenge each
 * other. Plain numbers go through the settling functions with one shared fee, and the net amounts
 * are compared.
 */
import { expect, test } from 'vitest';
import type { SeatId } from '../../../src/wire/basics';
import { net, settleBank, settleSideBets } from './bankRules';

/**
 * Rounded down: a win of 50 costs 2, and one of 1000 costs 20 instead of 50.
 */
const fee = (win: number) => Math.min(20, Math.floor(win * 0.05));

test.each<[string, bank: number, bets: [bet: number, times: number][], players: number[], banker: number]>([
  [
    'everybody gets what he has won',
    1000,
    [
      [100, 1],
      [50, 0],
      [30, -1],
    ],
    [95, 0, -30],
    -70,
  ],
  [
    'the banker pays with what he has just won',
    0,
    [
      [100, 1],
      [100, -1],
    ],
    [95, -100],
    0,
  ],
  [
    'the chips end at the second winner',
    150,
    [
      [100, 1],
      [100, 1],
      [100, 1],
    ],
    [95, 48, 0],
    -150,
  ],
  [
    'hands that win several times the bet',
    1000,
    [
      [100, 5],
      [100, -3],
    ],
    [480, -300],
    -200,
  ],
  [
    "the house takes a share of the banker's win, up to a limit",
    0,
    [
      [100, -1],
      [900, -1],
    ],
    [-100, -900],
    980,
  ],
])('bets with the banker: %s', (_, bank, bets, players, banker) => {
  // The index serves as seat and as order of payment: from a bank of 150, the second winner gets
  // the last 50.
  const settled = settleBank(
    bank,
    bets.map(([bet, times], seatId) => ({ seatId, bet, times })),
    fee,
  );
  expect([...settled.players.values()].map(net)).toEqual(players);
  expect(net(settled.banker)).toBe(banker);
});

test('a side bet counts when both have asked for it', () => {
  /** The strength of the hand at each seat. */
  const strengths = [0, 3, 2, 2];
  // Seat 3 doesn't challenge 1 back, so neither lists the other below.
  const challenges = new Map<SeatId, SeatId[]>([
    [1, [2, 3]],
    [2, [1, 3]],
    [3, [2]],
  ]);
  const sides = settleSideBets(challenges, 40, (one, other) => strengths[one]! - strengths[other]!, fee);
  const won = [...sides].map(([seatId, bets]) => [seatId, ...bets.map((bet) => [bet.against, net(bet)])]);
  // A tie stays in the list, with 0.
  expect(won).toEqual([
    [1, [2, 38]],
    [2, [1, -40], [3, 0]],
    [3, [2, 0]],
  ]);
});
