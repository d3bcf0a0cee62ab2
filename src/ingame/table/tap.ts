import type { Container } from 'pixi.js';

/** Calls `act` when a finger that went down on the object is lifted on it. */
export function onTap(object: Container, act: () => void): void {
  object.eventMode = 'static';
  object.cursor = 'pointer';
  object.on('pointertap', act);
}
