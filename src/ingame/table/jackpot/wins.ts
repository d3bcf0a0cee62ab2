import { isGame } from '../../../app/GameType';
import type { Amount, GameId, HandRank, Id } from '../../../wire/basics';

/**
 * The jackpots of a player in a result. A banker of ceme can win several: `jackpotWin` and `jackpotResult` have the
 * same keys then, one for each.
 */
export interface JackpotPlayer {
  uid?: Id;
  jackpotWin?: Amount | Record<string, Amount> | null;
  /** The ranks of the hands that have won. Where `jackpotWin` is one amount, its rank has the key "type". */
  jackpotResult?: Record<string, HandRank>;
  /** The sum of all jackpots of a banker. */
  jackpotBankerWin?: Amount;
}

/** The jackpots that a player has won in one hand. */
export interface Win {
  uid: Id | undefined;
  /** The sum of the prizes. */
  amount: Amount;
  prizes: { rank: HandRank; amount: Amount }[];
}

export function jackpotWins(players: readonly JackpotPlayer[]): Win[] {
  return players.flatMap(({ uid, jackpotWin, jackpotResult, jackpotBankerWin }) => {
    const several = jackpotWin && typeof jackpotWin === 'object' ? jackpotWin : undefined;
    const amount = Number(several ? jackpotBankerWin : jackpotWin || jackpotBankerWin);
    const ranks = Object.entries(jackpotResult ?? {}).filter(([key]) => several || key === 'type');
    const prizes = ranks.map(([key, rank]) => ({ rank, amount: several ? Number(several[key]) || 0 : amount }));
    return amount > 0 ? [{ uid, amount, prizes }] : [];
  });
}

/**
 * The seconds between a result and the celebration of its jackpots. In some games the celebration waits until all hands
 * have opened, which takes a second for each.
 */
export const getJackpotDelaySeconds = (gameId: GameId, players: number) =>
  isGame(gameId, 'PotCeme', 'RotatingBankerCeme', 'FixedBankerCeme', 'BankerPoker') ? players : 0;
