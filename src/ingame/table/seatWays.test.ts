import { expect, it } from 'vitest';
import { seatCombo } from '../Config/seatPositions';
import { placesPassed, wayThrough } from './seatWays';

// Each case: the number of seats, the place from which one moves, the places by which it moves on, and those it passes.
it.each([
  ['six seats, half way round: backwards', 6, 3, 3, [3, 2, 1, 0]],
  ['nine seats, the neighbour on the right', 9, 8, 1, [8, 0]],
  ['nine seats, the neighbour on the left', 9, 1, 8, [1, 0]],
  ['nine seats, the longest way', 9, 4, 5, [4, 3, 2, 1, 0]],
  ['three seats', 3, 1, 2, [1, 0]],
])('a seat takes the shorter way around the table: %s', (_, seats, from, shift, way) => {
  expect(placesPassed(from, shift, seats)).toEqual(way);
});

it('a way around a corner begins at its first point, ends at its last, and bends towards the point between', () => {
  const corner = [0, 1, 2].map((step) => ({ x: step === 2 ? 10 : 0, y: step === 0 ? 0 : 10 }));
  const way = wayThrough(corner);
  expect([way(0), way(1)]).toEqual([corner[0], corner[2]]);
  expect(way(0.5).x).toBeLessThan(way(0.5).y);
});

// Each case: the number of seats, whether six and more stand closer together at the sides, and the places of the seats,
// where an x marks those that do.
it.each([
  ['hold’em, nine seats', 9, true, 's1 s2x s4x s6x s7 s9 s10x s12x s14x'],
  ['other games, nine seats', 9, false, 's1 s2 s4 s6 s7 s9 s10 s12 s14'],
  ['hold’em, six seats', 6, true, 's1 s3x s5x s8 s11x s13x'],
  ['hold’em, four seats', 4, true, 's1 s4 s8 s12'],
])('the places around the table: %s', (_, seats, tightSides, places) => {
  expect(seatCombo(seats, tightSides).join(' ')).toBe(places);
});
