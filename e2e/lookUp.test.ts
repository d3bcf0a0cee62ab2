import { expect, test } from 'vitest';
import { ofKind } from '../service/books/lines';
import { ClubId } from '../service/model';
import type { TableRooms } from '../service/tables';
import { brains } from '../service/tables/dealers';
import { someTemper } from '../service/tables/room/temper';
import { GameType } from '../src/app/GameType';
import { enter, LOBBY_NOTICES } from './browser';
import { address, browser, service, touch } from './client';
import { buttonAt, phone } from './phone';
import { chooseStake } from './tables';

test('a player finds his third hand in the history, replays it, and finds it again in his statement', async () => {
  const page = await enter(browser, address, 'lea', LOBBY_NOTICES, phone);
  const { tableId } = (await chooseStake(page, 0)).entry as { tableId: number };
  const { world } = service;
  const room = (world.rooms as TableRooms).room(tableId)!;
  const lea = world.accountNamed('lea')!;
  await expect.poll(() => room.people.has(String(lea.uid)), LONG).toBe(true);

  // The brain of a bot, always with the same temper, plays Lea's hands in place of her client.
  const person = room.people.get(String(lea.uid))!;
  const line = person.line!;
  const played = () => ofKind(world.books.of(lea), 'round');
  person.line = {
    ...line,
    send: brains[GameType.Holdem1]!(
      room,
      person,
      someTemper(() => 0.1),
    ),
  };
  lea.settings = { isAutoRebuy: 1 };
  room.clock.skip(() => room.seats.includes(undefined));
  // An amount below 0 goes from her credit to the table.
  world.payFromTable(lea, room.table, -room.table.buyIn.max);
  room.sit(person, room.seats.indexOf(undefined), room.toChips(room.table.buyIn.max));
  room.clock.skip(() => played().length >= 10);
  room.standUp(person);
  room.clock.skip(() => !person.seat);
  person.line = line;
  const third = played()[2]!;

  const panel = page.locator('#leftHandDetailSec');
  // One touch too many would land beside the panel while it slides in, and close it.
  let isAsked = false;
  page.on('request', (request) => {
    isAsked ||= /handDetail|getAllRoundIDs/.test(request.url());
  });
  await touch(page, buttonAt('handHistoryIcon'), () => isAsked);
  await panel.getByRole('slider').fill(String(room.dealer.history.ids().indexOf(third.roundId) + 1));
  await panel.getByText(`#${third.roundId}`).waitFor();
  const ownCards = () =>
    page.locator('.round-row.self:visible .card').evaluateAll((cards) => cards.map(({ ariaLabel }) => ariaLabel));
  const cards = await ownCards();
  expect(cards).toEqual([expect.any(String), expect.any(String)]);

  await panel.getByRole('button', { name: 'playback' }).click();
  /** Presses a button of the playback, and returns what it shows then. */
  const step = async (name: string) => {
    await page.locator(`.playback [data-step="${name}"]`).click();
    return page.locator('.playback .felt').innerHTML();
  };
  const secondStep = await step('next');
  expect(await step('next')).not.toBe(secondStep);
  expect(await step('previous')).toBe(secondStep);

  // The player's statement of the Global Lobby, club 1. Nothing reads the number behind it.
  await page.evaluate(() => {
    location.hash = '#/club_statement/1/0';
  });
  for (const view of ['dates', 'games', 'tables'])
    await page.locator(`.${view} > tbody > tr:first-child > :last-child button`).click();
  await page
    .locator('.rounds tr')
    .filter({ hasText: `#${third.roundId}` })
    .getByRole('button')
    .click();
  await expect.poll(ownCards, LONG).toEqual(cards);
  // Nothing is wider than the phone.
  expect(await page.locator('#mainArea').evaluate((area) => area.scrollWidth - area.clientWidth)).toBe(0);

  for (const view of ['tables', 'games', 'dates']) {
    await page.goBack();
    await page.locator(`.sheet.${view}`).waitFor();
  }
  const sums = await page.locator('.dates tfoot .amount').allTextContents();
  const [deposit = 0, withdraw = 0, winLoss = 0] = sums.map((sum) => Number(sum.replaceAll(',', '')));
  expect(deposit - withdraw + winLoss).toBeCloseTo(world.credit(lea, ClubId.globalLobby), 2);
  await page.close();
});

/** The time that a busy machine may take, in ms. */
const LONG = { timeout: 30_000 };
