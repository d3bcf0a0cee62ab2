import type { Container } from 'pixi.js';
import type { Amount, SeatId } from '../../../wire/basics';
import type { BettingRound, PollPlayer, Pot, PreviousControl } from '../../../wire/betting';
import type { Refund } from '../../../wire/holdem';
import type { HoldemLayout } from '../../Config/holdemLayout';
import type { BetRules } from './choices';

/** The part of a hand that concerns its chips, at hold'em and domino qq. */
export interface BettingState {
  /** The betting round. "JOIN" comes before the cards; "SHOWDOWN" and "RESET" end the hand. */
  readonly state: 'JOIN' | BettingRound | 'SHOWDOWN' | 'RESET';
  /** The seats, by their number. */
  readonly seats: readonly BettingSeat[];
  /** The turn that runs. Its `previousControl` is the last move before it. */
  readonly turn?: PollPlayer | undefined;
  /** The pots, without the bets that still lie in front of the seats. */
  readonly pots: readonly Pot[];
  /** All that can be won, with the bets that still lie in front of the seats. */
  readonly totalPool: Amount;
  /** True when the hands were opened before the show-down, since nobody could bet any more. */
  readonly isRevealed: boolean;
}

export interface BettingSeat {
  /** True when the seat takes part in this hand. */
  readonly isPlaying: boolean;
  readonly isFold: boolean;
  readonly isAllIn: boolean;
  /** The chips in front of the seat. */
  readonly bet: Amount;
}

export interface Payout extends Pot {
  winnerSeatIds: readonly SeatId[];
}

/**
 * The chips on the felt, and the buttons with which the player bets. `show` draws them as the hand says: chips that
 * still fly are put in their places at once. Cards, the bubbles with the players' last moves, the turn ring, the
 * dealer's button and the winners are drawn elsewhere.
 */
export interface Betting {
  /** The layer of the pots and of flying chips: above the seats, below the board. */
  readonly felt: Container;
  /** The layer of the buttons, quick bets and the raise panel: above the cards. */
  readonly controls: Container;

  show(hand: BettingState): void;
  /** Gives the bets their places again. Called when the seats have moved around the table. */
  align(): void;
  /**
   * Begins a turn. Called after `show`. A choice that the player has made ahead is sent now, if it is still possible.
   */
  begin(turn: PollPlayer): void;
  /** Hides the buttons when it is too late to act, and closes the question whether the player really wants to fold. */
  timeUp(): void;
  /** Brings the buttons back when the player's turn has been made longer, though its time was up. */
  moreTime(): void;
  /**
   * Shows a move that was just made: chips fly to its bet, and its sound is played, unless the player has heard it when
   * he made the move. Called after `show`.
   */
  acted(move: PreviousControl): void;

  /** Lets a single chip fly from a seat to its bet, which is hidden until the chip arrives. */
  throwChip(seatId: SeatId): Promise<void>;
  /** Moves the bets to the pots. */
  gather(): Promise<void>;
  /** Gives a player back the part of his bet that nobody has called: its chips fly to his seat. */
  giveBack(refund: Refund): Promise<void>;
  /** Moves the pots to their winners. `arrive` is called once for each winner, when his chips are there. */
  payOut(pots: readonly Payout[], arrive: (seatId: SeatId) => void): Promise<void>;

  /** Forgets the last hand's chips and choices. Code that awaits chips which have not arrived yet never goes on. */
  reset(): void;
}

export interface BettingStyle {
  layout: HoldemLayout;
  rules: BetRules;
}
