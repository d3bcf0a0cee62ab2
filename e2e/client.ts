import type { Browser } from 'playwright-core';
import { afterAll, beforeAll } from 'vitest';
import { createService, type Service } from '../service/app';
import { openBrowser } from './browser';

/** The built client with a service of its own, for the tests of the file that imports it. */
export let service: Service;
export let browser: Browser;
export let address: string;

beforeAll(async () => {
  // Hands are dealt quickly, while people have their usual time.
  service = await createService({ client: 'built', speed: 10 });
  browser = await openBrowser();
  address = `http://localhost:${service.port}/`;
});
afterAll(async () => {
  await browser.close();
  await service.close();
});
