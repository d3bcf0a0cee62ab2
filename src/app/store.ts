import type { StoredRecords } from '../wire/records';

type Key = keyof StoredRecords;

/** The records of a login, of what the server has told of the player, and of notices that he has yet to see. */
const LOGIN: Key[] = [
  '_sessid',
  'sid',
  'headersParam',
  'loginType',
  'atoken',
  'canSetName',
  'nickNameOwner',
  'farewell',
  'userExCode',
  'userExRate',
  'myClubsInfo',
  'myGems',
  'halloweenShow',
  'warningShow',
];
/** The records of what the player changes in one of his windows, and means for all. */
const ACCOUNT: Key[] = ['gameUser', 'userPreferences', 'raiseBtn', 'autoReBuyParam', 'nickNameList'];
/** The records of where the player is in a window: club, game and tables. */
const PLACE: Key[] = [
  'cid',
  'gid',
  'aof',
  'showArea',
  'tourneyType',
  'gameListTitle',
  'gameTable',
  'tbExCode',
  'tbExRate',
];
/**
 * The records that belong to a window, and survive its reload: two windows may have two players, or be in two clubs.
 * All others belong to the device. The device keeps a copy for a window that has none yet: a new tab, or the app
 * on the home screen.
 */
const OF_WINDOW = new Set([...LOGIN, ...ACCOUNT, ...PLACE]);

/**
 * What a window stores in place of a removed record. If its `sid` were simply missing, the next reload would bring the
 * device's copies, perhaps another player's.
 */
const GONE = 'null';

/** Opens a storage of the browser for records as texts. What the browser refuses to store lasts as long as the page. */
function openStorage(area: () => Storage) {
  const unsaved = new Map<Key, string>();
  return {
    read(key: Key): string | null {
      try {
        return unsaved.get(key) ?? area().getItem(key);
      } catch {
        return null;
      }
    },
    write(key: Key, text: string | null): void {
      unsaved.delete(key);
      try {
        // Other windows would hear of a change, and their tables might draw cards and felt anew.
        if (area().getItem(key) === text) return;
        // The old record goes first: it must not stay where there is no room for the new one.
        area().removeItem(key);
        if (text !== null) area().setItem(key, text);
      } catch (error) {
        if (text === null) return;
        unsaved.set(key, text);
        console.warn(`"${key}" could not be stored`, error);
      }
    },
  };
}

const ofDevice = openStorage(() => localStorage);
const ofWindow = openStorage(() => sessionStorage);

if (ofWindow.read('sid') === null) {
  for (const key of OF_WINDOW) {
    const text = ofDevice.read(key);
    if (text !== null) ofWindow.write(key, text);
  }
}

/** Whether the device's copy is of the same login as this window's records. */
const isOwnCopy = () => parse(ofWindow.read('sid')) === parse(ofDevice.read('sid'));

// The local service shares code with the client, but has no window to listen to.
globalThis.addEventListener?.('storage', ({ key, newValue }) => {
  if (newValue !== null && ACCOUNT.includes(key as Key) && isOwnCopy()) ofWindow.write(key as Key, newValue);
});

/**
 * Reads a stored text. One that is no JSON is taken as it is: older clients stored "_sessid" and "sid" without quotes.
 */
function parse(text: string | null): unknown {
  if (text === null || text === GONE) return undefined;
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

/** Records that outlive the page, as JSON. */
export const store = {
  get<K extends Key>(key: K): StoredRecords[K] | undefined {
    return parse((OF_WINDOW.has(key) ? ofWindow : ofDevice).read(key)) as StoredRecords[K] | undefined;
  },

  /** Stores a record; undefined removes it. */
  set<K extends Key>(key: K, value: StoredRecords[K] | undefined): void {
    const text = value === undefined ? null : JSON.stringify(value);
    if (!OF_WINDOW.has(key) || isOwnCopy()) ofDevice.write(key, text);
    if (OF_WINDOW.has(key)) ofWindow.write(key, text ?? GONE);
  },

  remove(...keys: Key[]): void {
    for (const key of keys) store.set(key, undefined);
  },

  /** Stores the id of a new login in this window. The device's copy stays as it is until `copyToDevice`. */
  startLogin(sid: string): void {
    ofWindow.write('sid', JSON.stringify(sid));
  },

  /** Copies this window's records to the device, so that new windows begin with them. */
  copyToDevice(): void {
    for (const key of OF_WINDOW) {
      const text = ofWindow.read(key);
      ofDevice.write(key, text === GONE ? null : text);
    }
  },
};
