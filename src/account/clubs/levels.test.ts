import { expect, test } from 'vitest';
import { clubLevel } from './levels';

// A club that is full is on the next level already; after level 5 there is none.
test.each<[players: number, level: number, capacity: number]>([
  [9, 1, 10],
  [10, 2, 50],
  [250, 5, 500],
  [700, 5, 500],
])('a club with %d players is on level %d, which holds %d', (players, level, capacity) => {
  expect(clubLevel(players)).toEqual({ level, capacity });
});
