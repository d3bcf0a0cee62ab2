import { isGame } from '../../../app/GameType';
import type { Amount, GameId, HandRank, Id } from '../../../wire/basics';

/**
 * What a result tells of a player's jackpots. The banker of ceme can win several: `jackpotWin` and `jackpotResult` list
 * them by the same keys.
 */
export interface JackpotPlayer {
  uid?: Id;
  jackpotWin?: Amount | Record<string, Amount> | null;
  /** The hands that have won. A single one has the key "type". */
  jackpotResult?: Record<string, HandRank>;
  jackpotBankerWin?: Amount;
}

export interface Win {
  uid: Id | undefined;
  /** What all prizes come to together. */
  amount: Amount;
  prizes: { rank: HandRank; amount: Amount }[];
}

/** The players who have won a jackpot, with their prizes. */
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
 * How long a win waits for its celebration: where the hands open one by one, a second each, it comes after the last
 * one.
 */
export const getJackpotDelaySeconds = (gameId: GameId, players: number) =>
  isGame(gameId, 'PotCeme', 'RotatingBankerCeme', 'FixedBankerCeme', 'BankerPoker') ? players : 0;
