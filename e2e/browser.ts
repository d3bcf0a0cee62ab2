import { type Browser, type BrowserContextOptions, chromium, type Page } from 'playwright-core';

/** Starts the machine's own Chromium, without the requests that it makes for itself. */
export function openBrowser(): Promise<Browser> {
  return chromium.launch({
    executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
    args: [
      '--disable-background-networking',
      '--disable-component-update',
      '--disable-sync',
      '--disable-quic',
      // A camera and a microphone that play a test picture and sound, and no questions about them.
      '--use-fake-device-for-media-stream',
      '--use-fake-ui-for-media-stream',
    ],
  });
}

export const PHONE_SIZE = { width: 390, height: 844 };

/** The notices that a new name reads and closes after the login, since it begins in the Global Lobby. */
export const LOBBY_NOTICES = ['We play fair', 'Welcome to the Global Lobby'];

/**
 * Logs in on a new device. `notes` are the notices that the player then reads and closes; if left out, only the rules of
 * fair play, which are shown in every club.
 */
export async function enter(
  browser: Browser,
  address: string,
  acc: string,
  notes = ['We play fair'],
  device: BrowserContextOptions = { viewport: PHONE_SIZE, hasTouch: true },
): Promise<Page> {
  const page = await browser.newPage(device);
  await logIn(page, address, acc, notes);
  return page;
}

/** Logs in on this page, and closes the dialogs with these notices. A new name gets in with any password. */
export async function logIn(page: Page, address: string, acc: string, notes: string[]): Promise<void> {
  await page.goto(address);
  await page.fill('#loginUsername', acc);
  await page.fill('#loginPassword', 'x');
  await page.click('#homeLoginBtn');
  for (const note of notes) {
    const dialog = page.getByRole('dialog').filter({ hasText: note });
    await dialog.getByRole('button', { name: 'ok' }).click();
    await dialog.waitFor({ state: 'hidden' });
  }
}
