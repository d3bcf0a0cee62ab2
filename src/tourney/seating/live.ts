import { $app } from '../../app/app';
import { sameId } from '../../app/ids';
import type { Scope } from '../../app/scope';
import type { Id } from '../../wire/basics';
import type { FullTourneyData, IncrTourneyData } from '../../wire/tourney';

/*
 * The live data of a tournament. The session has one subscription: it belongs to the view that was opened last, or to a
 * table while no view is open.
 */

/** A view or a table that wants the live data of an event. */
interface Watcher {
  tyid: Id;
  draw(data: FullTourneyData): void;
}

/** All who want live data: first the tables, then the views, the one that was opened last at the end. */
const watchers: Watcher[] = [];
let current: FullTourneyData | undefined;

export const subscribeTournament = (tyid: Id) => $app.infoService.send('subscribeTourneyData', { tyid });
export const unsubscribeTournament = () => $app.infoService.send('unsubscribeTourneyData');
/** The live data that was told last, whichever event it is of. */
export const currentSubscriptionData = () => current;

/**
 * Watches an event until the scope ends, also over new connections. A table is `isPatient`: it waits while a view needs
 * the data of another event. When the last one who watched has done, the subscription ends if that was a table. A view
 * leaves it on, and what still comes is dropped.
 */
export function watchTournament(tyid: Id, scope: Scope, draw: Watcher['draw'], isPatient = false): void {
  const watcher = { tyid, draw };
  watchers.splice(isPatient ? 0 : watchers.length, 0, watcher);
  scope.add(
    $app.infoService.onConnect(() => {
      // When another view shows the same event, its data may have been told long ago, so it is asked for anew.
      if (sameId(watchers.at(-1)?.tyid, tyid)) subscribeTournament(tyid);
    }),
  );
  scope.add(() => {
    const wasLast = watchers.at(-1) === watcher;
    watchers.splice(watchers.indexOf(watcher), 1);
    const nextWatcher = watchers.at(-1);
    if (wasLast && nextWatcher) subscribeTournament(nextWatcher.tyid);
    else if (isPatient && !nextWatcher) unsubscribeTournament();
  });
}

/**
 * Passes live data on to all who watch the event that was subscribed to last. Data that names another event is dropped;
 * data that names none counts as that of this event.
 */
export function updateRealTimeDetail(data: FullTourneyData): void {
  const watcher = watchers.at(-1);
  if (!watcher || !Array.isArray(data.tables) || !sameId(data.tyid ?? watcher.tyid, watcher.tyid)) return;
  const live = { ...data, tyid: watcher.tyid };
  current = live;
  for (const { draw } of watchers.filter(({ tyid }) => sameId(tyid, live.tyid))) draw(live);
}

/** Brings the live data up to date with what has changed. Nothing in this edition calls it. */
export function updateCurrentSubscriptionData({ tables = [], removeTid, ...figures }: IncrTourneyData): void {
  if (!current) return;
  const replaced = [removeTid, ...tables.map(({ tid }) => tid)];
  const kept = current.tables.filter(({ tid }) => !replaced.some((other) => sameId(other, tid)));
  updateRealTimeDetail({ ...current, ...figures, tables: [...kept, ...tables] });
}
