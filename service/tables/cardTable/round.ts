import type { Card, SeatId } from '../../../src/wire/basics';
import type { BankerResultPlayer, Piece, PotResultPlayer, ResultPlayer } from '../../../src/wire/cardTable';
import type { RoundDetail } from '../../../src/wire/http/inGame';
import type { Seat } from '../room/room';
import type { Hand } from './cardGames';

/** One round of a card table, from the bets to the result. */
export interface Round {
  id: number;
  /** The seats that take part. */
  seats: Map<SeatId, Seat>;
  /** The chips that each seat has bet, which have left its wallet. */
  bets: Map<SeatId, number>;
  hands: Map<SeatId, Hand>;
  /** The open cards, which count for every hand. */
  common: Card[];
}

/** What a round brought a player. */
export interface Share {
  /** The share as everybody sees it. */
  said: Omit<BankerResultPlayer<Piece>, CommonField> | Omit<PotResultPlayer<Piece>, CommonField>;
  /** The share as it can be looked up later. */
  written: Partial<RoundDetail>;
}

/** The fields of a result that don't depend on how the table bets. */
type CommonField = keyof ResultPlayer<Piece> | 'jackpotWin' | 'jackpotResult';
