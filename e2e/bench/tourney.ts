import type { Page } from 'playwright-core';
import { ClubId } from '../../service/model';
import { enter } from '../browser';
import { type Bench, median } from '../measures';

/** Measures the page of a tournament with 2000 players, while it runs. */
export const measure: Bench = async (browser, address) => {
  // Players called "crowded", with any number, belong to the club that has this tournament.
  const page = await enter(browser, address, 'crowded9');
  await page.evaluate((clubId) => {
    location.hash = `#/tournament/tournament_home/${clubId}`;
  }, ClubId.crowd);
  await page.locator('.tn-row').first().click();

  await page.click('[data-panel=tables] summary');
  await page.locator('.tn-tables .item').nth(200).waitFor();
  // From now on the page notes how long each piece of live data takes.
  await page.evaluate(`{
    const { updateRealTimeDetail } = $app.tournamentFunc;
    window.drawTimes = [];
    $app.tournamentFunc.updateRealTimeDetail = (data) => {
      const text = JSON.stringify(data);
      const begin = performance.now();
      updateRealTimeDetail(JSON.parse(text));
      drawTimes.push(performance.now() - begin);
    };
  }`);
  const tablesMoved = await pxMoved(page, '#mainArea');
  const times = (await page.evaluate('drawTimes')) as number[];

  await page.click('[data-panel=players] summary');
  return [
    { what: 'ms of script to read and draw the live data of 2000 players', value: median(times), target: 16 },
    { what: 'px that the list of their tables moves meanwhile', value: tablesMoved, target: 0 },
    { what: 'px that the list of the players moves', value: await pxMoved(page, '.tn-players .scroll'), target: 0 },
  ];
};

/** Scrolls a list far down, waits for live data and a new ranking, and returns by how many px the list has moved. */
async function pxMoved(page: Page, selector: string): Promise<number> {
  const list = page.locator(selector);
  await list.evaluate((element) => element.scrollTo(0, 8000));
  await page.waitForTimeout(7000);
  return Math.abs(8000 - (await list.evaluate(({ scrollTop }) => scrollTop)));
}
