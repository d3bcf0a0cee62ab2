import { expect, test } from 'vitest';
import { facingBet } from '../../../testing/facingBet';
import type { BetLimit } from '../../../wire/betting';
import { type Choice, type Choices, choicesAhead, choicesNow } from './choices';

/** The buttons as the player reads them from left to right. One that does nothing stands in brackets. */
function row({ fold, raise, call }: Choices): string {
  const read = ({ move, amount, isOff }: Choice) => {
    const text = amount === undefined ? move : `${move} ${amount}`;
    return isOff ? `(${text})` : text;
  };
  return [fold, raise, call].flatMap((choice) => (choice ? [read(choice)] : [])).join(', ');
}

// Each case changes the limits of `facingBet`: a player has bet 20, has 580 more, and faces a bet of 60.
test.each<[string, Partial<BetLimit>, string]>([
  ['he faces a bet', {}, 'fold, raise, call 40'],
  ['nobody has bet', { canCheck: 1, canCall: 0, canBet: 1, canRaise: 0 }, 'fold, raise, check'],
  ['all have called his blind', { canCheck: 1, canCall: 0 }, 'fold, raise, check'],
  ['his chips do not cover the bet', { canCall: 0, canRaise: 0, mustAllIn: 1 }, 'fold, allIn, (call)'],
  ['the least raise takes all he has', { minRaise: 600 }, 'fold, allIn, call 40'],
  ['all others are all in', { canRaise: 0, canAllIn: 0 }, 'fold, (raise), call 40'],
])('the buttons of a player when %s', (_, limit, buttons) => {
  expect(row(choicesNow({ ...facingBet, ...limit }))).toBe(buttons);
});

// Each case: the chips that a call costs, for a player who has 500, and the buttons.
test.each([
  ['nothing is due', 0, 'foldOrCheck, check'],
  ['he has to call', 40, 'foldOrCheck, call 40'],
  ['cents are due', 0.3 - 0.1, 'foldOrCheck, call 0.2'],
  ['his chips do not cover the bet', 501, 'foldOrCheck, (call)'],
])('what a player may decide ahead when %s', (_, toCall, buttons) => {
  expect(row(choicesAhead(toCall, 500))).toBe(buttons);
});
