import type { PointData } from 'pixi.js';
import { $app } from '../../app/app';
import { rowsOf } from '../arrange/arrangement';
import { type CardPlace, placesIn } from '../arrange/places';
import { inwards, type SeatPosition } from '../Config/seatPositions';
import { lerp } from '../TimeTween';
import type { MasukGame } from './games';
import { isWide } from './layout';

/** A rectangle, placed by its middle. */
export interface Box extends PointData {
  width: number;
  height: number;
}

/** Where a hand on show lies. Its parts are in the units of the phone, seen from the middle of its top row. */
export interface ShownHand {
  place: PointData;
  scale: number;
  cardScale: number;
  cards: CardPlace[];
  /** The room for what each tier has brought, by row from the top. */
  tiers: Box[];
  /** The side of the cards on which the boxes of `tiers` are: -1 left, 1 right, 0 on them. */
  way: number;
  total: Box;
  claim: Box;
}

/** How much room a hand needs: few cards, the usual number, or tiers of five. */
type Kind = 'few' | 'usual' | 'wide';

/** How the hands of a game lie. Few cards lie larger, and so far apart that each row has room for its verdict. */
const kindOf = (game: MasukGame): Kind => (game.hasVerdicts ? 'few' : isWide(game) ? 'wide' : 'usual');

/**
 * Where the hands lie on the phone, and on the tablet: within the `edge` and `beside` their seats, or at the top and at
 * the foot of the felt. The `pull` towards its middle keeps tall ones clear of those at its ends. `points` is the
 * widest room for the points of a tier.
 */
const FELTS = [
  {
    scale: 1,
    points: 230,
    few: { edge: 214, beside: 60, top: 436, own: 1520, pull: 0 },
    usual: { edge: 214, beside: 90, top: 375, own: 1568, pull: 0.33 },
    wide: { edge: 184, beside: -50, top: 375, own: 1568, pull: 0 },
  },
  {
    scale: 1.5,
    points: 118,
    few: { edge: 370, beside: 120, top: 640, own: 2080, pull: 0 },
    usual: { edge: 370, beside: 120, top: 592, own: 2090, pull: 0 },
    wide: { edge: 370, beside: 120, top: 592, own: 2090, pull: 0 },
  },
] as const;

/** How the cards lie in their rows, by kind of hand. */
const ROWS = {
  few: { cardScale: 0.6, pitch: 64, rise: 118, sag: 0 },
  usual: { cardScale: 0.5, pitch: 60, rise: 85, sag: 5 },
  wide: { cardScale: 0.5, pitch: 48, rise: 85, sag: 3, lean: 0.06 },
};

const CARD_WIDTH = 148;
/** The box for the points of a tier. It begins so far `aside` of the middle of the row's last card. */
const POINTS = { height: 42, aside: 40 };
/** The box for the verdict on a tier: won, lost or tied. */
const VERDICT = { width: 150, height: 36 };
/** The box for what the whole hand has brought. */
const TOTAL = { width: 150, height: 56 };
/** The widest total that fits beside a name. */
const WIDE_TOTAL = 194;
/** The box that tells that a hand was claimed. */
const CLAIM = { width: 150, height: 48 };

/** Where the hand of a seat lies at the show-down, and its boxes. */
export function shownHand(game: MasukGame, seat: SeatPosition): ShownHand {
  const kind = kindOf(game);
  const { cardScale, ...fan } = ROWS[kind];
  const sizes = rowsOf(game);
  const depth = fan.rise * (sizes.length - 1);
  const width = fan.pitch * (Math.max(...sizes) - 1) + CARD_WIDTH * cardScale;
  const { scale, points } = FELTS[$app.isIpad];
  const place = placeOf(game, seat, width * scale, depth * scale);
  const hand = { place, scale, cardScale, cards: placesIn(sizes, { x: 0, bottom: depth, ...fan }) };
  if (kind === 'few') {
    // A verdict lies across the foot of its cards, as a hand's rank does.
    const tiers = sizes.map((_, row) => ({ x: 0, y: fan.rise * row + 42, ...VERDICT }));
    const claim = { x: 0, y: -140 * cardScale, ...CLAIM };
    return { ...hand, way: 0, tiers, total: { x: 0, y: depth + 92, ...TOTAL }, claim };
  }

  const middle = $app.canvasWidth / 2;
  const way = inwards(seat) || (place.x < middle ? -1 : 1);
  // Points stand beside their cards, away from the player. Those of hands that face each other pass one another.
  const beside = (row: number, most: number): Box => {
    const from = (fan.pitch * ((sizes[row] ?? 1) - 1)) / 2 + POINTS.aside;
    const width = inwards(seat) ? Math.min(most, 2 * (Math.abs(middle - place.x) / scale - from)) : most;
    const y = fan.rise * row - 4 - (way * POINTS.height) / 2;
    return { x: way * (from + width / 2), y, width, height: POINTS.height };
  };
  const tiers = sizes.map((_, row) => beside(row, points));
  // A claimed hand has no points beside its upper rows.
  return {
    ...hand,
    way,
    tiers,
    total: { x: 0, y: depth + 73, ...TOTAL, width: WIDE_TOTAL },
    claim: beside(0, Math.min(CLAIM.width, points)),
  };
}

/** The middle of the top row of a hand on the canvas. */
function placeOf(game: MasukGame, seat: SeatPosition, width: number, depth: number): PointData {
  const { scale, [kindOf(game)]: felt } = FELTS[$app.isIpad];
  const { top, own, edge, beside, pull } = felt;
  const middle = $app.canvasWidth / 2;
  if (seat.chipDir === 'u') return { x: middle, y: own - depth };
  if (seat.chipDir === 'd') {
    // Two hands share the middle, and pass between those at the sides.
    const gap = (game.tiers.length === 1 ? 90 : 16) * scale;
    return { x: middle + (Math.sign(seat.x + 120 * scale - middle) * (width + gap)) / 2, y: top };
  }
  const side = edge + width / 2;
  const y = seat.y + beside - depth / 2;
  return { x: middle - inwards(seat) * (middle - side), y: lerp(y, (top + own - depth) / 2, pull) };
}
