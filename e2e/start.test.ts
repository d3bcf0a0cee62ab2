import type { Browser } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { createService, type Service } from '../service/app';
import { visitLogin } from './bench/login';
import { openBrowser } from './browser';

let service: Service;
let browser: Browser;
let address: string;

beforeAll(async () => {
  service = await createService({ client: 'built' });
  browser = await openBrowser();
  address = `http://localhost:${service.port}/`;
});
afterAll(async () => {
  await browser.close();
  await service.close();
});

test('the login page needs less than 120 kB of script and style', async () => {
  const { kB } = await visitLogin(browser, address);
  expect(kB).toBeGreaterThan(40);
  expect(kB).toBeLessThan(120);
});

test('a player whom no server answers reads so, and gets in once one does', async () => {
  const page = await browser.newPage();
  await page.route('**/getIniData.php*', (route) => route.fulfill({ status: 502 }));
  await page.goto(address);
  await page.getByText('Please contact customer service [10202]').waitFor();
  await page.unroute('**/getIniData.php*');
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.waitForSelector('#homeLoginBtn');
  await page.close();
});
