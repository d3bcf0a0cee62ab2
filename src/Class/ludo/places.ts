import type { PointData } from 'pixi.js';
import type { LudoPosition, LudoSeat, LudoToken } from '../../wire/ludo';
import { getNewPos, inLane, ownerOf, type Positions, SEATS, type Side, sideOf, TRACK, tokensOf } from './board';

// This module tells where cells and tokens stand on the board's grid of 15 × 15, in the board's own units, which each
// device scales.

/** The middle of the board. It lies above that of the board's picture, which also shows its thickness below. */
export const MIDDLE = { x: 540, y: 530 };
/** The distance from the middle of a cell to that of the next one. */
const PITCH = 68.9;
/** The width of a cell. */
const CELL = 60;

/**
 * The cells of the first quarter of the track, counted from the board's middle; the other quarters are the same,
 * turned.
 */
const FIRST_QUARTER: [column: number, row: number][] = [
  ...[6, 5, 4, 3, 2].map((row): [number, number] => [-1, row]),
  ...[-2, -3, -4, -5, -6, -7].map((column): [number, number] => [column, 1]),
  [-7, 0],
  [-7, -1],
];

/** The rows of the cells of the southern lane, counted from the board's middle. The last cell is a triangle. */
const LANE = [6, 5, 4, 3, 2, 0.79];

/** The distance from the middle of a yard to each of its four spots, across and down. */
const SPOT_DISTANCE = 80;
/** How far above its spot a token stands. */
const TOKEN_LIFT = 7;
/** The size of a token in its base, where four stand clear of one another. */
const BASE_SCALE = 0.76;

/** The point of a cell whose column and row are counted from the middle of the board, after so many quarter turns. */
function onGrid([column, row]: [number, number], quarterTurns: number): PointData {
  if (quarterTurns > 0) return onGrid([-row, column], quarterTurns - 1);
  return { x: MIDDLE.x + column * PITCH, y: MIDDLE.y + row * PITCH };
}

/** The middle of a cell, whose position is counted from the player's own side, as `getNewPos` returns it. */
export function cellCentre(cell: LudoPosition): PointData {
  const lane = inLane(cell);
  if (lane) return onGrid([0, LANE[lane.number - 1]!], SEATS.indexOf(lane.seat));
  const quarter = TRACK / 4;
  return onGrid(FIRST_QUARTER[Number(cell) % quarter]!, Math.floor(Number(cell) / quarter));
}

/** The middle of a yard: the corner with the base of a side, in which its tokens wait. */
export const yardCentre = (side: Side) => onGrid([-4.5, 4.5], SEATS.indexOf(side));

/** One of the four spots on which the tokens of a side wait. */
export function baseSpot(side: Side, index: number): PointData {
  const { x, y } = yardCentre(side);
  return { x: x + (index % 2 ? SPOT_DISTANCE : -SPOT_DISTANCE), y: y + (index > 1 ? SPOT_DISTANCE : -SPOT_DISTANCE) };
}

export interface TokenPlace extends PointData {
  scale: number;
}

export function inBase(token: LudoToken, ownSeat: LudoSeat): TokenPlace {
  const seat = ownerOf(token);
  const { x, y } = baseSpot(sideOf(seat, ownSeat), tokensOf(seat).indexOf(token));
  return { x, y: y - TOKEN_LIFT, scale: BASE_SCALE };
}

/**
 * How tokens share a cell, by the number of players who have some there. Each player has a pile: `piles` are their
 * places from the middle of the cell, and `step` is how much higher each token of a pile lies than the one below.
 */
const STACKS: { piles: [x: number, y: number][]; step: number; scale: number }[] = [
  { piles: [[0, 0]], step: 12, scale: 0.4 },
  { piles: [-1, 1].map((side) => [side * (CELL / 4 + 5), 0]), step: 12, scale: 0.35 },
  { piles: [-1, 0, 1].map((side) => [side * (CELL / 5 + 15), side ? -15 : 15]), step: 10, scale: 0.3 },
  {
    piles: [0, 1, 2, 3].map((pile) => [(pile % 2 ? 1 : -1) * (CELL / 4 + 4), pile > 1 ? 18 : -18]),
    step: 10,
    scale: 0.3,
  },
];
/** The size of a token that has a cell to itself. */
const ALONE_SCALE = 0.45;
/** The order in which the sides take the piles of a cell. */
const PILE_ORDER: Side[] = ['e', 's', 'w', 'n'];

/**
 * Where each token stands on the screen of the player who sits on `ownSeat`. Tokens on one cell make room for one
 * another.
 */
export function arrange(positions: Positions, ownSeat: LudoSeat): Map<LudoToken, TokenPlace> {
  const places = new Map<LudoToken, TokenPlace>();
  const cells = new Map<LudoPosition, LudoToken[]>();
  for (const [token, position] of Object.entries(positions) as [LudoToken, LudoPosition][]) {
    const cell = getNewPos(position, ownSeat);
    if (cell === 'base') places.set(token, inBase(token, ownSeat));
    else cells.set(cell, [...(cells.get(cell) ?? []), token]);
  }
  for (const [cell, tokens] of cells) {
    const centre = cellCentre(cell);
    const ofSide = (side: Side) => tokens.filter((token) => sideOf(ownerOf(token), ownSeat) === side);
    const sides = PILE_ORDER.map(ofSide).filter((pile) => pile.length);
    const { piles, step, scale } = STACKS[sides.length - 1]!;
    for (const [index, [x, y]] of piles.entries()) {
      for (const [height, token] of sides[index]!.entries()) {
        const place = { x: centre.x + x, y: centre.y + y - step * height };
        places.set(token, { ...place, scale: tokens.length === 1 ? ALONE_SCALE : scale });
      }
    }
  }
  return places;
}

/** The greatest distance of a tap from the token that it means: a finger is wider than a cell. */
const REACH = 1.5 * PITCH;

/** The token that a tap means: the nearest one of these, if any is near. */
export function nearest(tap: PointData, tokens: [LudoToken, PointData][]): LudoToken | undefined {
  const distance = ([, { x, y }]: [LudoToken, PointData]) => Math.hypot(x - tap.x, y - tap.y);
  return tokens.filter((token) => distance(token) < REACH).sort((a, b) => distance(a) - distance(b))[0]?.[0];
}
