import type { PokerGame2 } from '../table/pokerGames';
import type { MasukGame } from './games';
import type { MasukSeat } from './MasukSeat';
import type { createMoves } from './moves';
import type { Round } from './round';

/** What the view and the event handlers need of the table. */
export interface MasukTable extends PokerGame2 {
  users: MasukSeat[];
  readonly game: MasukGame;
  readonly moves: ReturnType<typeof createMoves>;
  round: Round;
  /** The number of taps on the game's controls since the last result. */
  actionQty: number;
}
