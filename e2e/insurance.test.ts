import { expect, test, vi } from 'vitest';
import { ClubId } from '../service/model';
import type { TableRooms } from '../service/tables';
import { readCards } from '../service/tables/room/cards';
import { GameType } from '../src/app/GameType';
import type { PollPlayer } from '../src/wire/betting';
import type { HoldemResult } from '../src/wire/holdem';
import type { InsuranceOffer } from '../src/wire/insurance';
import { enter, LOBBY_NOTICES } from './browser';
import { address, browser, service } from './client';
import { phone } from './phone';

/** The time that a busy machine may take, in ms. */
const LONG = { timeout: 45_000 };

test('a leader insures his pot and gets what the dialog has promised', async () => {
  const page = await enter(browser, address, 'ida', LOBBY_NOTICES, phone);
  const table = [...service.world.tables.values()].find(({ item }) => item.name === 'All in')!;
  table.insuranceSec = 300;
  await page.evaluate(
    (entry) => {
      sessionStorage.gameTable = JSON.stringify([entry]);
      location.hash = '#/gametable';
    },
    { tableId: table.id, clubId: ClubId.globalLobby, gid: GameType.Holdem1 },
  );
  const room = (service.world.rooms as TableRooms).room(String(table.id))!;
  const ida = await vi.waitUntil(() => [...room.people.values()].find(({ account }) => account.acc === 'ida'), LONG);

  /**
   * Skips the game's time until the service tells this event to the player, and returns what it tells. Ida bets all
   * that she may. This table always deals the same hands and flop: she leads with ace and king, and a bot has ace and
   * queen. The queen that is stacked comes on the turn, and costs her the lead.
   */
  function skipTo(event: string): unknown {
    const sentToClient = vi.spyOn(ida.line!, 'send').mockClear();
    // What the latest event of this name has told.
    const last = (wanted: string) => sentToClient.mock.calls.findLast(([name]) => name === wanted)?.[1][0];
    let answered: PollPlayer | undefined;
    room.clock.skip(() => {
      room.stacked = readCards('QD');
      const turn = last('pollPlayer') as PollPlayer | undefined;
      if (turn?.betLimit && turn !== answered && turn.seatId === ida.seat?.seatId) {
        const { canAllIn, canCheck } = turn.betLimit;
        answered = turn;
        room.hear(ida, 'gameControl', [{ command: canAllIn ? 'allIn' : canCheck ? 'check' : 'call' }]);
      }
      return last(event) !== undefined;
    });
    return last(event);
  }

  room.sit(ida, room.seats.lastIndexOf(undefined), table.buyIn.min);
  // The bots may have a hand or two among themselves first.
  await vi.waitUntil(
    () => (skipTo('promptTurnInsurance') as InsuranceOffer).pots[0]?.targetUid === ida.account.uid,
    LONG,
  );

  const dialog = page.getByRole('dialog', { name: 'insurance' });
  await dialog.getByRole('button', { name: 'Break-even' }).click(LONG);
  const figures = await dialog.locator('.ins-sum b').allTextContents();
  const [premium, , payout] = figures.map((text) => Number(text.replaceAll(',', '')));
  const purchase = vi.spyOn(room.dealer.hears, 'buyTurnInsurance');
  await dialog.getByRole('button', { name: 'buy insurance' }).click(LONG);
  await vi.waitUntil(() => purchase.mock.calls.length, LONG);

  const { insurance } = skipTo('result') as HoldemResult;
  expect(insurance?.turn[0]).toMatchObject({ potId: 0, amount: premium, win: payout });
  await dialog.waitFor({ state: 'hidden' });
  await page.close();
});
