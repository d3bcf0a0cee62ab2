import type { Container } from 'pixi.js';
import type { Handlers } from '../../../wire/basics';
import type { TableEvents } from '../../../wire/tableSocket';
import type { JackpotPlayer } from './wins';

/** The jackpot as its table knows it. The code behind it is only fetched by tables that have one. */
export interface TableJackpot extends Container {
  readonly events: Handlers<TableEvents>;
  /**
   * Removes the player's stake on the jackpot from under its logo, and shows who has won a jackpot in this result. With
   * `isQuiet`, no win is shown.
   */
  announce(players: readonly JackpotPlayer[], isQuiet: boolean): void;
  /** Called when the player has sat down, and when he has stood up. */
  setSeat(seated: boolean): void;
  /** Called when the table goes into its quadrant of the canvas, and when it is enlarged. */
  setCollapsed(collapsed: boolean): void;
}
