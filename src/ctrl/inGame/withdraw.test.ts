/*
 * Plays one withdrawal through the real dialog and seat store, with only the requests, the build
 * settings and parts of `$app` replaced. The player picks an amount, his wallet then falls through
 * the seat store, and the open dialog must lower the amount by itself before he confirms.
 */
import { readFileSync } from 'node:fs';
import { expect, it, vi } from 'vitest';
import { $app } from '../../app/app';
import type { TableWithSeats } from '../../app/contracts/table';
import { newDialog, showDlgModal } from '../../app/dialogs/dialogs';
import { createSeatStore } from '../../ingame/table/SeatStore';
import './withdraw';
import { GameType, gamesOf } from '../../app/GameType';

it('a withdrawal shrinks with the wallet when the hand goes on while the player chooses', async () => {
  const limits = { urltoken: 'pass', maxChips: 50, minReserveCredit: 10, units: 0.5 };
  vi.stubGlobal('BUILD_SETTINGS', {});
  // A request for a page gets the real HTML from `public`; every other request gets the limits.
  vi.stubGlobal('fetch', async (url: string) => {
    const file = /dist\/html\/\w+\.html/.exec(url)?.[0];
    return new Response(file ? readFileSync(`public/${file}`, 'utf8') : JSON.stringify(limits));
  });
  const dialog = await newDialog('dlg-withdraw');
  const part = (selector: string) => dialog.querySelector(selector) as HTMLInputElement;
  const seats = createSeatStore(2);
  seats.set([{ seatId: 1, uid: 100, status: 'occupied', wallet: 60 }]);
  const table = {
    tableId: 9,
    gameId: GameType.Holdem1,
    isAOF: 0,
    decimal: 2,
    token: { ucid: 1 },
    tableInfo: {},
    selfSeatId: 1,
    seated: true,
    seats,
    // A getter, since the dialog reads the wallet anew at each seat change. A plain value would
    // stay at 60.
    get mostUpdatedWallet() {
      return seats.list[1]?.wallet;
    },
    showDlgWithdraw: (...args: [object]) => showDlgModal(dialog, ...args),
  } as unknown as TableWithSeats;
  Object.assign($app, {
    gameHtmlPath: '',
    gameTable: [table],
    pokerGameIds: gamesOf('Holdem1'),
    GamesEnum: {},
    playSound() {},
  });

  // Not awaited yet: the promise settles only when the dialog is confirmed or closed.
  const answer = $app.gameTableFunc.withdraw(table, 1);
  await vi.waitFor(() => expect(part('input')).toBeTruthy());
  // The slider moves in units of 0.5.
  part('input').value = '81';
  // Setting `value` from a script fires no event, so the slider has to be told.
  part('input').dispatchEvent(new Event('input'));
  expect(part('[data-field="amount"]').textContent).toBe('40.50');

  // Ten chips have to stay. Of the other 32.25, whole units can go.
  seats.update(1, { wallet: 42.25 });
  // The 81 units chosen before are cut to the 64 that 32.25 still holds: 64 × 0.5 = 32.
  expect(part('[data-field="amount"]').textContent).toBe('32.00');
  expect(part('[data-field="left"]').textContent).toBe('10.25');
  part('.btn-one').click();
  expect(await answer).toEqual({ buyOut: 32, token: 'pass' });
});
