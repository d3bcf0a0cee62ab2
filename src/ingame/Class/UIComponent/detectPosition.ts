import type { Container, FederatedPointerEvent } from 'pixi.js';
import { con } from '../../../app/log';

/** Helps developers to lay out a table: the thing can be dragged, and the log tells where it was dropped. */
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
