import { make } from '../../app/pages/elements';
import { translate } from '../../app/texts/texts';
import '../../rounds/pictures.css';
import './statement.css';

type Content = Node | string | (Node | string)[];

/** The content of a cell; with `opens` it is a button that opens this target. */
export type Cell<Target> = Content | { content: Content; opens: Target };

/** A column of a `sheet`, whose rows show items. */
export interface Column<Item, Total, Target> {
  /** The heading, in the language of the moment. */
  title: string;
  /** True for a column of amounts, which stand to the right. */
  isAmount?: boolean;
  cell(item: Item, index: number): Cell<Target>;
  /** The column's cell in the last row; the first column has the word "total" there. */
  total?(total: Total): Content;
}

/** What a table of a statement shows. `Total` is the type of its sums, `Target` that of what its buttons open. */
export interface SheetOptions<Item, Total, Target> {
  /** The class of the table, by which the style sheet arranges its columns. */
  name: string;
  columns: readonly Column<Item, Total, Target>[];
  items: readonly Item[];
  /** The sums for the last row. Without any, or with an empty list in their place, there is no such row. */
  total?: Total | undefined;
  /** True where a table without items says nothing about it, and still shows its sums. */
  mayBeEmpty?: boolean;
  /** Called when the player presses the button of a cell. */
  open?(target: Target, button: HTMLElement): void;
}

/**
 * The most digits of an amount that has room beside its period in the table "dates", when that has columns for deposits
 * and withdrawals. If one is longer, all amounts stand below their periods there, on a wide screen too.
 */
const SHORT_DIGITS = 8.6;

/** The width of an amount, measured in digits: a separator takes 0.3 of one. */
const digitsOf = (text: string) => text.length - 0.7 * (text.match(/[.,]/g)?.length ?? 0);

/** The number of rows in a block. The browser lays out a later block only when it comes into sight. */
const BLOCK_ROWS = 20;

/** Makes a table of a statement. */
export function sheet<Item, Total = never, Target = never>(options: SheetOptions<Item, Total, Target>): HTMLElement {
  const { name, columns, items, total, mayBeEmpty, open } = options;
  const classNames = columns.map(({ isAmount }) => (isAmount ? 'amount' : ''));

  function cellOf(cell: Cell<Target>, column: number): HTMLElement {
    if (typeof cell === 'string' || !('opens' in cell)) return make('td', classNames[column], ...[cell].flat());
    const button = make('button', '', ...[cell.content].flat());
    button.onclick = () => open?.(cell.opens, button);
    return make('td', classNames[column], button);
  }

  const rows = items.map((item, index) =>
    make('tr', '', ...columns.map(({ cell }, column) => cellOf(cell(item, index), column))),
  );
  if (!items.length && !mayBeEmpty) rows.push(make('tr', 'nothing', make('td', '', noStatement())));
  const blocks = Array.from({ length: Math.ceil(rows.length / BLOCK_ROWS) }, (_, block) =>
    make('tbody', '', ...rows.slice(block * BLOCK_ROWS, (block + 1) * BLOCK_ROWS)),
  );

  const titles = columns.map(({ title }, column) => make('th', classNames[column], title));
  const table = make('table', `sheet ${name}`, make('thead', '', make('tr', '', ...titles)), ...blocks);
  if (total && Object.keys(total).length && (items.length || mayBeEmpty)) {
    const sums = columns.map((column, index) =>
      index ? (column.total?.(total) ?? '') : translate('total', 'capitalize'),
    );
    table.append(make('tfoot', '', make('tr', '', ...sums.map(cellOf))));
  }
  // Each row is a grid of its own. Their columns line up because all make room for the longest amount of the table.
  const longest = Math.max(
    ...[...table.querySelectorAll('.amount')].map(({ textContent }) => digitsOf(textContent)),
    0,
  );
  table.style.setProperty('--digits', String(longest));
  // With up to four columns there is room for every amount.
  table.classList.toggle('long', columns.length > 4 && longest > SHORT_DIGITS);
  return table;
}

export const noData = () => translate('no data available', 'capitalize');
export const noStatement = () => make('p', 'empty-state', make('i', 'icon-statement'), noData());
