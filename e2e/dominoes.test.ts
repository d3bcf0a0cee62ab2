import { expect, test, vi } from 'vitest';
import type { TableRooms } from '../service/tables';
import { GameType } from '../src/app/GameType';
import type { GameId } from '../src/wire/basics';
import type { PollPlayer } from '../src/wire/betting';
import { enter, LOBBY_NOTICES } from './browser';
import { address, browser, service, touch } from './client';
import { at, phone } from './phone';

/** How long a busy machine may take, and how often the test looks again, in ms. */
const LONG = { timeout: 45_000, interval: 300 };

/** Opens the first stake of a game, and gives the player a seat there. */
async function sitAt(gameId: GameId, acc: string) {
  const page = await enter(browser, address, acc, LOBBY_NOTICES, phone);
  await page.evaluate(`location.hash = '#/gamepage/${gameId}/0'`);
  const tokenRequest = page.waitForRequest('**/getToken.php');
  await page.locator('#tableArea tbody tr').first().click();
  const tid = new URLSearchParams((await tokenRequest).postData() ?? '').get('tid') ?? '';
  const room = (service.world.rooms as TableRooms).room(tid)!;
  const find = () => [...room.people.values()].find(({ account, line }) => account.acc === acc && line);
  const person = await vi.waitUntil(find, LONG);
  const sentToClient = vi.spyOn(person.line!, 'send');
  const heard = vi.spyOn(room, 'hear');
  const { seatId } = room.sit(person, room.seats.indexOf(undefined), room.toChips(room.table.buyIn.max));
  return {
    page,
    seatId,
    /** Skips the game's time until the service says this to the player. */
    skipTo: (isWanted: (event: string, first: unknown) => boolean) =>
      room.clock.skip(() => sentToClient.mock.calls.some(([event, [first]]) => isWanted(event, first))),
    /** What the player's client has sent with this event, each time. */
    sent: (name: string) =>
      heard.mock.calls.flatMap(([from, event, args]) => (from === person && event === name ? [args] : [])),
  };
}

test('at ceme a finger slides the cover off the tiles', async () => {
  const { page, skipTo, sent } = await sitAt(GameType.PotCeme, 'cem');
  // A player who has sat down during a round is told of its deal, but gets no tiles (`cards`).
  skipTo((event, deal) => event === 'deal' && 'cards' in (deal as object));
  // Pulls the cover from its middle to the right.
  const slide = async () => {
    await page.mouse.move(...at(540, 960));
    await page.mouse.down();
    await page.mouse.move(...at(900, 960), { steps: 6 });
    await page.mouse.up();
    return sent('cardPeeked').length;
  };
  await expect.poll(slide, LONG).toBe(1);
  await page.close();
});

test('at domino qq the player answers his turn with a finger', async () => {
  const { page, seatId, skipTo, sent } = await sitAt(GameType.DominoQQ, 'quin');
  skipTo((event, turn) => event === 'pollPlayer' && (turn as PollPlayer).seatId === seatId);
  // The button there checks or calls.
  await touch(page, at(760, 1505), () => sent('gameControl').length > 0);
  expect(sent('gameControl')[0]).toEqual([{ command: expect.stringMatching(/^(check|call)$/) }]);
  await page.close();
});
