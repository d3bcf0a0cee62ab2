import { isGame } from '../../../src/app/GameType';
import type { Shape } from '../../../src/ingame/arrange/arrangement';
import { masukGame } from '../../../src/ingame/masuk/games';
import type { Card, GameId } from '../../../src/wire/basics';
import type { ClubTableItem } from '../../../src/wire/http/lobby';
import { byPoints, byPoker, groupsOf, isPicture, type TierWorth } from './worth';

/** The rules of a game whose hands are compared tier by tier. */
export interface TierGame extends Shape {
  worth(tier: readonly Card[]): TierWorth;
  /** True where no tier may beat the one below it. */
  isOrdered: boolean;
  /** The hands that win as a whole, the best first. */
  claims: Claim[];
}

/** A hand that wins as a whole, whatever its tiers are worth. */
export interface Claim {
  /**
   * The name of the hand: at games with two tiers a short one, which clients translate; at games with three the words
   * that players read.
   */
  type: string;
  /** The points that the claim wins from each player who has none as good. */
  points: number;
  isMadeBy(cards: readonly Card[]): boolean;
}

const pairCount = (cards: readonly Card[]) =>
  groupsOf(cards).reduce((sum, { count }) => sum + Math.floor(count / 2), 0);
const hasFour = (cards: readonly Card[]) => groupsOf(cards)[0]?.count === 4;
const claim = (type: string, points: number, isMadeBy: Claim['isMadeBy']): Claim => ({ type, points, isMadeBy });

const sixCardClaims = [claim('Four of a Kind', 6, hasFour), claim('Three Pairs', 4, (cards) => pairCount(cards) === 3)];
const eightCardClaims = [
  claim('Four of a Kind', 6, hasFour),
  claim('Four Pairs', 4, (cards) => pairCount(cards) === 4),
];
const thirteenCardClaims = [
  claim('One Dragon', 13, (cards) => groupsOf(cards).length === 13),
  claim('Six Pairs', 4, (cards) => pairCount(cards) === 6),
];
/** The claims of games with two tiers; the 82 mode has one more, for two eights and two twos. */
const fourCardClaims = (is82: boolean) => [
  claim('4OfAKind', 5, hasFour),
  claim('8/2', 4, (cards) => is82 && String(cards.map(({ rank }) => rank).sort()) === '2,2,8,8'),
  claim('kingKong', 4, (cards) => cards.every(isPicture)),
  claim('poPo', 3, (cards) => pairCount(cards) === 2),
];

/** The rules of a game of the masuk family, or of one with two tiers. */
export function tierGame(gameId: GameId, { is82 }: Pick<ClubTableItem, 'is82'> = {}): TierGame {
  const twoTiers = { tiers: [2, 2], worth: byPoints, isOrdered: true, claims: fourCardClaims(Boolean(is82)) };
  if (isGame(gameId, 'Masuk8', 'BankerSKP')) return { ...twoTiers, cards: 4 };
  // One of the five cards stays out of the tiers.
  if (isGame(gameId, 'GKP', 'BankerGKP')) return { ...twoTiers, cards: 5 };
  const { cards, tiers } = masukGame(gameId);
  const isPoker = isGame(gameId, 'Masuk7', 'Masuk11');
  const claims = { 6: sixCardClaims, 8: eightCardClaims, 13: thirteenCardClaims }[cards] ?? [];
  return { cards, tiers, worth: isPoker ? byPoker : byPoints, isOrdered: isPoker, claims };
}

/** The most points that a hand can lose to one other: one with each tier, or those of a claim. */
export const mostPoints = ({ tiers, claims }: TierGame) =>
  Math.max(tiers.length, ...claims.map(({ points }) => points));

/** The best claim that these cards make; undefined when they make none. */
export const claimOf = ({ claims }: TierGame, cards: readonly Card[]) => claims.find(({ isMadeBy }) => isMadeBy(cards));
