import type { Page } from 'playwright-core';
import { GameType } from '../src/app/GameType';

/** The route to the page with the stakes of hold'em. With 1 at its end it would lead to those of all-in or fold. */
export const HOLDEM_STAKES = `#/gamepage/${GameType.Holdem1}/0`;

export interface ChosenTable {
  /** The milliseconds until the table's felt was seen. */
  ms: number;
  /** The table's entry in the list of open tables that the client stores. */
  entry: unknown;
}

/** Taps on one of the stakes of a game, counted from 0, and waits for the table. */
export async function chooseStake(page: Page, stake: number, gid: number = GameType.Holdem1): Promise<ChosenTable> {
  await showStakes(page, gid);
  const row = page.locator('#tableArea tbody tr').nth(stake);
  await row.waitFor();
  const begin = await row.evaluate((tapped: HTMLElement) => {
    tapped.click();
    return performance.now();
  });
  const seen = await feltSeen(page, 1);
  return { ms: seen - begin, entry: await page.evaluate(() => JSON.parse(sessionStorage.gameTable)[0]) };
}

/** Shows the stakes of a game in the lobby, which closes all open tables. */
export async function showStakes(page: Page, gid: number = GameType.Holdem1): Promise<void> {
  await page.evaluate((game) => {
    location.hash = `#/gamepage/${game}/0`;
  }, gid);
  await page.locator('#tableArea tbody tr').first().waitFor();
}

/** Opens these tables as a reload does. */
export async function openTables(page: Page, tables: Pick<ChosenTable, 'entry'>[]): Promise<void> {
  await showStakes(page);
  const entries = tables.map(({ entry }) => entry);
  await page.evaluate((record) => {
    sessionStorage.gameTable = record;
    location.hash = '#/gametable';
  }, JSON.stringify(entries));
  await feltSeen(page, entries.length);
}

/** Resolves with the moment, by `performance.now()`, at which this many tables show their green cloth. */
function feltSeen(page: Page, tables: number): Promise<number> {
  return page.evaluate(async (count) => {
    const pen = new OffscreenCanvas(1, 1).getContext('2d', { willReadFrequently: true });
    // Points of the felt beside the texts, where no chips lie.
    const spots =
      count === 1 ? [[0.35, 0.62]] : [0, 1, 2, 3].map((slot) => [0.175 + (slot % 2) / 2, slot < 2 ? 0.31 : 0.81]);
    const isGreen = ([x = 0, y = 0]: number[]) => {
      const canvas = document.querySelector<HTMLCanvasElement>('#gameStageCanvas');
      if (!canvas || !pen || document.querySelector('.tableLoading')) return false;
      pen.drawImage(canvas, -x * canvas.width, -y * canvas.height);
      const [red = 0, green = 0, blue = 0] = pen.getImageData(0, 0, 1, 1).data;
      return green > red + 20 && green > blue + 10;
    };
    // Resolves in the next frame, right after the canvas had its turn to draw: only then can its picture be read. Who
    // asks first for a frame has the first turn in it, and the timer lets the canvas ask first.
    const drawn = () => new Promise((resolve) => setTimeout(() => requestAnimationFrame(resolve)));
    const deadline = performance.now() + 60_000;
    while (!spots.slice(0, count).every(isGreen)) {
      if (performance.now() > deadline) throw new Error('There is no felt to be seen');
      await drawn();
    }
    return performance.now();
  }, tables);
}
