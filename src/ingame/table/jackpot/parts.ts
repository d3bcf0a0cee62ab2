import { Container, type Sprite } from 'pixi.js';
import { g } from '../../canvas/g';

export const GOLD = 0xf3d877;

function picture(frame: string, scale: number): Sprite {
  const sprite = g.sprite(frame);
  sprite.scale.set(scale);
  return sprite;
}

export const ticket = (scale: number) => picture('misc-jp-tix.png', scale);
export const chip = () => picture('misc-betChip.png', 0.7);

/** Puts these parts side by side, around their middle; they shrink to the room that there is. */
export function row(parts: Container[], y = 0, room = 176): Container {
  const gap = 8;
  const width = parts.reduce((all, part) => all + part.width + gap, -gap);
  let x = -width / 2;
  for (const part of parts) {
    part.position.set(x, -part.height / 2);
    x += part.width + gap;
  }
  return new Container({ children: parts, y, scale: Math.min(1, room / Math.max(1, width)), eventMode: 'none' });
}

export function empty(group: Container): void {
  for (const part of group.removeChildren()) part.destroy({ children: true });
}
