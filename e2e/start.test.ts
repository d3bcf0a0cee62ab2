/*
 * Loads the client's entry pages in a real browser and checks the weight of the login page, the
 * way back from a failed start, the plain side pages and the stop for outdated clients. Failures
 * are staged by answering the page's own requests through `route`, so the server itself keeps
 * running as usual.
 */
import { expect, test } from 'vitest';
import { visitLogin } from './bench/login';
import { address, browser } from './client';

test('the login page needs less than 100 kB of script and style', async () => {
  const { kB } = await visitLogin(browser, address);
  // Below 40 kB, some files would not have been counted.
  expect(kB).toBeGreaterThan(40);
  expect(kB).toBeLessThan(100);
});

test.each([
  ['no server answers', '**/getIniData.php*', 'Please contact customer service [10202]'],
  ['the settings do not come', '**/build_settings.js*', 'Failed to load data. Please try again later.'],
])('%s: the player reads so, and gets in once it works', async (_, broken, words) => {
  const page = await browser.newPage();
  // Set before `goto`, because the request goes out while the page loads.
  await page.route(broken, (route) => route.fulfill({ status: 502 }));
  await page.goto(address);
  await page.getByText(words).waitFor();
  // Lifted before the tap, or the new attempt would get the 502 again.
  await page.unroute(broken);
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.waitForSelector('#homeLoginBtn');
  await page.close();
});

test.each(['update.html', 'error.html'])('%s stands alone: nothing of the client starts there', async (name) => {
  const page = await browser.newPage();
  const requested: string[] = [];
  // Listens before `goto`, so that the first requests are recorded too.
  page.on('request', (request) => requested.push(request.url()));
  await page.goto(address + name);
  await page.locator('h1').waitFor();
  // Comparing a filtered list, not a count, makes a failure show the addresses that were loaded.
  expect(requested.filter((url) => /assets\/(start|lobby)-/.test(url))).toEqual([]);
  await page.close();
});

// The file "update.js" marks a client as recent enough: an operator removes it from those that are too old.
test.each([
  ['is gone', { status: 404 }],
  ['is gone and the host sends its start page instead', { contentType: 'text/html', body: '<!doctype html>' }],
])('a client whose marker %s is too old: the player is told', async (_, answer) => {
  const page = await browser.newPage();
  await page.route('**/update.js*', (route) => route.fulfill(answer));
  await page.goto(address);
  await page.getByRole('button', { name: 'Update' }).waitFor();
  await page.close();
});
