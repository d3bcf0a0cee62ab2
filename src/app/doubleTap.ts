/**
 * The time within which the second tap of a double tap comes. Where that tap could do harm, taps are ignored for as
 * long.
 */
export const DOUBLE_TAP_MS = 500;
