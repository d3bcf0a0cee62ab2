import { sameId } from '../../app/ids';
import { roundTo } from '../../app/texts/numbers';
import type { Amount, Card, Id, Numeric, SeatId } from '../../wire/basics';
import type { MasukResultPlayer } from '../../wire/masuk';
import { inSlots } from '../arrange/arrangement';
import type { MasukGame } from './games';

/** A hand on show, and how it fared. */
export interface Showing extends Outcome {
  uid: Id;
  seatId: SeatId;
  isOwn: boolean;
  /** The cards, by slot. */
  cards: (Card | undefined)[];
  isClaim: boolean;
  /** What the player has won or lost in the whole round. */
  winFinal: Amount;
}

/** What a hand has brought, by tier and in all. */
interface Outcome {
  /** What each tier has brought, by row from the top; undefined where nothing is told. */
  tiers: (number | undefined)[];
  total: number | undefined;
}

/**
 * The hands on show. A player sees his own sums, and each opponent against him alone; a spectator sees everybody's
 * sums.
 */
export function showings(game: MasukGame, players: readonly MasukResultPlayer[], selfUid: Id): Showing[] {
  const own = players.find(({ uid }) => sameId(uid, selfUid));
  return players.map((player) => {
    const { cardLevels, cardCombo } = player;
    const isOwn = player === own;
    return {
      uid: player.uid,
      seatId: Number(player.seatId),
      isOwn,
      cards: isLaid(cardLevels) ? inSlots(game, cardLevels) : (cardCombo ?? []),
      isClaim: Boolean(cardCombo?.length),
      winFinal: number(player.winFinal),
      ...(own && !isOwn ? against(game, own, player.seatId) : overall(game, player, isOwn)),
    };
  });
}

/** What the whole round has brought a player. */
function overall(game: MasukGame, { levelSum, comboSum, cardLevels }: MasukResultPlayer, isOwn: boolean): Outcome {
  if (game.hasLevelStatus) return { tiers: [], total: add(levelSum ?? []) };
  const outcome = byTier(game, levelSum, comboSum, isLaid(cardLevels));
  return isOwn && game.hasVerdicts ? { ...outcome, tiers: [] } : outcome;
}

/** What came of the comparison of the player's own hand with that of one opponent. */
function against(game: MasukGame, own: MasukResultPlayer, seatId: SeatId): Outcome {
  const record = own.detail?.find((other) => sameId(other.seatId, seatId));
  if (!record?.levelWin) return { tiers: [], total: undefined };
  const { levelWin, levelStatus, comboWin, cardLevels } = record;
  if (!game.hasLevelStatus) return byTier(game, levelWin, comboWin, isLaid(cardLevels));
  const tiers = game.tiers.map((_, tier) => levelStatus?.[tier] ?? undefined);
  return { tiers: tiers.reverse().map((status) => status && Number(status)), total: add(levelWin) };
}

/**
 * What each tier has brought. The result of a claim stands by the lowest row; beside a claimed hand it stands alone.
 */
function byTier(game: MasukGame, wins: readonly Amount[] | undefined, combo: Amount, hasTiers: boolean): Outcome {
  const values = game.tiers.map((_, tier) => add([wins?.[tier]]));
  values[0] = add([hasTiers ? values[0] : 0, combo]);
  return {
    tiers: values.map((value, tier) => (hasTiers || tier === 0 ? value : undefined)).reverse(),
    total: add(values),
  };
}

const isLaid = (levels: unknown[] | undefined) => Boolean(levels?.length);
const number = (value: Numeric | undefined) => Number(value) || 0;
const add = (values: readonly (Numeric | undefined)[]) =>
  roundTo(
    values.map(number).reduce((sum, value) => sum + value, 0),
    2,
  );
