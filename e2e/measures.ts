import type { Browser, Page } from 'playwright-core';

/** A row of the table that `npm run bench` prints. */
export interface Measure {
  /** What was measured, with its unit. */
  what: string;
  value: number;
  /** The highest value that is good enough. */
  target: number;
}

/** The function that a file in "bench/" exports as `measure`. The pages that it opens are closed after it. */
export type Bench = (browser: Browser, address: string) => Promise<Measure[]>;

/** The median of some values, rounded to one decimal: a single outlier hardly changes it. */
export const median = (values: number[]) =>
  Math.round(10 * (values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0)) / 10;

/** The value below which this part of the sorted values lies, rounded to one decimal: half of them for 0.5. */
export const quantile = (sorted: number[], part: number) =>
  Math.round(10 * (sorted[Math.floor(part * sorted.length)] ?? 0)) / 10;

/** The milliseconds of script for each frame, over so many seconds, sorted. */
export async function scriptTimes(browser: Browser, page: Page, seconds: number): Promise<number[]> {
  await browser.startTracing(page, { categories: ['devtools.timeline'] });
  await page.waitForTimeout(seconds * 1000);
  const { traceEvents } = JSON.parse(String(await browser.stopTracing())) as Trace;
  // Frames of less than 100 microseconds had nothing to do.
  return traceEvents
    .filter(({ name, tdur = 0 }) => name === 'FireAnimationFrame' && tdur > 100)
    .map(({ tdur = 0 }) => tdur / 1000)
    .sort((a, b) => a - b);
}

/** The kB that the page's own things take, without garbage. */
export async function heapSize(page: Page): Promise<number> {
  const devtools = await page.context().newCDPSession(page);
  const sizes: number[] = [];
  // Single readings differ by hundreds of kB, because work goes on in between.
  while (sizes.length < 5) {
    await devtools.send('HeapProfiler.collectGarbage');
    const { usedSize } = await devtools.send('Runtime.getHeapUsage');
    sizes.push(usedSize);
    await page.waitForTimeout(100);
  }
  await devtools.detach();
  return Math.round(Math.min(...sizes) / 1000);
}

interface Trace {
  /** `tdur` is the time in microseconds for which the page's thread worked, without its waiting. */
  traceEvents: { name: string; tdur?: number }[];
}
