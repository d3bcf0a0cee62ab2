import type { TableClass } from '../app/contracts/table';
import type { GameId } from '../wire/basics';

/** A family of games is fetched when a table of it is wanted. */
type Kind = () => Promise<TableClass>;

/** Players against one another. */
const gameClass = {
  holdem: async () => (await import('./holdem/Holdem')).Holdem,
  masuk: async () => (await import('./masuk/Masuk')).Masuk,
  ggniu: async () => (await import('./ggniu/Ggniu')).Ggniu,
} satisfies Record<string, Kind>;

/** One player against a machine. */
const slotGameClass = {
  videoPoker: async () => (await import('./rng/VideoPoker')).VideoPoker,
} satisfies Record<string, Kind>;

/** The card and domino tables. */
const Class = {
  BankerPoker: async () => (await import('../Class/BankerPoker')).BankerPoker,
  Sakong: async () => (await import('../Class/Sakong')).Sakong,
  Banker6plus: async () => (await import('../Class/Banker6plus')).Banker6plus,
  PotCeme: async () => (await import('../Class/domino/Ceme')).PotCeme,
  RotatingBankerCeme: async () => (await import('../Class/domino/Ceme')).RotatingBankerCeme,
  FixedBankerCeme: async () => (await import('../Class/domino/Ceme')).FixedBankerCeme,
  DominoQQ: async () => (await import('../Class/domino/DominoQQ')).DominoQQ,
  PokerCeme: async () => (await import('../Class/PokerCeme')).PokerCeme,
  GKP: async () => (await import('../Class/arrange/GKP')).GKP,
  BankerGKP: async () => (await import('../Class/arrange/BankerGKP')).BankerGKP,
  BankerSKP: async () => (await import('../Class/arrange/BankerSKP')).BankerSKP,
} satisfies Record<string, Kind>;

const kinds: { [Game in GameId]?: Kind } = {
  1: gameClass.holdem,
  3: gameClass.holdem,
  4: gameClass.ggniu,
  6: gameClass.holdem,
  10: gameClass.holdem,
  2: gameClass.masuk,
  5: gameClass.masuk,
  7: gameClass.masuk,
  8: gameClass.masuk,
  9: gameClass.masuk,
  11: gameClass.masuk,
  12: Class.PotCeme,
  13: Class.RotatingBankerCeme,
  14: Class.FixedBankerCeme,
  15: Class.DominoQQ,
  16: Class.BankerPoker,
  20: Class.PokerCeme,
  31: slotGameClass.videoPoker,
};

/** Not offered to players yet: they open against a service on the own machine only. */
const onTrial: typeof kinds = {
  17: Class.Sakong,
  18: Class.Banker6plus,
  19: Class.BankerSKP,
  22: Class.GKP,
  23: Class.BankerGKP,
};

/** The class that plays a game. Undefined: the client knows no such game. */
export async function tableClass(gameId: GameId): Promise<TableClass | undefined> {
  return (kinds[gameId] ?? (BUILD_SETTINGS.env === 'loc' ? onTrial[gameId] : undefined))?.();
}

/** Brings the files of a game that the player is about to play. Who needs them asks again. */
export function fetchTableClass(gameId: GameId): void {
  tableClass(gameId).catch(() => {});
}
