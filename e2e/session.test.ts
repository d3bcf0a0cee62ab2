/*
 * Checks in a real browser how a player loses his session, with one page for each device. Both
 * tests log in by keyboard and reach the lobby; then a second login or the service itself ends the
 * session, and the page that lost it has to arrive at the login.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { address, browser } from './client';

/** Logs a player in on a new device, by keyboard only. */
async function logIn(name: string): Promise<Page> {
  // `browser.newPage` gives each page a browser context of its own, so two logins share no
  // `localStorage`.
  const page = await browser.newPage({ viewport: { width: 1280, height: 900 } });
  await page.goto(address);
  // Keys go to whatever has the focus: typed earlier, the name would miss its field.
  await page.locator('#loginUsername:focus').waitFor();
  await page.keyboard.type(name);
  await page.keyboard.press('Tab');
  await page.keyboard.type('secret');
  await page.keyboard.press('Enter');
  return page;
}
const inLobby = (page: Page) => page.locator('#gameListSection').waitFor();
const atLogin = (page: Page) => page.locator('#homePage').waitFor();
/** The records of a login that the device still has. */
const recordsLeft = (page: Page) =>
  page.evaluate(() => ['gameUser', 'sid'].filter((key) => localStorage.getItem(key) !== null));

test('a second device takes the session: the first is told, and sent out after its countdown', async () => {
  const first = await logIn('ann');
  await inLobby(first);
  // A reload keeps the session: nobody is asked whether to take it over.
  await first.reload();
  await inLobby(first);

  const second = await logIn('ann');
  await second.getByText('currently logged in on another device').waitFor();
  await second.locator('#dlg-confirm .btn-right').click();
  await inLobby(second);

  await first.getByText('has been logged in on another device').waitFor();
  await atLogin(first);
  expect(await recordsLeft(first)).toEqual([]);
  expect(await recordsLeft(second)).toEqual(['gameUser', 'sid']);
});

test('a player who comes back after the service has ended his session has to log in again', async () => {
  const page = await logIn('bea');
  await inLobby(page);
  // This unloads the app but keeps its `localStorage`. The later `goto` then loads the app afresh,
  // which a mere change of the hash would not do.
  await page.goto('about:blank');
  await fetch(`${address}faults/session`, { method: 'POST', body: JSON.stringify({ acc: 'bea' }) });
  await page.goto(`${address}#/gamelist/1`);
  await atLogin(page);
  expect(await page.inputValue('#loginUsername')).toBe('bea');
});
