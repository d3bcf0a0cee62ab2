import { roundTo } from '../../../app/texts/numbers';
import type { Amount } from '../../../wire/basics';
import type { BetCommand, BetLimit, Move } from '../../../wire/betting';
import { raiseCommand } from './raise';

/** What one of the bet buttons stands for. */
export interface Choice {
  /** "foldOrCheck": a free look if there is one, else the cards are gone. Nobody needs that on his own turn. */
  move: Move | 'foldOrCheck';
  /** What the call costs. */
  amount?: Amount;
  /** Out of reach: the button is dim and does nothing. */
  isOff?: boolean;
  /** It is dim, but the server decides what comes of it. */
  isDim?: boolean;
  /** The call takes all that the player has. */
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
  now(limit: BetLimit): Choices;
  ahead(toCall: Amount, wallet: Amount): Choices;
  decided(choice: Choice, limit: BetLimit): Move | undefined;
  /** A decision made ahead that holds for further turns of the same betting round. */
  lasting?: Choice['move'];
  raise(amount: Amount, limit: BetLimit, decimal: number): BetCommand;
  /** What a call costs is always written with separators, and in the player's own money as well. */
  writesOut?: boolean;
  /** A turn for money is made longer so often; left out, as long as there is a price for it. */
  mostExtensions?: number;
  /** The buttons stay so many seconds after the own time is up. */
  grace: number;
}

export const holdemBets: BetRules = {
  now: choicesNow,
  ahead: choicesAhead,
  decided: moveDecided,
  raise: raiseCommand,
  mostExtensions: 2,
  grace: 3,
};

/** On the own turn. */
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

/** At tables where players go all in or fold. */
export const choicesAllInOrFold: Choices = { fold: { move: 'fold' }, raise: { move: 'allIn' } };

/** While others act: what the player may decide ahead, when so much is to be paid for the next card. */
export function choicesAhead(toCall: Amount, wallet: Amount): Choices {
  const amount = roundTo(toCall, 2);
  if (amount <= 0) return { fold: { move: 'foldOrCheck' }, call: { move: 'check' } };
  // Who can't pay the call has to think about all his chips.
  const call: Choice = amount > wallet ? { move: 'call', isOff: true } : { move: 'call', amount };
  return { fold: { move: 'foldOrCheck' }, call };
}

export const isSameChoice = (a: Choice | undefined, b: Choice | undefined) =>
  a?.move === b?.move && a?.amount === b?.amount && a?.isOff === b?.isOff;

/** What a decision made ahead comes to on the own turn. Undefined: it no longer means what it said. */
export function moveDecided({ move, amount }: Choice, limit: BetLimit): Move | undefined {
  if (move === 'foldOrCheck') return limit.canCheck ? 'check' : 'fold';
  if (move === 'check') return limit.canCheck ? 'check' : undefined;
  return limit.canCall && roundTo(limit.callIncrement, 2) === amount ? 'call' : undefined;
}
