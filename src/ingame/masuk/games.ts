import { GameType } from '../../app/GameType';
import type { GameId } from '../../wire/basics';
import type { Shape } from '../arrange/arrangement';

/** What sets a game of the family apart. */
export interface MasukGame extends Shape {
  /** True when the server has three hints, not one. */
  hasHintBar?: boolean;
  /** True when the row of cards is long enough to want sorting. */
  hasSort?: boolean;
  /** True when a player who comes back is told of his claim, and that counts before any tiers. */
  keepsClaim?: boolean;
  /** True when nothing is arranged: the player stays, or gives one card away. */
  isSwitch?: boolean;
  /** True when a tier is won, lost or tied, and that is told at the opponents' seats only. */
  hasVerdicts?: boolean;
  /** True when the verdicts come apart from the points. */
  hasLevelStatus?: boolean;
}

const masuk: MasukGame = { cards: 6, tiers: [3, 2, 1], keepsClaim: true };
const eightCards: MasukGame = { cards: 8, tiers: [3, 3, 2], hasHintBar: true };

const GAMES: { [Game in GameId]?: MasukGame } = {
  [GameType.Masuk2]: masuk,
  [GameType.Masuk5]: eightCards,
  [GameType.Masuk7]: eightCards,
  [GameType.Masuk8]: { cards: 4, tiers: [2, 2], hasVerdicts: true, hasLevelStatus: true },
  [GameType.Masuk9]: { cards: 3, tiers: [3], isSwitch: true, hasVerdicts: true },
  [GameType.Masuk11]: { cards: 13, tiers: [5, 5, 3], hasHintBar: true, hasSort: true },
};

export const masukGame = (gameId: GameId): MasukGame => GAMES[gameId] ?? masuk;
