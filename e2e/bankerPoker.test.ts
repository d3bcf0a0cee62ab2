import { expect, test, vi } from 'vitest';
import type { TableRooms } from '../service/tables';
import type { Person } from '../service/tables/room/room';
import { cardTableLayout } from '../src/Class/layout';
import { seatCombo } from '../src/ingame/Config/seatPositions';
import { cardRules } from '../src/ingame/table/rules';
import { enter, LOBBY_NOTICES } from './browser';
import { address, browser, service, touch } from './client';
import { at, phone, seatAt } from './phone';

/** A place in the box for bets: `x` to the right of its middle, and `up` above its lower edge. */
function inBox(x: number, up: number) {
  const { scale, bottom } = cardTableLayout().boxes;
  return at(540 + scale * x, bottom - scale * up);
}
const CHIP_5K = inBox(-140, 316);
const CONFIRM = inBox(118, 70);
/** The button that refuses all side bets. */
const GIVE_UP = inBox(0, 60);
const CORNER_OF_CARD = at(720, 1370);
/** The place to which the finger pulls the corner, so that the card opens. */
const FAR_ENOUGH = at(200, 980);

test('a player bets with his fingers, and peels his card before the hands are compared', async () => {
  const page = await enter(browser, address, 'finn', LOBBY_NOTICES, phone);
  await page.getByRole('button', { name: 'Poker Banker' }).click();
  const tokenRequest = page.waitForRequest('**/getToken.php');
  await page.locator('tbody tr').filter({ hasText: 'IDR 1k/100k' }).first().click();
  const tid = new URLSearchParams((await tokenRequest).postData() ?? '').get('tid') ?? '';
  const room = (service.world.rooms as TableRooms).room(tid)!;
  const ownSeat = () => room.seats.find((seat) => seat?.person.account.acc === 'finn');

  const dialog = page.getByRole('dialog').filter({ hasText: 'Club balance' });
  const places = seatCombo(room.seats.length, cardRules.tightSides);
  // Finds a seat for the player, since others come and go. Seat 0, at "s1", has the bank and is the last choice.
  const freeSeat = () => seatAt(places.find((_, seatId) => seatId > 0 && !room.seats[seatId]) ?? 's1');
  await touch(page, freeSeat, () => dialog.isVisible());
  await dialog.getByRole('button', { name: 'join game' }).click();
  await expect.poll(() => ownSeat()?.wallet, LONG).toBeGreaterThan(0);

  const bets = vi.spyOn(room.dealer.hears, 'placeBet');
  const sideBets = vi.spyOn(room.dealer.hears, 'placeSideBet');
  const peeked = vi.spyOn(room.dealer.hears, 'cardPeeked');
  const byFinn = ({ mock }: { mock: { calls: [Person, ...unknown[]][] } }) =>
    mock.calls.filter(([person]) => person.account.acc === 'finn');
  // Skips what is left of the running round.
  const sentToClient = vi.spyOn(ownSeat()!.person.line!, 'send');
  room.clock.skip(() => sentToClient.mock.calls.some(([event]) => event === 'requestBet'));
  await expect
    .poll(async () => {
      for (const place of [CHIP_5K, CONFIRM]) await page.touchscreen.tap(...place);
      return byFinn(bets).map(([, sent]) => sent);
    }, LONG)
    .toEqual([{ amount: 5000 }]);
  await expect
    .poll(async () => {
      await page.touchscreen.tap(...GIVE_UP);
      return byFinn(sideBets).length;
    }, LONG)
    .toBe(1);

  await expect
    .poll(async () => {
      await page.mouse.move(...CORNER_OF_CARD);
      await page.mouse.down();
      await page.mouse.move(...FAR_ENOUGH, { steps: 12 });
      await page.mouse.up();
      return byFinn(peeked).length;
    }, LONG)
    .toBe(1);
  await page.close();
});

/** The time that a busy machine may take, in ms. */
const LONG = { timeout: 45_000, interval: 500 };
