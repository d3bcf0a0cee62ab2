import { beforeEach, expect, test } from 'vitest';
import { sortedTable } from './sortedTable';

interface Row {
  id: string;
  size: number;
}
/** Reads rows from a text: "a5 b9" are the row a of size 5 and the row b of size 9; "b-" has no size. */
const rows = (text: string): Row[] =>
  text.split(' ').map((entry) => ({ id: entry.slice(0, 1), size: Number(entry.slice(1)) }));

/** Opens a table that is sorted by size, the largest first. `text` tells its rows as they are shown: "b9 a5". */
function open(onChoose = (_: Row) => {}) {
  const { table, show } = sortedTable<Row>({
    columns: [
      { name: 'name', cell: (cell) => (row) => cell.replaceChildren(row.id) },
      { name: 'size', value: ({ size }) => size, cell: (cell) => (row) => cell.replaceChildren(String(row.size)) },
    ],
    keyOf: ({ id }) => id,
    sort: { sortType: 'size', sortRole: 'desc' },
    onChoose,
  });
  document.body.replaceChildren(table);
  const body = () => [...table.querySelectorAll<HTMLElement>('tbody tr')];
  return {
    table,
    body,
    show: (text: string) => show(rows(text)),
    text: () =>
      body()
        .map((row) => row.textContent)
        .join(' '),
  };
}
beforeEach(() => document.body.replaceChildren());

test('rows keep their element through every refresh, and stand in order', () => {
  const { body, show, text } = open();
  /** The element of each row by its id. */
  const elements = new Map<string, Element>();
  for (const [refresh, expected] of [
    ['a5 b9 c1', 'b9 a5 c1'],
    ['a5 b0 c1', 'a5 c1 b0'],
    ['a1 b- c5', 'c5 a1 bNaN'],
    ['a5 b0 c7 d6', 'c7 d6 a5 b0'],
    ['b8 d6', 'b8 d6'],
    ['d6 e6 b6', 'd6 e6 b6'],
  ] as const) {
    show(refresh);
    expect(text()).toBe(expected);
    for (const row of body()) {
      const id = row.firstChild?.textContent ?? '';
      if (elements.has(id)) expect(row).toBe(elements.get(id));
      elements.set(id, row);
    }
  }
});

test('a row does not move away from the player who is about to press it', () => {
  let chosen = '';
  const { body, show, text } = open(({ id, size }) => {
    chosen = `${id}${size}`;
  });
  show('a5 b4');
  body()[0]?.focus();
  show('a5 b9 c7');
  expect(text()).toBe('a5 b9 c7');
  body()[1]?.click();
  expect(chosen).toBe('b9');
  (document.activeElement as HTMLElement).blur();
  show('a5 b9 c7');
  expect(text()).toBe('b9 c7 a5');
});

test('each tap on a heading turns the order round', () => {
  const { table, show, text } = open();
  show('a5 b9 c1');
  table.querySelector('button')?.click();
  expect(text()).toBe('c1 a5 b9');
  expect(table.querySelector('[aria-sort]')?.getAttribute('aria-sort')).toBe('ascending');
});
