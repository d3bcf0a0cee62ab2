import type { Scope } from '../../app/scope';

/**
 * Calls `letGo` when the finger is lifted, even outside the canvas; also when the device ends its touch, or the page
 * loses the focus.
 */
export function whenLifted(scope: Scope, pointerId: number, letGo: () => void): void {
  const lifted = (up: PointerEvent) => up.pointerId === pointerId && letGo();
  scope.listen(window, 'pointerup', lifted);
  scope.listen(window, 'pointercancel', lifted);
  scope.listen(window, 'blur', letGo);
}
