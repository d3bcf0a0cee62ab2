import type { Move } from '../../../wire/betting';

/** The name of the sound for each move. */
export const moveSounds: Record<Move, string> = {
  fold: 'fold',
  check: 'check',
  call: 'call',
  raise: 'call',
  allIn: 'allIn',
};
