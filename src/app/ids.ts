import type { Id } from '../wire/basics';

/** The id of the main club, which is open to all players. */
export const MAIN_CLUB = 1;

/** Whether two ids are the same: they arrive as numbers or as texts. Two missing ones are not. */
export function sameId(a: Id | null | undefined, b: Id | null | undefined): boolean {
  return a != null && b != null && String(a) === String(b);
}
