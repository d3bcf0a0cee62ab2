/*
 * Checks that a changed setting reaches the device's storage after the service has agreed, and
 * what the device keeps when it loads the account's settings. The mocked request decides each
 * outcome: undefined is a failure, an object an agreement. The mock and the build settings are in
 * place before the preferences module is imported. All tests start from the same theme, card style
 * and nickname.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { $app } from '../app';
import { GameType } from '../GameType';
import { store } from '../store';

const request = vi.hoisted(() => vi.fn());
vi.mock('../requests', () => ({ ajaxJsonp: request }));
// `getUserPreferencesSettings` reads this global to choose its endpoint.
vi.stubGlobal('BUILD_SETTINGS', { hasGameStore: true });
await import('./preferences');

beforeEach(() => {
  // Storage is emptied before the records below are set; the other way round they would be wiped
  // again.
  localStorage.clear();
  sessionStorage.clear();
  // The reset also drops the answer that the test before has set.
  request.mockReset();
  store.set('theme', 1);
  store.set('userPreferences', { autoConfirm: 0, cardStyle: { g1: { pid: 1, identify: 'pk_cs1' } } });
  // Another window has given this name since this one read the list: naming somebody else here has to keep it.
  store.set('nickNameList', { 5: 'Shark' });
});

// Each case: what is changed, how, and the records that are stored then. A quick bet of 9 is all in,
// the theme 0 is the dark one, and "g15" stands for domino qq.
const changes: [string, () => Promise<boolean>, object][] = [
  ['a switch', () => $app.setUserPreferencesSettings({ autoConfirm: 1 }), { userPreferences: { autoConfirm: 1 } }],
  [
    'a quick bet',
    () => $app.setUserPreferencesSettings({ rBtn6_B2: 9 }),
    { raiseBtn: { [GameType.Holdem6]: { 2: 9 } } },
  ],
  [
    'one set of quick bets for all games',
    () => $app.setRaiseBtn(),
    { raiseBtn: { [GameType.DominoQQ]: { 1: 1, 2: 2, 3: 3, 4: 4 } } },
  ],
  ['the theme', () => $app.setThemeAPI('dark'), { theme: 0 }],
  [
    'a card style',
    () => $app.setStoreCardStyle({ gameId: GameType.DominoQQ, pid: 8, identify: 'dm_cs2' }),
    { userPreferences: { cardStyle: { g1: { pid: 1 }, g15: { pid: 8, identify: 'dm_cs2' } } } },
  ],
  ['a name', () => $app.setNickNameList({ uid: 6, newNick: 'Whale' }), { nickNameList: { 5: 'Shark', 6: 'Whale' } }],
  [
    'the removal of a name',
    () => $app.setNickNameList({ uid: 5, newNick: '' }),
    { nickNameList: expect.not.objectContaining({ 5: 'Shark' }) },
  ],
];

test.each(changes)('%s holds once the service has agreed, and not before', async (_, change, expected) => {
  // Compares parsed values, so each entry in localStorage has to be JSON.
  const stored = () => Object.fromEntries(Object.entries(localStorage).map(([key, text]) => [key, JSON.parse(text)]));
  const before = stored();
  request.mockResolvedValue(undefined);
  expect(await change()).toBe(false);
  expect(stored()).toEqual(before);

  request.mockResolvedValue({});
  // An empty object is enough for an agreement, because the code tests the reply for being truthy.
  expect(await change()).toBe(true);
  // Matches the named fields and lets others be. That is why the removal of a name needs its own
  // `not.objectContaining`.
  expect(stored()).toMatchObject(expected);
});

test('the device keeps its theme and auto re-buy when the account has none, but not its quick bets', async () => {
  const autoReBuyParam = { isAutoRebuy: 1, addChips: 100, chipsLeft: 20 } as const;
  store.set('autoReBuyParam', autoReBuyParam);
  // The reply below has no quick bets, so this record has to end up empty, unlike the re-buy
  // record.
  store.set('raiseBtn', { [GameType.Holdem1]: { 1: 9 } });
  // A theme below 0 is none.
  request.mockResolvedValue({ settings: { theme: -1 } });
  await $app.getUserPreferencesSettings();
  expect(store.get('theme')).toBe(1);
  expect(store.get('autoReBuyParam')).toEqual(autoReBuyParam);
  expect(store.get('raiseBtn')).toEqual({});
});

test('an account without settings is no failure: the device empties its copy, and keeps its theme', async () => {
  request.mockResolvedValue({});
  // The result is an empty object rather than undefined, which would stand for a failed request.
  expect(await $app.getUserPreferencesSettings()).toEqual({});
  expect([store.get('userPreferences'), store.get('theme')]).toEqual([{}, 1]);
});
