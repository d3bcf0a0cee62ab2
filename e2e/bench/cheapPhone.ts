import type { Browser, Page, Request } from 'playwright-core';
import { LOBBY_NOTICES, logIn, PHONE_SIZE } from '../browser';
import { type Bench, median } from '../measures';
import { phone } from '../phone';
import { chooseStake, showStakes } from '../tables';
import { visitLogin } from './login';

/** Measures a first visit up to a hold'em table: how much it fetches, and how long it takes on a cheap phone. */
export const measure: Bench = async (browser, address) => {
  const logins = [];
  for (let visit = 0; visit < 3; visit++) logins.push((await visitLogin(browser, address, slowDown)).ms);
  const { ms, codeKb, allKb } = await firstTable(browser, address, slowDown);
  return [
    { what: 'ms to a usable login page on a cheap phone', value: median(logins), target: 2500 },
    { what: 'ms from a tap on a stake to the felt on a cheap phone', value: Math.round(ms), target: 3000 },
    { what: "kB of script and style up to a first hold'em table", value: codeKb, target: 400 },
    { what: "kB in all up to a first hold'em table", value: allKb, target: 2000 },
  ];
};

/** Makes the processor four times slower, and the line one of 1.6 Mbit/s and 150 ms. */
async function slowDown(page: Page): Promise<void> {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await devtools.send('Network.enable');
  const line = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 94_000 };
  await devtools.send('Network.emulateNetworkConditions', line);
}

/**
 * Opens a first hold'em table, and returns how long its felt took after the tap, and how many kB were fetched, in all
 * and of code: up to three seconds later, since a table goes on fetching behind its felt. `prepare` sets up the page
 * before anything is loaded.
 */
export async function firstTable(browser: Browser, address: string, prepare?: (page: Page) => Promise<void>) {
  const page = await browser.newPage({ ...phone, viewport: PHONE_SIZE });
  // Requests are noted here, since the page's own list (`performance`) lacks the pictures: workers fetch them.
  const requests: Request[] = [];
  page.on('requestfinished', (request) => requests.push(request));
  await prepare?.(page);
  await logIn(page, address, 'chen', LOBBY_NOTICES);
  // The player looks at the lobby for ten seconds, and at the stakes for two.
  await page.waitForTimeout(10_000);
  await showStakes(page);
  await page.waitForTimeout(2000);
  const { ms } = await chooseStake(page, 0);
  await page.waitForTimeout(3000);

  const files = await Promise.all(
    requests.map(async (request) => ({
      name: request.url(),
      // The headers are subtracted from what came over the line, so a cached file would have less than 0.
      bytes: Math.max(0, (await request.sizes()).responseBodySize),
    })),
  );
  await page.close();
  const kB = (some: typeof files) => Math.round(some.reduce((sum, { bytes }) => sum + bytes, 0) / 1000);
  // Files that end in ".json.js" hold texts, and are no script.
  return { ms, allKb: kB(files), codeKb: kB(files.filter(({ name }) => /(?<!json)\.(js|css)(\?|$)/.test(name))) };
}
