import { $app } from '../app/app';
import { isGame } from '../app/GameType';
import { fetchPart } from '../app/onDemand';
import { finder, write } from '../app/pages/elements';
import { initialPage } from '../app/pages/fragments';
import { currentClub } from '../app/pages/screens';
import type { Scope } from '../app/scope';
import type { LobbyGameTile } from '../app/settings';
import { translate } from '../app/texts/texts';
import { gameTiles, offeredGames } from '../lobby/parts/gameTiles';
import { stakeList } from '../lobby/parts/stakeList';
import type { Id } from '../wire/basics';

/**
 * The panel beside the tables from which the player opens one more: he chooses a game, then a stake or a tournament.
 */
$app.addGameFunc = { ini };

const PANEL = '#leftAddGamePanel';

/** The function that fills the panel; undefined until the panel was first opened. */
let showGames: ReturnType<typeof build> | undefined;

/** Opens the panel, for the club that the player is in. */
async function ini(): Promise<void> {
  const club = $app.clubInfo.getClubInfoById(currentClub());
  const panel = await initialPage('addgame_new', 'dist/html/game_addgame_new.html');
  // The last table may have been closed meanwhile.
  if (!club || !panel || !$app.gameTable.length) return;
  if (!panel.isConnected) document.body.append(panel);
  showGames ??= build(panel);
  showGames(club.permission, $app.gameTableFunc.showMenu(PANEL));
}

function build(panel: HTMLElement) {
  const find = finder(panel);
  // The currency that the player has chosen stays when he looks at another game.
  const showStakes = stakeList(find('.stakes'), 'keepCurrency');
  /** The game whose stakes or tournaments are shown; undefined while the panel lists the games. */
  let game: LobbyGameTile | undefined;
  /** The scope that ends when the panel closes. */
  let panelScope: Scope;
  /** The scope that ends when the panel leaves the game. */
  let gameScope: Scope | undefined;
  /** True while a single tournament of the game is shown. */
  let isTourneyShown = false;

  const showTiles = gameTiles(find('.games'), (tile) => {
    if (isGame(tile.gid, 'LudoKing')) {
      $app.gameTableFunc.hideMenu(PANEL);
      // With `true` the lobby of ludo opens even where no match waits for the player.
      $app.gameTableFunc.moveLudoTable(true);
    } else showGame(tile);
  });
  find('.rates').hidden = !$app.lgParamSetting.showXErates;
  find('#slideToGamesList').onclick = () => showGame(isTourneyShown ? game : undefined);
  find('.close').onclick = () => $app.gameTableFunc.hideMenu(PANEL);

  function showGame(next: LobbyGameTile | undefined): void {
    game = next;
    gameScope?.close();
    gameScope = game && panelScope.child();
    isTourneyShown = false;
    panel.classList.toggle('of-game', Boolean(game));
    panel.classList.toggle('of-tourneys', game?.showArea === 'tourney');
    find('.tourneys').replaceChildren();
    write(find('#addGamepageTitle'), translate(game?.title ?? 'game list', 'upper'));
    // What the player has tapped may be out of sight now: the focus goes on in what has taken its place.
    find('.wrapper').focus({ preventScroll: true });
    if (!game || !gameScope) return;
    if (game.showArea === 'tourney') void showTourneys(game, gameScope);
    else showStakes(game.gid, game.aof, gameScope);
  }

  async function showTourneys(tile: LobbyGameTile, scope: Scope): Promise<void> {
    const part = await fetchPart(import('../tourney/atTable/addGame'));
    if (!part || scope !== gameScope) return;
    const iniTournamentDetailPage = (tyid: Id) => {
      isTourneyShown = true;
      const setTitle = (name: string) => write(find('#addGamepageTitle'), name.toUpperCase());
      const close = () => $app.gameTableFunc.hideMenu(PANEL);
      find('.tourneys').replaceChildren(part.eventBesideTables(tyid, scope, { setTitle, close }));
      find('.wrapper').focus({ preventScroll: true });
    };
    find('.tourneys').replaceChildren(part.tourneyList(tile, scope, iniTournamentDetailPage));
  }

  /** Fills the panel when it opens: with the game that it showed when it was closed, or with the list of games. */
  return (permission: readonly Id[] | undefined, scope: Scope) => {
    panelScope = scope;
    showTiles(offeredGames(permission));
    showGame(game);
  };
}
