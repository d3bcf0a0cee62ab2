import type { Id } from '../../src/wire/basics';
import type { LudoMessage, LudoSeat, LudoState } from '../../src/wire/ludo';
import type { Clock } from '../tables/room/clock';
import type { World } from '../world';
import type { Contestant, openPurse } from './purse';
import type { Board } from './rules';

/** A match, as its turns know it. */
export interface Game {
  readonly world: World;
  readonly rid: Id;
  readonly clock: Clock;
  readonly random: () => number;
  readonly board: Board;
  readonly purse: ReturnType<typeof openPurse>;
  readonly players: Contestant[];
  state: LudoState;
  playerAt(seat: LudoSeat): Contestant;
  /** The next player, clockwise. */
  next(after: Contestant): Contestant;
  hasWon(player: Contestant): boolean;
  setAutoPlay(player: Contestant, on: boolean): void;
  finish(timeUp: boolean): void;
  /** Says this to all players. */
  say(message: LudoMessage): void;
  /** A moment of the match's clock, as the players' clocks will show it. */
  onTheWall(moment: number): number;
}
