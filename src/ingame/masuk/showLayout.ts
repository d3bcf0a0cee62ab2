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

/**
 * Where a hand and its boxes lie at the show-down. All but `place` is measured from the middle of the hand's top row,
 * in units of the phone's canvas, and is drawn with `scale`.
 */
export interface HandLayout {
  /** The middle of the top row on the canvas. */
  place: PointData;
  /** The scale of the hand with its boxes. */
  scale: number;
  /** The scale of the cards within the hand. */
  cardScale: number;
  cards: CardPlace[];
  /** The room for what each tier has brought, by row from the top. */
  tiers: Box[];
  /** The side of the cards on which the boxes of `tiers` are: -1 left, 1 right, 0 on them. */
  side: number;
  /** The room for what the whole hand has brought. */
  total: Box;
  /** The room for the label of a claimed hand. */
  claim: Box;
}

/** How much room a hand needs: few cards, the usual number, or tiers of five. */
type HandSize = 'few' | 'usual' | 'wide';

/** The size of a game's hands. Few cards lie larger, and so far apart that each row has room for its verdict. */
const handSize = (game: MasukGame): HandSize => (game.hasVerdicts ? 'few' : isWide(game) ? 'wide' : 'usual');

/** Where the hands of one size lie on the canvas. */
interface HandPlaces {
  /** The distance from the side of the canvas to the hands of the seats there. */
  edge: number;
  /** How far the middle of a hand at the side lies below the upper edge of its seat, before `pull` moves it. */
  below: number;
  /** The y of the top row of the hands at the top. */
  top: number;
  /** The y of the lowest row of the hand at the bottom, the player's own unless he watches. */
  ownBottom: number;
  /**
   * How far a hand at the side moves from the height of its seat to the middle between the hands at the top and at the
   * bottom, from 0 to 1. Where room is scarce, this keeps it clear of those.
   */
  pull: number;
}

/** Where the hands of each size lie on the canvas of one kind of device. */
interface FeltLayout extends Record<HandSize, HandPlaces> {
  /** The scale of a whole hand. */
  scale: number;
  /** The widest room for the points of a tier. */
  pointsWidth: number;
}

/** Where the hands lie on the phone, and on the tablet. */
const FELTS: Record<0 | 1, FeltLayout> = [
  {
    scale: 1,
    pointsWidth: 230,
    few: { edge: 214, below: 60, top: 461, ownBottom: 1520, pull: 0 },
    usual: { edge: 214, below: 110, top: 402, ownBottom: 1568, pull: 0.4 },
    wide: { edge: 184, below: -50, top: 402, ownBottom: 1568, pull: 0 },
  },
  {
    scale: 1.5,
    pointsWidth: 118,
    few: { edge: 370, below: 120, top: 685, ownBottom: 2080, pull: 0 },
    usual: { edge: 370, below: 120, top: 592, ownBottom: 2090, pull: 0 },
    wide: { edge: 370, below: 120, top: 592, ownBottom: 2090, pull: 0 },
  },
];

/** How the cards lie in their rows, by size of hand; `placesIn` reads all but the scale. */
const ROWS = {
  few: { cardScale: 0.6, pitch: 64, rise: 118, sag: 0 },
  usual: { cardScale: 0.5, pitch: 60, rise: 85, sag: 5 },
  wide: { cardScale: 0.5, pitch: 48, rise: 85, sag: 3, lean: 0.06 },
};

/** The room that a card takes in its row, at scale 1. */
const CARD_WIDTH = 148;
/** The box for the points of a tier. `aside` is the distance to it from the middle of the card next to it. */
const POINTS = { height: 42, aside: 40 };
/** The box for the verdict on a tier: won, lost or tied. */
const VERDICT = { width: 150, height: 36 };
const TOTAL = { width: 150, height: 56 };
/** The width of the total where tiers have points: the widest that fits beside a player's name. */
const WIDE_TOTAL = 194;
const CLAIM = { width: 150, height: 48 };

export function handLayout(game: MasukGame, seat: SeatPosition): HandLayout {
  const size = handSize(game);
  const { cardScale, ...fan } = ROWS[size];
  const rowSizes = rowsOf(game);
  const depth = fan.rise * (rowSizes.length - 1);
  const width = fan.pitch * (Math.max(...rowSizes) - 1) + CARD_WIDTH * cardScale;
  const { scale, pointsWidth } = FELTS[$app.isIpad];
  const place = placeOf(game, seat, width * scale, depth * scale);
  const hand = { place, scale, cardScale, cards: placesIn(rowSizes, { x: 0, bottom: depth, ...fan }) };
  if (size === 'few') {
    // A verdict lies across the lower end of its cards.
    const tiers = rowSizes.map((_, row) => ({ x: 0, y: fan.rise * row + 42, ...VERDICT }));
    // The label of a claim lies above the cards, the total below them.
    const claim = { x: 0, y: -140 * cardScale, ...CLAIM };
    return { ...hand, side: 0, tiers, total: { x: 0, y: depth + 92, ...TOTAL }, claim };
  }

  const middle = $app.canvasWidth / 2;
  // -1 is left, 1 right. Points stand beside their cards: towards the middle of the felt for the seats at its sides, on
  // the outer side of two hands at the top, and on the right of a hand in the middle.
  const side = inwards(seat) || (place.x < middle ? -1 : 1);
  // Hands at the sides face each other. So points on the right of their cards stand a little higher than those on the
  // left, and reach at most to the cards of the hand opposite.
  const boxBeside = (row: number, widest: number): Box => {
    const start = (fan.pitch * ((rowSizes[row] ?? 1) - 1)) / 2 + POINTS.aside;
    const width = inwards(seat) ? Math.min(widest, 2 * (Math.abs(middle - place.x) / scale - start)) : widest;
    const y = fan.rise * row - 4 - (side * POINTS.height) / 2;
    return { x: side * (start + width / 2), y, width, height: POINTS.height };
  };
  const tiers = rowSizes.map((_, row) => boxBeside(row, pointsWidth));
  return {
    ...hand,
    side,
    tiers,
    total: { x: 0, y: depth + 73, ...TOTAL, width: WIDE_TOTAL },
    // The label of a claim stands beside the top row, where a claimed hand has no points.
    claim: boxBeside(0, Math.min(CLAIM.width, pointsWidth)),
  };
}

/** The middle of the top row of a hand on the canvas. `depth` is the distance from there to its lowest row. */
function placeOf(game: MasukGame, seat: SeatPosition, width: number, depth: number): PointData {
  const { scale, [handSize(game)]: places } = FELTS[$app.isIpad];
  const { top, ownBottom, edge, below, pull } = places;
  const middle = $app.canvasWidth / 2;
  // Chips fly up (`u`) from the seat at the bottom, and down (`d`) from the seats at the top.
  if (seat.chipDir === 'u') return { x: middle, y: ownBottom - depth };
  if (seat.chipDir === 'd') {
    // One hand lies in the middle; two lie side by side, between those at the sides. A seat is 240 units wide.
    const gap = (game.tiers.length === 1 ? 90 : 16) * scale;
    return { x: middle + (Math.sign(seat.x + 120 * scale - middle) * (width + gap)) / 2, y: top };
  }
  const fromSide = edge + width / 2;
  const y = seat.y + below - depth / 2;
  return { x: middle - inwards(seat) * (middle - fromSide), y: lerp(y, (top + ownBottom - depth) / 2, pull) };
}
