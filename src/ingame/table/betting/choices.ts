import { roundTo } from '../../../app/texts/numbers';
import type { Amount } from '../../../wire/basics';
import type { BetCommand, BetLimit, Move } from '../../../wire/betting';
import { raiseCommand } from './raise';

/** What one of the bet buttons stands for. */
export interface Choice {
  /**
   * What the button does. "foldOrCheck" checks when that is free, and else folds; it is only offered ahead of the
   * player's own turn.
   */
  move: Move | 'foldOrCheck';
  /** What the call costs. */
  amount?: Amount;
  /** True when the move is out of reach: the button is dim and does nothing. */
  isOff?: boolean;
  /** True when the button is dim, but can be pressed: the server decides what comes of it. */
  isDim?: boolean;
  /** True when the call takes all that the player has. */
  isAllIn?: boolean;
}

/** The bet buttons, by their places: fold on the left, call on the right, raise between them. */
export interface Choices {
  fold: Choice;
  call?: Choice;
  raise?: Choice;
}

/** What a game offers on its bet buttons, and what comes of them. */
export interface BetRules {
  /** What the bet buttons offer on the player's own turn. */
  now(limit: BetLimit): Choices;
  /** The decisions that the player may make while others act, when `toCall` has to be paid for the next card. */
  ahead(toCall: Amount, wallet: Amount): Choices;
  /** The move that a decision made ahead comes to; undefined when it no longer means what it said. */
  decided(choice: Choice, limit: BetLimit): Move | undefined;
  /** The decision made ahead that holds for further turns of the same betting round. */
  lasting?: Choice['move'];
  /** What the server is told when the player raises to this amount. */
  raise(amount: Amount, limit: BetLimit, decimal: number): BetCommand;
  /** True when the cost of a call is always written with separators, and in the player's own money as well. */
  writesOut?: boolean;
  /** How often a turn for money can be made longer; left out when it can be as long as there is a price for it. */
  mostExtensions?: number;
  /** The seconds for which the buttons stay after the player's time is up. */
  graceSeconds: number;
}

export const holdemBets: BetRules = {
  now: choicesNow,
  ahead: choicesAhead,
  decided: moveDecided,
  raise: raiseCommand,
  mostExtensions: 2,
  graceSeconds: 3,
};

/** What the bet buttons offer on the player's own turn. */
export function choicesNow({ canCheck, canCall, callIncrement, ...limit }: BetLimit): Choices {
  const mayRaise = (limit.canBet || limit.canRaise) && limit.minRaise < limit.max;
  const mayAllIn = limit.mustAllIn || limit.canAllIn;
  return {
    fold: { move: 'fold' },
    call: canCheck
      ? { move: 'check' }
      : canCall
        ? { move: 'call', amount: callIncrement }
        : { move: 'call', isOff: true },
    raise: mayRaise ? { move: 'raise' } : mayAllIn ? { move: 'allIn' } : { move: 'raise', isOff: true },
  };
}

/** What the bet buttons offer at tables where players go all in or fold. */
export const choicesAllInOrFold: Choices = { fold: { move: 'fold' }, raise: { move: 'allIn' } };

/**
 * What the bet buttons offer while others act: decisions made ahead, when `toCall` has to be paid for the next card.
 */
export function choicesAhead(toCall: Amount, wallet: Amount): Choices {
  const amount = roundTo(toCall, 2);
  if (amount <= 0) return { fold: { move: 'foldOrCheck' }, call: { move: 'check' } };
  // A player who can't pay the call has to think about all his chips on his turn.
  const call: Choice = amount > wallet ? { move: 'call', isOff: true } : { move: 'call', amount };
  return { fold: { move: 'foldOrCheck' }, call };
}

export const isSameChoice = (a: Choice | undefined, b: Choice | undefined) =>
  a?.move === b?.move && a?.amount === b?.amount && a?.isOff === b?.isOff;

/**
 * The move that a decision made ahead comes to on the player's own turn; undefined when it no longer means what it
 * said.
 */
export function moveDecided({ move, amount }: Choice, limit: BetLimit): Move | undefined {
  if (move === 'foldOrCheck') return limit.canCheck ? 'check' : 'fold';
  if (move === 'check') return limit.canCheck ? 'check' : undefined;
  return limit.canCall && roundTo(limit.callIncrement, 2) === amount ? 'call' : undefined;
}
