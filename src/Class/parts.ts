import type { Container } from 'pixi.js';
import type { Amount, SeatId } from '../wire/basics';
import type { Piece } from '../wire/cardTable';
import type { Round } from './round';

/** What a player does with his hand between the deal and the show-down: he peels a card, slides a cover, arranges. */
export interface Reveal<P extends Piece> {
  /** Lies above the table. */
  readonly panel: Container;
  /** It covers the table now. */
  readonly isOpen: boolean;
  /** Heard when a hand opens. */
  readonly sound: 'new-flipCard' | 'domino-Reveal';
  /** Seconds from the deal until it is offered, where there is nothing to read before. */
  readonly delay?: number;
  /** A hand is dealt. `isBack`: it is told again to somebody who comes back; `isOwn`: he holds one himself. */
  deal(told: { isBack: boolean; isOwn: boolean }): void;
  /** What the own seat shows of these for now. Undefined: its back; an empty list: nothing. */
  seen(cards: readonly P[]): readonly (P | undefined)[];
  /** All hands lie there, and so many seconds are left. Called each time that the table is drawn. */
  offer(round: Round<P>, seconds: number): void;
  /** The line is lost. */
  pause?(): void;
  /** The round goes on. */
  close(): void;
  restyle(): void;
}

/** How chips are bet and won at a table. */
export interface Wager {
  /** What the player bets with, if anything. */
  readonly controls?: Container;
  /** What two players bet against one another; 0: they don't. */
  readonly sideStake: Amount;
  /** Where the deal's countdown leaves room for what lies in the middle. */
  readonly kind: 'banker' | 'pot';
  isBankerSeat(seatId: SeatId): boolean;
  /** Hears its events, the result among them; the round has taken them by then. */
  listen(): void;
  /** The table has another size. */
  resize?(): void;
}
