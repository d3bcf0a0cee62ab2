import type { PointData } from 'pixi.js';
import { $app } from '../../app/app';
import { rowsOf } from '../arrange/arrangement';
import { type CardPlace, placesIn } from '../arrange/places';
import { inwards, type SeatPosition } from '../Config/seatPositions';
import { lerp } from '../TimeTween';
import type { MasukGame } from './games';
import { isWide } from './layout';

/** By its middle. */
export interface Box extends PointData {
  width: number;
  height: number;
}

/** A hand on show. Its parts are in the units of the phone, seen from the middle of its top row. */
export interface ShownHand {
  place: PointData;
  scale: number;
  cardScale: number;
  cards: CardPlace[];
  /** By row from the top. */
  tiers: Box[];
  total: Box;
  claim: Box;
}

/** Where the hands lie: within the `edge` and `beside` their seats, or at the top and at the foot of the felt. */
const FELTS = [
  { scale: 1, usual: { edge: 214, beside: 60 }, wide: { edge: 184, beside: -50 }, top: 436, own: 1520, pull: 0.33 },
  { scale: 1.5, usual: { edge: 370, beside: 120 }, wide: { edge: 370, beside: 120 }, top: 640, own: 2080, pull: 0 },
] as const;

/** Few cards lie larger, and so far apart that each row has room for its verdict. */
const ROWS = {
  few: { cardScale: 0.6, pitch: 64, rise: 118, sag: 0 },
  usual: { cardScale: 0.5, pitch: 60, rise: 85, sag: 5 },
  wide: { cardScale: 0.5, pitch: 54, rise: 85, sag: 3, lean: 0.06 },
};

const CARD_WIDTH = 148;
const POINTS = { width: 60, height: 40 };
const VERDICT = { width: 150, height: 36 };
const TOTAL = { width: 150, height: 56 };
const CLAIM = { width: 150, height: 48 };

export function shownHand(game: MasukGame, seat: SeatPosition): ShownHand {
  const { cardScale, ...fan } = ROWS[game.hasVerdicts ? 'few' : isWide(game) ? 'wide' : 'usual'];
  const sizes = rowsOf(game);
  const depth = fan.rise * (sizes.length - 1);
  const width = fan.pitch * (Math.max(...sizes) - 1) + CARD_WIDTH * cardScale;
  const { scale } = FELTS[$app.isIpad];
  // A verdict lies across the foot of its cards, as a hand's rank does. Points stand beside them, away from the player.
  const way = inwards(seat) || 1;
  const tiers = sizes.map((size, row): Box => {
    const y = fan.rise * row;
    if (game.hasVerdicts) return { x: 0, y: y + 42, ...VERDICT };
    return { x: way * ((fan.pitch * (size - 1)) / 2 + 64), y: y + 8, ...POINTS };
  });
  return {
    place: placeOf(game, seat, width * scale, depth * scale),
    scale,
    cardScale,
    cards: placesIn(sizes, { x: 0, bottom: depth, ...fan }),
    tiers,
    total: { x: 0, y: depth + (game.hasVerdicts ? 92 : 73), ...TOTAL },
    claim: { x: 0, y: -140 * cardScale, ...CLAIM },
  };
}

function placeOf(game: MasukGame, seat: SeatPosition, width: number, depth: number): PointData {
  const felt = FELTS[$app.isIpad];
  const { top, own } = felt;
  const middle = $app.canvasWidth / 2;
  if (seat.chipDir === 'u') return { x: middle, y: own - depth };
  if (seat.chipDir === 'd') {
    // Two of them share the middle. Those of two tiers close up, to pass between the hands at the sides.
    const gap = (game.tiers.length === 2 ? 16 : 90) * felt.scale;
    return { x: middle + (Math.sign(seat.x + 120 * felt.scale - middle) * (width + gap)) / 2, y: top };
  }
  const { edge, beside } = isWide(game) ? felt.wide : felt.usual;
  const side = edge + width / 2;
  const y = seat.y + beside - depth / 2;
  // Tall hands are pulled towards the middle of the felt, clear of those at its ends.
  const pull = game.tiers.length > 2 && !isWide(game) ? felt.pull : 0;
  return { x: middle - inwards(seat) * (middle - side), y: lerp(y, (top + own - depth) / 2, pull) };
}
