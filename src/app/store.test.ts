/*
 * Plays several browser windows in one process, to check which records a window keeps for itself
 * and which it shares through the device. Each window is a fresh import of the store over a
 * `sessionStorage` of its own, while `localStorage` is common to them and stands for the device. A
 * new window copies the device's records during its import, so it must be opened after the login
 * that it shall inherit.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { GameUser } from '../wire/records';
import { GameType } from './GameType';

beforeEach(() => localStorage.clear());

type Records = Map<string, string>;
const storageOf = (records: Records) => ({
  getItem: (key: string) => records.get(key) ?? null,
  // A missing record must be null, as in a browser: by a null `sid` the store knows a new window.
  setItem: (key: string, text: string) => void records.set(key, text),
  removeItem: (key: string) => void records.delete(key),
});

/** Opens a window with these records, and returns the way to do something with its store. */
async function open(records: Records = new Map()) {
  const enter = () => vi.stubGlobal('sessionStorage', storageOf(records));
  enter();
  // Without this the import would return the module of the window before, and the copying from the
  // device would not run again.
  vi.resetModules();
  const { store } = await import('./store');
  return <T>(act: (own: typeof store) => T): T => {
    enter();
    return act(store);
  };
}

const logIn = (sid: string, cid: number) => (store: Awaited<typeof import('./store')>['store']) => {
  // From here until `copyToDevice`, a device with another `sid` gets none of these records.
  store.startLogin(sid);
  store.set('cid', cid);
  store.set('gameUser', { userID: sid } as unknown as GameUser);
  store.set('gameTable', []);
  store.copyToDevice();
};

test('two windows have two players; a new one begins with the last who has logged in, until he logs out', async () => {
  const annsRecords: Records = new Map();
  const ann = await open(annsRecords);
  ann(logIn('ann', 1));
  const bob = await open();
  const playerAndClubOfBob = () => bob((store) => [store.get('gameUser')?.userID, store.get('cid')]);
  expect(playerAndClubOfBob()).toEqual(['ann', 1]);
  bob(logIn('bob', 2));

  // The same records opened again are a reload. Their `sid` is there, so Bob's copies on the
  // device are not taken.
  const annAgain = await open(annsRecords);
  annAgain((store) => store.set('gameTable', [{ tableId: 7, clubId: 1, gid: GameType.Holdem1 }]));
  expect(annAgain((store) => [store.get('gameUser')?.userID, store.get('cid')])).toEqual(['ann', 1]);
  annAgain((store) => store.remove('sid', 'gameUser'));
  expect(playerAndClubOfBob()).toEqual(['bob', 2]);
  const third = await open();
  expect(third((store) => [store.get('sid'), store.get('cid'), store.get('gameTable')])).toEqual(['bob', 2, []]);

  // The removed `sid` was stored as "null", which still counts as a record and keeps Bob's login
  // out.
  const annOut = await open(annsRecords);
  expect(annOut((store) => store.get('sid'))).toBeUndefined();
  bob((store) => store.remove('sid', 'gameUser'));
  const fourth = await open();
  expect(fourth((store) => [store.get('sid'), store.get('gameUser')])).toEqual([undefined, undefined]);
});

test('two windows of one player have two clubs, and the same settings', async () => {
  const first = await open();
  first(logIn('ann', 1));
  const second = await open();
  second((store) => store.set('cid', 2));
  // A setting: the second button for quick bets goes all in.
  second((store) => store.set('raiseBtn', { [GameType.Holdem1]: { 2: 9 } }));
  // A browser sends this event only to other windows, and here all share one, so it is sent by
  // hand. The club is not among the records taken over.
  first(() => {
    for (const key of ['cid', 'raiseBtn'])
      window.dispatchEvent(new StorageEvent('storage', { key, newValue: localStorage.getItem(key) }));
  });
  expect(first((store) => [store.get('cid'), store.get('raiseBtn')])).toEqual([1, { [GameType.Holdem1]: { 2: 9 } }]);
});

test('a record that is stored again as it was tells no other window of a change', async () => {
  const ann = await open();
  ann(logIn('ann', 1));
  const changes = [vi.spyOn(localStorage, 'setItem'), vi.spyOn(localStorage, 'removeItem')];
  ann((store) => store.set('cid', 1));
  for (const change of changes) expect(change).not.toHaveBeenCalled();
  vi.restoreAllMocks();
});

test('where nothing may be stored, the records last as long as the page', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const forbidden = () => {
    throw new DOMException('', 'SecurityError');
  };
  vi.stubGlobal('localStorage', { getItem: forbidden, setItem: forbidden, removeItem: forbidden });
  vi.stubGlobal('sessionStorage', localStorage);
  vi.resetModules();
  const { store } = await import('./store');
  logIn('ann', 3)(store);
  // Zero must come back as 0, not as a missing record.
  store.set('theme', 0);
  expect([store.get('sid'), store.get('cid'), store.get('theme')]).toEqual(['ann', 3, 0]);
  store.remove('sid');
  expect(store.get('sid')).toBeUndefined();
});
