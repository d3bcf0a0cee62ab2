import { sameId } from '../../app/ids';
import { make } from '../../app/pages/elements';
import { poll } from '../../app/poll';
import type { Scope } from '../../app/scope';
import { getEventDetailAPI } from '../../ctrl/tourneyRequests';
import type { Id } from '../../wire/basics';
import type { EventDetail, FullTourneyData } from '../../wire/tourney';
import type { EntryOptions } from '../parts/entry';
import { subscribeTournament, watchTournament } from '../seating/live';
import { isOver } from '../words/standings';
import { eventHeader } from './header';
import { eventPanels, type PanelOptions } from './panels';

const REFRESH_MS = 5000;

/**
 * The place that shows an event, and what it wants to hear: the lobby's page, the panel in which a player opens another
 * game beside his tables, or the live score of a table.
 */
export interface EventHost extends PanelOptions {
  /** How the player registers from here. Without it the view has no header. */
  entry?: EntryOptions;
  /** Called after the player has tried to register or to unregister, whether it worked or not. */
  onEntryAnswered?(): void;
  onDetail?(detail: EventDetail): void;
  onLive?(live: FullTourneyData): void;
}

/**
 * One event, kept fresh until it is over or the scope ends. Each visit makes its own view, so no late answer can reach
 * another's.
 */
export function eventView(tyid: Id, scope: Scope, host: EventHost) {
  const header =
    host.entry && eventHeader(scope, { entry: host.entry, onEntryAnswered: host.onEntryAnswered, refresh });
  const panels = eventPanels(scope, host);
  const skeletons = make('div', '', ...Array.from({ length: 5 }, () => make('div', 'skeleton')));
  const polling = scope.child();
  let [lastRequest, lastAnswered] = [0, 0];

  /** Asks for the event and shows it; returns whether there was an answer. */
  async function read(silent = false): Promise<boolean> {
    const request = ++lastRequest;
    const detail = await getEventDetailAPI({ tyid, cid: host.cid }, silent);
    // An answer that was overtaken knows less than what is shown.
    if (!detail || scope.isClosed || request < lastAnswered || !sameId(detail.tourney.tyid ?? tyid, tyid))
      return Boolean(detail);
    lastAnswered = request;
    detail.tourney.tyid = tyid;
    skeletons.remove();
    header?.show(detail);
    panels.show(detail);
    host.onDetail?.(detail);
    if (isOver(detail.tourney)) polling.close();
    return true;
  }

  /**
   * Asks for the event anew, and also subscribes to its live data again: an "incrTourneyData" may have ended the
   * subscription.
   */
  async function refresh(): Promise<void> {
    if (scope.isClosed) return;
    subscribeTournament(tyid);
    await read();
  }

  poll(polling, REFRESH_MS, read);
  watchTournament(tyid, scope, (live) => {
    panels.showLive(live);
    host.onLive?.(live);
  });
  return { element: make('div', 'tn-event', skeletons, header?.element ?? '', panels.element), refresh };
}
