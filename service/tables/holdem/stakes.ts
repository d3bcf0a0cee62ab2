import { MainMode, StakesMode, SubMode } from '../../../src/app/StakesMode';
import type { Blinds } from '../../../src/wire/basics';
import type { ClubTableItem } from '../../../src/wire/http/lobby';
import type { ForcedBets } from '../betting/rules';

/** The stakes of a poker table, in amounts as players read them. */
export interface Stakes {
  /** One of `StakesMode`, which tells the amounts of `forcedBet` that count. */
  mode: number;
  forcedBet: Blinds;
}

/**
 * The stakes of a table, from how the lobby's lists write them: as numbers in `modeInfo`, else only as the text
 * `forcedBet`, "10/20" for blinds and "10" for an ante.
 */
export function stakesOf({ forcedBet, modeInfo }: Pick<ClubTableItem, 'forcedBet' | 'modeInfo'>): Stakes {
  const written = forcedBet.split('/').map(Number);
  const { mainMode, mainStake, subMode, subStake } = modeInfo ?? {
    mainMode: written.length > 1 ? MainMode.blinds : MainMode.ante,
    mainStake: written,
    subMode: SubMode.nothing,
    subStake: 0,
  };
  const [smallAmount = 0, bigAmount = 0] = mainStake;
  const ante = subMode === SubMode.antes ? subStake : 0;
  const postAnte = subMode === SubMode.oneAnte ? subStake : 0;
  const hasBlinds = mainMode !== MainMode.ante;
  const amounts = { smallAmount, bigAmount: hasBlinds ? bigAmount : 0, ante, postAnte };
  if (!hasBlinds) return { mode: postAnte ? StakesMode.antesAndButton : StakesMode.antes, forcedBet: amounts };
  const withAnte = ante ? StakesMode.blindsAndAntes : StakesMode.blinds;
  return { mode: postAnte ? StakesMode.blindsAndOneAnte : withAnte, forcedBet: amounts };
}

/**
 * What players have to pay before the cards come. `toChips` turns an amount into a number of the table's smallest
 * chips. A `postAnte` is paid by one player alone.
 */
export function forcedBets({ mode, forcedBet }: Stakes, toChips: (amount: number) => number): ForcedBets {
  const { smallAmount, bigAmount, ante, postAnte } = forcedBet;
  const { antes, namedAntes, blinds, blindsAndAntes, antesAndButton, blindsAndOneAnte } = StakesMode;
  const hasBlinds = mode === blinds || mode === blindsAndAntes || mode === blindsAndOneAnte;
  const anteAmounts: Record<number, number> = {
    [antes]: smallAmount,
    [namedAntes]: ante || smallAmount,
    [blindsAndAntes]: ante,
    [antesAndButton]: smallAmount,
  };
  return {
    ante: toChips(anteAmounts[mode] ?? 0),
    small: toChips(hasBlinds ? smallAmount : 0),
    big: toChips(hasBlinds ? bigAmount : 0),
    buttonBlind: toChips(mode === antesAndButton ? postAnte : 0),
    bigBlindAnte: toChips(mode === blindsAndOneAnte ? postAnte : 0),
  };
}
