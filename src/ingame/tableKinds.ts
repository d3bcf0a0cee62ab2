import type { TableClass } from '../app/contracts/table';
import type { GameId } from '../wire/basics';

/** A family of games is fetched when a table of it is wanted. */
type Kind = () => Promise<TableClass>;

/** Players against one another. */
const gameClass = {
  holdem: async () => (await import('./holdem/Holdem')).Holdem,
  masuk: async () => (await import('./masuk/Masuk')).Masuk,
} satisfies Record<string, Kind>;

/** The card and domino tables. */
const Class = {
  BankerPoker: async () => (await import('../Class/BankerPoker')).BankerPoker,
  Sakong: async () => (await import('../Class/Sakong')).Sakong,
  Banker6plus: async () => (await import('../Class/Banker6plus')).Banker6plus,
  PokerCeme: async () => (await import('../Class/PokerCeme')).PokerCeme,
  GKP: async () => (await import('../Class/arrange/GKP')).GKP,
  BankerGKP: async () => (await import('../Class/arrange/BankerGKP')).BankerGKP,
  BankerSKP: async () => (await import('../Class/arrange/BankerSKP')).BankerSKP,
} satisfies Record<string, Kind>;

const kinds: { [Game in GameId]?: Kind } = {
  1: gameClass.holdem,
  3: gameClass.holdem,
  6: gameClass.holdem,
  10: gameClass.holdem,
  2: gameClass.masuk,
  5: gameClass.masuk,
  7: gameClass.masuk,
  8: gameClass.masuk,
  9: gameClass.masuk,
  11: gameClass.masuk,
  16: Class.BankerPoker,
  20: Class.PokerCeme,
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
