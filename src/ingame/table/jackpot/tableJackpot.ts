import type { Container } from 'pixi.js';
import type { Handlers } from '../../../wire/basics';
import type { TableEvents } from '../../../wire/tableSocket';
import type { JackpotPlayer } from './wins';

/** What a table knows of its jackpot. The rest is fetched only where there is one. */
export interface TableJackpot extends Container {
  readonly events: Handlers<TableEvents>;
  /**
   * Tells of the jackpots in a result and celebrates them. With `atOnce` the player comes back to it, and nothing is
   * celebrated.
   */
  announce(players: readonly JackpotPlayer[], atOnce: boolean): void;
  setSeat(seated: boolean): void;
  setCollapsed(collapsed: boolean): void;
}
