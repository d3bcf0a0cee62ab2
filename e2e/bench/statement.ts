import { GameType } from '../../src/app/GameType';
import { enter, LOBBY_NOTICES } from '../browser';
import { type Bench, median } from '../measures';

const ROUNDS = 1000;

/** Measures how quickly the statement of a long night at one table shows. */
export const measure: Bench = async (browser, address) => {
  const page = await enter(browser, address, 'ann', LOBBY_NOTICES);
  const sum = { currType: 'USD', currAmt: -1234.5, usedJPTicket: 0 };
  // `currAmt` is what the player won, and `usedJPTicket` the number of jackpot tickets that he spent. `aof` would be 1
  // for a table where players go all in or fold, and `type` above 0 for a tournament.
  const row = { ...sum, gid: GameType.Holdem1, aof: 0, tid: 101, type: 0, datetime: '2024-03-05 21:04' };
  const rounds = Array.from({ length: ROUNDS }, (_, index) => ({
    ...row,
    rid: 10_100_000 + index,
    currAmt: index - 500.25,
  }));
  const reports = { WinLossByGame: [row], TableData: [row], RoundsData: rounds };
  for (const [name, items] of Object.entries(reports)) {
    await page.route(`**/get${name}.php`, (route) => route.fulfill({ json: { items, total: sum } }));
  }
  await page.click('#statementLink');
  /** The button in the first row of a view, which opens the next view. */
  const onward = (view: string) => page.locator(`.sheet.${view} > tbody > :first-child > :last-child button`);
  await onward('dates').click();
  await onward('games').click();

  const times: number[] = [];
  for (let turn = 0; turn < 7; turn++) {
    const ms = await onward('tables').evaluate(async (button: HTMLElement, count) => {
      performance.clearResourceTimings();
      button.click();
      while (document.querySelectorAll('.sheet.rounds > tbody > tr').length < count)
        await new Promise(requestAnimationFrame);
      // Waits until the frame with these rows is drawn.
      await new Promise((resolve) => setTimeout(resolve));
      const requests = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
      return performance.now() - (requests.find(({ name }) => name.includes('RoundsData'))?.responseEnd ?? 0);
    }, ROUNDS);
    times.push(ms);
    await page.goBack();
  }
  return [{ what: 'ms from the reply to a statement of 1000 rows', value: median(times), target: 100 }];
};
