import { devices } from 'playwright-core';
import { $app } from '../src/app/app';
import { seatCombo, seatPosition } from '../src/ingame/Config/seatPositions';
import { tableLayout } from '../src/ingame/Config/tableLayout';
import type { SeatId } from '../src/wire/basics';

export type Place = [x: number, y: number];

/** A phone, on which fingers touch the tables. */
export const phone = { ...devices['Pixel 5'], deviceScaleFactor: 1 };
$app.isIpad = 0;

/** Where a finger finds a place of the phone's canvas (1080 × 1920). */
export function at(x: number, y: number): Place {
  const { width, height } = phone.viewport;
  const scale = width / 1080;
  return [x * scale, height / 2 + (y - 960) * scale];
}

/** A seat of a table with so many, before the player has one himself. */
export function seatAt(seatId: SeatId, seats: number): Place {
  const { x, y } = seatPosition(seatCombo(seats, false)[seatId] ?? 's1');
  return at(x + 120, y + 80);
}

export function buttonAt(name: keyof ReturnType<typeof tableLayout>['buttons']): Place {
  const { x, y } = tableLayout().buttons[name];
  return at(x, y);
}
