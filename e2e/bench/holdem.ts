import type { Browser, Page } from 'playwright-core';
import { createService, type Service } from '../../service/app';
import type { Table } from '../../service/model';
import { GameType } from '../../src/app/GameType';
import { enter } from '../browser';
import { type Bench, median } from '../measures';
import { openTables } from '../tables';

/** Measures how quickly a bet at hold'em is shown. */
export const measure: Bench = async (browser) => {
  const service = await createService({ client: 'built' });
  try {
    return [{ what: 'ms until a bet is seen', value: await betSeen(browser, service), target: 35 }];
  } finally {
    await service.close();
  }
};

/** The milliseconds between the news of a bet and its picture, at a table where nothing else happens. */
async function betSeen(browser: Browser, service: Service): Promise<number> {
  // This player's club has tables without bots.
  const page = await enter(browser, `http://localhost:${service.port}/`, 'crowded');
  await page.addInitScript(watchPictures);
  await page.reload();
  const emptyTable = [...service.world.tables.values()].find(
    ({ gameId, bots }) => gameId === GameType.Holdem1 && !bots,
  ) as Table;
  await openTables(page, [
    { entry: { tableId: emptyTable.id, clubId: emptyTable.clubId, gid: GameType.Holdem1, isTournament: 0 } },
  ]);
  /** Sends an event to all sockets of tables. */
  const tell = (event: string, value: unknown) => {
    for (const { path, emit } of service.sockets.connections()) if (path !== '/info') emit(event, value);
  };
  // Seat 3 of the nine is at the upper left, where `pictureChanges` looks.
  const tellBet = (amount: number) =>
    tell('playerInfo', [{ uid: 9, seatId: 3, seated: 1, status: 'playing', name: 'Ana', wallet: 500, amount }]);
  // The table needs a moment to show what it is told on joining.
  await page.waitForTimeout(2000);
  tell('stateChange', { newState: 'PRE_FLOP', previousState: 'JOIN' });
  tellBet(0);
  const times: number[] = [];
  for (let bet = 1; bet <= 40; bet++) {
    await page.waitForTimeout(500);
    const seen = pictureChanges(page);
    // The bets come at different moments of a frame.
    await page.waitForTimeout(200 + bet);
    tellBet(100 * (bet % 2));
    times.push(await seen);
  }
  await page.close();
  return median(times);
}

/**
 * The milliseconds from the next news of the players to a new picture of the table's upper left quarter; NaN when it
 * stays the same for five seconds.
 */
function pictureChanges(page: Page): Promise<number> {
  return page.evaluate(() => Reflect.get(window, 'pictureChanges')());
}

/** Runs in the page, and gives it the function `pictureChanges`, which waits for a new picture of the table. */
function watchPictures(): void {
  // The time at which the page was last told of the players.
  let toldAt = Number.POSITIVE_INFINITY;
  window.WebSocket = class extends WebSocket {
    constructor(...values: ConstructorParameters<typeof WebSocket>) {
      super(...values);
      this.addEventListener('message', ({ data }) => {
        if (String(data).includes('"playerInfo"')) toldAt = performance.now();
      });
    }
  };
  // Resolves in the next frame, right after the canvas had its turn to draw: only then can its picture be read. Who asks
  // first for a frame has the first turn in it, and the timer lets the canvas ask first.
  const drawn = () => new Promise((resolve) => setTimeout(() => requestAnimationFrame(resolve)));

  async function pictureChanges(): Promise<number> {
    const size = 200;
    const pen = new OffscreenCanvas(size, size).getContext('2d', { willReadFrequently: true });
    const canvas = document.querySelector<HTMLCanvasElement>('#gameStageCanvas');
    if (!pen || !canvas) return Number.NaN;
    const { width, height } = canvas;
    // Returns the pixels of the part that is compared.
    const look = () => {
      // Only a part below the upper edge is compared: the notices there always move.
      pen.drawImage(canvas, 0, 0.05 * height, width / 2, 0.45 * height, 0, 0, size, size);
      return new Uint32Array(pen.getImageData(0, 0, size, size).data.buffer);
    };
    const deadline = performance.now() + 5000;
    let before: Uint32Array;
    do {
      await drawn();
      before = look();
      // The canvas draws fewer frames than the browser, and has no picture in the others.
    } while (before.every((pixel) => !pixel) && performance.now() < deadline);
    toldAt = Number.POSITIVE_INFINITY;
    while (performance.now() < deadline) {
      await drawn();
      const now = performance.now();
      if (toldAt < now && look().some((pixel, index) => pixel !== before[index])) return now - toldAt;
    }
    return Number.NaN;
  }
  Object.assign(window, { pictureChanges });
}
