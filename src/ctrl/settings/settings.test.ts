import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { $app } from '../../app/app';
import { GameType } from '../../app/GameType';
import { store } from '../../app/store';
import { cardStyle } from '../../ingame/table/styles';
import { read, setPage } from '../../testing/page';
import { autoRebuy } from './autoRebuy';
import { raisePresets } from './raisePresets';
import { rebuyMistake } from './rebuyRules';
import { cardStyleChoice } from './styleChoice';
import { settingSwitch } from './switches';

const save = vi.fn<(fields: object) => object>();
const REFUSED = { errCode: 1, errMsg: 'No.' };

beforeAll(async () => {
  const hasGameStore = false;
  await setPage({ 'setPreferences.php': save }, hasGameStore);
  await import('../../app/session/preferences');
});
beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  save.mockReset().mockReturnValue({});
});

test.each<[chipsLeft: number | undefined, addChips: number | undefined, msg: string | undefined]>([
  [0, 50, 'Fall under amount cannot be lesser than 1'],
  [1001, undefined, 'Fall under amount cannot be greater than 1000'],
  [50, 30, 'Auto ReBuy amount cannot be lesser than fall under amount'],
  [50, 15, 'Auto ReBuy amount cannot be lesser than 20'],
  [undefined, 1001, 'Auto ReBuy amount cannot be greater than 1000'],
  [50, 50, undefined],
  [undefined, undefined, undefined],
])('a player who wants to buy chips below %s big blinds up to %s reads: %s', (chipsLeft, addChips, msg) => {
  expect(rebuyMistake({ chipsLeft, addChips })?.msg).toBe(msg);
});

test('a re-buy is saved in whole numbers, and goes back to what is stored when the server refuses', async () => {
  // With `addChips` 0 the player has entered no amount: chips are bought up to the least buy-in.
  store.set('autoReBuyParam', { isAutoRebuy: 1, chipsLeft: 10, addChips: 0 });
  const form = autoRebuy('table');
  document.body.append(form);
  const field = form.querySelector('[name="chipsLeftBB"]') as HTMLInputElement;
  function submit(typed: string): void {
    field.value = typed;
    field.dispatchEvent(new Event('input'));
    form.dispatchEvent(new Event('submit'));
  }
  submit('12.5');
  await vi.waitFor(() => expect(store.get('autoReBuyParam')).toEqual({ isAutoRebuy: 1, chipsLeft: 12, addChips: 0 }));
  save.mockReturnValue(REFUSED);
  submit('40');
  await vi.waitFor(() => expect(field.value).toBe('12'));
});

// "rBtn3_B1" is the first quick raise button of game 3, omaha.
test('a table sends the choice for all four quick raise buttons, and 0 for one that omaha does not offer', async () => {
  // The first button was set to all in (9), which omaha does not offer. The others were never set: each has the quick
  // bet with its own number.
  store.set('raiseBtn', { [GameType.Holdem3]: { 1: 9 } });
  const updateTables = vi.fn();
  $app.preferencesEvent.on('updateQuickBetButton', updateTables);
  const grid = raisePresets(GameType.Holdem3, 'table');
  expect([...grid.querySelectorAll('.active')].map(read)).toEqual(['1/2 pot', '2/3 pot', '3/4 pot']);
  // Omaha has six choices for each button: this is the last one for the second.
  grid.querySelectorAll('button')[11]!.click();
  await vi.waitFor(() => expect(updateTables).toHaveBeenCalled());
  expect(save.mock.lastCall?.[0]).toMatchObject({ rBtn3_B1: '0', rBtn3_B2: '6', rBtn3_B3: '3', rBtn3_B4: '4' });
});

test('the first change of another switch stores emoji sounds as on, as their own switch shows', () => {
  store.set('preference', { lang: 'en' });
  document.body.replaceChildren(settingSwitch('vibration'));
  document.querySelector('input')!.click();
  // Sounds of emojis are played only when the device has stored `emojiSFX`.
  expect(store.get('preference')).toMatchObject({ vibration: false, emojiSFX: true });
});

// The switch "raiseAutoRelease" is stored as `autoConfirm`.
test('a switch or quick raise that the server refuses turns back, and is never stored', async () => {
  store.set('userPreferences', { autoConfirm: 0 });
  // The first button of hold'em is set to the quick bet 5, which is 4/5 of the pot.
  store.set('raiseBtn', { [GameType.Holdem1]: { 1: 5 } });
  const stored = () => [store.get('userPreferences')?.autoConfirm, store.get('raiseBtn')?.[GameType.Holdem1]?.[1]];
  save.mockImplementation(() => {
    expect(stored()).toEqual([0, 5]);
    return REFUSED;
  });
  const grid = raisePresets(GameType.Holdem1, 'table');
  document.body.replaceChildren(settingSwitch('raiseAutoRelease'), grid);
  const autoConfirm = document.querySelector('input')!;
  const shown = () => [autoConfirm.checked, ...[...grid.querySelectorAll('.active')].slice(0, 1).map(read)];
  autoConfirm.click();
  // Hold'em has nine choices for each button: this is the last one for the first, all in.
  grid.querySelectorAll('button')[8]!.click();
  expect(shown()).toEqual([true, 'all in']);
  await vi.waitFor(() => expect(shown()).toEqual([false, '4/5 pot']));
  expect(save).toHaveBeenCalledTimes(2);
  expect(stored()).toEqual([0, 5]);
});

test('an edition without a web store remembers the number of a card style, once the server has saved it', async () => {
  const choice = cardStyleChoice(GameType.Holdem1, [{ id: 1 }, { id: 2 }, { id: 3 }]);
  const [, second, third] = choice.querySelectorAll('button');
  second!.click();
  await vi.waitFor(() => expect(store.get('cardStyleList')).toEqual({ g1: 2 }));
  save.mockReturnValue(REFUSED);
  third!.click();
  await vi.waitFor(() => expect(choice.querySelector('.selected')).toBe(second));
  // The account's settings have the style as well. Without them it can only come from the device's own record.
  store.remove('userPreferences');
  expect([cardStyle(GameType.Holdem1), cardStyle(GameType.Holdem3)]).toEqual([2, 1]);
});
