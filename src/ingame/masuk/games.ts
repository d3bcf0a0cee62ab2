import { GameType } from '../../app/GameType';
import type { GameId } from '../../wire/basics';
import type { Shape } from '../arrange/arrangement';

/** What is particular to a game of the masuk family. */
export interface MasukGame extends Shape {
  /**
   * True when the server sends three hints instead of one, each a way to lay the whole hand. A bar on the panel marks
   * the one that is laid.
   */
  hasHintBar?: boolean;
  /** True when the panel has a button that sorts the cards: there are many. */
  hasSort?: boolean;
  /** True when a claim counts for a player who comes back and is told that he has sent both a claim and tiers. */
  keepsClaim?: boolean;
  /** True at 3 pic switch, where nothing is arranged: a player keeps his cards, or gives one away for another. */
  isSwitch?: boolean;
  /** True when a tier is shown as won, lost or tied, not with its points. */
  hasVerdicts?: boolean;
  /** True when the server tells in `levelStatus` whether a tier is won, lost or tied; otherwise its points tell it. */
  hasLevelStatus?: boolean;
}

// Tiers are listed by their number of cards, from the one that is drawn lowest upwards.
const masuk: MasukGame = { cards: 6, tiers: [3, 2, 1], keepsClaim: true };
const eightCards: MasukGame = { cards: 8, tiers: [3, 3, 2], hasHintBar: true };

const GAMES: { [Game in GameId]?: MasukGame } = {
  [GameType.Masuk2]: masuk,
  [GameType.Masuk5]: eightCards,
  [GameType.Masuk7]: eightCards,
  // 4 treasures.
  [GameType.Masuk8]: { cards: 4, tiers: [2, 2], hasVerdicts: true, hasLevelStatus: true },
  // 3 pic switch.
  [GameType.Masuk9]: { cards: 3, tiers: [3], isSwitch: true, hasVerdicts: true },
  // 13 cards.
  [GameType.Masuk11]: { cards: 13, tiers: [5, 5, 3], hasHintBar: true, hasSort: true },
};

export const masukGame = (gameId: GameId): MasukGame => GAMES[gameId] ?? masuk;
