import type { Container } from 'pixi.js';
import type { Amount, SeatId } from '../wire/basics';
import type { Piece } from '../wire/cardTable';
import type { Round } from './round';

/**
 * How a player gets to see his hand between the deal and the show-down: he peels a card, slides the cover off his
 * tiles, or lays his cards into tiers.
 */
export interface Reveal<P extends Piece> {
  /** The panel for the player's hand, which lies above the table. */
  readonly panel: Container;
  /** True while the panel covers the table. */
  readonly isOpen: boolean;
  /** The name of the sound that is played when a hand opens. */
  readonly sound: 'new-flipCard' | 'domino-Reveal';
  /**
   * The least time from the deal until the player may look at his hand, in seconds. When absent, it depends on
   * how much lies open to be read first.
   */
  readonly delaySeconds?: number;
  /**
   * Called when the hands are dealt. `isRetold`: a player who comes back is told the deal again. `isOwn`: the player is
   * dealt a hand himself.
   */
  deal(told: { isRetold: boolean; isOwn: boolean }): void;
  /**
   * What the player's seat shows of his cards for now; undefined stands for the back of a card, and an empty list for a
   * hand that isn't shown.
   */
  seen(cards: readonly P[]): readonly (P | undefined)[];
  /**
   * Lets the player look at his hand, once all are dealt; so many seconds are left for it, or NaN without a countdown.
   * Until `close`, it is called each time that the table is drawn.
   */
  offer(round: Round<P>, seconds: number): void;
  /** Called when the line is lost, or the player looks away from his tables. */
  pause?(): void;
  /** Ends the time to look at the hand. */
  close(): void;
  /** Draws the cards or tiles in the style that the player has chosen by now. */
  restyle(): void;
}

/** How chips are bet and won at a table. */
export interface Wager {
  /** The boxes in which the player bets; absent where there is nothing to choose. */
  readonly controls?: Container;
  /** The stake of a side bet between two players, at tables that have such bets. */
  readonly sideStake: Amount;
  /**
   * `pot` where a pot lies in the middle, for which the countdown after the deal makes room; `banker` at all other
   * tables, even if they have no banker.
   */
  readonly kind: 'banker' | 'pot';
  /** Whether the seat is marked as the banker's. */
  isBankerSeat(seatId: SeatId): boolean;
  /** Listens to the events of the bets, and to the result. The table's `round` has taken each event already. */
  listen(): void;
  resize?(): void;
}
