import type { PokerGame2 } from '../table/pokerGames';
import type { MasukGame } from './games';
import type { MasukSeat } from './MasukSeat';
import type { createMoves } from './moves';
import type { Round } from './round';

/** The table as its view and its events know it. */
export interface MasukTable extends PokerGame2 {
  users: MasukSeat[];
  readonly game: MasukGame;
  readonly moves: ReturnType<typeof createMoves>;
  round: Round;
  actionQty: number;
}
