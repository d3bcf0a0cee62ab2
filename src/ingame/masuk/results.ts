import { sameId } from '../../app/ids';
import { roundTo } from '../../app/texts/numbers';
import type { Amount, Card, Id, Numeric, SeatId } from '../../wire/basics';
import type { MasukResultPlayer } from '../../wire/masuk';
import { inSlots } from '../arrange/arrangement';
import type { MasukGame } from './games';

/** The hand of a seat at the show-down, and what it has won or lost. */
export interface HandResult extends Outcome {
  uid: Id;
  seatId: SeatId;
  isOwn: boolean;
  /** The cards by the slots of the tiers, row by row from the top. */
  cards: (Card | undefined)[];
  isClaim: boolean;
  /** The chips that the player has won in the whole round, against all others; below 0 for a loss. */
  winFinal: Amount;
}

interface Outcome {
  /**
   * What each tier has brought, by row from the top: its points, or at 4 treasures 1, 0 or -1 for won, tied or lost.
   * Undefined where nothing is shown.
   */
  tiers: (number | undefined)[];
  /** The points that the hand has brought in all; undefined where nothing is shown. */
  total: number | undefined;
}

/**
 * The hands at the show-down. A player sees his own sums, and each opponent's result against him alone; a spectator
 * sees everybody's sums. The server calls a claim a `combo`, and a tier a `level`.
 */
export function handResults(game: MasukGame, players: readonly MasukResultPlayer[], selfUid: Id): HandResult[] {
  const ownResult = players.find(({ uid }) => sameId(uid, selfUid));
  return players.map((player) => {
    const { cardLevels, cardCombo } = player;
    const isOwn = player === ownResult;
    return {
      uid: player.uid,
      seatId: Number(player.seatId),
      isOwn,
      cards: isLaid(cardLevels) ? inSlots(game, cardLevels) : (cardCombo ?? []),
      isClaim: Boolean(cardCombo?.length),
      winFinal: toNumber(player.winFinal),
      ...(ownResult && !isOwn ? against(game, ownResult, player.seatId) : overall(game, player, isOwn)),
    };
  });
}

/** What the whole round has brought a player. */
function overall(game: MasukGame, { levelSum, comboSum, cardLevels }: MasukResultPlayer, isOwn: boolean): Outcome {
  // `levelStatus` compares two hands: of a hand against all others it tells nothing. Where the server sends it, the
  // points of claims are part of those of the tiers.
  if (game.hasLevelStatus) return { tiers: [], total: sum(levelSum ?? []) };
  const outcome = byTier(game, levelSum, comboSum, isLaid(cardLevels));
  // Where tiers are shown as won, tied or lost, the player's own hand has no such words.
  return isOwn && game.hasVerdicts ? { ...outcome, tiers: [] } : outcome;
}

/** What one opponent has won from the player, or lost to him, by the comparison of their hands. */
function against(game: MasukGame, ownResult: MasukResultPlayer, seatId: SeatId): Outcome {
  const record = ownResult.detail?.find((other) => sameId(other.seatId, seatId));
  if (!record?.levelWin) return { tiers: [], total: undefined };
  const { levelWin, levelStatus, comboWin, cardLevels } = record;
  if (!game.hasLevelStatus) return byTier(game, levelWin, comboWin, isLaid(cardLevels));
  // At 4 treasures the server tells whether the opponent has won (1), tied (0) or lost (-1) each tier.
  const tiers = game.tiers.map((_, tier) => levelStatus?.[tier] ?? undefined);
  return { tiers: tiers.reverse().map((status) => status && Number(status)), total: sum(levelWin) };
}

/**
 * What each tier has brought. The points of a claim, the player's own or another's, stand with those of the lowest row.
 * A claimed hand, for which `hasTiers` is false, shows that row alone.
 */
function byTier(game: MasukGame, wins: readonly number[] | undefined, claimWin: number, hasTiers: boolean): Outcome {
  const values = game.tiers.map((_, tier) => sum([wins?.[tier]]));
  values[0] = sum([hasTiers ? values[0] : 0, claimWin]);
  return {
    tiers: values.map((value, tier) => (hasTiers || tier === 0 ? value : undefined)).reverse(),
    total: sum(values),
  };
}

const isLaid = (levels: unknown[] | undefined) => Boolean(levels?.length);
const toNumber = (value: Numeric | undefined) => Number(value) || 0;
const sum = (values: readonly (Numeric | undefined)[]) =>
  roundTo(
    values.map(toNumber).reduce((total, value) => total + value, 0),
    2,
  );
