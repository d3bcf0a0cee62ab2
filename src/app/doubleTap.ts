/** The time within which the second tap of a double tap comes. It is meant for what was there at the first one. */
export const DOUBLE_TAP_MS = 500;
