import { $app } from '../app/app';
import { initialPage } from '../app/fragments';
import type { LobbyGameTile } from '../app/settings';
import { store } from '../app/store';
import { translate } from '../app/texts';
import { ALL, currencyBar } from '../lobby/parts/currencyBar';
import { showCurrencyRates } from '../lobby/parts/currencyRates';
import { make, write } from '../lobby/parts/elements';
import { gameTiles, offeredGames } from '../lobby/parts/gameTiles';
import { stakeTable } from '../lobby/parts/stakes';
import type { Id } from '../wire/basics';
import type { QuickJoinStake } from '../wire/http/lobby';

/** The panel beside the tables from which the player opens one more: the games of the club, then the stakes of a game. */
$app.addGameFunc = { ...$app.addGameFunc, ini };

const PANEL = '#leftAddGamePanel';

let showGames: ReturnType<typeof build> | undefined;

async function ini(): Promise<void> {
  const club = $app.clubInfo.getClubInfoById(currentClub());
  const panel = await initialPage('addgame_new', 'dist/html/game_addgame_new.html');
  if (!club || !panel) return;
  if (!panel.isConnected) document.body.append(panel);
  showGames ??= build(panel);
  showGames(club.permission);
  $app.gameTableFunc.showMenu(PANEL);
}

const currentClub = () => store.get<Id>('cid') ?? 1;

function build(panel: HTMLElement) {
  const find = <E extends HTMLElement>(selector: string) => panel.querySelector(selector) as E;
  const area = find('.stakes .list');
  const nothing = make('p', 'empty-state', make('i', 'icon-table'), translate('no tables', 'capitalize'));

  let game: LobbyGameTile | undefined;
  let stakes: readonly QuickJoinStake[] = [];
  let currency = ALL;

  const table = stakeTable({ sortType: 'players', sortRole: 'desc' }, async ({ key }) => {
    if (!game) return;
    const { gid, aof } = game;
    const cid = currentClub();
    const tid = await $app.gameList.quickJoinTableAPI({ gid, aof, key, cid });
    if (tid) await $app.gameList.enterQuickJoinTable({ tid, cid, gid });
  });
  const showCurrencies = currencyBar(find('.currency-bar'), (code) => {
    currency = code;
    showStakes();
  });
  const showTiles = gameTiles(find('.games'), (tile) => {
    if (tile.gid === 51) {
      $app.gameTableFunc.hideMenu(PANEL);
      $app.gameTableFunc.moveLudoTable(true);
    } else void openGame(tile);
  });
  const rates = find('#addGameRates');
  rates.hidden = !$app.lgParamSetting.showXErates;
  rates.onclick = () => void showCurrencyRates(stakes.map(({ tbExCode }) => tbExCode));
  find('#slideToGamesList').onclick = () => showGame(undefined);
  showGame(undefined);

  function showGame(next: LobbyGameTile | undefined): void {
    game = next;
    panel.classList.toggle('of-game', Boolean(game));
    write(find('#addGamepageTitle'), translate(game?.title ?? 'game list', 'upper'));
  }

  async function openGame(tile: LobbyGameTile): Promise<void> {
    showGame(tile);
    stakes = [];
    showCurrencies([], currency);
    area.replaceChildren(...Array.from({ length: 6 }, () => make('div', 'skeleton')));
    await refresh();
  }

  async function refresh(): Promise<void> {
    const asked = game;
    if (!asked) return;
    const answer = await $app.gameList.getQSTableApi(
      { gid: asked.gid, aof: asked.aof, cid: currentClub() },
      { quiet: true },
    );
    if (game !== asked) return;
    if (answer) stakes = answer;
    showStakes();
  }

  function showStakes(): void {
    const codes = stakes.map(({ tbExCode }) => tbExCode);
    // The choice stays from game to game, as far as a game has it.
    const chosen = codes.includes(currency) ? currency : ALL;
    showCurrencies(codes, chosen);
    const shown = stakes.filter(({ tbExCode }) => chosen === ALL || tbExCode === chosen);
    area.replaceChildren(shown.length ? table.table : nothing);
    table.show(shown);
  }

  /** The panel is opened: the list that the player left is there again, with fresh numbers. */
  return (permission: readonly Id[]) => {
    const groups = offeredGames(permission).map(({ title, tiles }) => ({ title, tiles: tiles.filter(isReady) }));
    showTiles(groups.filter(({ tiles }) => tiles.length));
    void refresh();
  };
}

/** Cash tables, and ludo where it is played. */
const isReady = ({ gid, showArea }: LobbyGameTile) =>
  showArea === 'quick' && (gid !== 51 || Boolean($app.gameTableFunc.moveLudoTable));
