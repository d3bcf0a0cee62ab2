/*
 * Builds a table of one heading row and body rows from texts or ready-made nodes.
 */
import { make } from '../../../app/pages/elements';

/**
 * Nothing pads a short row, so callers fill it up to the number of titles.
 */
export function infoTable(titles: readonly string[], rows: readonly (Node | string)[][]): HTMLElement {
  const head = make('tr', '', ...titles.map((title) => make('th', '', title)));
  const body = rows.map((cells) => make('tr', '', ...cells.map((cell) => make('td', '', cell))));
  return make('table', 'info-table', make('thead', '', head), make('tbody', '', ...body));
}
