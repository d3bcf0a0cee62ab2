import { translate } from '../../app/texts/texts';
import '../../styles/records.css';
import { make } from '../../app/pages/elements';

export interface RecordColumn<T> {
  /** The text key of the heading. */
  title: string;
  /** "place" is narrow, "player" cuts long names short, "amount" stands to the right. */
  kind?: 'place' | 'player' | 'amount';
  cell(record: T, index: number): Node | string;
}

/** Makes a table of records under its title. The player can only read it: it has nothing to press. */
export function recordTable<T>(title: Node | string, columns: readonly RecordColumn<T>[], records: readonly T[]) {
  const head = make(
    'tr',
    '',
    ...columns.map((column) => make('th', column.kind, translate(column.title, 'capitalize'))),
  );
  const rows = records.map((record, index) =>
    make('tr', '', ...columns.map(({ kind, cell }) => make('td', kind, cell(record, index)))),
  );
  const table = make('table', 'list-table records', make('thead', '', head), make('tbody', '', ...rows));
  const section = make('section', '', make('h2', 'group-title', title), table);
  if (!rows.length) section.append(noRecords());
  return section;
}

export const noRecords = () =>
  make('p', 'empty-state', make('i', 'icon-leaderboard'), translate('no records yet!', 'ucfirst'));
