import type { HoldemActions } from '../../wire/holdem';
import type { Send } from '../table/connection';
import type { PokerGame1 } from '../table/pokerGames';
import type { Hand } from './hand';

/** What the seats and the event handlers need of a table of the hold'em family. */
export type HoldemTable = PokerGame1 & {
  readonly send: Send<HoldemActions>;
  readonly hand: Hand;
  /** The hand as it was before the last event. */
  readonly before: Hand;
};
