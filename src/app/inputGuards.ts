/** A page over the canvas has the player's touches to itself. */
export function setOffTouchend(): void {}

/** The canvas has them again, as far as the open tables and pages allow. */
export function setOnTouchend(): void {}
