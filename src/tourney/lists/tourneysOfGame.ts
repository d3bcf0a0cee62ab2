import { find, write } from '../../app/pages/elements';
import { currentClub, lobbyRoute } from '../../app/pages/screens';
import type { LobbyGameTile } from '../../app/settings';
import { translate } from '../../app/texts/texts';
import { FooterTab, openPage } from '../../lobby/page';
import { rememberList } from '../parts/wayBack';
import { tourneyList } from './tourneyList';

/** Opens the page of a game's tournaments of one kind, to which a tile of the lobby leads. */
export async function showTourneysOf(tile: LobbyGameTile): Promise<void> {
  const page = await openPage({
    key: 'tourneyList',
    path: 'dist/html/lobby_tourneylist.html',
    tab: FooterTab.lobby,
    back: lobbyRoute(),
  });
  if (!page) return;
  const { root, scope } = page;
  rememberList();
  write(find(root, '.page-title'), translate(tile.title));
  // The link beside the title leads to the tournaments of all games.
  find(root, 'a').setAttribute('href', `#/tournament/tournament_home/${currentClub()}`);
  find(root, '.tourneys').replaceChildren(tourneyList(tile, scope));
}
