/*
 * Leads the player through one dialog, from his clubs to the games of a club and on to the tables
 * of a game. `showStep` draws each step, and a click on a row calls the next one with the club and
 * the game as arguments, so no state is kept between steps. The arrow back calls the function of
 * the earlier step again, which fetches its data anew.
 */
import { creditText } from '../../ctrl/balances';
import { clubEmblem } from '../../lobby/parts/clubEmblem';
import { POKER_ONLY } from '../../lobby/parts/gameTiles';
import { tableList } from '../../lobby/parts/tableList';
import { gamesOf, USUAL_FORM } from '../GameType';
import '../../styles/lobby.css';
import type { GameId, Id } from '../../wire/basics';
import type { ClubRecord } from '../../wire/http/lobby';
import { $app, AppType } from '../app';
import { hideDlgCommon, infoBox, showDlgCommon } from '../dialogs/dialogs';
import { MAIN_CLUB, sameId } from '../ids';
import { make, makeImage } from '../pages/elements';
import { createScope, type Scope } from '../scope';
import { choiceRow, purse } from './choices';

/** The games that the dialog offers, where the club has them; with `$app.isPokerOnly` it offers `POKER_ONLY`. */
const GAMES: GameId[] = gamesOf(
  'Holdem1',
  'Masuk2',
  'Holdem3',
  'ggniu',
  'Masuk5',
  'Holdem6',
  'Masuk7',
  'Masuk8',
  'Masuk9',
  'Masuk11',
  'videoPoker',
);

/** Lets the player open one more table in three steps: club, game, table. */
export async function doAddGame(): Promise<void> {
  // The arrow back from the games comes through here too, so the limit is checked again.
  if ($app.gameTableFunc.isTableFull()) return infoBox('Exceed the maximum number', 'notice');
  const info = await $app.clubInfo.getMyClubInfoApi();
  // The clubs come with the fewest players first; here the fullest is on top.
  if (info) showStep(() => [...info.clubs].reverse().map(clubRow));
}

function clubRow(club: ClubRecord): HTMLElement {
  const { id, name, nnn: online, ttt: tables, credit } = club;
  const emblem = makeImage(clubEmblem(club));
  // A club with 12 players and 3 tables shows "12/3"; the main club shows only its players.
  const players = playerCount(online, sameId(id, MAIN_CLUB) ? '' : `/${tables}`);
  const decimals = $app.appType === AppType.store || $app.velkarmode ? 0 : 2;
  const amount = creditText(credit, decimals);
  return choiceRow([emblem, make('b', '', name, make('small', '', amount)), players], () => showAddGameGameList(id));
}

const playerCount = (count: number, behind = '') =>
  make('span', count > 0 ? 'hasPlayers' : '', make('i', 'icon-user2'), ` ${count}${behind}`);

async function showAddGameGameList(clubId: Id): Promise<void> {
  // Without a reply nothing is drawn, and the dialog stays at the step that it shows.
  const club = await $app.gameList.getClubTablesApi(clubId);
  if (!club) return;
  // The rows keep the order of the constant list, not that of the club's permissions. A club
  // without permissions gets no rows, only the purse.
  const offered = ($app.isPokerOnly ? POKER_ONLY : GAMES).filter((gid) =>
    (club.gamePermission || []).some((allowed) => sameId(allowed, gid)),
  );
  const rows = offered.map((gid) => {
    const tables = club.tables.filter(({ gameID }) => sameId(gameID, gid)).length;
    const name = $app.GamesEnum[gid]?.[USUAL_FORM].nameCap ?? '';
    const count = make('span', '', make('i', 'icon-table'), ` ${tables}`);
    const row = choiceRow([count, name, playerCount(club.games?.[gid] ?? 0)], () => showAddGameGameTable(gid, clubId));
    // A game without tables stays in view, but can't lead to an empty list.
    row.disabled = !tables;
    return row;
  });
  showStep(() => [purse(clubId), ...rows], doAddGame);
}

function showAddGameGameTable(gid: GameId, clubId: Id): void {
  showStep(
    (scope) => {
      // All-in-or-fold tables stand among the others.
      const list = tableList(gid, undefined, scope, clubId);
      // A click on a table bubbles up to the list, so one handler here closes the dialog for
      // whichever was chosen.
      list.onclick = () => hideDlgCommon();
      return [purse(clubId), list];
    },
    () => showAddGameGameList(clubId),
  );
}

/** Shows a step of the dialog. With `back`, an arrow leads to the step before. */
function showStep(content: (scope: Scope) => Node[], back?: () => unknown): void {
  // Each step has a scope of its own, which ends whether the player or the app closes the dialog.
  const scope = createScope();
  void showDlgCommon(
    { title: 'add game', addGamePopup: true, addGameMenu: Boolean(back) },
    {
      before: ({ body }) => body.replaceChildren(...content(scope)),
      addGameMenu: () => void back?.(),
      onClose: scope.close,
      onClosedByApp: scope.close,
    },
  );
}
