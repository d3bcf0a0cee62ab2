import type { Browser, Page } from 'playwright-core';
import { enter } from '../browser';
import { at, type Bench, heapSize, middle, scriptTimes } from '../measures';
import { type Chosen, choose, leave, open } from '../tables';

const ACCOUNT = 'theo';

/** How the tables feel, alone and four at a time. */
export const measure: Bench = async (browser, address) => {
  const page = await enter(browser, address, ACCOUNT, ['We play fair', 'Welcome to the Global Lobby']);
  await page.addInitScript(countPictures);
  await page.reload();

  // Nobody knows at once what he wants to play.
  await page.waitForTimeout(2000);

  const tables: Chosen[] = [];
  for (let stake = 0; stake < 4; stake++) tables.push(await choose(page, stake));
  const [first, ...next] = tables.map(({ ms }) => ms);
  await open(page, tables);
  const pictures = await page.evaluate(() => Math.round(Reflect.get(window, 'pictures')()));
  const frames = await frameTimes(browser, page, address);
  return [
    { what: 'ms from a tap on a stake to its table, the first', value: Math.round(first ?? 0), target: 1500 },
    { what: 'ms from a tap on a stake to its table, the next', value: middle(next), target: 600 },
    { what: 'MB of pictures with four tables', value: pictures, target: 200 },
    { what: 'ms of script for a frame of four tables', value: at(frames, 0.5), target: 2 },
    { what: 'ms of script for the slowest frame of a hundred', value: at(frames, 0.99), target: 8 },
    { what: 'kB more after 40 further tables', value: await comeAndGo(page, tables.slice(0, 1)), target: 800 },
  ];
};

/** Ms of each frame, sorted, while every seat is taken and nobody moves. */
async function frameTimes(browser: Browser, page: Page, address: string): Promise<number[]> {
  const tell = (order: object) =>
    fetch(`${address}faults/sockets`, {
      method: 'POST',
      body: JSON.stringify({ acc: ACCOUNT, path: '/g1', ...order }),
    });
  const head = '/dist/images/variation-img/app_images/default_profiles/1.png';
  const seatInfo = Array.from({ length: 9 }, (_, seatId) => {
    return { seatId, uid: 900 + seatId, status: 'playing', wallet: 1000 + seatId, name: `Player ${seatId}`, head };
  });
  await tell({ do: 'send', event: 'newObserver', args: [{ seatInfo }] });
  await tell({ do: 'freeze' });
  await page.waitForTimeout(4000);
  return scriptTimes(browser, page, 6);
}

/** Most of it are the widths of the last thousand texts, which the canvas keeps: after 300 tables nothing is added. */
async function comeAndGo(page: Page, table: Chosen[]): Promise<number> {
  const visit = async (times: number) => {
    for (let time = 0; time < times; time++) await open(page, table);
    await leave(page);
    return heapSize(page);
  };
  const early = await visit(50);
  return (await visit(40)) - early;
}

/** In the page: `pictures()` tells how many MB the graphics card holds for it. */
function countPictures(): void {
  const sizes = new Map<WebGLTexture | null, number>();
  let bound: WebGLTexture | null = null;
  const gl = WebGL2RenderingContext.prototype;
  const { bindTexture, deleteTexture, texImage2D } = gl;
  gl.bindTexture = function (target, texture) {
    bound = texture;
    bindTexture.call(this, target, texture);
  };
  gl.deleteTexture = function (texture) {
    sizes.delete(texture);
    deleteTexture.call(this, texture);
  };
  gl.texImage2D = function (...values: unknown[]) {
    const source = values[5] as { width: number; height: number };
    const [width, height] = values.length > 6 ? [values[3], values[4]] : [source.width, source.height];
    sizes.set(bound, (Number(width) * Number(height) * 4) / 1e6);
    Reflect.apply(texImage2D, this, values);
  };
  Object.assign(window, { pictures: () => [...sizes.values()].reduce((sum, size) => sum + size, 0) });
}
