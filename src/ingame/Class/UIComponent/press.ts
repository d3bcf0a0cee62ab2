import type { Container } from 'pixi.js';

export interface PressHooks {
  /** The finger goes down. */
  click?(): void;
  /** It is lifted on the button: the place to act. */
  confirm?(): void;
}

/** Nobody can have read a button and answered it in less time (ms). */
const REACTION = 150;

/**
 * Hooks for a button that says one thing now and another one soon. After `renew`, a finger that is on its way or down
 * already meant what was there before: it does nothing.
 */
export function whenMeant(act: () => void): Required<PressHooks> & { renew(): void } {
  let since = 0;
  let isMeant = false;
  return {
    renew() {
      since = performance.now();
      isMeant = false;
    },
    click() {
      isMeant = performance.now() - since > REACTION;
    },
    confirm() {
      if (isMeant) act();
    },
  };
}

/** Makes a button: it shrinks under the finger, and leaving it before letting go does nothing. Returns a way to let go. */
export function onPress(button: Container, { click, confirm }: PressHooks): () => void {
  let scale: { x: number; y: number } | undefined;

  function release(inside: boolean): void {
    if (!scale) return;
    button.scale.copyFrom(scale);
    scale = undefined;
    if (inside) confirm?.();
  }

  button.cursor = 'pointer';
  button.eventMode = 'static';
  button.on('pointerdown', () => {
    if (scale) return;
    scale = { x: button.scale.x, y: button.scale.y };
    button.scale.set(0.9 * scale.x, 0.9 * scale.y);
    click?.();
  });
  button.on('pointerup', () => release(true));
  button.on('pointerupoutside', () => release(false));
  button.on('pointerout', () => release(false));
  return () => release(false);
}
