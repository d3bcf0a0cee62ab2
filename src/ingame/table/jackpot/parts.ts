import { Container, type Sprite } from 'pixi.js';
import { g } from '../../canvas/g';

export const GOLD = 0xf3d877;

function makePicture(frame: string, scale: number): Sprite {
  const sprite = g.sprite(frame);
  sprite.scale.set(scale);
  return sprite;
}

/** Makes the picture of a ticket, with which a player can pay his stake on the jackpot in place of chips. */
export const makeTicket = (scale: number) => makePicture('misc-jp-tix.png', scale);
export const makeChip = () => makePicture('misc-betChip.png', 0.7);

/** Makes a row of these parts, side by side around its middle. It shrinks when it is wider than `room`. */
export function makeRow(parts: Container[], y = 0, room = 176): Container {
  const gap = 8;
  const width = parts.reduce((sum, part) => sum + part.width + gap, -gap);
  let x = -width / 2;
  for (const part of parts) {
    part.position.set(x, -part.height / 2);
    x += part.width + gap;
  }
  return new Container({ children: parts, y, scale: Math.min(1, room / Math.max(1, width)), eventMode: 'none' });
}

export function clear(group: Container): void {
  for (const part of group.removeChildren()) part.destroy({ children: true });
}
