import { $app } from '../../app/app';
import { currentClub } from '../../app/pages/screens';
import type { Scope } from '../../app/scope';
import type { Id } from '../../wire/basics';
import { eventView } from '../event/eventView';

export { tourneyList } from '../lists/tourneyList';

/** An event in the add-game panel: the player registers without leaving his tables, for the club of the one he came from. */
export function eventBesideTables(
  tyid: Id,
  scope: Scope,
  host: { setTitle(name: string): void; close(): void },
): HTMLElement {
  const cid = $app.thisTable?.clubId ?? currentClub();
  return eventView(tyid, scope, {
    cid,
    isAtTable: true,
    entry: { ucid: cid },
    onAnswer: host.close,
    onDetail: ({ tourney }) => host.setTitle(tourney.name ?? ''),
  }).element;
}
