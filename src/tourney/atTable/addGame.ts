import { $app } from '../../app/app';
import { currentClub } from '../../app/pages/screens';
import type { Scope } from '../../app/scope';
import type { Id } from '../../wire/basics';
import { eventView } from '../event/eventView';

// The add-game panel fetches its list and its events together.
export { tourneyList } from '../lists/tourneyList';

/**
 * An event in the add-game panel, which lists the events of the current club. The player registers without leaving his
 * tables, and pays with his credit in the club of the table that he came from.
 */
export function eventBesideTables(
  tyid: Id,
  scope: Scope,
  host: { setTitle(name: string): void; close(): void },
): HTMLElement {
  const cid = currentClub();
  return eventView(tyid, scope, {
    cid,
    isAtTable: true,
    entry: { ucid: $app.thisTable?.clubId ?? cid },
    onEntryAnswered: host.close,
    onDetail: ({ tourney }) => host.setTitle(String(tourney.name ?? '')),
  }).element;
}
