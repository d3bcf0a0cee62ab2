import { isSet } from '../../app/flags';
import { roundTo } from '../../app/texts/numbers';
import type { Amount } from '../../wire/basics';
import type { LudoResult, LudoSeat } from '../../wire/ludo';
import { asSeat } from './board';
import type { Match } from './match';

/** What a player has reached in a match: a line of the score board. */
export interface ScoreRow {
  rank: number;
  seat: LudoSeat | undefined;
  name: string;
  /** The player's photo, as the server names it. */
  head: string;
  /** The number of tokens that the player has captured. */
  kills: number;
  /** The number of tokens that others have captured from the player. */
  deaths: number;
  steps: number;
  /** What the player won of the pot, or lost. */
  pot: Amount;
  /** What the player won by captures, or lost. */
  fromCaptures: Amount;
  isSurrender: boolean;
}

export interface Scores {
  /** The players, the best one first. */
  rows: ScoreRow[];
  /**
   * The players who share the first place, and those who share the second. Absent when the scores of one player only
   * are known.
   */
  podium?: [ScoreRow[], ScoreRow[]];
  /**
   * The names of the players with the most captures and the most steps; empty when nobody has any. Absent when the
   * scores of one player only are known.
   */
  awards?: { kills: string; steps: string };
}

export function scoresOf(results: readonly LudoResult[], players: Match['players']): Scores {
  const rows = results
    .map((result): ScoreRow => {
      const seat = asSeat(result.seatId);
      const player = seat && players[seat];
      return {
        rank: Number(result.rank),
        seat,
        name: player?.name ?? '',
        head: player?.head ?? '',
        kills: Number(result.kills) || 0,
        deaths: Number(result.deaths) || 0,
        steps: Number(result.steps) || 0,
        pot: Number(result.potWinAfterTax) || 0,
        fromCaptures: roundTo((Number(result.killAmountAfterTax) || 0) + (Number(result.deathAmount) || 0), 4),
        isSurrender: isSet(result.isSurrender),
      };
    })
    .sort((a, b) => a.rank - b.rank)
    .slice(0, 4);
  if (rows.length < 2) return { rows };

  const ofRank = (wanted: number) => rows.filter(({ rank }) => rank === wanted);
  const leader = (field: 'kills' | 'steps') => {
    const most = Math.max(...rows.map((row) => row[field]));
    return (most > 0 && rows.find((row) => row[field] === most)?.name) || '';
  };
  return { rows, podium: [ofRank(1), ofRank(2)], awards: { kills: leader('kills'), steps: leader('steps') } };
}
