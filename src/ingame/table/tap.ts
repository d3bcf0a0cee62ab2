import type { Container } from 'pixi.js';

/** Calls `act` when the finger is lifted where it went down. */
export function onTap(object: Container, act: () => void): void {
  object.eventMode = 'static';
  object.cursor = 'pointer';
  object.on('pointertap', act);
}
