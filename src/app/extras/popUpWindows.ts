import type { Id, Numeric } from '../../wire/basics';
import { $app } from '../app';
import { GameType } from '../GameType';
import { currentClub } from '../pages/screens';
import { store } from '../store';

/** The width for a height, in the shape of the tablet's canvas. */
const widthAt = (height: number) => (height / 2732) * 2048;
const randomBelow = (limit: number) => Math.floor(Math.random() * limit);

/**
 * Opens a table in a window of its own, which finds it in the record `gameTable`: the caller has to write that first.
 * Nothing reads what the address says of the table, nor `_aof`.
 */
export function popUpNewGame(tableId: Id, gameId: Id, _aof?: Numeric, unused: Id = 0): void {
  const lg = encodeURIComponent(new URLSearchParams(location.search).get('lg') ?? '0');
  const opened = popUp(`?lg=${lg}#/gametable/${gameId}/${tableId}/${unused}/0`, `table-${tableId}`);
  $app.popUpGameTable[tableId] = opened;
  // A window that was open before has older records of the open tables, so it is given those of this one. With a
  // `gameHtmlPath` it may be on another site, whose records are out of reach: there it doesn't learn of the table.
  const tables = JSON.stringify(store.get('gameTable'));
  if (opened && !$app.gameHtmlPath) opened.sessionStorage.setItem('gameTable', tables);
}

/**
 * Opens the page of the tables in a window of its own, for ludo: the record `gameTable` has to name it. The `id` only
 * has to tell this window from others.
 */
export function popUpLudo(id: Id = Date.now()): void {
  $app.popUpGameTable[id] = popUp(`#/gametable/${GameType.LudoKing}/${id}/0/1`, `table-${id}`);
}

export function popUpTournament(tyid: Id, isCompleted: Numeric): void {
  popUp(`#/tournament/tournament_event/${currentClub()}/${tyid}/${isCompleted}`, `tourney-${tyid}`);
}

/**
 * Opens a window at a place of its own, so that several don't hide one another; half a second later it gets its full
 * size. A new window on the same site begins with a copy of this one's records.
 */
function popUp(address: string, name: string): Window | undefined {
  const height = 550 + randomBelow(50);
  const place = `top=${1 + randomBelow(200)},left=${1 + randomBelow(200)},width=${widthAt(height)},height=${height}`;
  const opened = window.open(
    $app.gameHtmlPath + address,
    name,
    `toolbar=no,scrollbars=no,resizable=no,menubar=no,${place}`,
  );
  if (opened) setTimeout(() => opened.resizeTo(widthAt(800), 800), 500);
  else alert('Please allow popup window permission in your browser.');
  return opened ?? undefined;
}
