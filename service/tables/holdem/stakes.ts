import type { Blinds } from '../../../src/wire/basics';
import type { ClubTableItem } from '../../../src/wire/http/lobby';
import type { ForcedBets } from '../betting/rules';

/** The stakes of a poker table as players read them: which amounts of `forcedBet` count is told by `mode`. */
export interface Stakes {
  /**
   * Which stakes count: 0 and 1 antes, 2 blinds, 3 blinds and antes, 4 antes and a blind of the button, 5 blinds and
   * one ante for all.
   */
  mode: number;
  forcedBet: Blinds;
}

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
  const blinds = { smallAmount, bigAmount: mainMode === 1 ? 0 : bigAmount, ante, postAnte };
  if (mainMode === 1) return { mode: postAnte ? 4 : 0, forcedBet: blinds };
  return { mode: postAnte ? 5 : ante ? 3 : 2, forcedBet: blinds };
}

export function forcedBets({ mode, forcedBet }: Stakes, toChips: (amount: number) => number): ForcedBets {
  const { smallAmount, bigAmount, ante, postAnte } = forcedBet;
  const isBlind = mode === 2 || mode === 3 || mode === 5;
  const antes = { 0: smallAmount, 1: ante || smallAmount, 3: ante, 4: smallAmount }[mode] ?? 0;
  return {
    ante: toChips(antes),
    small: toChips(isBlind ? smallAmount : 0),
    big: toChips(isBlind ? bigAmount : 0),
    buttonBlind: toChips(mode === 4 ? postAnte : 0),
    bigBlindAnte: toChips(mode === 5 ? postAnte : 0),
  };
}
