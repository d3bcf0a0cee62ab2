import { $app } from '../app/app';
import { sameId } from '../app/ids';
import { write } from '../app/pages/elements';
import { lobbyRoute } from '../app/pages/screens';
import { store } from '../app/store';
import { translate } from '../app/texts/texts';
import { fetchTableClass } from '../ingame/tableKinds';
import type { GameId } from '../wire/basics';
import { openPage } from './page';
import { stakeList } from './parts/stakeList';

/** A game of the club with its stakes. */
$app.routes.gamepage = async (gid, aof) => {
  if (!$app.GamesEnum[Number(gid)]) {
    location.hash = lobbyRoute();
    return;
  }
  const page = await openPage({
    key: 'gamepage',
    path: 'dist/html/lobby_tablelist.html',
    tab: 1,
    back: lobbyRoute(),
    build: stakeList,
  });
  if (!page) return;
  store.set('gid', gid);
  store.set('aof', aof);
  write(page.root.querySelector('.page-title'), titleOf(gid, aof));
  page.view(gid, aof, page.scope);
  fetchTableClass(Number(gid) as GameId);
};

/** As on the tile that led here. */
function titleOf(gid: string, aof: string): string {
  const tiles = [$app.trendingGames, $app.pokerGames, $app.bankerGames, $app.roundRobinGames].flat();
  const tile = tiles.find((game) => sameId(game.gid, gid) && sameId(game.aof, aof));
  return translate(tile?.title ?? $app.GamesEnum[Number(gid)]?.[0].name);
}
