import type { Page } from 'playwright-core';
import sharp from 'sharp';
import { expect, test, vi } from 'vitest';
import { ClubId } from '../service/model';
import type { TableRooms } from '../service/tables';
import { readCards } from '../service/tables/room/cards';
import { GameType } from '../src/app/GameType';
import { boardLayout, levelsLayout } from '../src/Class/arrange/layout';
import { masukGame } from '../src/ingame/masuk/games';
import { buttonPlaces, panelLayout } from '../src/ingame/masuk/layout';
import type { GameId } from '../src/wire/basics';
import { enter, LOBBY_NOTICES } from './browser';
import { address, browser, service, touch } from './client';
import { at, phone } from './phone';

/** Seats the player with one rival at a table of this game, and deals him these cards. */
async function dealt(acc: string, gid: GameId, cards: string) {
  const { world } = service;
  const rooms = world.rooms as TableRooms;
  // The last table of 13 cards is one for two, without bots. Other tables may have bots, who leave further below.
  const table = [...world.tables.values()].findLast(
    ({ gameId, clubId }) => gameId === gid && clubId === ClubId.globalLobby,
  )!;
  const room = rooms.room(table.id)!;
  const page = await enter(browser, address, acc, LOBBY_NOTICES, phone);
  const account = world.accountNamed(acc)!;
  await page.evaluate(
    (entry) => {
      sessionStorage.gameTable = JSON.stringify([entry]);
      location.hash = '#/gametable';
    },
    { tableId: table.id, clubId: ClubId.globalLobby, gid },
  );
  const person = await vi.waitUntil(() => room.people.get(String(account.uid)), 45_000);

  for (const other of room.seats) if (other) room.leave(other.person);
  room.clock.skip(() => !room.seats.some(Boolean));
  const rival = world.addAccount({ acc: `${acc}'s rival` });
  room.sit(person, 0, table.buyIn.min);
  room.sit(room.join(rival, ClubId.globalLobby, { send() {}, close() {} }), 1, table.buyIn.min);
  room.stacked = readCards(cards);
  room.clock.skip(() => !room.stacked.length);

  const sentToClient = vi.spyOn(person.line!, 'send');
  const tap = ({ x, y }: { x: number; y: number }) => page.touchscreen.tap(...at(x, y));
  return { page, room, tap, hears: (name: string) => sentToClient.mock.calls.some(([event]) => event === name) };
}

test('thirteen cards are sorted and laid with a thumb, and the server takes them as they lie', async () => {
  const { page, room, tap, hears } = await dealt('theo', GameType.Masuk11, '2H 9S KD 4H 10S 3D 6H JS 5C 8H QS 10H KS');
  const game = masukGame(GameType.Masuk11);
  const { places } = panelLayout(game).board;
  const [, sort, confirm] = buttonPlaces(game, 3);
  const command = vi.spyOn(room.dealer, 'command');
  await vi.waitUntil(() => hears('makeChoice'), 45_000);
  await panelSeen(page, places[13]!);

  await tap(sort!);
  // The row is sorted by suits now: five spades, five hearts, and three others. Places 0 to 12 are the slots of the
  // tiers, from the top one down.
  const slots = [8, 9, 10, 11, 12, 3, 4, 5, 6, 7, 0, 1, 2];
  for (const [index, slot] of slots.entries()) {
    await tap(places[13 + index]!);
    await tap(places[slot]!);
  }
  await touch(page, at(confirm!.x, confirm!.y), () => hears('choiceConfirmed'));
  // The server is told the bottom tier first. With `combo`, the hand would be claimed as a whole.
  const cardLevels = ['9S 10S JS QS KS', '2H 4H 6H 8H 10H', '5C 3D KD'].map(readCards);
  expect(command.mock.calls[0]?.[2]).toEqual({ command: 'choose', data: { combo: false, cardLevels } });
  await page.close();
});

test('four of five cards are laid into two tiers', async () => {
  const { page, room, tap, hears } = await dealt('uma', GameType.GKP, '2H 3S KD 4H 5S');
  const { places } = boardLayout(5);
  const { middle, buttons } = levelsLayout();
  const confirm = at(middle + buttons.pitch / 2, buttons.y);
  const arrange = vi.spyOn(room.dealer.hears, 'arrange');
  await panelSeen(page, places[4]!);
  // Places 0 to 3 are the slots of the tiers, the upper tier first, and those from 4 on the cards of the row.
  for (const place of [4, 0, 5, 1, 7, 2, 8, 3]) await tap(places[place]!);
  await touch(page, confirm, () => hears('arrangeRes'));
  // The server is told the lower tier first, and each tier from the right.
  expect(arrange.mock.calls[0]?.[1]).toEqual({ cardLevels: ['5S 4H', '3S 2H'].map(readCards) });
  await page.close();
});

/** Waits until a card lies at this place: a two of hearts, which is white at the spot that is looked at. */
async function panelSeen(page: Page, { x, y }: { x: number; y: number }): Promise<void> {
  const [left, top] = at(x + 30, y - 65);
  const isWhite = async () => {
    const shot = await page.screenshot({ clip: { x: left, y: top, width: 2, height: 2 } });
    return (await sharp(shot).stats()).channels.every(({ mean }) => mean > 200);
  };
  await vi.waitUntil(isWhite, 45_000);
  // Buttons that have only just come take no tap.
  await page.waitForTimeout(200);
}
