import type { Scope } from '../../app/scope';

/** A finger may leave the canvas before it is lifted, or be taken away by the device. */
export function whenLifted(scope: Scope, pointerId: number, letGo: () => void): void {
  const lifted = (up: PointerEvent) => up.pointerId === pointerId && letGo();
  scope.listen(window, 'pointerup', lifted);
  scope.listen(window, 'pointercancel', lifted);
  scope.listen(window, 'blur', letGo);
}
