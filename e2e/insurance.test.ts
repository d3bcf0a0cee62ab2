import { expect, test, vi } from 'vitest';
import type { TableRooms } from '../service/tables';
import { readCards } from '../service/tables/room/cards';
import type { HoldemResult } from '../src/wire/holdem';
import { enter } from './browser';
import { address, browser, service } from './client';
import { phone } from './phone';

const LONG = { timeout: 45_000 };

test('a leader insures his pot and gets what the dialog has promised', async () => {
  const page = await enter(browser, address, 'ida', ['We play fair', 'Welcome to the Global Lobby'], phone);
  const table = [...service.world.tables.values()].find(({ item }) => item.name === 'All in')!;
  table.insuranceSec = 300;
  await page.evaluate((tableId) => {
    localStorage.gameTable = JSON.stringify([{ tableId, clubId: 1, gid: 1 }]);
    location.hash = '#/gametable';
  }, table.id);
  const room = (service.world.rooms as TableRooms).room(String(table.id))!;
  const ida = await vi.waitUntil(() => [...room.people.values()].find(({ account }) => account.acc === 'ida'), LONG);

  /** Nobody waits for the game. Whenever she is asked, she goes all in. */
  function skipTo(event: string): unknown {
    const said = vi.spyOn(ida.line!, 'send').mockClear();
    const heard = () => said.mock.calls.find(([name]) => name === event);
    room.clock.skip(() => {
      const [, [turn] = []] = said.mock.calls.findLast(([name]) => name === 'pollPlayer') ?? [];
      if (!heard() && turn && (turn as { seatId: number }).seatId === ida.seat?.seatId) {
        room.hear(ida, 'gameControl', [{ command: 'allIn' }]);
      }
      return heard() !== undefined;
    });
    return heard()?.[1][0];
  }

  // She sits down between two hands, and the turn is an out of the first rival.
  skipTo('result');
  room.sit(ida, room.seats.lastIndexOf(undefined), table.buyIn.min);
  room.stacked = readCards('QD');
  skipTo('promptTurnInsurance');

  const dialog = page.getByRole('dialog', { name: 'insurance' });
  await dialog.getByRole('button', { name: 'Break-even' }).click(LONG);
  const figures = await dialog.locator('.ins-sum b').allTextContents();
  const [premium, , payout] = figures.map((text) => Number(text.replaceAll(',', '')));
  const order = vi.spyOn(room.dealer.hears, 'buyTurnInsurance');
  await dialog.getByRole('button', { name: 'buy insurance' }).click(LONG);
  await vi.waitUntil(() => order.mock.calls.length, LONG);

  const { insurance } = skipTo('result') as HoldemResult;
  expect(insurance?.turn).toMatchObject([{ potId: 0, amount: premium, win: payout }]);
  await dialog.waitFor({ state: 'hidden' });
  await page.close();
});
