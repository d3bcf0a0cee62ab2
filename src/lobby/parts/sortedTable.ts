import { make, makeButton, words } from '../../app/pages/elements';
import { keyedList } from './keyedList';

export interface Column<T> {
  /** The text key of the heading; "col-" and the name is the class of the column. */
  name: string;
  /**
   * The number by which rows are sorted. Without it the heading can't be pressed, and only a screen reader tells it.
   */
  value?(row: T): number;
  /** Fills a new cell and returns how a row is written into it. */
  cell(cell: HTMLTableCellElement): (row: T) => void;
}

/** The order of a table: by which column, and in which direction. */
export interface Sort {
  /** The name of the column by which the rows are sorted. */
  sortType: string;
  sortRole: 'asc' | 'desc';
}

interface SortedTableOptions<T> {
  columns: Column<T>[];
  /** The key by which a row is known from refresh to refresh. */
  keyOf(row: T): string;
  /** How the table is sorted at first; the player changes it by the headings. */
  sort: Sort;
  /** Called when the player chooses a row. Without it rows can't be chosen. */
  onChoose?(row: T): void;
}

/** A table that the player sorts by its headings. `show` takes its rows, again and again. */
export function sortedTable<T extends object>({ columns, keyOf, sort, onChoose }: SortedTableOptions<T>) {
  const heads = columns.map((column) => make('th', `col-${column.name}`));
  const body = make('tbody');
  const table = make('table', 'list-table', make('thead', '', make('tr', '', ...heads)), body);
  const showRows = keyedList<T>(body, keyOf, makeRow);

  let rows: readonly T[] = [];
  /** The index at which each row is shown, by its key. */
  let shownOrder = new Map<string, number>();

  for (const [column, { name, value }] of columns.entries()) {
    if (!value) {
      heads[column]?.append(words(name, 'visually-hidden'));
      continue;
    }
    const button = makeButton('', words(name, 'title-case'), ' ', make('i', 'icon-sort'));
    button.onclick = () => {
      // Every tap turns the direction round, also one on another column.
      sort.sortRole = sort.sortRole === 'asc' ? 'desc' : 'asc';
      sort.sortType = name;
      show(rows);
    };
    heads[column]?.append(button);
  }

  function makeRow() {
    const element = make('tr');
    const writers = columns.map(({ name, cell }) => cell(element.appendChild(make('td', `col-${name}`))));
    let current: T | undefined;
    const choose = () => current && onChoose?.(current);
    if (onChoose) {
      element.tabIndex = 0;
      element.onclick = choose;
      element.onkeydown = ({ key }) => {
        if (key === 'Enter') choose();
      };
    }
    return {
      element,
      show(row: T) {
        if (isSame(row, current)) return;
        current = row;
        for (const write of writers) write(row);
      },
    };
  }

  function show(next: readonly T[]): void {
    rows = next;
    for (const [column, { name }] of columns.entries()) {
      if (name === sort.sortType) heads[column]?.setAttribute('aria-sort', `${sort.sortRole}ending`);
      else heads[column]?.removeAttribute('aria-sort');
    }
    const value = columns.find(({ name }) => name === sort.sortType)?.value;
    let sorted = value ? sortBy(rows, value, sort.sortRole) : rows;
    // While the player points at a row, or one has the focus, all stay in place, so that he presses the one he sees.
    if (body.matches(':hover') || body.contains(document.activeElement)) {
      sorted = sortBy(sorted, (row) => shownOrder.get(keyOf(row)) ?? rows.length, 'asc');
    }
    shownOrder = new Map(sorted.map((row, index) => [keyOf(row), index]));
    showRows(sorted);
  }

  return { table, show };
}

/** Whether all fields of a row are as before, as in most rows of a refresh. */
function isSame<T extends object>(row: T, before: T | undefined): boolean {
  for (const field in row) if (row[field] !== before?.[field]) return false;
  return true;
}

/** Sorts rows by a number, and counts one that is missing as 0. Equals keep their order. */
function sortBy<T>(rows: readonly T[], value: (row: T) => number, sortRole: Sort['sortRole']): T[] {
  const direction = sortRole === 'asc' ? 1 : -1;
  return rows
    .map((row) => ({ row, number: value(row) || 0 }))
    .sort((a, b) => direction * (a.number - b.number))
    .map(({ row }) => row);
}
