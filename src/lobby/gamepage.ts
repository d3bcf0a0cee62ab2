import { $app } from '../app/app';
import { USUAL_FORM } from '../app/GameType';
import { sameId } from '../app/ids';
import { fetchPart } from '../app/onDemand';
import { write } from '../app/pages/elements';
import { lobbyRoute } from '../app/pages/screens';
import type { LobbyGameTile } from '../app/settings';
import { store } from '../app/store';
import { translate } from '../app/texts/texts';
import type { GameId } from '../wire/basics';
import { FooterTab, openPage } from './page';
import { stakeList } from './parts/stakeList';

/**
 * The page of a game of the club, with its stakes; after a tap on a tile of tournaments, with the game's tournaments.
 * `aof` is 1 for the all-in-or-fold form of the game.
 */
$app.routes.gamepage = async (gid, aof) => {
  if (!Number(gid)) {
    location.hash = lobbyRoute();
    return;
  }
  store.set('gid', gid);
  store.set('aof', aof);
  const tile = tourneyTile(gid, aof);
  if (tile) {
    const address = location.hash;
    const part = await fetchPart(import('../tourney/lists/tourneysOfGame'));
    if (location.hash === address) await part?.showTourneysOf(tile);
    return;
  }
  const page = await openPage({
    key: 'gamepage',
    path: 'dist/html/lobby_tablelist.html',
    tab: FooterTab.lobby,
    back: lobbyRoute(),
    build: stakeList,
    enter({ root, view, scope }) {
      write(root.querySelector('.page-title'), titleOf(gid, aof));
      view(gid, aof, scope);
    },
  });
  if (page) $app.stage.prepare(Number(gid) as GameId);
};

/** The tile of tournaments that has led to the page; undefined when the tile of a game has. */
function tourneyTile(gid: string, aof: string): LobbyGameTile | undefined {
  if (store.get('showArea') !== 'tourney') return undefined;
  return [...$app.pokerGames, ...$app.specialGames].find(
    (tile) => sameId(tile.gid, gid) && sameId(tile.aof, aof) && sameId(tile.tourneyType, store.get('tourneyType')),
  );
}

/** The page's title: that of the first tile of this game and form or, if there is none, the name of the game. */
function titleOf(gid: string, aof: string): string {
  const tiles = [$app.trendingGames, $app.pokerGames, $app.bankerGames, $app.roundRobinGames].flat();
  const tile = tiles.find((game) => sameId(game.gid, gid) && sameId(game.aof, aof));
  return translate(tile?.title ?? $app.GamesEnum[Number(gid)]?.[USUAL_FORM].name);
}
