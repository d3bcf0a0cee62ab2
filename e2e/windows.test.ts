/*
 * Opens two pages in one browser context, where they share cookies and local storage but not
 * session storage, and checks that neither takes over the other's player or club. The proof comes
 * from the service: `afterReload` catches a request of the reloaded page and looks up its session.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { logIn, PHONE_SIZE } from './browser';
import { address, browser, service } from './client';
import { HOLDEM_STAKES } from './tables';

const NOTES = ['We play fair'];

/** Reloads a window. Returns who plays in it, and for which of his clubs it shows stakes. */
async function afterReload(page: Page): Promise<string> {
  await page.bringToFront();
  // Where only the part after "#" changes, `goto` loads nothing anew; the reload does.
  await page.goto(address + HOLDEM_STAKES);
  // Not awaited yet: the request may go out before `reload` resolves.
  const asked = page.waitForRequest('**/getQJoinList.php');
  await page.reload();
  const form = new URLSearchParams((await asked).postData() ?? '');
  const session = service.world.session(form.get('_sessid') ?? '');
  return `${service.world.account(session?.uid)?.acc} in ${form.get('cid')}`;
}

test('two windows on one device keep their clubs, then their players, through a reload and a logout', async () => {
  const device = await browser.newContext({ viewport: PHONE_SIZE, hasTouch: true });
  const [first, second] = [await device.newPage(), await device.newPage()];
  // A login leads to club 1.
  await logIn(first, address, 'cleo', NOTES);
  await second.goto(`${address}#/gamelist/2`);
  await second.locator('#gameListSection').waitFor();
  expect([await afterReload(first), await afterReload(second)]).toEqual(['cleo in 1', 'cleo in 2']);

  await second.goto('about:blank');
  await logIn(second, address, 'dan', NOTES);
  expect(await afterReload(first)).toBe('cleo in 1');

  await first.goto(`${address}#/profile`);
  await first.click('#profileLogoutBtn');
  await first.click('#dlg-confirm .btn-right');
  await first.locator('#homePage').waitFor();
  // Club 1, not the 2 shown here before, since Dan's login came in between.
  expect(await afterReload(second)).toBe('dan in 1');
});
