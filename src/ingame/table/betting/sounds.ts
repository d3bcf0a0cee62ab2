import type { Move } from '../../../wire/betting';

/** The sound of each move: the player's own is heard as soon as it is made, those of others when they are told. */
export const moveSounds: Record<Move, string> = {
  fold: 'fold',
  check: 'check',
  call: 'call',
  raise: 'call',
  allIn: 'allIn',
};
