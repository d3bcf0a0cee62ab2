import { sameId } from '../../../app/ids';
import { listOf } from '../../../app/lists';
import { checkNumCommas, roundDownFixed, roundUpFixed } from '../../../app/texts/numbers';
import type { Id } from '../../../wire/basics';
import type { PlayerScore, Spectators } from '../../../wire/tableSocket';

export type ScoreRow = PlayerScore & { look: 'leftTable' | 'myself' | '' };

/** Everybody who has played at the table, the greatest winner first. Among equals, those who have left come first. */
export function scoreRows({ histories, players }: Partial<Spectators>, selfUid: Id): ScoreRow[] {
  const rows: ScoreRow[] = [
    ...listOf(histories).map((score) => ({ ...score, look: 'leftTable' as const })),
    ...listOf(players).map((score): ScoreRow => ({ ...score, look: sameId(score.uid, selfUid) ? 'myself' : '' })),
  ];
  return rows.map((row) => ({ ...row, winLoss: Number(row.winLoss) || 0 })).sort((a, b) => b.winLoss - a.winLoss);
}

/** Writes what a player has won or lost, rounded so that he reads no better than he is. */
export function winLossText(amount: number, decimals: number): string {
  if (amount < 0) return `-${checkNumCommas(roundUpFixed(-amount, decimals))}`;
  return `${amount > 0 ? '+' : ''}${checkNumCommas(roundDownFixed(amount, decimals))}`;
}
