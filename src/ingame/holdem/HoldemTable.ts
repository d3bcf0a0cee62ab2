import type { HoldemActions } from '../../wire/holdem';
import type { Send } from '../table/connection';
import type { PokerGame1 } from '../table/pokerGames';
import type { Hand } from './hand';

/** The table as its seats and its events know it. */
export type HoldemTable = PokerGame1 & {
  readonly send: Send<HoldemActions>;
  readonly hand: Hand;
  /** The hand without the last event. */
  readonly before: Hand;
};
