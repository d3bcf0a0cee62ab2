import { roundTo } from '../../../app/texts/numbers';
import type { Amount } from '../../../wire/basics';
import type { BetCommand, BetLimit, Move } from '../../../wire/betting';
import { raiseCommand } from './raise';

/** The move that a bet button offers. */
export interface Choice {
  /**
   * The move that the button makes. "foldOrCheck" is only offered ahead of the player's turn: it checks if that is
   * allowed then, and folds otherwise.
   */
  move: Move | 'foldOrCheck';
  /** The price of a call. */
  amount?: Amount;
  /** True when the move isn't possible: the button is dim and does nothing. */
  isOff?: boolean;
  /** True when the button is dim, but can be pressed: the server decides what comes of it. */
  isDim?: boolean;
  /** True at domino qq for a call with all chips, chosen ahead of the turn: it holds however high the others raise. */
  isAllIn?: boolean;
}

/**
 * The choices on the bet buttons, by the places of the buttons: fold on the left, call on the right, raise between
 * them, or on the right where there is no call.
 */
export interface Choices {
  fold: Choice;
  call?: Choice;
  raise?: Choice;
}

/** The rules by which a game offers moves on its bet buttons, and sends them. */
export interface BetRules {
  /** The choices on the player's own turn. */
  now(limit: BetLimit): Choices;
  /** The choices that the player may make ahead of his turn, when a call costs `toCall`. */
  ahead(toCall: Amount, wallet: Amount): Choices;
  /** The move for a choice that was made ahead; undefined when the choice doesn't hold any more. */
  decided(choice: Choice, limit: BetLimit): Move | undefined;
  /** The choice made ahead that also counts for further turns of the same betting round. */
  lasting?: Choice['move'];
  /** The command for the server when the player raises to this amount, which is sent with `decimal` decimals. */
  raise(amount: Amount, limit: BetLimit, decimal: number): BetCommand;
  /** True when the price of a call is always written with separators, and in the player's own currency as well. */
  writesOut?: boolean;
  /** The number of times that a turn can be extended at a cash table; no limit if left out. */
  mostExtensions?: number;
  /** The seconds for which the buttons stay after the player's time is up. */
  graceSeconds: number;
}

/** The bet rules of hold'em and its kin. */
export const holdemBets: BetRules = {
  now: choicesNow,
  ahead: choicesAhead,
  decided: moveDecided,
  raise: raiseCommand,
  mostExtensions: 2,
  graceSeconds: 3,
};

/** The choices on the player's own turn. */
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

export const choicesAllInOrFold: Choices = { fold: { move: 'fold' }, raise: { move: 'allIn' } };

/** The choices that a player may make ahead of his turn, when a call costs `toCall`. */
export function choicesAhead(toCall: Amount, wallet: Amount): Choices {
  const amount = roundTo(toCall, 2);
  if (amount <= 0) return { fold: { move: 'foldOrCheck' }, call: { move: 'check' } };
  // At hold'em, a player who can't pay the call can go all in only on his turn.
  const call: Choice = amount > wallet ? { move: 'call', isOff: true } : { move: 'call', amount };
  return { fold: { move: 'foldOrCheck' }, call };
}

/** Whether two buttons say the same. */
export const isSameChoice = (a: Choice | undefined, b: Choice | undefined) =>
  a?.move === b?.move && a?.amount === b?.amount && a?.isOff === b?.isOff;

/** The move for a choice that was made ahead; undefined when it isn't possible any more, or has another price now. */
export function moveDecided({ move, amount }: Choice, limit: BetLimit): Move | undefined {
  if (move === 'foldOrCheck') return limit.canCheck ? 'check' : 'fold';
  if (move === 'check') return limit.canCheck ? 'check' : undefined;
  return limit.canCall && roundTo(limit.callIncrement, 2) === amount ? 'call' : undefined;
}
