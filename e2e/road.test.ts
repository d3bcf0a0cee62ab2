import type { Page } from 'playwright-core';
import { expect, test, vi } from 'vitest';
import { ClubId } from '../service/model';
import type { TableRooms } from '../service/tables';
import { readCards } from '../service/tables/room/cards';
import { logIn } from '../service/testing/player';
import { phoneHoldem } from '../src/ingame/Config/holdemLayout';
import type { PollPlayer } from '../src/wire/betting';
import { enter } from './browser';
import { address, browser, options, service, touch } from './client';
import { at, buttonAt, phone, seatAt } from './phone';

// The service plays ten times faster, but gives players no less time for a move.
options.speed = 10;

const { posY } = phoneHoldem.betBtns;
/** The seat at the bottom of the table. */
const SEAT = seatAt('s1');
// The buttons stand in the left and the right one of the places that `phoneHoldem.betButtonPosition` has for them.
const FOLD = at(320, posY + 215);
const CALL = at(760, posY + 215);
const LEAVE = buttonAt('leaveTableIcon');

test('from the login to a table and back: a lost line and a reload cost nothing, the chips are there to the cent', async () => {
  const page = await enter(browser, address, 'crowded', undefined, phone);
  // Players called "crowded" begin with 5,000 dollars in the club `crowd`.
  await page.getByText('5,000 USD').waitFor();
  await page.getByRole('button', { name: 'No Limit Hold’em' }).click();
  await page.getByRole('button', { name: 'THB' }).click();
  const line = listen(page);
  await page.getByRole('row', { name: '15/30' }).click();
  await page.waitForURL('**/gametable');

  const [{ tableId }] = await page.evaluate(() => JSON.parse(sessionStorage.gameTable));
  await seatOpponent(Number(tableId));
  const join = page.getByRole('button', { name: 'join game' });
  await touch(page, SEAT, () => join.isVisible());
  // The player buys chips for 600 THB, which are 16.80 USD.
  await join.click();

  // The first hand wins the opponent's blind of 30 and three bets of 100, and pays a fee of 19: 3 % of the pot of 660,
  // in whole chips. The second one costs the blind of 30.
  for (let turns = 0; line.hands < 2; ) {
    // The player sits on seat 0.
    const { poll, moves } = line;
    if (poll?.seatId === 0) {
      if (++turns === 3) await cutLines('crowded');
      const isTooDear = line.hands === 1 && !poll.betLimit?.canCheck;
      // A player needs a moment to read, or the next tap may hit a button that has only just come.
      await page.waitForTimeout(200);
      await touch(page, isTooDear ? FOLD : CALL, () => line.moves > moves || line.poll !== poll);
    }
    await vi.waitUntil(() => line.poll !== poll || line.hands === 2, 20_000);
  }
  await touch(page, LEAVE, () => page.url().includes('gamepage'));

  // 881 THB are 24.668 USD, of which the player gets the whole cents.
  await page.getByText('5,007 USD').waitFor();
  const account = service.world.accountNamed('crowded');
  expect(account && service.world.credit(account, ClubId.crowd)).toBe(5007.86);
  await page.reload();
  await page.getByText('5,007 USD').waitFor();
  await page.close();
});

/**
 * Follows what goes over the line between page and table: the last question to a player in this betting round, and the
 * numbers of finished hands and of moves that were sent.
 */
function listen(page: Page) {
  const line = { poll: undefined as PollPlayer | undefined, hands: 0, moves: 0 };
  page.on('websocket', (socket) => {
    socket.on('framesent', ({ payload }) => {
      if (payload.includes('"gameControl"')) line.moves++;
    });
    socket.on('framereceived', ({ payload }) => {
      // A message with an event begins with 42.
      const [event, said] = String(payload).startsWith('42') ? JSON.parse(String(payload).slice(2)) : [];
      if (event === 'pollPlayer') line.poll = said;
      if (event === 'stateChange') line.poll = undefined;
      if (event === 'result') line.hands++;
    });
  });
  return line;
}

/**
 * Seats an opponent, who bets 100 whenever she can and never folds. After her bet in the second hand she leaves, so
 * that there is no third one.
 */
async function seatOpponent(tableId: number): Promise<void> {
  const room = (service.world.rooms as TableRooms).room(tableId);
  if (!room) throw new Error('Nobody deals there');
  // In the first hand the player gets two aces, and the board a third one.
  room.stacked = readCards('AS AH KS QH AC 7D 2C 9S 4C');
  // On a busy machine, the test may need longer for a move than players usually have.
  room.table.rules.waitSec = 60;
  const opponent = await logIn(new URL(address).origin, 'ann', room.table.clubId);
  let hands = 0;
  const table = await opponent.join(tableId, {
    turn({ betLimit }) {
      if (betLimit?.canBet) return { command: 'raise', amount: 100 };
      return { command: betLimit?.canCheck ? 'check' : 'call' };
    },
    hear(event, [said], table) {
      if (event === 'result') hands++;
      if (event === 'pollPlayer' && hands === 1 && (said as PollPlayer).betLimit?.lastBet === 100) table.leave();
    },
  });
  await table.sitDown(4);
}

function cutLines(acc: string): Promise<unknown> {
  return fetch(`${address}faults/sockets`, { method: 'POST', body: JSON.stringify({ do: 'cut', acc }) });
}
