/** An entry of a list, and how an item is written into it. */
export interface Entry<T> {
  element: HTMLElement;
  show(item: T): void;
}

/**
 * Shows items as elements of `parent`. An item keeps its element from refresh to refresh, so a finger, the focus and
 * the scroll position stay where they are. `keyOf` tells the items apart.
 */
export function keyedList<T>(parent: Element, keyOf: (item: T) => unknown, makeEntry: () => Entry<T>) {
  let entries = new Map<string, Entry<T>>();

  return (items: readonly T[]): void => {
    const next = new Map<string, Entry<T>>();
    for (const item of items) {
      let key = String(keyOf(item));
      // Items with the same key are told apart by a mark behind it.
      while (next.has(key)) key += "'";
      const entry = entries.get(key) ?? makeEntry();
      entry.show(item);
      next.set(key, entry);
    }
    for (const [key, { element }] of entries) if (!next.has(key)) element.remove();
    entries = next;

    // The element that stands where the next entry belongs.
    let current = parent.firstElementChild;
    for (const { element } of next.values()) {
      // When the entry comes right behind `current`, it is `current` that moves, and not all entries that follow.
      if (current !== element && current?.nextElementSibling === element) current = element;
      if (current === element) current = element.nextElementSibling;
      else parent.insertBefore(element, current);
    }
  };
}
