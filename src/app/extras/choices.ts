import { balances } from '../../ctrl/balances';
import type { Id } from '../../wire/basics';
import { $app } from '../app';
import { make, makeButton } from '../pages/elements';
import './choices.css';

/** A row to choose in a dialog; the second of its parts takes the room that is left. */
export function choiceRow(parts: (Node | string)[], choose: () => unknown): HTMLButtonElement {
  const row = makeButton('panel choice-row click-resize', ...parts.map((part) => make('span', '', part)));
  row.onclick = choose;
  return row;
}

/** The player's credit at a club, and his gems. */
export function purse(cid: Id): HTMLElement {
  const info = $app.clubInfo.getClubInfo();
  const { credit = '', gems = '' } = info ? balances(info, cid) : {};
  return make('p', 'purse', make('i', 'icon-chip3'), credit, make('i', 'icon-gem'), gems);
}
