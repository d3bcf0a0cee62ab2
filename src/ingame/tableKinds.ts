import type { TableClass } from '../app/contracts/table';
import type { GameId } from '../wire/basics';

/** A family of games is fetched when a table of it is wanted. */
type Kind = () => Promise<TableClass>;

/** Players against one another. */
const gameClass = {
  holdem: async () => (await import('./holdem/Holdem')).Holdem,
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
  PokerCeme: async () => (await import('../Class/PokerCeme')).PokerCeme,
} satisfies Record<string, Kind>;

const kinds: { [Game in GameId]?: Kind } = {
  1: gameClass.holdem,
  3: gameClass.holdem,
  4: gameClass.ggniu,
  6: gameClass.holdem,
  10: gameClass.holdem,
  16: Class.BankerPoker,
  17: Class.Sakong,
  18: Class.Banker6plus,
  20: Class.PokerCeme,
  31: slotGameClass.videoPoker,
};

/** The class that plays a game. Undefined: the client knows no such game. */
export async function tableClass(gameId: GameId): Promise<TableClass | undefined> {
  return kinds[gameId]?.();
}

/** Brings the files of a game that the player is about to play. Who needs them asks again. */
export function fetchTableClass(gameId: GameId): void {
  tableClass(gameId).catch(() => {});
}
