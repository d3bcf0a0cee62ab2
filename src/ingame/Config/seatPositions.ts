import type { PointData } from 'pixi.js';
import { $app } from '../../app/app';

/**
 * The name of a place around the felt: "s1" is at the bottom, where the player sits, and the others follow clockwise up
 * to "s14". Places at the sides with an "x" stand closer together, and leave more room at the bottom.
 */
export type PlaceId = `s${number}` | `s${number}x`;

/** The place of a seat on the table, and those of its things, which count from the seat and in its units. */
export interface SeatPosition extends PointData {
  id: PlaceId;
  /** The side of the photo on which the small card backs lie. */
  itemDir: 'l' | 'r';
  /** The direction from the seat to the middle of the felt: up, down, left or right. */
  chipDir: 'u' | 'd' | 'l' | 'r';
  /** The usual place of the chips in front of the seat. */
  chipPos: PointData;
  /** The place of the bubble that says what the player last did. */
  dialog: PointData;
  /**
   * The place of the badge that counts a player's bullets, the stacks of chips that he may still take at a tournament,
   * or the time chips with which he makes a turn longer.
   */
  bulletPos: PointData;
  /** The place of the sign that the player speaks. */
  voicePos: PointData;
}

/** The usual place of the chips in front of a seat, by the seat's `chipDir`. */
const chipPos = { l: { x: -110, y: 90 }, r: { x: 310, y: 90 }, u: { x: 108, y: -260 }, d: { x: 95, y: 260 } };
/** The place of the bubble at a seat, by the seat's `itemDir`. */
const dialog = { l: { x: 28, y: 0 }, r: { x: 88, y: 0 } };
/** The place of the badge with bullets or time chips at a seat, by the seat's `itemDir`. */
const bulletPos = { l: { x: 120, y: 100 }, r: { x: 36, y: 100 } };
/** The place of the sign that a player speaks, by the seat's `itemDir`. */
const voicePos = { l: { x: 3, y: 148 }, r: { x: 184, y: 148 } };

/**
 * The places around the felt on a phone and on a tablet. A side has one x and five heights from the bottom up, for "s2"
 * to "s6" on the left and for "s14" to "s10" on the right. `closeY` has the heights of the places with an "x".
 */
const AROUND = [
  {
    bottom: { x: 420, y: 1695 },
    top: { x: [232, 420, 608], y: 105 },
    side: { l: -12, r: 852, y: [1320, 1170, 895, 595, 470], closeY: [1200, 1070, 815, 545, 430] },
  },
  {
    bottom: { x: 844, y: 2386 },
    top: { x: [500, 844, 1188], y: 146 },
    side: { l: -16, r: 1704, y: [1856, 1716, 1286, 856, 716], closeY: [1646, 1516, 1146, 756, 646] },
  },
] as const;

export function seatPosition(id: PlaceId): SeatPosition {
  const number = Number.parseInt(id.slice(1), 10);
  const { bottom, top, side } = AROUND[$app.isIpad];
  const isLeft = number <= 6;
  const heights = id.endsWith('x') ? side.closeY : side.y;

  if (number === 1) return makePosition(id, bottom, 'r', 'u');
  // The places 7 to 9 are at the top.
  if (number >= 7 && number <= 9) {
    return makePosition(id, { x: top.x[number - 7] ?? 0, y: top.y }, number === 9 ? 'l' : 'r', 'd');
  }
  const y = heights[isLeft ? number - 2 : 14 - number] ?? 0;
  return isLeft ? makePosition(id, { x: side.l, y }, 'r', 'r') : makePosition(id, { x: side.r, y }, 'l', 'l');
}

function makePosition(
  id: PlaceId,
  { x, y }: PointData,
  itemDir: 'l' | 'r',
  chipDir: SeatPosition['chipDir'],
): SeatPosition {
  return {
    id,
    x,
    y,
    itemDir,
    chipDir,
    chipPos: chipPos[chipDir],
    dialog: dialog[itemDir],
    bulletPos: bulletPos[itemDir],
    voicePos: voicePos[itemDir],
  };
}

/** The numbers of the places that have a seat, by the number of seats at the table. */
const COMBOS: Record<number, number[]> = {
  2: [1, 8],
  3: [1, 6, 10],
  4: [1, 4, 8, 12],
  5: [1, 4, 7, 9, 12],
  6: [1, 3, 5, 8, 11, 13],
  7: [1, 3, 5, 7, 9, 11, 13],
  8: [1, 2, 4, 6, 8, 10, 12, 14],
  9: [1, 2, 4, 6, 7, 9, 10, 12, 14],
};

/**
 * The places of a table with so many seats, in the order of the server's seat numbers. With `tightSides`, six seats and
 * more leave room at the bottom.
 */
export function seatCombo(seats: number, tightSides: boolean): PlaceId[] {
  const isSide = (place: number) => place !== 1 && (place < 7 || place > 9);
  return (COMBOS[seats] ?? []).map((place): PlaceId => {
    return tightSides && seats >= 6 && isSide(place) ? `s${place}x` : `s${place}`;
  });
}

/** The direction from a seat at the side to the middle of the felt: 1 is right, -1 left, 0 neither. */
export const inwards = ({ chipDir }: SeatPosition) => ({ l: -1, r: 1, u: 0, d: 0 })[chipDir];

/** The place on the left side that is the mirror image of one on the right; any other place is returned as it is. */
export function mirroredToLeft(id: PlaceId): PlaceId {
  return id.replace(/1[0-4]/, (number) => String(16 - Number(number))) as PlaceId;
}
