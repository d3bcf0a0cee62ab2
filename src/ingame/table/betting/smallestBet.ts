import { StakesMode } from '../../../app/StakesMode';
import type { Amount } from '../../../wire/basics';
import type { HoldemGameInfo } from '../../../wire/holdem';
import type { SeatedTable } from '../SeatedTable';

/**
 * The modes of a tournament in which `smallestBet` is the small blind, even if there is an `ante`. In all others it is
 * `ante` or, where none is told, `smallAmount`: the small blind with `blindsAndOneAnte`, else the ante.
 */
const BLIND_MODES: number[] = [StakesMode.blinds, StakesMode.blindsAndAntes];

/**
 * The first of the forced bets at a table: a blind or an ante. It is the amount of a small step on the raise slider,
 * and a bet up to it lies on the felt as a single chip. In tournaments it grows with the levels, except at domino qq.
 */
export function smallestBet({ isTournament, tableInfo, gameInfo, tournamentBlindsMode: mode }: SeatedTable): Amount {
  const { forcedBet } = (gameInfo ?? {}) as Partial<HoldemGameInfo>;
  // Cash tables have the bet in their record. In tournaments the record always has "20/40", which counts until the
  // first round is told and, at domino qq, whose `forcedBet` has a `name`, at all levels.
  if (!isTournament || !forcedBet || 'name' in forcedBet) return Number.parseFloat(String(tableInfo.forcedBet)) || 1;
  const isBlind = BLIND_MODES.includes(mode ?? 0);
  return isBlind ? forcedBet.smallAmount : forcedBet.ante || forcedBet.smallAmount;
}
