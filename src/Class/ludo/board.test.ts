/*
 * Checks the rules of the ludo board as pure calculations, with no table, server or drawing. One
 * group of cases follows positions: how they turn for the seat that looks on, how steps are
 * counted, and which cells a move passes. The other turns cells into points, spreads tokens that
 * share a cell and finds the token under a tap. The walk of all seats joins both, since each path
 * is turned for the viewer before its cells are measured.
 */
import { expect, it } from 'vitest';
import type { LudoPosition, LudoToken } from '../../wire/ludo';
import { asPosition, getNewPos, getSteps, HOME, pathOf, positionAfter, SEATS, wayBack } from './board';
import { arrange, cellCentre, MIDDLE, nearest } from './places';

// A position is "base", a cell of the loop (0 to 51), or a cell of a seat's lane: "S1" to "S6" for the south. The four
// tokens of the south are "sa" to "sd".

it.each([
  ['w', 13, 0],
  ['w', 5, 44],
  ['w', 'N3', 'W3'],
  ['n', '0', 26],
  ['e', 'S6', 'W6'],
  ['e', 'base', 'base'],
] as const)('for the player on seat "%s", position %s is drawn at %s', (ownSeat, position, drawn) => {
  // For west, whose entry is cell 13, cell 5 becomes 5 - 13 + 52 = 44. `toBe` is strict, so the
  // text '0' must come out as the number 26.
  expect(getNewPos(position, ownSeat)).toBe(drawn);
});

it('counts the steps of a token from its entry cell to its home', () => {
  // The entry cell counts as step 1, so cell 11 is 11 - 13 + 52 + 1 = 51. The lane goes on from
  // there: W6 is 51 + 6 = 57.
  expect(([13, 20, 11, 'W6', 'base'] as const).map((position) => getSteps('w', position))).toEqual([1, 8, 51, 57, 0]);
});

it.each([
  ['over the end of the loop', 'e', 50, 1, [51, 0, 1]],
  ['into its own lane', 's', 49, 'S2', [50, 'S1', 'S2']],
  ['past the lane of another seat', 'n', 50, 0, [51, 0]],
  ['nowhere, when a move is told twice', 's', 7, 7, []],
] as const)('a token hops %s', (_, seat, from, to, path) => {
  expect(pathOf(seat, from, to)).toEqual(path);
});

it('walks a captured token back to the cell before its entry', () => {
  // Cell 51 appears only on the way back; going forward, south turns from 50 into its lane.
  expect(wayBack('s', 5)).toEqual([4, 3, 2, 1, 0, 51]);
});

it('knows no cell that the board does not have', () => {
  // `Number(null)` is 0, a real cell, so a bare conversion would let null through.
  expect([52, -1, 'S7', 'X1', '', null, 1.5].map(asPosition).filter((cell) => cell !== undefined)).toEqual([]);
});

it.each([
  [0, 471, 943],
  [10, 58, 599],
  [24, 540, 48],
  [39, 953, 599],
  ['W1', 127, 530],
  ['E6', 594, 530],
] as const)('the middle of cell %s is at %i, %i', (cell, x, y) => {
  expect(cellCentre(cell)).toEqual({ x: expect.closeTo(x, 0), y: expect.closeTo(y, 0) });
});

it('leads every seat from cell to neighbouring cell, whoever looks at it', () => {
  // Neighbouring cells are 69 to 97 apart, and a token's home is 54 from the middle of the board.
  for (const ownSeat of SEATS) {
    for (const seat of SEATS) {
      // Steps 1 to 57 give 57 cells, so `way[56]` is the home.
      const way = pathOf(seat, 'base', positionAfter(seat, HOME)).map((cell) => cellCentre(getNewPos(cell, ownSeat)));
      const hops = way.slice(1).map(({ x, y }, hop) => Math.hypot(x - way[hop]!.x, y - way[hop]!.y));
      expect(Math.min(...hops)).toBeGreaterThan(60);
      expect(Math.max(...hops)).toBeLessThan(100);
      expect(Math.hypot(way[56]!.x - MIDDLE.x, way[56]!.y - MIDDLE.y)).toBeLessThan(60);
    }
  }
});

/** Where each token stands, as "x y scale", from the middle of cell 8. */
function placesOnCell(...tokens: LudoToken[]): string[] {
  // Seen from south, cell 8 is drawn as 8, so the offsets can be taken from its own middle.
  const places = arrange(Object.fromEntries(tokens.map((token): [string, LudoPosition] => [token, 8])), 's');
  const { x, y } = cellCentre(8);
  return tokens
    .map((token) => places.get(token)!)
    .map((place) => `${Math.round(place.x - x)} ${Math.round(place.y - y)} ${place.scale}`);
}

it.each<[LudoToken[], string[]]>([
  [['sa'], ['0 0 0.45']],
  [
    ['sa', 'sb', 'sc'],
    ['0 0 0.4', '0 -12 0.4', '0 -24 0.4'],
  ],
  [
    ['sa', 'sb', 'ea'],
    ['20 0 0.35', '20 -12 0.35', '-20 0 0.35'],
  ],
  [
    ['sa', 'wa', 'na'],
    ['-27 -15 0.3', '0 15 0.3', '27 -15 0.3'],
  ],
  [
    ['sa', 'wa', 'na', 'ea'],
    ['19 -18 0.3', '-19 18 0.3', '19 18 0.3', '-19 -18 0.3'],
  ],
])('makes room on one cell for the tokens %j', (tokens, places) => {
  expect(placesOnCell(...tokens)).toEqual(places);
});

it('takes a tap for the nearest token, and one far from all for none', () => {
  const tokens = [...arrange({ sa: 1, sb: 2 }, 's')];
  expect(nearest({ x: 500, y: cellCentre(2).y + 20 }, tokens)).toBe('sb');
  // Some token is always the nearest, so undefined here needs a limit on the distance.
  expect(nearest(cellCentre(30), tokens)).toBeUndefined();
});
