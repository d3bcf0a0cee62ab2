import type { TableClass } from '../app/contracts/table';
import { GameType } from '../app/GameType';
import type { GameId } from '../wire/basics';

type FetchClass = () => Promise<TableClass>;

const gameClass = {
  holdem: async () => (await import('./holdem/Holdem')).Holdem,
  masuk: async () => (await import('./masuk/Masuk')).Masuk,
  ggniu: async () => (await import('./ggniu/Ggniu')).Ggniu,
} satisfies Record<string, FetchClass>;

/** The classes of slot games, which one player plays alone. */
const slotGameClass = {
  videoPoker: async () => (await import('./rng/VideoPoker')).VideoPoker,
} satisfies Record<string, FetchClass>;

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
} satisfies Record<string, FetchClass>;

/** Fetches the class of each game that players can open. Ludo is not among them: `addLudoTable` opens it. */
const kinds: { [Game in GameId]?: FetchClass } = {
  [GameType.Holdem1]: gameClass.holdem,
  [GameType.Holdem3]: gameClass.holdem,
  [GameType.ggniu]: gameClass.ggniu,
  [GameType.Holdem6]: gameClass.holdem,
  [GameType.Holdem10]: gameClass.holdem,
  [GameType.Masuk2]: gameClass.masuk,
  [GameType.Masuk5]: gameClass.masuk,
  [GameType.Masuk7]: gameClass.masuk,
  [GameType.Masuk8]: gameClass.masuk,
  [GameType.Masuk9]: gameClass.masuk,
  [GameType.Masuk11]: gameClass.masuk,
  [GameType.PotCeme]: Class.PotCeme,
  [GameType.RotatingBankerCeme]: Class.RotatingBankerCeme,
  [GameType.FixedBankerCeme]: Class.FixedBankerCeme,
  [GameType.DominoQQ]: Class.DominoQQ,
  [GameType.BankerPoker]: Class.BankerPoker,
  [GameType.PokerCeme]: Class.PokerCeme,
  [GameType.videoPoker]: slotGameClass.videoPoker,
};

/**
 * Fetches the classes of the games that players aren't offered yet: they open only against a service on this machine.
 */
const onTrial: typeof kinds = {
  [GameType.Sakong]: Class.Sakong,
  [GameType.Banker6plus]: Class.Banker6plus,
  [GameType.BankerSKP]: Class.BankerSKP,
  [GameType.GKP]: Class.GKP,
  [GameType.BankerGKP]: Class.BankerGKP,
};

/**
 * The class that plays a game. It is undefined for ludo and unknown games, and for those on trial unless the service is
 * on this machine.
 */
export async function tableClass(gameId: GameId): Promise<TableClass | undefined> {
  return (kinds[gameId] ?? (BUILD_SETTINGS.env === 'loc' ? onTrial[gameId] : undefined))?.();
}

/**
 * Fetches the files of a game that the player may soon play. A failure is ignored: `tableClass` asks for them again.
 */
export function fetchTableClass(gameId: GameId): void {
  tableClass(gameId).catch(() => {});
}
