import { expect, test } from 'vitest';
import { ClubId } from '../service/model';
import { enter, logIn } from './browser';
import { address, browser, service, touch } from './client';
import { buttonAt, phone, type ScreenPoint, seatAt } from './phone';
import { HOLDEM_STAKES } from './tables';

/** The seat at the bottom of the table. */
const SEAT = seatAt('s1');
const MENU = buttonAt('menuIcon');

test('chips come to the table and back to the club, and every number tells the same', async () => {
  // Players called "crowded", with any number, begin with 5,000 dollars in the club `crowd`. Its tables have no bots,
  // so no hand changes these chips.
  const page = await enter(browser, address, 'crowded2', undefined, phone);
  await page.getByRole('button', { name: 'No Limit Hold’em' }).click();
  await page.locator('tbody tr').filter({ hasText: 'USD 5/10' }).first().click();

  const { world } = service;
  const account = world.accountNamed('crowded2')!;
  /** The player's chips as the service has them: in the club, and at its tables. */
  const chips = () => ({
    credit: world.credit(account, ClubId.crowd),
    wallet: [...world.tables.values()].reduce(
      (sum, { id }) => sum + (world.rooms.seatOf(id, account.uid)?.wallet ?? 0),
      0,
    ),
  });
  const shown = page.getByRole('dialog').filter({ visible: true });
  const slider = shown.getByRole('slider');
  const amount = shown.locator('[data-field="amount"]');

  const openDialog = (place: ScreenPoint, text: string) =>
    touch(page, place, () => shown.filter({ hasText: text }).isVisible());
  /** Buys or withdraws chips by the table's menu: so many steps above the least. Returns the chosen amount. */
  const changeChips = async (entry: string, steps: number, confirm: string) => {
    await openDialog(MENU, entry);
    expect(await shown.locator('[data-field="credit"]').textContent()).toBe(
      `${chips().credit.toLocaleString('en')} USD`,
    );
    await shown.getByRole('button', { name: entry }).click();
    for (let step = 0; step < steps; step++) await slider.press('ArrowRight');
    const chosen = Number(await amount.textContent());
    await shown.getByRole('button', { name: confirm }).click();
    return chosen;
  };

  await openDialog(SEAT, 'Club balance');
  await slider.press('ArrowRight');
  await shown.getByRole('button', { name: 'join game' }).click();
  // The least buy-in is 200, and a step of the slider 20. A top-up begins with one step, and a withdrawal with 0.
  await expect.poll(chips).toEqual({ credit: 4780, wallet: 220 });

  expect(await changeChips('top up', 3, 'Top-Up')).toBe(80);
  await expect.poll(chips).toEqual({ credit: 4700, wallet: 300 });

  await page.reload();
  expect(await changeChips('withdraw', 2, 'confirm withdrawal')).toBe(40);
  await expect.poll(chips).toEqual({ credit: 4740, wallet: 260 });

  await openDialog(MENU, 'leave table');
  await shown.getByRole('button', { name: 'leave table' }).click();
  await page.waitForURL(`**/${HOLDEM_STAKES}`);
  expect(chips()).toEqual({ credit: 5000, wallet: 0 });
  await page.close();
});

test('a player who leaves a table while his line is dead is told so, and is out with one more tap', async () => {
  const page = await browser.newPage(phone);
  let isDead = false;
  // The addresses of all event sockets contain "EIO".
  await page.routeWebSocket(/EIO/, (client) => {
    const server = client.connectToServer();
    client.onMessage((message) => isDead || server.send(message));
    server.onMessage((message) => isDead || client.send(message));
  });
  await logIn(page, address, 'crowded3', ['We play fair']);
  await page.getByRole('button', { name: 'No Limit Hold’em' }).click();
  await page.locator('tbody tr').filter({ hasText: 'USD 5/10' }).first().click();
  const join = page.getByRole('button', { name: 'join game' });
  await touch(page, SEAT, () => join.isVisible());
  await join.click();
  await page.getByText('You have bought-in').waitFor();

  isDead = true;
  const warning = page.getByText('Leave again to go all the same.');
  await touch(page, buttonAt('leaveTableIcon'), () => warning.isVisible());
  // The warning stays long enough to be read.
  await page.waitForTimeout(1200);
  expect(await warning.isVisible()).toBe(true);
  await page.touchscreen.tap(...buttonAt('leaveTableIcon'));
  await page.waitForURL(`**/${HOLDEM_STAKES}`);
  await page.close();
});
