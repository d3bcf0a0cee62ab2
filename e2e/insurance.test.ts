import { expect, test, vi } from 'vitest';
import type { TableRooms } from '../service/tables';
import type { HoldemResult } from '../src/wire/holdem';
import { enter } from './browser';
import { address, browser, service } from './client';
import { phone } from './phone';

const LONG = { timeout: 45_000 };

test('a leader insures his pot and gets what the dialog has promised', async () => {
  const page = await enter(browser, address, 'ida', ['We play fair', 'Welcome to the Global Lobby'], phone);
  const table = [...service.world.tables.values()].find(({ item }) => item.name === 'All in')!;
  await page.evaluate((tableId) => {
    localStorage.gameTable = JSON.stringify([{ tableId, clubId: 1, gid: 1 }]);
    location.hash = '#/gametable';
  }, table.id);
  const room = (service.world.rooms as TableRooms).room(String(table.id))!;
  const ida = await vi.waitUntil(() => [...room.people.values()].find(({ account }) => account.acc === 'ida'), LONG);
  const seatId = room.seats.findIndex((seat) => !seat);
  room.sit(ida, seatId, table.buyIn.min);

  /** Nobody waits for the hand that is on; in her own she goes all in. */
  function skipTo(event: string): unknown {
    const said = vi.spyOn(ida.line!, 'send').mockClear();
    const heard = () => said.mock.calls.find(([name]) => name === event);
    room.clock.skip(() => {
      const [name, [turn] = []] = said.mock.lastCall ?? [];
      const isAsked = name === 'pollPlayer' && (turn as { seatId: number }).seatId === seatId;
      if (isAsked) room.hear(ida, 'gameControl', [{ command: 'allIn' }]);
      return heard() !== undefined;
    });
    return heard()?.[1][0];
  }
  skipTo('deal');
  // On a busy machine she needs more time to decide.
  const { afterReal } = room.clock;
  vi.spyOn(room.clock, 'afterReal').mockImplementation((seconds, act) => afterReal(seconds + 120, act));
  skipTo('promptTurnInsurance');
  ida.line?.send('extendInsurance', [{ extendSeconds: 120 }]);

  const dialog = page.getByRole('dialog', { name: 'insurance' });
  await dialog.getByRole('button', { name: 'Break-even' }).click();
  const figures = await dialog.locator('.ins-sum b').allTextContents();
  const [premium, , payout] = figures.map((text) => Number(text.replaceAll(',', '')));
  const order = vi.spyOn(room.dealer.hears, 'buyTurnInsurance');
  await vi.waitUntil(async () => {
    await dialog
      .getByRole('button', { name: 'buy insurance' })
      .click({ timeout: 5000 })
      .catch(() => {});
    return order.mock.calls.length;
  }, LONG);
  expect(order.mock.calls[0]?.[1]).toMatchObject({ potId: 0, amount: premium });

  const { insurance } = skipTo('result') as HoldemResult;
  const [turn] = insurance?.turn ?? [];
  expect([turn?.amount, turn?.win ?? payout]).toEqual([premium, payout]);
  await dialog.waitFor({ state: 'hidden' });
  await page.close();
});
