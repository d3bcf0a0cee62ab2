/**
 * The time within which the second tap of a double tap comes. Where that tap could do harm, what has just appeared
 * under the player's finger ignores taps for as long.
 */
export const DOUBLE_TAP_MS = 500;
