import type { GameId, Numeric } from '../wire/basics';

/** The numbers of the games by name. Where a name says little, a comment tells which game it is. */
export const GameType = {
  Holdem1: 1,
  Masuk2: 2,
  /** Omaha. */
  Holdem3: 3,
  /** The game with scratch cards. */
  ggniu: 4,
  /** 8 cards, of the masuk family. */
  Masuk5: 5,
  /** 6+ hold'em. */
  Holdem6: 6,
  /** 8 cards HK, of the masuk family. */
  Masuk7: 7,
  /** 4 treasures, of the masuk family. */
  Masuk8: 8,
  /** 3 pic switch, of the masuk family. */
  Masuk9: 9,
  /** 5+ hold'em. */
  Holdem10: 10,
  /** 13 cards, of the masuk family. */
  Masuk11: 11,
  PotCeme: 12,
  /** Ceme turn, where players are the banker in turn. */
  RotatingBankerCeme: 13,
  /** Ceme fixed, where the banker stays. */
  FixedBankerCeme: 14,
  DominoQQ: 15,
  BankerPoker: 16,
  Sakong: 17,
  Banker6plus: 18,
  /** Banker 4KP. */
  BankerSKP: 19,
  /** Poker pot. */
  PokerCeme: 20,
  /** 5KP. */
  GKP: 22,
  /** Banker 5KP. */
  BankerGKP: 23,
  videoPoker: 31,
  LudoKing: 51,
} as const;

/** The flag of the all-in-or-fold form of a game, as `isAOF` and `aof` tell it. */
export const ALL_IN_OR_FOLD = 1;
/** The flag of the usual form of a game, which is not `ALL_IN_OR_FOLD`. */
export const USUAL_FORM = 0;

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

export const TourneyKind = {
  /** A tournament that begins as soon as it is full. */
  sng: 1,
  /** A tournament that begins at its time, with as many tables as it needs. */
  mtt: 2,
  /** Like `sng`, but with a prize that is drawn at the start. */
  spng: 3,
} as const;

export const gamesOf = (...games: (keyof typeof GameType)[]): GameId[] => games.map((game) => GameType[game]);

export const isGame = (gameId: Numeric | undefined, ...games: (keyof typeof GameType)[]) =>
  games.some((game) => GameType[game] === Number(gameId));

/**
 * Whether a game is ceme turn, ceme fixed or banker poker. Their histories and statements mark the banker and show side
 * bets, and their buy-in dialog tells how many chips a banker needs.
 */
export const tellsOfBanker = (gameId: Numeric | undefined) =>
  isGame(gameId, 'RotatingBankerCeme', 'FixedBankerCeme', 'BankerPoker');
