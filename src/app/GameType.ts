import type { GameId, Numeric } from '../wire/basics';

/** The games by name. Some names need a translation: ARCHITECTURE.md has it. */
export const GameType = {
  Holdem1: 1,
  Masuk2: 2,
  Holdem3: 3,
  ggniu: 4,
  Masuk5: 5,
  Holdem6: 6,
  Masuk7: 7,
  Masuk8: 8,
  Masuk9: 9,
  Holdem10: 10,
  Masuk11: 11,
  PotCeme: 12,
  RotatingBankerCeme: 13,
  FixedBankerCeme: 14,
  DominoQQ: 15,
  BankerPoker: 16,
  Sakong: 17,
  Banker6plus: 18,
  BankerSKP: 19,
  PokerCeme: 20,
  GKP: 22,
  BankerGKP: 23,
  videoPoker: 31,
  LudoKing: 51,
} as const;

/** The number of tambola, which is no kind of table. */
export const TAMBOLA = 32;

/** The games of the mini-game, which is no table either. */
export const MiniGameType = {
  bigSmall: 33,
  oddEven: 34,
  highLow: 35,
  marble: 36,
  baccarat: 37,
  rockPaperScissors: 38,
  luckyBall: 39,
  goal: 40,
  dragonTiger: 41,
  blackjack: 42,
  mystery: 43,
} as const;

/** The kinds of tournaments by name. */
export const TourneyKind = {
  /** A tournament that begins as soon as it is full. */
  sng: 1,
  /** A tournament that begins at its time, with as many tables as it needs. */
  mtt: 2,
  /** Like `sng`, but with a prize that is drawn at the start. */
  spng: 3,
} as const;

/** The numbers of these games. */
export const gamesOf = (...games: (keyof typeof GameType)[]): GameId[] => games.map((game) => GameType[game]);

/** Whether it is one of these games. */
export const isGame = (gameId: Numeric | undefined, ...games: (keyof typeof GameType)[]) =>
  games.some((game) => GameType[game] === Number(gameId));

/**
 * Whether it is ceme turn, ceme fixed or banker poker: the banker's games whose rounds tell of the banker and of side
 * bets, and whose buy-in names the banker's least. No other banker's game belongs here.
 */
export const tellsOfBanker = (gameId: Numeric | undefined) =>
  isGame(gameId, 'RotatingBankerCeme', 'FixedBankerCeme', 'BankerPoker');
