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
    window.dispatchEvent(new StorageEvent('storage', { key, newValue: localStorage.getItem(key) }));
    await comeToRest();
    return /table\d\.jpg/.exec(picture().join())?.[0];
  };
  // The records have a style for each game: `g1` is hold'em. Where both have numbers, the device's (`tableBg`) counts.
  store.set('userPreferences', { background: { g1: 3 } });
  expect(await feltAfter('userPreferences')).toBe('table3.jpg');
  store.set('tableBg', { g1: 4 });
  expect(await feltAfter('tableBg')).toBe('table4.jpg');
  table.destroy();
});
