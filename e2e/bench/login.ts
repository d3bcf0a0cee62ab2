import { gzipSync } from 'node:zlib';
import type { Browser, Page } from 'playwright-core';
import { PHONE_SIZE } from '../browser';
import { type Bench, median } from '../measures';

/** Measures what it takes to get to the login page, each time as on the first visit. */
export const measure: Bench = async (browser, address) => {
  const visits = [];
  for (let visit = 0; visit < 7; visit++) visits.push(await visitLogin(browser, address));
  return [
    {
      what: 'kB of script and style until the login page shows',
      value: median(visits.map(({ kB }) => kB)),
      target: 100,
    },
    { what: 'ms from the address to a usable login page', value: median(visits.map(({ ms }) => ms)), target: 1000 },
  ];
};

/**
 * Milliseconds until the login button can be tapped, and the scripts and styles that had come by then, gzipped.
 * `prepare` sets up the page before anything is loaded.
 */
export async function visitLogin(browser: Browser, address: string, prepare?: (page: Page) => Promise<void>) {
  const page = await browser.newPage({ viewport: PHONE_SIZE });
  await prepare?.(page);
  await page.addInitScript(() => {
    requestAnimationFrame(function look() {
      const box = document.querySelector('#homeLoginBtn')?.getBoundingClientRect();
      const top = box && document.elementFromPoint(box.x + box.width / 2, box.y + box.height / 2);
      if (top?.closest('#homeLoginBtn')) performance.mark('usable');
      else requestAnimationFrame(look);
    });
  });
  await page.goto(address);
  const usable = await page.waitForFunction(() => {
    const ms = performance.getEntriesByName('usable')[0]?.startTime;
    if (!ms) return undefined;
    // What the page has fetched as data is no script, even if its name ends like one: texts come as "lang_en.json.js".
    const files = (performance.getEntriesByType('resource') as PerformanceResourceTiming[]).filter(
      ({ responseEnd, initiatorType }) => responseEnd <= ms && initiatorType !== 'fetch',
    );
    return { ms, files: files.map(({ name }) => name) };
  });
  const { ms, files } = (await usable.jsonValue()) ?? { ms: 0, files: [] };
  await page.close();

  const code = files.filter((file) => /\.(js|css)(\?|$)/.test(file));
  const sizes = await Promise.all(code.map(async (file) => gzipSync(await (await fetch(file)).arrayBuffer()).length));
  return { ms, kB: sizes.reduce((sum, size) => sum + size, 0) / 1000 };
}
