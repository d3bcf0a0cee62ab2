import { StakesMode } from '../../../app/StakesMode';
import type { Amount } from '../../../wire/basics';
import type { HoldemGameInfo } from '../../../wire/holdem';
import type { SeatedTable } from '../SeatedTable';

/** The modes of a tournament in which the first forced bet is a blind; in all others it is an ante. */
const BLIND_MODES: number[] = [StakesMode.blinds, StakesMode.blindsAndAntes];

/**
 * The first of the forced bets, which a step of the slider and a chip on the felt stand for. In tournaments it grows
 * with the levels.
 */
export function smallestBet({ isTournament, tableInfo, gameInfo, tournamentBlindsMode: mode }: SeatedTable): Amount {
  const { forcedBet } = (gameInfo ?? {}) as Partial<HoldemGameInfo>;
  // Domino qq tells no blinds.
  if (!isTournament || !forcedBet || 'name' in forcedBet) return Number.parseFloat(String(tableInfo.forcedBet)) || 1;
  const isBlind = BLIND_MODES.includes(mode ?? 0);
  return isBlind ? forcedBet.smallAmount : forcedBet.ante || forcedBet.smallAmount;
}
