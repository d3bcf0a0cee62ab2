import { expect, test, vi } from 'vitest';
import { ClubId } from '../service/model';
import { SEATS, tokensOf } from '../src/Class/ludo/board';
import { cellCentre } from '../src/Class/ludo/places';
import { ludoLayout } from '../src/Class/ludo/Setting/LudoBoard';
import { enter, LOBBY_NOTICES } from './browser';
import { address, browser, service, touch } from './client';
import { at, phone } from './phone';

const { footer, board } = ludoLayout();
const MAIN_BUTTON = at(footer.main[0], footer.main[1]);
/** The button that chooses matches of two players. */
const CLASSIC_MODE = at(293, 519);
/** The button that leaves the result of a match. */
const LEAVE = at(540, 1503);
/** The time that a busy machine may take, in ms. */
const LONG = { timeout: 30_000 };

test('a player is matched, finds his match again after a reload, captures, and leaves with his winnings', async () => {
  const page = await enter(browser, address, 'lotte', LOBBY_NOTICES, phone);
  const account = service.world.accountNamed('lotte')!;
  const findMatch = () =>
    [...service.ludo.matches].find(({ game }) => game.players.some((player) => player.account === account));
  await page.getByRole('button', { name: 'Ludo' }).click();
  // The service opens the first matches when the lobby asks how many players wait in the arenas.
  await expect.poll(() => service.ludo.matches.size, LONG).toBeGreaterThan(0);
  await page.locator('.tableLoading').waitFor({ state: 'hidden' });
  // The request goes out some seconds after the tap. A further tap before that would cancel it.
  await expect
    .poll(async () => {
      for (const place of [CLASSIC_MODE, MAIN_BUTTON]) await page.touchscreen.tap(...place);
      return vi.waitUntil(findMatch, 6000).catch(() => undefined);
    }, LONG)
    .toBeDefined();

  const { arena, game, turns } = findMatch()!;
  expect(arena.maxPersons).toBe(2);
  const ownPlayer = game.players.find((player) => player.account === account)!;
  game.clock.skip(() => turns.asItStands().currentSeatId === ownPlayer.seat);
  // Each player has one token on the board. Its steps are counted from the entry of its owner, and the rival's is 26 of
  // the track's 52 cells farther: so his token stands three cells ahead of the player's.
  const [hunter, prey] = [tokensOf(ownPlayer.seat)[2]!, tokensOf(SEATS[(SEATS.indexOf(ownPlayer.seat) + 2) % 4]!)[0]!];
  for (const token of game.board.keys()) game.board.set(token, 0);
  game.board.set(hunter, 2).set(prey, 31);
  turns.presets.push(3);
  // The match's clock stops, so that the turn stays the player's however slow the machine is.
  game.clock.close();
  await page.reload();

  await touch(page, MAIN_BUTTON, () => turns.asItStands().dice === 3);
  // After two steps the player's token is on cell 1 of the track, which begins with 0.
  const { x, y } = cellCentre(1);
  await touch(page, at(board[0] + x, board[1] + y), () => game.board.get(prey) === 0);
  // The time of the match is up, and the player is ahead.
  game.finish(true);
  await touch(page, LEAVE, () => page.url().endsWith('#/gamelist/1'));
  // The player has put 100 into the pot of 200. He wins it, and the 20 that a captured token costs its owner, both less
  // a tax of 5 %.
  expect(service.world.credit(account, ClubId.globalLobby)).toBe(5000 + 90 + 19);
  await page.close();
});
