import type { Scope } from '../../app/scope';
import type { Id } from '../../wire/basics';

/** What the pages of a room know of the player's stay in it. */
export interface Visit {
  /** The room. */
  tid: Id;
  /** The club in which the player's credit pays for his tickets and balls. */
  ucid: Id;
  scope: Scope;
  /** Asks how things stand after something that the player has done, and shows it. */
  refresh(): Promise<void>;
}
