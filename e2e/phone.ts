import { devices } from 'playwright-core';
import { $app } from '../src/app/app';
import { seatCombo, seatPosition } from '../src/ingame/Config/seatPositions';
import { tableLayout } from '../src/ingame/Config/tableLayout';
import type { SeatId } from '../src/wire/basics';

export type Place = [x: number, y: number];

/** A phone, on which fingers touch the tables. */
export const phone = { ...devices['Pixel 5'], deviceScaleFactor: 1 };
$app.isIpad = 0;

/** The place on the phone's screen at which a finger touches a place of the canvas (1080 × 1920). */
export function at(x: number, y: number): Place {
  const { width, height } = phone.viewport;
  const scale = width / 1080;
  return [x * scale, height / 2 + (y - 960) * scale];
}

/** The place of a seat on the screen, at a table with this many seats where the player has none himself. */
export function seatAt(seatId: SeatId, seats: number): Place {
  const { x, y } = seatPosition(seatCombo(seats, false)[seatId] ?? 's1');
  return at(x + 120, y + 80);
}

/** The place of a table's button on the screen. */
export function buttonAt(name: keyof ReturnType<typeof tableLayout>['buttons']): Place {
  const { x, y } = tableLayout().buttons[name];
  return at(x, y);
}
