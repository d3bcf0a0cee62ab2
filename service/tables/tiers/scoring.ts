import type { SeatId } from '../../../src/wire/basics';
import type { RoundDetail } from '../../../src/wire/http/inGame';
import { feeOf } from '../room/fee';
import type { Room, Seat } from '../room/room';
import type { Tiers } from './laying';
import { type Claim, mostPoints, type TierGame } from './tierGames';

/** A hand that is laid into tiers, with the claim that counts in their place, if there is one. */
export interface Laid {
  tiers: Tiers;
  claim?: Claim | undefined;
}

/** The points that a hand wins from another one: `levelWin` with each tier, and `comboWin` with a claim. */
export interface Duel {
  levelWin: number[];
  comboWin: number;
}

/** What a hand wins in a round, from each opponent and in all. */
export interface Score {
  against: (Duel & { seatId: SeatId })[];
  /** The chips that the hand has won, after the fee. */
  win: number;
}

/**
 * Compares two hands. Each tier wins a point or loses one; where there is a claim no tier counts, and the better claim
 * wins its points. Equal tiers or claims win nothing.
 */
export function duel(game: TierGame, one: Laid, other: Laid): Duel {
  const [mine, his] = [one.claim?.points ?? 0, other.claim?.points ?? 0];
  if (mine || his) return { levelWin: game.tiers.map(() => 0), comboWin: mine === his ? 0 : mine > his ? mine : -his };
  const strength = ({ tiers }: Laid, tier: number) => game.worth(tiers[tier] ?? []).strength;
  return { levelWin: game.tiers.map((_, tier) => Math.sign(strength(one, tier) - strength(other, tier))), comboWin: 0 };
}

/** The points that a hand wins from another one in all. */
export const pointsOf = ({ levelWin, comboWin }: Duel) => levelWin.reduce((sum, points) => sum + points, comboWin);

/** The chips that a point is worth. */
const stakeOf = (room: Room) => room.toChips(Number(room.table.item.forcedBet));

/** The most chips that a player can lose in a round at a full table. */
export const worstLoss = (room: Room, game: TierGame) => stakeOf(room) * mostPoints(game) * (room.seats.length - 1);

/** Compares each hand with all others, and moves the chips that the points are worth. */
export function settlePoints(room: Room, game: TierGame, hands: ReadonlyMap<Seat, Laid>): Map<Seat, Score> {
  const scores = new Map<Seat, Score>();
  for (const [seat, laid] of hands) {
    const others = [...hands].filter(([other]) => other !== seat);
    const against = others.map(([{ seatId }, other]) => ({ seatId, ...duel(game, laid, other) }));
    const chips = stakeOf(room) * against.reduce((sum, each) => sum + pointsOf(each), 0);
    const fee = feeOf(room, chips);
    room.house += fee;
    seat.wallet += chips - fee;
    scores.set(seat, { against, win: chips - fee });
  }
  return scores;
}

/** The English words for what a tier makes, by the short names that the rules use. */
const WORDS: Record<string, string> = { pair: 'Pair', '3OfAKind': 'Three of a Kind', '3Picture': 'Three Pictures' };

/**
 * The fields that tell in a finished round how a hand was laid, the bottom tier first. The cards of each tier come from
 * the last to the first.
 */
export function writeTiers(game: TierGame, { tiers, claim }: Laid): Partial<RoundDetail> {
  // Clients translate short names, except at games with three tiers: there they show what they are told.
  const inWords = (type: string) => (tiers.length === 3 && WORDS[type]) || type;
  const types = tiers.map((tier) => (claim ? '' : inWords(String(game.worth(tier).type))));
  return {
    levelCards: tiers.flatMap((tier) => tier.map(({ alias }) => alias).reverse()),
    // The name of a claim stands in place of the top tier's.
    levelTypes: claim ? types.with(-1, claim.type) : types,
    isCombo: claim ? 1 : 0,
  };
}
