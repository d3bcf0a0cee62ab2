import type { Browser, ViewportSize } from 'playwright-core';
import type { Service } from '../../service/app';
import { createRandom } from '../../service/luck';
import { type Account, ClubId, type Table } from '../../service/model';
import type { TableRooms } from '../../service/tables';
import type { Room } from '../../service/tables/room/contract';
import type { World } from '../../service/world';
import type { $app as app } from '../../src/app/app';
import { GameType } from '../../src/app/GameType';
import { enter, LOBBY_NOTICES } from '../browser';
import { watchGraphics } from '../graphics';
import { phone } from '../phone';
import { playLudo } from './ludo';
import { sitAt } from './seated';
import { type Night, pause, type Sitting } from './sitting';
import { playTourney } from './tourney';
import { playMachine } from './videoPoker';

declare const $app: typeof app;

/** A game that is played through a night. */
export interface Game {
  /** The game's number; a tournament has none. */
  gameId?: number;
  /** Opens a table of the game beside those that are open. */
  open(night: Night): Promise<Sitting> | Sitting;
}

/** A screen in the shape of a phone's, but so small that a machine without a graphics card keeps up. */
export const SMALL_SCREEN = { width: 216, height: 384 };

/** Begins a night: logs a player in on a phone, with enough money for any run of bad luck. */
export async function beginNight(
  browser: Browser,
  service: Service,
  { seed, viewport }: { seed: number; viewport: ViewportSize },
): Promise<Night> {
  const page = await enter(browser, `http://localhost:${service.port}/`, 'nils', LOBBY_NOTICES, { ...phone, viewport });
  await watchGraphics(page);
  await page.reload();
  const account = service.world.accountNamed('nils') as Account;
  service.world.change(account, ClubId.globalLobby, 1e7);
  // When the player has too few chips for another hand, some are bought for him, up to the least buy-in.
  Object.assign(account.settings, { isAutoRebuy: 1, chipsLeft: 0, addChips: 0 });
  return { service, page, account, random: createRandom(seed) };
}

/**
 * The games of a night: a busy table of each game of the Global Lobby, and further ones with cents, with all in or
 * fold, with insurance in every hand and with a bank that the player can take; ludo and a tournament.
 */
export function everyGame({ tables, rooms }: World, only?: number[]): Game[] {
  const isWanted = (gameId: number) => only?.includes(gameId) ?? true;
  const kinds = new Map<string, Table>();
  for (const table of tables.values()) {
    const { gameId, item, rules, bank, staged, bots } = table;
    const kind = [
      gameId,
      rules.decimal,
      gameId === GameType.Holdem1 && item.isAoF,
      staged === 'allIn',
      Boolean(bank?.isForPeople),
    ].join();
    const isOpen = table.clubId === ClubId.globalLobby && !table.password && isWanted(gameId);
    // Of each kind the busiest table is played, among those with at most five bots: fuller ones may have no free seat.
    if (isOpen && bots < 6 && bots > (kinds.get(kind)?.bots ?? -1)) kinds.set(kind, table);
  }
  const chosen = [...kinds.values()];
  // Bots that come and go at hundreds of other tables would keep the service busy.
  for (const table of tables.values()) if (!chosen.includes(table)) (rooms as TableRooms).room(table.id)?.clock.close();
  const ludo = isWanted(GameType.LudoKing) ? [{ gameId: GameType.LudoKing, open: playLudo }] : [];
  const tourney = isWanted(GameType.Holdem1) ? [{ open: playTourney }] : [];
  return [...chosen.map(atTable), ...ludo, ...tourney];
}

function atTable({ id, clubId, gameId }: Table): Game {
  async function open(night: Night): Promise<Sitting> {
    const { page, service } = night;
    const sitting = (gameId === GameType.videoPoker ? playMachine : sitAt)(
      night,
      (service.world.rooms as TableRooms).room(id) as Room,
    );
    await page.evaluate((table) => $app.gameTableFunc.addGameTable(...table), [id, clubId, gameId] as const);
    return sitting;
  }
  return { gameId, open };
}

/** The games in sets of four. The last set is filled up with the first games. */
export function inFours(games: Game[]): Game[][] {
  const firsts = Array.from({ length: Math.ceil(games.length / 4) }, (_, set) => 4 * set);
  return firsts.map((first) => [...new Set([...games, ...games].slice(first, first + 4))]);
}

/** Opens a table of each of these games. Their clocks stand still until all are open. */
export async function openSet(night: Night, games: Game[]): Promise<Sitting[]> {
  const sittings: Sitting[] = [];
  const holds: (() => void)[] = [];
  await night.page.waitForFunction(() => Reflect.get(window, '$app')?.gameTableFunc?.addGameTable);
  for (const game of games) {
    const sitting = await game.open(night);
    holds.push(sitting.clock.hold());
    const isOpen = (count: number) => $app.gameTable.length === count;
    await night.page.waitForFunction(isOpen, sittings.push(sitting), { polling: 30, timeout: 90_000 });
  }
  for (const letGo of holds) letGo();
  return sittings;
}

/** Looks after each table, unless the player only watches. Returns the function that leaves for the lobby. */
export function keepPlaying({ page }: Night, sittings: Sitting[], isWatching = () => false): () => Promise<void> {
  let isPlaying = true;
  const tending = sittings.map(async (sitting) => {
    for (; isPlaying; await pause(50)) if (!isWatching()) await sitting.tend();
  });
  return async () => {
    isPlaying = false;
    await Promise.all(tending);
    for (const sitting of sittings) await sitting.end();
    await page.evaluate(async () => {
      // With true the player is not asked whether he is sure.
      for (const table of [...$app.gameTable]) await $app.gameTableFunc.leaveGameTable(table, true);
    });
    await page.waitForURL(({ hash }) => hash !== '#/gametable');
  };
}
