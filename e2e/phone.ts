import { devices } from 'playwright-core';
import { $app } from '../src/app/app';
import { seatCombo, seatPosition } from '../src/ingame/Config/seatPositions';
import { tableLayout } from '../src/ingame/Config/tableLayout';
import type { SeatId } from '../src/wire/basics';

/** A point of the phone's screen, in px. */
export type ScreenPoint = [x: number, y: number];

/** A phone, on which fingers touch the tables. The places that `at` returns are right for the size of its screen. */
export const phone = { ...devices['Pixel 5'], deviceScaleFactor: 1 };
// The layouts below are asked for their places on a phone.
$app.isIpad = 0;

/** The point of the phone's screen where a place of the canvas is seen. The canvas has 1080 × 1920 units. */
export function at(x: number, y: number): ScreenPoint {
  const { width, height } = phone.viewport;
  const scale = width / 1080;
  return [x * scale, height / 2 + (y - 960) * scale];
}

/**
 * The middle of a seat on the screen, at a table with this many seats where the player has none himself. With
 * `tightSides`, a table has the seats at its sides elsewhere.
 */
export function seatAt(seatId: SeatId, seats: number): ScreenPoint {
  const { x, y } = seatPosition(seatCombo(seats, false)[seatId] ?? 's1');
  return at(x + 120, y + 80);
}

/** The point of the screen where a table's button is seen. */
export function buttonAt(name: keyof ReturnType<typeof tableLayout>['buttons']): ScreenPoint {
  const { x, y } = tableLayout().buttons[name];
  return at(x, y);
}
