import { openOutside } from '../app/addresses';
import { $app } from '../app/app';
import { isGame } from '../app/GameType';
import { MAIN_CLUB, sameId } from '../app/ids';
import { finder, write } from '../app/pages/elements';
import { currentClub } from '../app/pages/screens';
import type { LobbyGameTile } from '../app/settings';
import { findDownload } from '../app/start/download';
import { store } from '../app/store';
import type { Id } from '../wire/basics';
import type { ClubRecord, MyClubsInfo } from '../wire/http/lobby';
import { FooterTab, openPage } from './page';
import { clubEmblem } from './parts/clubEmblem';
import { type Choice, dropDown } from './parts/dropDown';
import { gameTiles, offeredGames } from './parts/gameTiles';
import { showClubNotice, warnPlayer } from './parts/notes';

/** The lobby of a club: banners, and below them its games as pictures. */
$app.routes.gamelist = async (cid) => {
  store.set('cid', cid);
  const page = await openPage({ key: 'gamelist', path: 'dist/html/lobby_gamelist.html', tab: FooterTab.lobby, build });
  if (!page) return;
  void $app.getBanners();

  // `watch` calls `show` at once with the clubs as they were last heard. Only later answers of the service tell that a
  // club is gone.
  let isFresh = false;
  const show = (info: MyClubsInfo) => {
    const club = info.clubs.find(({ id }) => sameId(id, cid));
    if (club) page.view.showClub(club, info.clubs);
    else if (isFresh) leaveClub(info);
    if (club && isFresh) void greet(club, () => page.isOpen);
  };
  page.scope.add($app.clubInfo.watch(show));
  isFresh = true;
};

function build(root: HTMLElement) {
  const find = finder(root);
  const statement = find<HTMLAnchorElement>('#statementLink');
  find('#androidDownload').onclick = async () => openOutside(await findDownload());

  const showGames = gameTiles(find('#lobbyGameList'), openGame);
  const clubMenu = dropDown<Id>((id) => {
    location.hash = `#/gamelist/${id}`;
  });
  find('h1').after(clubMenu.element);

  return {
    showClub(club: ClubRecord, clubs: ClubRecord[]) {
      write(find('h1'), club.name);
      // The address ends with the number of a week, of which the statement makes no use.
      statement.href = `#/club_statement/${club.id}/0`;
      clubMenu.element.hidden = clubs.length < 2;
      clubMenu.show(
        clubs.map(choiceOf).sort((a, b) => a.text.localeCompare(b.text)),
        club.id,
      );
      showGames(offeredGames(club.permission));
    },
  };
}

/**
 * A club as a choice of the menu, with its number of players (`nnn`) and, except for the main club, of tables (`ttt`).
 */
function choiceOf({ id, name = '', logo, nnn, ttt }: ClubRecord): Choice<Id> {
  return {
    key: id,
    text: String(name),
    picture: clubEmblem({ name, logo }),
    players: sameId(id, MAIN_CLUB) ? String(nnn) : `${nnn}/${ttt}`,
  };
}

/**
 * Shows a player who has come into a club the rules of fair play and then the club's notice. Each answer of the service
 * calls this; what he has read is not shown again in this run of the client.
 */
async function greet(club: ClubRecord, isPageOpen: () => boolean): Promise<void> {
  await warnPlayer();
  if (isPageOpen()) await showClubNotice(club);
}

/**
 * Leads the player out of a club that he does not belong to, since an address may name any. He goes to the club in
 * which he begins after a login, or to another one of his.
 */
function leaveClub({ clubs }: MyClubsInfo): void {
  const firstClubId = store.get('gameUser')?.iniClubID;
  const next = clubs.find(({ id }) => sameId(id, firstClubId)) ?? clubs[0];
  if (next) location.hash = `#/gamelist/${next.id}`;
}

/**
 * Opens the page of a tapped game, which reads from the store whether it shows stakes or tournaments. Ludo has no page,
 * and opens its table.
 */
function openGame({ gid, aof, showArea, tourneyType, title }: LobbyGameTile): void {
  store.set('gid', gid);
  store.set('showArea', showArea);
  store.set('tourneyType', tourneyType);
  store.set('gameListTitle', title);
  if (isGame(gid, 'LudoKing')) {
    store.set('gameTable', [{ isLudoKing: true, tableId: 'ludokinglobby', clubId: currentClub() }]);
    location.hash = '#/gametable';
  } else location.hash = `#/gamepage/${gid}/${aof}`;
}
