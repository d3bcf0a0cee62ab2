import { devices } from 'playwright-core';
import { $app } from '../src/app/app';
import { type PlaceId, seatPosition } from '../src/ingame/Config/seatPositions';
import { tableLayout } from '../src/ingame/Config/tableLayout';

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

/** The point of the screen where the middle of the seat at this place around the felt is seen. */
export function seatAt(place: PlaceId): ScreenPoint {
  const { x, y } = seatPosition(place);
  return at(x + 120, y + 80);
}

export function buttonAt(name: keyof ReturnType<typeof tableLayout>['buttons']): ScreenPoint {
  const { x, y } = tableLayout().buttons[name];
  return at(x, y);
}
