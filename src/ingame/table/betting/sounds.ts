import type { Move } from '../../../wire/betting';

/** How a move sounds: the own one as soon as it is made, those of others when they are told. */
export const moveSounds: Record<Move, string> = {
  fold: 'fold',
  check: 'check',
  call: 'call',
  raise: 'call',
  allIn: 'allIn',
};
