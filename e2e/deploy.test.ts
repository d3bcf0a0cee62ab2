import { once } from 'node:events';
import { readFileSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import express from 'express';
import { expect, test } from 'vitest';
import { PHONE_SIZE } from './browser';
import { address, browser } from './client';

/** Puts build/ into a folder of a plain host, which knows nothing of the service. */
async function deploy() {
  const service = new URL(address).origin;
  const changed = {
    backupDomains: [service],
    loginUrl: { zqk: `${service}/apis/ZQK/RealLogin.php` },
    miniGameLibURL: `${service}/lib/minigame_lib.js`,
  };
  const settings = `${readFileSync('build/build_settings.js')}Object.assign(BUILD_SETTINGS, ${JSON.stringify(changed)});`;
  const host = express();
  host.get('/club/build_settings.js', (_request, response) => void response.type('js').send(settings));
  host.use('/club', express.static('build'));
  const server = host.listen(0, '127.0.0.1');
  await once(server, 'listening');
  return { server, client: `http://127.0.0.1:${(server.address() as AddressInfo).port}/club/` };
}

test('in a folder of a host without a service, everything is there: login, photos to choose from, lobby', async () => {
  const { server, client } = await deploy();
  const page = await browser.newPage({ viewport: PHONE_SIZE });
  const missing: string[] = [];
  page.on('response', (response) => response.status() >= 400 && missing.push(response.url()));

  // The partner "zqk" sends a player who is logged in on another device: he gets in all the same.
  await page.goto(`${client}?vendor=zqk&key=twin&gid=1`);
  await page.getByRole('row', { name: '5/10' }).waitFor();

  await page.goto(client);
  await page.fill('#loginUsername', 'newcomer');
  await page.fill('#loginPassword', 'x');
  await page.click('#homeLoginBtn');
  await page.getByRole('radio', { name: '17' }).check({ force: true });
  await page.getByPlaceholder('Nickname').fill('Newcomer');
  await page.getByRole('button', { name: 'Create Profile' }).click();
  await page.getByText('We play fair').waitFor();
  await page.waitForLoadState('networkidle');
  // The lobby loads a page of the web store in advance. Its address in the settings is /frame.html, which only the
  // service has.
  expect(missing.filter((url) => !url.includes('/frame.html'))).toEqual([]);
  await page.close();
  server.close();
});
