import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, vi } from 'vitest';
import { createService, type Service, type ServiceOptions } from '../service/app';
import type { TableRooms } from '../service/tables';
import { openBrowser } from './browser';
import type { ScreenPoint } from './phone';

/** The game service against which the tests play: each test file that imports this module has its own. */
export let service: Service;
export let browser: Browser;
/** The address of the service, which also serves the built client there. */
export let address: string;

/** The options of the service, which a test file may change before its tests begin. */
export const options: ServiceOptions = { client: 'built' };

beforeAll(async () => {
  service = await createService(options);
  browser = await openBrowser();
  address = `http://localhost:${service.port}/`;
});
afterAll(async () => {
  await browser.close();
  await service.close();
});

/** Opens the first stake of a game in its usual form (0). Resolves with the room to which the player is sent. */
export async function openFirstStake(page: Page, gameId: number) {
  await page.goto(`${address}#/gamepage/${gameId}/0`);
  const tokenRequest = page.waitForRequest('**/getToken.php');
  await page.locator('#tableArea tbody tr').first().click();
  return (service.world.rooms as TableRooms).room(
    new URLSearchParams((await tokenRequest).postData() ?? '').get('tid')!,
  )!;
}

/** Touches a place of the canvas again and again until `isHeard`: what is to be touched may still be moving there. */
export async function touch(
  page: Page,
  place: ScreenPoint | (() => ScreenPoint),
  isHeard: () => boolean | Promise<boolean>,
): Promise<void> {
  const tapOnce = async () => {
    if (await isHeard()) return true;
    await page.touchscreen.tap(...(typeof place === 'function' ? place() : place));
    return vi.waitUntil(isHeard, 1000).catch(() => false);
  };
  await vi.waitUntil(tapOnce, 45_000);
}
