import type { LudoPosition, LudoSeat, LudoToken } from '../../wire/ludo';

// The board has 52 cells in a loop, and for each seat a base and a lane of six. The server counts from the south; the
// screen shows the board turned, with the own seat in the south.

/** The seats in the order of play: south, west, north and east. */
export const SEATS = ['s', 'w', 'n', 'e'] as const;

/** The side of the screen on which a seat is drawn. The player's own seat is at "s". */
export type Side = LudoSeat;

export type Positions = { [Token in LudoToken]?: LudoPosition };

/** The number of cells in the loop. */
export const TRACK = 52;
/** The number of cells from the entry of one seat to that of the next. */
const QUARTER = TRACK / 4;

/** The steps of a token on its last cell of the loop, before it turns into its lane. Its entry cell counts as one. */
export const LAST_ON_TRACK = 51;
/** The steps of a token that has come home. */
export const HOME = 57;

/** Whether a cell is an entry cell or a star, on which nobody is captured. */
export const isSafe = (cell: number) => cell % QUARTER === 0 || cell % QUARTER === 8;

/** The cell on which the tokens of a seat come out of their base. */
export const entryOf = (seat: LudoSeat) => SEATS.indexOf(seat) * QUARTER;

/** The four tokens of a seat, such as "sa" to "sd". */
export const tokensOf = (seat: LudoSeat) =>
  (['a', 'b', 'c', 'd'] as const).map((letter): LudoToken => `${seat}${letter}`);
export const ownerOf = (token: LudoToken) => token[0] as LudoSeat;

/** Reads a seat that the server names; undefined when there is no such seat. */
export const asSeat = (value: unknown) => SEATS.find((seat) => seat === String(value).toLowerCase());
/** Reads the name of a token; undefined when there is no such token. */
export const asToken = (value: unknown) => SEATS.flatMap(tokensOf).find((key) => key === String(value).toLowerCase());
/** Reads a position that the server names; undefined when there is no such position. */
export function asPosition(value: unknown): LudoPosition | undefined {
  const text = String(value);
  if (/^\d+$/.test(text)) return Number(text) < TRACK ? Number(text) : undefined;
  return /^(base|[SWNE][1-6])$/.test(text) ? (text as LudoPosition) : undefined;
}

/** The seat to whose lane a cell belongs, and which of the six it is; undefined for any other position. */
export function inLane(position: LudoPosition): { seat: LudoSeat; number: number } | undefined {
  const seat = position === 'base' ? undefined : asSeat(String(position)[0]);
  return seat && { seat, number: Number(String(position)[1]) };
}

/** A cell of a seat's lane, 1 to 6, as positions name it: "S1" to "S6" for the south. */
const laneCell = (seat: LudoSeat, number: number) => `${seat.toUpperCase()}${number}` as LudoPosition;

/** The steps that a token of this seat has made. */
export function getSteps(seat: LudoSeat, position: LudoPosition): number {
  if (position === 'base') return 0;
  const lane = inLane(position);
  return lane ? LAST_ON_TRACK + lane.number : ((Number(position) - entryOf(seat) + TRACK) % TRACK) + 1;
}

export function positionAfter(seat: LudoSeat, steps: number): LudoPosition {
  if (steps === 0) return 'base';
  return steps > LAST_ON_TRACK ? laneCell(seat, steps - LAST_ON_TRACK) : (entryOf(seat) + steps - 1) % TRACK;
}

/**
 * Whether the number on the dice can move a token that has made so many steps. Only a six leaves the base, and the
 * number must not lead beyond home. The cells that the death match adds may: the token then stops at home.
 */
export const canMove = (steps: number, dice: number) => (steps === 0 ? dice === 6 : steps + dice <= HOME);

/** The cells on which a token lands, one after the other; empty when it has not come forward. */
export function pathOf(seat: LudoSeat, from: LudoPosition, to: LudoPosition): LudoPosition[] {
  const start = getSteps(seat, from);
  const length = Math.max(0, getSteps(seat, to) - start);
  return Array.from({ length }, (_, hop) => positionAfter(seat, start + hop + 1));
}

/**
 * The cells over which a captured token walks back: all that it came by, and the one before its entry, from which it
 * slides into its base.
 */
export function wayBack(seat: LudoSeat, from: LudoPosition): LudoPosition[] {
  if (from === 'base') return [];
  const passed = pathOf(seat, 'base', from).slice(0, -1);
  return [...passed.reverse(), (entryOf(seat) + TRACK - 1) % TRACK];
}

/* ---------- Turned to the own seat ---------- */

/** The side of the screen on which a seat is drawn, for the player who sits on `ownSeat`. */
export function sideOf(seat: LudoSeat, ownSeat: LudoSeat): Side {
  return SEATS[(SEATS.indexOf(seat) - SEATS.indexOf(ownSeat) + 4) % 4]!;
}

/** The position at which the screen draws a position of the server, for the player who sits on `ownSeat`. */
export function getNewPos(position: LudoPosition, ownSeat: LudoSeat): LudoPosition {
  if (position === 'base') return position;
  const lane = inLane(position);
  return lane
    ? laneCell(sideOf(lane.seat, ownSeat), lane.number)
    : (Number(position) - entryOf(ownSeat) + TRACK) % TRACK;
}
