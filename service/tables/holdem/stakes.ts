import { StakesMode } from '../../../src/app/StakesMode';
import type { Blinds } from '../../../src/wire/basics';
import type { ClubTableItem } from '../../../src/wire/http/lobby';
import type { ForcedBets } from '../betting/rules';

/** The stakes of a poker table as players read them. */
export interface Stakes {
  /** One of `StakesMode`, which tells the amounts of `forcedBet` that count. */
  mode: number;
  forcedBet: Blinds;
}

/** The stakes of a table, from how the lobby's lists write them. */
export function stakesOf({ forcedBet, modeInfo }: Pick<ClubTableItem, 'forcedBet' | 'modeInfo'>): Stakes {
  const written = forcedBet.split('/').map(Number);
  const { mainMode, mainStake, subMode, subStake } = modeInfo ?? {
    mainMode: written.length > 1 ? 2 : 1,
    mainStake: written,
    subMode: 0,
    subStake: 0,
  };
  const [smallAmount = 0, bigAmount = 0] = mainStake;
  const isAnte = subMode === 1;
  const ante = isAnte ? subStake : 0;
  const postAnte = subMode && !isAnte ? subStake : 0;
  const amounts = { smallAmount, bigAmount: mainMode === 1 ? 0 : bigAmount, ante, postAnte };
  const { antes, antesAndButton, blinds, blindsAndAntes, blindsAndOneAnte } = StakesMode;
  if (mainMode === 1) return { mode: postAnte ? antesAndButton : antes, forcedBet: amounts };
  return { mode: postAnte ? blindsAndOneAnte : ante ? blindsAndAntes : blinds, forcedBet: amounts };
}

/** What players have to pay before the cards come, in chips. */
export function forcedBets({ mode, forcedBet }: Stakes, toChips: (amount: number) => number): ForcedBets {
  const { smallAmount, bigAmount, ante, postAnte } = forcedBet;
  const { antes, namedAntes, blinds, blindsAndAntes, antesAndButton, blindsAndOneAnte } = StakesMode;
  const isBlind = mode === blinds || mode === blindsAndAntes || mode === blindsAndOneAnte;
  const anteAmounts: Record<number, number> = {
    [antes]: smallAmount,
    [namedAntes]: ante || smallAmount,
    [blindsAndAntes]: ante,
    [antesAndButton]: smallAmount,
  };
  return {
    ante: toChips(anteAmounts[mode] ?? 0),
    small: toChips(isBlind ? smallAmount : 0),
    big: toChips(isBlind ? bigAmount : 0),
    buttonBlind: toChips(mode === antesAndButton ? postAnte : 0),
    bigBlindAnte: toChips(mode === blindsAndOneAnte ? postAnte : 0),
  };
}
