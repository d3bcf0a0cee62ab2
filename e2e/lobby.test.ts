/*
 * Drives the lobby in a real browser against the service that runs in the test's own process, so a
 * test can look into `service.world` or change it while the page is open. Each test enters under a
 * named account, goes through pages by click, key, touch or address, checks what is shown or where
 * the browser stands, and closes its page. The world outlives a single test, so a change to it has
 * to be undone. Requests and routes are set up before the action that triggers them.
 */
import { expect, onTestFinished, test } from 'vitest';
import { enter, LOBBY_NOTICES } from './browser';
import { address, browser, service, touch } from './client';
import { buttonAt, phone } from './phone';
import { HOLDEM_STAKES } from './tables';

test('a new player sorts the stakes to find the smallest, and opens their table by keyboard', async () => {
  const page = await enter(browser, address, 'lena', LOBBY_NOTICES);
  await page.getByRole('button', { name: 'No Limit Hold’em' }).click();
  await page.getByRole('button', { name: 'Stakes' }).click();
  const smallest = page.locator('tbody tr').first();
  expect(await smallest.textContent()).toContain('USD 0.25/0.5');
  const tokenRequest = page.waitForRequest('**/getToken.php');
  // The focus starts on the second row and goes back by one, so the first row is reached only if
  // the Tab key can stop at it.
  await page.locator('tbody tr').nth(1).focus();
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.press('Enter');
  const tid = new URLSearchParams((await tokenRequest).postData() ?? '').get('tid');
  expect(service.world.table(tid ?? '')?.item.name).toBe('Cents');
  await page.close();
});

test('stakes that could not be had can be asked for again', async () => {
  const page = await enter(browser, address, 'crowded');
  // Only the first request fails. The one that the reload button sends gets through to the
  // service.
  await page.route('**/getQJoinList.php', (route) => route.fulfill({ status: 500 }), { times: 1 });
  await page.getByRole('button', { name: 'No Limit Hold’em' }).click();
  await page.getByRole('button', { name: 'reload' }).click();
  // The player's club has 300 stakes.
  await page.locator('tbody tr').nth(299).waitFor();
  await page.close();
});

test('the rules of fair play close when the page changes, and show again in the lobby until they are read', async () => {
  // With no notices listed, the rules are still open when the test takes over.
  const page = await enter(browser, address, 'mia', []);
  const rules = page.getByRole('dialog').filter({ hasText: 'We play fair' });
  await rules.waitFor();
  await page.goto(`${address}#/jackpot`);
  await rules.waitFor({ state: 'hidden' });
  await page.goBack();
  await rules.getByRole('button', { name: 'ok' }).click();
  await page.getByText('Welcome to the Global Lobby').waitFor();
  await page.close();
});

test('a service that leaves out names still has a lobby, stakes and tournaments, and nothing reads "undefined"', async () => {
  const { world } = service;
  world.isTerse = true;
  // This runs even when the test fails, so the tests after it get a service with names again.
  onTestFinished(() => {
    world.isTerse = false;
  });
  const page = await enter(browser, address, 'lotte', LOBBY_NOTICES);
  // Each page has something that has to be seen on it. The routes name club 1 and its tournament 7001; "gamepage"
  // names game 1. A 0 at the end says that the game is not all-in-or-fold, or that the tournament is not over.
  for (const [route, row] of [
    ['gamelist/1', '.game-tile'],
    ['gamepage/1/0', 'tbody tr'],
    ['tournament/tournament_home/1', 'text=100 + 10'],
    ['tournament/tournament_event/1/7001/0', 'text=General Info'],
  ] as const) {
    await page.goto(`${address}#/${route}`);
    await page.locator(row).first().waitFor();
    // `innerText` leaves out what is hidden, so only text that a player could see counts.
    expect(await page.locator('body').innerText()).not.toMatch(/undefined|null|NaN/);
  }
  await page.close();
});

test('names are shown as they were typed', async () => {
  // If a name were inserted as HTML, its tags would vanish from the text, and these texts would
  // not be found.
  const page = await enter(browser, address, 'strange', ['We play fair', 'Rule 1 < rule 2 & <u>no</u> talking.']);
  await page.getByText('Welcome, <i>Strange</i> & Söhne').waitFor();
  await page.getByRole('button', { name: 'The <b>Very</b> Honourable Society' }).waitFor();
  await page.close();
});

test('the Back button holds the player at a table, and leads on from the page where he chose it', async () => {
  const page = await enter(browser, address, 'crowded', undefined, phone);
  const isAtRoute = (route: string) => page.url().endsWith(route);
  await page.getByRole('button', { name: 'No Limit Hold’em' }).click();
  const before = await page.evaluate(() => history.length);
  for (let visit = 0; visit < 2; visit++) {
    await page.getByRole('row', { name: '15/30' }).click();
    // Until the held entries are in place, a step back would leave the table for the stakes.
    await page.waitForFunction(() => history.state?.held);
    for (let step = 0; step < 3; step++) await page.goBack();
    expect(isAtRoute('#/gametable')).toBe(true);
    await touch(page, buttonAt('leaveTableIcon'), () => isAtRoute(HOLDEM_STAKES));
    // The next visit has to start from the entry of the stakes, since opening a page from there
    // drops the entries ahead of it. Otherwise two visits would add 44 entries instead of 22.
    await page.waitForFunction(() => history.state === null);
  }
  // The second visit has replaced the entries of the first: the table's own, and the 21 (`BACK_STEPS`) that hold the
  // player there.
  expect(await page.evaluate(() => history.length)).toBeLessThanOrEqual(before + 22);
  await page.goBack();
  await page.waitForURL('**/#/gamelist/*');

  // The address of the tables, when none is open, leads to the lobby, which opens once. Back leads on from there.
  const opened = await page.evaluateHandle(() => {
    // The list lives in the page and the handle refers to it, so it can be read after later
    // changes of route. Loading the page anew would lose it.
    const routes: string[] = [];
    addEventListener('hashchange', ({ newURL }) => routes.push(new URL(newURL).hash.split('/')[1] ?? ''));
    return routes;
  });
  for (const route of ['#/profile', '#/gametable']) await page.evaluate((to) => location.assign(to), route);
  await page.waitForURL('**/#/gamelist/*');
  // A lobby that opened a second time would do so after the URL already matches, so the test gives
  // it time to show up in the list.
  await page.waitForTimeout(500);
  expect(await opened.jsonValue()).toEqual(['profile', 'gametable', 'gamelist']);
  // The lobby has taken the place of the tables' entry. Were that entry still there, Back would
  // land on it instead of the profile.
  await page.goBack();
  expect(isAtRoute('#/profile')).toBe(true);

  // A player who goes on to another page at once is not brought back to the lobby.
  await page.evaluate(() => {
    const goOn = () => {
      if (!location.hash.startsWith('#/gamelist')) return;
      removeEventListener('hashchange', goOn);
      // The timeout lets the other listeners of this event finish before the player moves on.
      setTimeout(() => location.assign('#/leaderboard'));
    };
    addEventListener('hashchange', goOn);
    location.assign('#/gametable');
  });
  await page.waitForURL('**/#/leaderboard');
  // The leaderboard's address may be reached first and lost again, so the route is checked once
  // more after a pause.
  await page.waitForTimeout(500);
  expect(isAtRoute('#/leaderboard')).toBe(true);
  await page.close();
});
