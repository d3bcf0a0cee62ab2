import type { Container, IHitArea, PointData } from 'pixi.js';

export interface PressHooks {
  /** Called when the finger comes down. */
  click?(): void;
  /** Called when the finger is lifted on the button. */
  confirm?(): void;
}

/**
 * The time after a change of a button in which nobody can have read it. A tap so early was meant for what it was
 * before.
 */
const REACTION_MS = 150;

/**
 * Makes the reactions of a button whose meaning changes, and which calls `act`. Call `renew` with each change: a finger
 * that is down already, or comes down within `waitMs`, does nothing then. Give a longer `waitMs` where the second half
 * of a double tap would cost money or take something back.
 */
export function whenMeant(act: () => void, waitMs = REACTION_MS): Required<PressHooks> & { renew(): void } {
  let changedAt = Number.NEGATIVE_INFINITY;
  let isMeant = false;
  return {
    renew() {
      changedAt = performance.now();
      isMeant = false;
    },
    click() {
      isMeant = performance.now() - changedAt > waitMs;
    },
    confirm() {
      if (isMeant) act();
    },
  };
}

const PRESSED_SCALE = 0.9;

/**
 * Makes a button of a thing on the canvas. It shrinks under the finger, and calls `confirm` only if the finger stays on
 * it until it is lifted. The returned function ends a press without that call.
 */
export function onPress(button: Container, { click, confirm }: PressHooks): () => void {
  /** The button's scale and hit area before the press that is going on. */
  let atRest: { scale: PointData; hitArea: IHitArea | null } | undefined;

  function release(inside: boolean): void {
    if (!atRest) return;
    button.scale.copyFrom(atRest.scale);
    button.hitArea = atRest.hitArea;
    atRest = undefined;
    if (inside) confirm?.();
  }

  button.cursor = 'pointer';
  button.eventMode = 'static';
  button.on('pointerdown', () => {
    if (atRest) return;
    const { scale, pivot, hitArea = null } = button;
    atRest = { scale: { x: scale.x, y: scale.y }, hitArea };
    // The hit area keeps its size on the screen while the picture shrinks, so a finger on the edge stays on the button.
    const area = hitArea ?? button.getLocalBounds().rectangle.clone();
    button.hitArea = {
      contains: (x, y) =>
        area.contains(pivot.x + PRESSED_SCALE * (x - pivot.x), pivot.y + PRESSED_SCALE * (y - pivot.y)),
    };
    scale.set(PRESSED_SCALE * scale.x, PRESSED_SCALE * scale.y);
    click?.();
  });
  button.on('pointerup', () => release(true));
  button.on('pointerupoutside', () => release(false));
  button.on('pointerout', () => release(false));
  return () => release(false);
}
