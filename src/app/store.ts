/** Records that outlive the page, as JSON. A text that is no JSON reads as that text: some writers store it bare. */
export const store = {
  get<T>(key: string): T | undefined {
    let text: string | null;
    try {
      text = localStorage.getItem(key);
    } catch {
      return undefined;
    }
    if (text === null) return undefined;
    try {
      return JSON.parse(text) as T;
    } catch {
      return text as T;
    }
  },

  /** Undefined removes it. A full or forbidden storage loses the record, not the player's action. */
  set(key: string, value: unknown): void {
    try {
      if (value === undefined) localStorage.removeItem(key);
      else localStorage.setItem(key, JSON.stringify(value));
    } catch (error) {
      console.warn(`"${key}" could not be stored`, error);
    }
  },

  remove(...keys: string[]): void {
    for (const key of keys) {
      try {
        localStorage.removeItem(key);
      } catch {
        return;
      }
    }
  },
};
