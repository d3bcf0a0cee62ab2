import type { BetLimit } from '../wire/betting';

/** The choices of a player who has bet 20, has 580 more, and faces a bet of 60. */
export const facingBet: BetLimit = {
  canCheck: 0,
  canCall: 1,
  canBet: 0,
  canRaise: 1,
  canAllIn: 1,
  mustAllIn: 0,
  callIncrement: 40,
  lastBet: 60,
  minRaise: 100,
  max: 600,
  poolAmount: 150,
};
