import type { Container } from 'pixi.js';
import type { Amount, SeatId } from '../../../wire/basics';
import type { BettingRound, PollPlayer, Pot, PreviousControl } from '../../../wire/betting';
import type { Refund } from '../../../wire/holdem';
import type { HoldemLayout } from '../../Config/holdemLayout';
import type { BetRules } from './choices';

/** The part of a hand that concerns its chips, at hold'em and domino qq. */
export interface BettingState {
  readonly state: 'JOIN' | BettingRound | 'SHOWDOWN' | 'RESET';
  /** The seats, by their number. */
  readonly seats: readonly BettingSeat[];
  /** The turn that runs. Its `previousControl` is the move before. */
  readonly turn?: PollPlayer | undefined;
  /** The pots, without the bets that still lie in front of the seats. */
  readonly pots: readonly Pot[];
  /** All that can be won, with the bets that still lie in front of the seats. */
  readonly totalPool: Amount;
  /** True when nobody can bet any more, and the hands are open. */
  readonly isRevealed: boolean;
}

export interface BettingSeat {
  /** True when the seat was dealt cards in this hand. */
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
 * The chips on the felt and the buttons with which the player bets. It draws what the hand says: whatever still moves
 * when `show` is called is in its place at once. Cards, bubbles, the turn ring, the dealer's button and the winners
 * belong to the game.
 */
export interface Betting {
  /** The layer of the pots and of chips on their way: above the seats, below the cards on show. */
  readonly felt: Container;
  /** The layer of the buttons, quick bets and the raise panel: above all that the game draws. */
  readonly controls: Container;

  /**
   * Shows bets, pots and buttons as they are now: after each event that touched them, and when the player comes back.
   */
  show(hand: BettingState): void;
  /** Lays the bets towards the middle again when the seats have other places, also while a scene is played. */
  align(): void;
  /** Begins a turn, after `show`. A choice made in advance is sent now, if it still means what it said. */
  begin(turn: PollPlayer): void;
  /** Takes the buttons away when the player's time is up, and with them an open question. */
  timeUp(): void;
  /** Brings the buttons back when the player's turn has been made longer, though its time was up. */
  moreTime(): void;
  /** Shows a move that was made just now, after `show`: the player's chips come, with their sound. */
  acted(move: PreviousControl): void;

  /** Lets a single chip fly from a seat to its bet, which shows again when the chip is there. */
  throwChip(seatId: SeatId): Promise<void>;
  /** Moves the bets to the pots. */
  gather(): Promise<void>;
  /** Moves an uncalled bet back to its seat. */
  giveBack(refund: Refund): Promise<void>;
  /** Moves the pots to their winners; `arrive` hears of each seat once, with its chips. */
  payOut(pots: readonly Payout[], arrive: (seatId: SeatId) => void): Promise<void>;

  /**
   * Clears the felt for a new hand: nothing of the last one stays, nor anything on its way. What was awaited never
   * comes.
   */
  reset(): void;
}

/** Where a game has its chips and buttons, and what the buttons stand for. */
export interface BettingStyle {
  layout: HoldemLayout;
  rules: BetRules;
}
