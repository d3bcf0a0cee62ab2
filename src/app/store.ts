import type { StoredRecords } from '../wire/records';

/** Records that outlive the page, as JSON. A text that is no JSON reads as that text: some writers store it bare. */
export const store = {
  get<Key extends keyof StoredRecords>(key: Key): StoredRecords[Key] | undefined {
    let text: string | null;
    try {
      text = localStorage.getItem(key);
    } catch {
      return undefined;
    }
    if (text === null) return undefined;
    try {
      return JSON.parse(text);
    } catch {
      return text as StoredRecords[Key];
    }
  },

  /** Undefined removes it. A full or forbidden storage loses the record, not the player's action. */
  set<Key extends keyof StoredRecords>(key: Key, value: StoredRecords[Key] | undefined): void {
    try {
      if (value === undefined) localStorage.removeItem(key);
      else localStorage.setItem(key, JSON.stringify(value));
    } catch (error) {
      console.warn(`"${key}" could not be stored`, error);
    }
  },

  remove(...keys: (keyof StoredRecords)[]): void {
    for (const key of keys) {
      try {
        localStorage.removeItem(key);
      } catch {
        return;
      }
    }
  },
};
