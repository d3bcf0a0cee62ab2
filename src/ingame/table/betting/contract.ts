import type { Container } from 'pixi.js';
import type { Amount, SeatId } from '../../../wire/basics';
import type { BettingRound, PollPlayer, Pot, PreviousControl } from '../../../wire/betting';
import type { Refund } from '../../../wire/holdem';
import type { HoldemLayout } from '../../Config/holdemLayout';
import type { BetRules } from './choices';

/** What of a hand concerns its chips, at hold'em and domino qq. */
export interface BettingState {
  readonly state: 'JOIN' | BettingRound | 'SHOWDOWN' | 'RESET';
  /** By seat number. */
  readonly seats: readonly BettingSeat[];
  /** Whose turn it is. Its `previousControl` is the move before. */
  readonly turn?: PollPlayer | undefined;
  /** Without the bets that still lie in front of the seats. */
  readonly pots: readonly Pot[];
  /** With them. */
  readonly totalPool: Amount;
  /** Nobody can bet any more, and the hands are open. */
  readonly isRevealed: boolean;
}

export interface BettingSeat {
  /** Was dealt cards in this hand. */
  readonly isPlaying: boolean;
  readonly isFold: boolean;
  readonly isAllIn: boolean;
  /** Chips in front of the seat. */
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
  /** Pots, and chips on their way: above the seats, below the cards on show. */
  readonly felt: Container;
  /** Buttons, quick bets and the raise panel: above all that the game draws. */
  readonly controls: Container;

  /** Bets, pots and buttons as they are now: after each event that touched them, and when the player comes back. */
  show(hand: BettingState): void;
  /** The seats have other places: their bets lie towards the middle again, also while a scene is played. */
  align(): void;
  /** After `show`: a turn has begun. A choice made in advance is sent now, if it still means what it said. */
  begin(turn: PollPlayer): void;
  /** The own time is up: the buttons go, and with them an open question. */
  timeUp(): void;
  /** The own turn has been made longer, though its time was up. */
  moreTime(): void;
  /** After `show`: somebody has moved just now. His chips come, with their sound. */
  acted(move: PreviousControl): void;

  /** A single chip flies from a seat to its bet, which shows again when it is there. */
  throwChip(seatId: SeatId): Promise<void>;
  /** The bets go to the pots. */
  gather(): Promise<void>;
  /** An uncalled bet goes back to its seat. */
  giveBack(refund: Refund): Promise<void>;
  /** The pots go to their winners; `arrive` hears of each seat once, with its chips. */
  payOut(pots: readonly Payout[], arrive: (seatId: SeatId) => void): Promise<void>;

  /** A new hand: nothing of the last one stays, nor anything on its way. What was awaited never comes. */
  reset(): void;
}

/** Where a game has its chips and buttons, and what the buttons stand for. */
export interface BettingStyle {
  layout: HoldemLayout;
  rules: BetRules;
}
