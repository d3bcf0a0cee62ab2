import { sameId } from '../../app/ids';
import { roundTo } from '../../app/texts/numbers';
import type { Amount, Id } from '../../wire/basics';
import type { BetType, GgniuResultPlayer } from '../../wire/ggniu';

/** The three digits of a card: 7 is "007". */
export const digitsOf = (card: number) => String(Number(card)).padStart(3, '0');

export interface ScoreRow extends GgniuResultPlayer {
  /** The class of the row: the banker's, the player's own, or none. */
  kind: 'banker-row' | 'my-row' | '';
  /** What the round has brought the player after all fees. */
  score: Amount;
}

/** The rows of the scorecard: the banker, the player, and then the others from the best card down. */
export function scoreRows(result: readonly GgniuResultPlayer[], selfUid: Id): ScoreRow[] {
  const rows = result.map((entry): ScoreRow => {
    const winAfterFee = Number(entry.winAfterFee) || 0;
    const score = roundTo(winAfterFee - Math.max(0, Number(entry.bankerBidFee) || 0), 2);
    const kind = Number(entry.isBanker) ? 'banker-row' : sameId(entry.uid, selfUid) ? 'my-row' : '';
    return { ...entry, winAfterFee, score, kind };
  });
  const rowOrder = ({ kind }: ScoreRow) => ['banker-row', 'my-row', ''].indexOf(kind);
  return rows.sort((a, b) => rowOrder(a) - rowOrder(b) || b.cardRate - a.cardRate || b.card - a.card || b.win - a.win);
}

/**
 * The figures above the bets that the banker is asked to accept, by the name of their element. "points-allocated" is
 * only shown: what its points stand for is not known.
 */
export function betTotals(bets: readonly { bet: Amount; betType: BetType }[]) {
  const total = (type: BetType) =>
    bets.reduce((sum, { bet, betType }) => sum + (betType === type ? Number(bet) : 0), 0);
  return {
    'total-player': bets.length,
    'points-allocated': 100 * (bets.length + 1) + 120,
    'normal-bet': roundTo(total('normal'), 2),
    'showhand-bet': roundTo(total('showhand'), 2),
  };
}
