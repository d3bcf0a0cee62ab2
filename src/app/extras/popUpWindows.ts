import type { Id } from '../../wire/basics';
import { $app } from '../app';
import { currentClub } from '../pages/screens';

/** The shape of the tablet's canvas. */
const widthAt = (height: number) => (height / 2732) * 2048;
const below = (limit: number) => Math.floor(Math.random() * limit);

export function popUpNewGame(tableId: Id, gameId: Id, _aof?: Id, more: Id = 0): void {
  const lg = encodeURIComponent(new URLSearchParams(location.search).get('lg') ?? '0');
  $app.popUpGameTable[tableId] = popUp(`?lg=${lg}#/gametable/${gameId}/${tableId}/${more}/0`, `table-${tableId}`);
}

export function popUpLudo(id: Id = Date.now()): void {
  $app.popUpGameTable[id] = popUp(`#/gametable/51/${id}/0/1`, `table-${id}`);
}

export function popUpTournament(tyid: Id, isCompleted: Id): void {
  popUp(`#/tournament/tournament_event/${currentClub()}/${tyid}/${isCompleted}`, `tourney-${tyid}`);
}

/** Several don't hide one another: each has another place. What the windows share, they find in the device's store. */
function popUp(address: string, name: string): Window | undefined {
  const height = 550 + below(50);
  const place = `top=${1 + below(200)},left=${1 + below(200)},width=${widthAt(height)},height=${height}`;
  const opened = window.open(
    $app.gameHtmlPath + address,
    name,
    `toolbar=no,scrollbars=no,resizable=no,menubar=no,${place}`,
  );
  if (opened) setTimeout(() => opened.resizeTo(widthAt(800), 800), 500);
  else alert('Please allow popup window permission in your browser.');
  return opened ?? undefined;
}
