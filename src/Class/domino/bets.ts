import { displayNumber, roundTo } from '../../app/texts/numbers';
import { type BetRules, choicesAhead, moveDecided } from '../../ingame/table/betting/choices';
import { raiseCommand } from '../../ingame/table/betting/raise';

export const dominoQQBets: BetRules = {
  /** The choices of the player in his own turn. */
  now: ({ canCheck, canCall, callIncrement, mustAllIn, canBet, canRaise }) => ({
    fold: { move: 'fold' },
    call: canCheck ? { move: 'check' } : { move: 'call', ...(canCall ? { amount: callIncrement } : { isDim: true }) },
    raise: { move: !mustAllIn && (canBet || canRaise) ? 'raise' : 'allIn' },
  }),

  /**
   * What the player may decide before his turn. If he will call with all he has, he does so however high the others
   * raise.
   */
  ahead(toCall, wallet) {
    if (roundTo(toCall, 2) < wallet) return choicesAhead(toCall, wallet);
    return { fold: { move: 'foldOrCheck' }, call: { move: 'call', amount: wallet, isAllIn: true } };
  },

  /** The move for a choice that was made before the turn; undefined when it doesn't hold any more. */
  decided: (choice, limit) => moveDecided(choice, limit) ?? (choice.isAllIn && limit.canAllIn ? 'allIn' : undefined),

  /** The choice made ahead that also counts for further turns of the same betting round. */
  lasting: 'foldOrCheck',

  /**
   * The command for a raise to this amount. If that is an all-in, it gets an amount too, though it needs none: the most
   * that the seat may raise to.
   */
  raise: (amount, limit, decimal) => ({
    amount: displayNumber(limit.max, decimal, decimal),
    ...raiseCommand(amount, limit, decimal),
  }),

  /** The price of a call is always written with separators, and in the player's own currency as well. */
  writesOut: true,
  /** The seconds for which the buttons stay after the player's time is up. */
  graceSeconds: 2,
};
