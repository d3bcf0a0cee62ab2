import type { Container } from 'pixi.js';
import type { Amount, SeatId } from '../wire/basics';
import type { Piece } from '../wire/cardTable';
import type { Round } from './round';

/**
 * How a player gets to see his hand between the deal and the show-down: he peels a card, slides a cover, or arranges.
 */
export interface Reveal<P extends Piece> {
  /** The panel for the player's hand, which lies above the table. */
  readonly panel: Container;
  /** True while the panel covers the table. */
  readonly isOpen: boolean;
  /** The sound of a hand that opens. */
  readonly sound: 'new-flipCard' | 'domino-Reveal';
  /**
   * The seconds from the deal until the hand is offered. Without them, there is time to read the cards that lie open.
   */
  readonly delay?: number;
  /**
   * Called when a hand is dealt. `isBack`: it is told again to a player who comes back; `isOwn`: he holds one himself.
   */
  deal(told: { isBack: boolean; isOwn: boolean }): void;
  /** What the own seat shows of these cards for now; undefined stands for a back, and an empty list for nothing. */
  seen(cards: readonly P[]): readonly (P | undefined)[];
  /**
   * Lets the player look at his hand, when all are dealt and so many seconds are left. Called each time that the table
   * is drawn.
   */
  offer(round: Round<P>, seconds: number): void;
  /** Called when the line is lost. */
  pause?(): void;
  /** Called when the round goes on, and the time to look at the hand is over. */
  close(): void;
  restyle(): void;
}

/** How chips are bet and won at a table. */
export interface Wager {
  /** The boxes in which the player bets; absent where there is nothing to choose. */
  readonly controls?: Container;
  /** What two players bet against one another; 0 where they don't. */
  readonly sideStake: Amount;
  /** `pot` where chips lie in the middle: the deal's countdown leaves room for them. */
  readonly kind: 'banker' | 'pot';
  isBankerSeat(seatId: SeatId): boolean;
  /** Listens to the events of the bets, the result among them. The round has taken each of them by then. */
  listen(): void;
  /** Called when the table has another size. */
  resize?(): void;
}
