import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { type Account, ClubId } from '../service/model';
import type { Room } from '../service/tambola/room';
import { enter } from './browser';
import { address, browser, service } from './client';

const orderTrouble = (what: object) => fetch(`${address}faults`, { method: 'POST', body: JSON.stringify(what) });

/** Hides the page while the room goes on, as when the player looks at something else. */
async function lookAway(page: Page, meanwhile: () => void): Promise<void> {
  const setHidden = (hidden: boolean) =>
    page.evaluate(`Object.defineProperty(document, 'hidden', { value: ${hidden}, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'))`);
  await setHidden(true);
  meanwhile();
  await setHidden(false);
}

test('tambola: chosen tickets are bought and marked, a line is won, and a second chance outlives a reload', async () => {
  // The notices of the lobby are left open: they close when the page changes.
  const page = await enter(browser, address, 'lucky', []);
  await page.waitForURL('**/gamelist/*');
  const account = service.world.accountNamed('lucky') as Account;
  const { head } = account;
  await page.goto(`${address}#/tambola/lobby/${ClubId.globalLobby}`);
  await orderTrouble({ path: 'getLiveInfo.php', reply: { errCode: 7, errMsg: 'The room is resting.' }, times: 1 });
  await page.getByRole('button', { name: 'GO Sphinx' }).click();
  await page.getByText('The room is resting.').waitFor();

  await page.getByRole('button', { name: 'SELECT TICKETS' }).click();
  const offers = page.locator('#tblSelectionCon > button');
  await offers.nth(3).click();
  const chosen = await offers.nth(3).textContent();
  await page.getByRole('button', { name: 'REFRESH' }).click();
  // A second tap on a ticket takes it out of the choice again, so only the one that was chosen before is bought.
  await offers.nth(3).dblclick();
  await page.getByRole('button', { name: 'BUY 1 TICKETS' }).click();
  await page.getByRole('button', { name: 'CANCEL PURCHASE' }).waitFor();

  // Room 3207 is "Sphinx".
  const room = service.hall.room(3207) as Room;
  // For this player the top line is full before the tenth ball.
  await lookAway(page, () => room.skipTo(10));
  const ticket = page.locator('#selfTicketSec .tbl-ticket');
  expect(await ticket.textContent()).toBe(chosen);
  const topLine = room.ticketsOf(account, room.running)[0]?.card[0]?.filter(Boolean).map(String);
  expect((await ticket.locator('.mark').allTextContents()).slice(0, 5)).toEqual(topLine);
  await page.getByRole('button', { name: 'Top Line' }).click();
  await page.locator('#tblTopFlipBack').getByText('lucky').waitFor();

  // The second chance always has a minute left, however long the page takes to load again.
  room.chanceEndOf = () => room.now() + 60_000;
  await lookAway(page, () => room.skipTo('end'));
  const chance = room.chanceOf(account);
  // The next two balls are not the number that the player lacks. The last one in the drum is drawn first.
  const [first, second] = [1, 2, 3].filter((num) => num !== chance?.leftNum) as [number, number];
  chance?.drum.push(second, first);
  await page.getByRole('button', { name: 'reveal next ball' }).click();
  await page.locator('#extraBetBall1', { hasText: String(first) }).waitFor();
  await page.reload();
  await page.getByRole('button', { name: 'reveal next ball' }).click();
  await page.locator('#extraBetBall2', { hasText: String(second) }).waitFor();
  // Tambola gives a photo only to a player who has none.
  expect(account.head).toBe(head);
  await page.close();
});
