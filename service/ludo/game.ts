import type { Id } from '../../src/wire/basics';
import type { LudoMessage, LudoSeat, LudoState } from '../../src/wire/ludo';
import type { Clock } from '../tables/room/clock';
import type { World } from '../world';
import type { Contestant, openPurse } from './purse';
import type { Board } from './rules';

/** What the turns need to know of their match. */
export interface Game {
  readonly world: World;
  /** The number of the match. */
  readonly rid: Id;
  readonly clock: Clock;
  readonly random: () => number;
  readonly board: Board;
  /** The money of the match: buy-ins, wallets and what captures cost. */
  readonly purse: ReturnType<typeof openPurse>;
  readonly players: Contestant[];
  state: LudoState;
  playerAt(seat: LudoSeat): Contestant;
  /** The next player, clockwise. */
  next(after: Contestant): Contestant;
  /** Whether all tokens of the player are home. */
  hasWon(player: Contestant): boolean;
  setAutoPlay(player: Contestant, on: boolean): void;
  /** Ends the match and pays it out; `timeUp` when its time was over before anybody had won. */
  finish(timeUp?: boolean): void;
  /** Sends a message to all players. */
  say(message: LudoMessage): void;
  /** The time that players' clocks will show at a moment of the match's own clock. */
  realTimeOf(moment: number): number;
}
