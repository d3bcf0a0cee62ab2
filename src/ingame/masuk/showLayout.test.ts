import { afterEach, expect, test } from 'vitest';
import { $app } from '../../app/app';
import { GameType } from '../../app/GameType';
import type { GameId } from '../../wire/basics';
import { type SeatPosition, seatCombo, seatPosition } from '../Config/seatPositions';
import { type MasukGame, masukGame } from './games';
import { type Box, handLayout } from './showLayout';

const DEVICES = [
  { device: 'phone', isIpad: 0, canvasWidth: 1080 },
  { device: 'tablet', isIpad: 1, canvasWidth: 2048 },
] as const;
/** The most seats that a table can have, by game. `Masuk7` has as many as `Masuk5`, and the same layout. */
const MOST_SEATS: [GameId, number][] = [
  [GameType.Masuk2, 6],
  [GameType.Masuk5, 6],
  [GameType.Masuk8, 8],
  [GameType.Masuk9, 8],
  [GameType.Masuk11, 4],
];

const placesFor = (seats: number) => seatCombo(seats, false);

const { isIpad, canvasWidth } = $app;
afterEach(() => void Object.assign($app, { isIpad, canvasWidth }));

/** The boxes on the canvas that the photo and name plate of a seat fill, and those that its shown hand fills. */
function boxesAt(game: MasukGame, seat: SeatPosition): { player: Box[]; hand: Box[] } {
  const { place, scale, cardScale, cards, tiers, total, claim } = handLayout(game, seat);
  const onCanvas = (origin: { x: number; y: number }) => (box: Box) => ({
    x: origin.x + scale * box.x,
    y: origin.y + scale * box.y,
    width: scale * box.width,
    height: scale * box.height,
  });
  const faces = cards.map(({ x, y }) => ({ x, y, width: 136 * cardScale, height: 190 * cardScale }));
  const photo = { x: 120, y: 80, width: 120, height: 120 };
  // The name, the chips, and below them their worth in the viewer's own currency.
  const plate = { x: 120, y: 195, width: 204, height: 105 };
  // At 3 pic switch no hand can be claimed.
  return {
    player: [photo, plate].map(onCanvas(seat)),
    hand: [...faces, ...tiers, total, ...(game.isSwitch ? [] : [claim])].map(onCanvas(place)),
  };
}

const overlap = (one: Box, other: Box) =>
  2 * Math.abs(one.x - other.x) < one.width + other.width && 2 * Math.abs(one.y - other.y) < one.height + other.height;

test.each(DEVICES)('on a $device no shown hand covers a player or another hand', ({ isIpad, canvasWidth }) => {
  Object.assign($app, { isIpad, canvasWidth });
  const covered: string[] = [];
  for (const [gameId, most] of MOST_SEATS) {
    for (let count = 2; count <= most; count++) {
      const seats = placesFor(count).map((id) => ({ id, ...boxesAt(masukGame(gameId), seatPosition(id)) }));
      for (const { id, hand } of seats) {
        for (const other of seats) {
          const inTheWay = other.id === id ? other.player : [...other.player, ...other.hand];
          if (hand.some((box) => inTheWay.some((each) => overlap(box, each))))
            covered.push(`game ${gameId} for ${count}: ${id} on ${other.id}`);
        }
      }
    }
  }
  expect(covered).toEqual([]);
});

test.each(DEVICES)('on a $device "+15,000" can be read beside every tier', ({ isIpad, canvasWidth }) => {
  Object.assign($app, { isIpad, canvasWidth });
  const rooms = MOST_SEATS.flatMap(([gameId, most]) => {
    const game = masukGame(gameId);
    // At 4 treasures and 3 pic switch a tier has a verdict (won, lost or tied) in place of its points.
    const seats = game.hasVerdicts ? [] : placesFor(most);
    return seats.flatMap((id) => handLayout(game, seatPosition(id)).tiers.map(({ width }) => width));
  });
  // The width of "+15,000" in letters of 30 units, which are 11 px on a phone.
  expect(Math.min(...rooms)).toBeGreaterThan(112);
});
