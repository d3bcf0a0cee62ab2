import type { Browser, Page } from 'playwright-core';
import { createService, type Service } from '../../service/app';
import type { Table } from '../../service/world';
import { enter } from '../browser';
import { at, type Bench, heapSize, type Measure, middle, scriptTimes } from '../measures';
import { choose, open } from '../tables';

const HOLDEM = 1;
const NOTES = ['We play fair', 'Welcome to the Global Lobby'];

/** How quickly a hand of hold'em is shown, and whether a long night wears the client out. */
export const measure: Bench = async (browser, address) => {
  const page = await enter(browser, address, 'nils', NOTES);
  const tables = [];
  for (let stake = 0; stake < 4; stake++) tables.push(await choose(page, stake, HOLDEM));
  await open(page, tables);
  const frames = await scriptTimes(browser, page, 40);
  await page.close();

  const hurried = await createService({ client: 'built', speed: 120 });
  try {
    return [
      { what: 'ms of script for a frame of four hold’em tables in play', value: at(frames, 0.5), target: 3 },
      { what: 'ms of script for the slowest frame of a hundred in play', value: at(frames, 0.99), target: 12 },
      { what: 'ms until a bet is seen', value: await betSeen(browser, hurried), target: 35 },
      ...(await longNight(browser, hurried)),
    ];
  } finally {
    await hurried.close();
  }
};

const addressOf = ({ port }: Service) => `http://localhost:${port}/`;

/** Looks on at so many tables. */
async function watch(page: Page, { world }: Service, count: number, fits: (table: Table) => boolean): Promise<void> {
  await page.addInitScript(watchPictures);
  await page.reload();
  const tables = [...world.tables.values()].filter((table) => table.gameId === HOLDEM && fits(table)).slice(0, count);
  const entries = tables.map(({ id, clubId }) => ({ tableId: id, clubId, gid: HOLDEM, isTournament: 0 }));
  await open(
    page,
    entries.map((entry) => ({ ms: 0, entry })),
  );
}

/** At a table where nothing else moves, from the moment at which the client hears of the bet. */
async function betSeen(browser: Browser, service: Service): Promise<number> {
  const page = await enter(browser, addressOf(service), 'crowded', ['We play fair']);
  await watch(page, service, 1, ({ bots }) => !bots);
  const tell = (event: string, value: unknown) => {
    for (const { path, emit } of service.sockets.connections()) if (path !== '/info') emit(event, value);
  };
  const tellBet = (amount: number) =>
    tell('playerInfo', [{ uid: 9, seatId: 3, seated: 1, status: 'playing', name: 'Ana', wallet: 500, amount }]);
  // Once the table has told what there is.
  await page.waitForTimeout(2000);
  tell('stateChange', { newState: 'PRE_FLOP', previousState: 'JOIN' });
  tellBet(0);
  const times: number[] = [];
  for (let time = 1; time <= 40; time++) {
    await page.waitForTimeout(500);
    const seen = pictureChanges(page, 0);
    await page.waitForTimeout(200 + time);
    tellBet(100 * (time % 2));
    times.push(await seen);
  }
  await page.close();
  return middle(times);
}

/** A thousand hands at four tables. */
async function longNight(browser: Browser, service: Service): Promise<Measure[]> {
  const page = await enter(browser, addressOf(service), 'nils', NOTES);
  let hands = 0;
  let errors = 0;
  page.on('pageerror', () => errors++);
  page.on('console', (message) => message.type() === 'error' && errors++);
  page.on('websocket', (socket) =>
    socket.on('framereceived', ({ payload }) => String(payload).includes('["result"') && hands++),
  );
  const heapAfter = async (count: number) => {
    while (hands < count) await page.waitForTimeout(200);
    return heapSize(page);
  };
  await watch(page, service, 4, ({ bots }) => bots > 3);
  // At first the browser learns the code by heart.
  const early = await heapAfter(1000);
  const growth = (await heapAfter(2000)) - early;
  const changes = await Promise.all([0, 1, 2, 3].map((slot) => pictureChanges(page, slot)));
  await page.close();
  return [
    { what: 'kB more after a thousand further hands', value: growth, target: 1000 },
    { what: 'errors in a thousand hands', value: errors, target: 0 },
    { what: 'tables that stand still after them', value: changes.filter(Number.isNaN).length, target: 0 },
  ];
}

/** Ms from the last news of the players to another picture of a quarter; not a number: it stays the same. */
function pictureChanges(page: Page, slot: number): Promise<number> {
  return page.evaluate((quarter) => Reflect.get(window, 'pictureChanges')(quarter), slot);
}

/** In the page. */
function watchPictures(): void {
  let heard = Number.POSITIVE_INFINITY;
  window.WebSocket = class extends WebSocket {
    constructor(...values: ConstructorParameters<typeof WebSocket>) {
      super(...values);
      this.addEventListener('message', ({ data }) => {
        if (String(data).includes('"playerInfo"')) heard = performance.now();
      });
    }
  };
  // A picture can be read in the frame that draws it only, and after its drawing.
  const drawn = () => new Promise((resolve) => setTimeout(() => requestAnimationFrame(resolve)));

  async function pictureChanges(quarter: number): Promise<number> {
    const size = 200;
    const pen = new OffscreenCanvas(size, size).getContext('2d', { willReadFrequently: true });
    const canvas = document.querySelector<HTMLCanvasElement>('#gameStageCanvas');
    if (!pen || !canvas) return Number.NaN;
    const { width, height } = canvas;
    // The notices at the upper edge always move.
    const [x, y] = [quarter % 2, quarter < 2 ? 0.1 : 1];
    const look = () => {
      pen.drawImage(canvas, (x * width) / 2, (y * height) / 2, width / 2, 0.45 * height, 0, 0, size, size);
      return new Uint32Array(pen.getImageData(0, 0, size, size).data.buffer);
    };
    await drawn();
    const before = look();
    heard = Number.POSITIVE_INFINITY;
    const patience = performance.now() + 5000;
    while (performance.now() < patience) {
      await drawn();
      const now = performance.now();
      if (heard < now && look().some((pixel, index) => pixel !== before[index])) return now - heard;
    }
    return Number.NaN;
  }
  Object.assign(window, { pictureChanges });
}
