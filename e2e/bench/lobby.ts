import type { CDPSession, Page } from 'playwright-core';
import { ClubId } from '../../service/model';
import { enter, LOBBY_NOTICES } from '../browser';
import { type Bench, median } from '../measures';
import { HOLDEM_STAKES } from '../tables';

/** Measures how quickly the lobby shows what the player wants, and whether it keeps memory that it no longer needs. */
export const measure: Bench = async (browser, address) => {
  const page = await enter(browser, address, 'ann', LOBBY_NOTICES);
  await page.locator('.game-tile').first().waitFor();
  const devtools = await page.context().newCDPSession(page);
  const lobby = await page.evaluate(() => location.hash);
  const rows = [
    { what: 'ms from a tap on a game to its stakes', value: await openGame(page, lobby), target: 200 },
    { what: 'ms of script to show 300 stakes', value: await showMany(page, devtools, lobby), target: 50 },
    { what: 'kB more after 180 further page changes', value: await changePages(page, devtools, lobby), target: 300 },
  ];
  await devtools.detach();
  return rows;
};

/** The milliseconds from a tap on a game to the first of its stakes. */
async function openGame(page: Page, lobby: string): Promise<number> {
  const times: number[] = [];
  for (let turn = 0; turn < 7; turn++) {
    await go(page, lobby, '.game-tile');
    times.push(
      await page.evaluate(async () => {
        const begin = performance.now();
        document.querySelector<HTMLElement>('.game-tile')?.click();
        while (!document.querySelector<HTMLElement>('#tableArea tbody tr')?.offsetParent)
          await new Promise(requestAnimationFrame);
        return performance.now() - begin;
      }),
    );
  }
  return median(times);
}

/** The milliseconds of script that it takes to show the stakes of the crowded club. */
async function showMany(page: Page, devtools: CDPSession, lobby: string): Promise<number> {
  const times: number[] = [];
  await devtools.send('Profiler.enable');
  // The interval is in microseconds.
  await devtools.send('Profiler.setSamplingInterval', { interval: 100 });
  for (let round = 0; round < 5; round++) {
    await go(page, lobby, '.game-tile');
    await page.evaluate((clubId) => sessionStorage.setItem('cid', clubId), String(ClubId.crowd));
    await devtools.send('Profiler.start');
    await go(page, HOLDEM_STAKES, '#tableArea tbody tr:nth-child(300)');
    times.push(scriptMs((await stopProfile(devtools)).profile));
  }
  await go(page, lobby, '.game-tile');
  return median(times);
}

/** The kB of memory that the page has gained after 180 changes between the lobby and a game. */
async function changePages(page: Page, devtools: CDPSession, lobby: string): Promise<number> {
  const change = async (times: number) => {
    for (let turn = 0; turn < times; turn += 2) {
      await go(page, HOLDEM_STAKES, '#tableArea tbody tr');
      await go(page, lobby, '.game-tile');
    }
    await devtools.send('HeapProfiler.collectGarbage');
    return (await devtools.send('Runtime.getHeapUsage')).usedSize / 1000;
  };
  const early = await change(20);
  return Math.round((await change(180)) - early);
}

/** Goes to an address of the client, and waits until this element of its page is shown. */
async function go(page: Page, address: string, selector: string): Promise<void> {
  await page.evaluate((hash) => {
    location.hash = hash;
  }, address);
  await page.locator(selector).first().waitFor();
}

/** The milliseconds of all script that ran, without the browser's own work and the waiting. */
function scriptMs({ nodes, samples = [], timeDeltas = [] }: Profile): number {
  const browserNodes = new Set(
    nodes
      .filter(({ callFrame }) => /^\((idle|program|root|garbage collector)\)$/.test(callFrame.functionName))
      .map(({ id }) => id),
  );
  return timeDeltas.reduce(
    (sum, delta, index) => (browserNodes.has(samples[index] ?? 0) ? sum : sum + delta / 1000),
    0,
  );
}

const stopProfile = (devtools: CDPSession) => devtools.send('Profiler.stop');
type Profile = Awaited<ReturnType<typeof stopProfile>>['profile'];
