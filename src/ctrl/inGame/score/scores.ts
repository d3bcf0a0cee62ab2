import { sameId } from '../../../app/ids';
import { listOf } from '../../../app/lists';
import { checkNumCommas, roundDownFixed, roundUpFixed } from '../../../app/texts/numbers';
import type { Id } from '../../../wire/basics';
import type { PlayerScore, Spectators } from '../../../wire/tableSocket';

export type ScoreRow = PlayerScore & { className: 'leftTable' | 'myself' | '' };

/** Everybody who has played at the table, the greatest winner first. Among equals, those who have left come first. */
export function scoreRows({ histories, players }: Partial<Spectators>, selfUid: Id): ScoreRow[] {
  const rows: ScoreRow[] = [
    ...listOf(histories).map((score) => ({ ...score, className: 'leftTable' as const })),
    ...listOf(players).map((score): ScoreRow => ({ ...score, className: sameId(score.uid, selfUid) ? 'myself' : '' })),
  ];
  return rows.map((row) => ({ ...row, winLoss: Number(row.winLoss) || 0 })).sort((a, b) => b.winLoss - a.winLoss);
}

/** Writes an amount that was won or lost. A win is rounded down and a loss up. */
export function winLossText(amount: number, decimals: number): string {
  if (amount < 0) return `-${checkNumCommas(roundUpFixed(-amount, decimals))}`;
  return `${amount > 0 ? '+' : ''}${checkNumCommas(roundDownFixed(amount, decimals))}`;
}
