/*
 * Names the sound of each move; a raise shares that of a call.
 */
import type { Move } from '../../../wire/betting';

export const moveSounds: Record<Move, string> = {
  fold: 'fold',
  check: 'check',
  call: 'call',
  raise: 'call',
  allIn: 'allIn',
};
