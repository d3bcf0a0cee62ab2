import type { Browser } from 'playwright-core';

/** A row of the table that `npm run bench` prints. */
export interface Measure {
  what: string;
  value: number;
  /** It shall not be more. */
  target: number;
}

/** What a file in "bench/" exports as `measure`. The pages that it opens are closed for it. */
export type Bench = (browser: Browser, address: string) => Promise<Measure[]>;

/** One slow moment of the machine changes nothing. */
export const middle = (values: number[]) =>
  Math.round(10 * (values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0)) / 10;
