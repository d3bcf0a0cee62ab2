/*
 * Opens a hold'em table on a prepared stage, changes a stored preference, and checks what the
 * table then shows. Writing to `store` is only half of each change: the table must also be told,
 * by a `storage` event in the first test and by captured handlers in the second.
 */
import { expect, test } from 'vitest';
import { GameType } from '../../app/GameType';
import { store } from '../../app/store';
import { comeToRest, openTable, setStage } from '../../testing/harness';
import { Holdem } from '../holdem/Holdem';

test('the felt follows a choice that the player makes in another window, kept by his account or by this device', async () => {
  setStage();
  const { table, picture } = await openTable(Holdem, GameType.Holdem1);
  /** Tells the table that another window has changed this record, and returns the picture of the felt that it shows. */
  const feltAfter = async (key: 'userPreferences' | 'tableBg') => {
    // Browsers send `storage` only to other windows, so a change made in this one has to be
    // announced by hand.
    window.dispatchEvent(new StorageEvent('storage', { key, newValue: localStorage.getItem(key) }));
    await comeToRest();
    return /table\d\.jpg/.exec(picture().join())?.[0];
  };
  // The records have a style for each game: `g1` is hold'em. Where both have numbers, the device's (`tableBg`) counts.
  store.set('userPreferences', { background: { g1: 3 } });
  expect(await feltAfter('userPreferences')).toBe('table3.jpg');
  // The account's record still says 3, so table4 proves that the device's choice wins.
  store.set('tableBg', { g1: 4 });
  expect(await feltAfter('tableBg')).toBe('table4.jpg');
  table.destroy();
});

test('wallets and stakes in the player’s own currency come and go with its switch', async () => {
  // Collects what the table registers for this one event, so `setStage` must have `on` before the
  // table opens.
  const handlers: (() => void)[] = [];
  const on = (event: string, handler: () => void) => {
    if (event === 'updateQuickBetButton') handlers.push(handler);
    return () => {};
  };
  setStage({ preferencesEvent: { on } });
  const token = { ucid: 1, tbExCode: 'THB', tbExRate: 2, userExCode: 'USD', userExRate: 1 };
  const { table, tell, words } = await openTable(Holdem, GameType.Holdem1, { token });
  tell(
    ['gameInfo', { roundId: 1, mode: 2, forcedBet: { smallAmount: 1, bigAmount: 2 } }],
    ['newObserver', { seatInfo: [{ seatId: 0, uid: 100, status: 'occupied', wallet: 300 }] }],
  );
  const localAmountsWith = (showCurrency: 0 | 1) => {
    // The handlers get no argument, so the new value must be stored before they run.
    store.set('userPreferences', { showCurrency });
    for (const handler of handlers) handler();
    return words().filter((text) => text.includes('USD'));
  };
  expect(localAmountsWith(0)).toEqual([]);
  // With the rates 2 and 1, the stakes 1/2 become 2/4 and the wallet of 300 becomes 600.
  expect(localAmountsWith(1)).toEqual([' USD ≈ 2/4', 'USD ≈ 600']);
  table.destroy();
});
