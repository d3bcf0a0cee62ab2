import type { Scope } from '../../app/scope';

/** Calls `letGo` when the finger is lifted, also outside the canvas, or taken away by the device. */
export function whenLifted(scope: Scope, pointerId: number, letGo: () => void): void {
  const lifted = (up: PointerEvent) => up.pointerId === pointerId && letGo();
  scope.listen(window, 'pointerup', lifted);
  scope.listen(window, 'pointercancel', lifted);
  scope.listen(window, 'blur', letGo);
}
