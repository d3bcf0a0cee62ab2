/** The second tap of a double tap comes within this time (ms): it means what was there at the first one. */
export const DOUBLE_TAP_MS = 500;
