import type { Container, IHitArea, PointData } from 'pixi.js';

export interface PressHooks {
  /** Called when the finger goes down. */
  click?(): void;
  /** Called when the finger is lifted on the button: the place to act. */
  confirm?(): void;
}

/** The time in which nobody can have read a button and answered it. */
const REACTION_MS = 150;

/**
 * Makes the hooks of a button whose meaning changes. Call `renew` with each change: a finger that was down already, or on
 * its way, meant what was there before, and does nothing. `waitMs` is longer where the second tap of a double tap would
 * cost money or take something back.
 */
export function whenMeant(act: () => void, waitMs = REACTION_MS): Required<PressHooks> & { renew(): void } {
  let since = Number.NEGATIVE_INFINITY;
  let isMeant = false;
  return {
    renew() {
      since = performance.now();
      isMeant = false;
    },
    click() {
      isMeant = performance.now() - since > waitMs;
    },
    confirm() {
      if (isMeant) act();
    },
  };
}

/** The scale of a button under the finger. */
const PRESSED = 0.9;

/** Makes a button: it shrinks under the finger, and leaving it before letting go does nothing. Returns a way to let go. */
export function onPress(button: Container, { click, confirm }: PressHooks): () => void {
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
    // Only the picture shrinks: a finger on the rim of the button is still on it.
    const area = hitArea ?? button.getLocalBounds().rectangle.clone();
    button.hitArea = {
      contains: (x, y) => area.contains(pivot.x + PRESSED * (x - pivot.x), pivot.y + PRESSED * (y - pivot.y)),
    };
    scale.set(PRESSED * scale.x, PRESSED * scale.y);
    click?.();
  });
  button.on('pointerup', () => release(true));
  button.on('pointerupoutside', () => release(false));
  button.on('pointerout', () => release(false));
  return () => release(false);
}
