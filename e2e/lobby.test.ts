import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { createService, type Service } from '../service/app';
import { openBrowser } from './browser';

let service: Service;
let browser: Browser;

beforeAll(async () => {
  service = await createService({ client: 'built' });
  browser = await openBrowser();
});
afterAll(async () => {
  await browser.close();
  await service.close();
});

/** Logs in and reads what there is to read. */
async function enter(acc: string, notes: string[]): Promise<Page> {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  await page.goto(`http://localhost:${service.port}/`);
  await page.fill('#loginUsername', acc);
  await page.fill('#loginPassword', 'x');
  await page.click('#homeLoginBtn');
  for (const note of notes) {
    const dialog = page.getByRole('dialog').filter({ hasText: note });
    await dialog.getByRole('button', { name: 'ok' }).click();
    await dialog.waitFor({ state: 'hidden' });
  }
  return page;
}

test('a newcomer sits down where little is at stake: a game, a heading, a row', async () => {
  const page = await enter('lena', ['We play fair', 'Welcome to the Global Lobby']);
  await page.getByRole('button', { name: 'No Limit Hold’em' }).click();
  await page.getByRole('button', { name: 'Stakes' }).click();
  const smallest = page.locator('tbody tr').first();
  expect(await smallest.textContent()).toContain('USD 0.25/0.5');
  const place = page.waitForRequest('**/getToken.php');
  await smallest.click();
  const tid = new URLSearchParams((await place).postData() ?? '').get('tid');
  expect(service.world.table(tid ?? '')?.item.name).toBe('Cents');
  await page.close();
});

test('a long list stays where the player looks while it is refreshed, and rests when he leaves', async () => {
  const page = await enter('crowded', ['We play fair']);
  await page.getByRole('button', { name: 'No Limit Hold’em' }).click();
  const row = page.locator('tbody tr').nth(150);
  await row.scrollIntoViewIfNeeded();
  const before = await row.boundingBox();
  await page.waitForResponse('**/getQJoinList.php');
  await page.waitForTimeout(200);
  expect(await row.boundingBox()).toEqual(before);

  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'No Limit Hold’em' }).waitFor();
  const more = page.waitForRequest('**/getQJoinList.php', { timeout: 6000 });
  await expect(more).rejects.toThrow('Timeout');
  await page.close();
});

test('names are shown as they were typed', async () => {
  const page = await enter('strange', ['We play fair', 'Rule 1 < rule 2 & <u>no</u> talking.']);
  await page.getByText('Welcome, <i>Strange</i> & Söhne').waitFor();
  await page.getByRole('button', { name: 'The <b>Very</b> Honourable Society' }).waitFor();
  await page.close();
});
