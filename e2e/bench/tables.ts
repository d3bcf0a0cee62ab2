import type { Page } from 'playwright-core';
import { enter, LOBBY_NOTICES } from '../browser';
import { type Bench, heapSize, median } from '../measures';
import { type ChosenTable, chooseStake, openTables, showStakes } from '../tables';

/** Measures how quickly tables open, and how much memory they leave behind. */
export const measure: Bench = async (browser, address) => {
  const page = await enter(browser, address, 'theo', LOBBY_NOTICES);
  // As for most players, the browser has the client's files already.
  await page.reload();

  // The player needs a moment to choose, in which the client fetches the code of its tables.
  await page.waitForTimeout(2000);

  const tables: ChosenTable[] = [];
  for (let stake = 0; stake < 4; stake++) tables.push(await chooseStake(page, stake));
  const [first, ...next] = tables.map(({ ms }) => ms);
  return [
    { what: 'ms from a tap on a stake to its table, the first', value: Math.round(first ?? 0), target: 1500 },
    { what: 'ms from a tap on a stake to its table, the next', value: median(next), target: 600 },
    { what: 'kB more after 40 further tables', value: await comeAndGo(page, tables.slice(0, 1)), target: 800 },
  ];
};

/**
 * The kB that 40 tables leave behind after 50 others. They include the measures of texts, of which the canvas keeps the
 * last thousand.
 */
async function comeAndGo(page: Page, table: ChosenTable[]): Promise<number> {
  const visit = async (times: number) => {
    for (let time = 0; time < times; time++) await openTables(page, table);
    await showStakes(page);
    return heapSize(page);
  };
  const early = await visit(50);
  return (await visit(40)) - early;
}
