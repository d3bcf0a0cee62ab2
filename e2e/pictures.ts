/**
 * Takes the pictures of the README: the lobby, that of tambola, and tables in play as somebody sees them who has just
 * come in.
 */

import { mkdirSync } from 'node:fs';
import sharp from 'sharp';
import { createService } from '../service/app';
import { ClubId } from '../service/model';
import { GameType } from '../src/app/GameType';
import type { GameId } from '../src/wire/basics';
import { enter, LOBBY_NOTICES, openBrowser, PHONE_SIZE } from './browser';
import { phone } from './phone';

const service = await createService({ client: 'built', seed: 3 });
const browser = await openBrowser();
const device = { ...phone, viewport: PHONE_SIZE, deviceScaleFactor: 1.5 };
const page = await enter(browser, `http://localhost:${service.port}/`, 'Ayu', LOBBY_NOTICES, device);
mkdirSync('docs', { recursive: true });

/** Takes a picture of the page after this time, and keeps it in "docs/". */
async function take(name: string, afterMs: number): Promise<void> {
  await page.waitForTimeout(afterMs);
  await sharp(await page.screenshot())
    .resize(390)
    .webp({ quality: 85 })
    .toFile(`docs/${name}.webp`);
}

/** Opens for each game the table with the most bots. */
async function watch(...games: GameId[]): Promise<void> {
  const clubId = ClubId.globalLobby;
  const tables = [...service.world.tables.values()]
    .filter((table) => table.clubId === clubId)
    .sort((a, b) => b.bots - a.bots);
  const entries = games.map((gid) => ({ tableId: tables.find(({ gameId }) => gameId === gid)?.id, clubId, gid }));
  // Any page of the lobby closes the tables that are still open.
  await page.evaluate("location.hash = '#/jackpot'");
  await page.locator('#jackpotArea').waitFor();
  await page.evaluate(`sessionStorage.gameTable = '${JSON.stringify(entries)}'; location.hash = '#/gametable'`);
  await page.waitForFunction(`$app.gameTable.filter((table) => table.joined).length === ${games.length}`, 0, {
    timeout: 90_000,
  });
}

await take('lobby', 1500);
await watch(GameType.Holdem1);
await take('holdem', 4000);
await watch(GameType.DominoQQ, GameType.BankerPoker, GameType.Masuk11, GameType.videoPoker);
await take('four-tables', 6000);
await page.evaluate(`location.hash = '#/tambola/lobby/${ClubId.globalLobby}'`);
await take('tambola', 2500);

await browser.close();
await service.close();
