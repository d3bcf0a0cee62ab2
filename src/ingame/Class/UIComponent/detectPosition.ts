import type { Container, FederatedPointerEvent } from 'pixi.js';
import { con } from '../../../app/log';

/** Lets a thing be dragged, and tells where it was dropped, for whoever lays out a table. */
export function detectPosition(thing: Container): void {
  let isHeld = false;
  const drop = () => {
    if (isHeld) con(thing.label, thing.x, thing.y);
    isHeld = false;
    thing.alpha = 1;
  };
  thing.eventMode = 'static';
  thing.on('pointerdown', () => {
    isHeld = true;
    thing.alpha = 0.5;
  });
  thing.on('globalpointermove', (event: FederatedPointerEvent) => {
    if (isHeld && thing.parent) thing.position.copyFrom(thing.parent.toLocal(event.global));
  });
  thing.on('pointerup', drop);
  thing.on('pointerupoutside', drop);
}
