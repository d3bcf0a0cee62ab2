import { $app } from '../app/app';
import { sameId } from '../app/ids';
import { store } from '../app/store';
import { translate } from '../app/texts';
import type { Id } from '../wire/basics';
import type { QuickJoinStake } from '../wire/http/lobby';
import { lobbyRoute, openPage } from './page';
import { ALL, currencyBar } from './parts/currencyBar';
import { showCurrencyRates } from './parts/currencyRates';
import { make, write } from './parts/elements';
import { poll } from './parts/poll';
import { stakeTable } from './parts/stakes';

const REFRESH_MS = 5000;

/** The stakes of a game: one tap, and a table of that stake opens. */
$app.routes.gamepage = async (gid, aof) => {
  if (!$app.GamesEnum[Number(gid)]) {
    location.hash = lobbyRoute();
    return;
  }
  const cid = store.get<Id>('cid') ?? 1;
  const page = await openPage({
    key: 'gamepage',
    path: 'dist/html/lobby_tablelist.html',
    tab: 1,
    back: lobbyRoute(),
    build,
  });
  if (!page) return;
  page.view.begin(titleOf(gid, aof), async ({ key }) => {
    const tid = await $app.gameList.quickJoinTableAPI({ gid, aof, key, cid });
    if (tid && page.isOpen) await $app.gameList.enterQuickJoinTable({ tid, cid, gid });
  });
  poll(page.scope, REFRESH_MS, async (silent) => {
    const stakes = await $app.gameList.getQSTableApi({ gid, aof, cid }, { quiet: true, silent });
    if (stakes && page.isOpen) page.view.show(stakes);
    return Boolean(stakes);
  });
};

/** As on the tile that led here. */
function titleOf(gid: string, aof: string): string {
  const tiles = [$app.trendingGames, $app.pokerGames, $app.bankerGames, $app.roundRobinGames].flat();
  const tile = tiles.find((game) => sameId(game.gid, gid) && sameId(game.aof, aof));
  return translate(tile?.title ?? $app.GamesEnum[Number(gid)]?.[0].name);
}

function build(root: HTMLElement) {
  const find = (selector: string) => root.querySelector(selector) as HTMLElement;
  const area = find('#tableArea');
  const onTheWay = Array.from({ length: 8 }, () => make('div', 'skeleton'));
  const nothing = make('p', 'empty-state', make('i', 'icon-table'), translate('no tables', 'capitalize'));

  let stakes: readonly QuickJoinStake[] = [];
  let currency = ALL;
  let join = (_: QuickJoinStake) => {};
  const table = stakeTable({ sortType: 'players', sortRole: 'desc' }, (stake) => join(stake));

  const showCurrencies = currencyBar(find('#rangeUl'), (code) => {
    currency = code;
    show(stakes);
  });
  find('#showXERatesButton')?.addEventListener('click', () => {
    void showCurrencyRates(stakes.map(({ tbExCode }) => tbExCode));
  });

  function show(next: readonly QuickJoinStake[]): void {
    stakes = next;
    showCurrencies(
      stakes.map(({ tbExCode }) => tbExCode),
      currency,
    );
    const shown = stakes.filter(({ tbExCode }) => currency === ALL || tbExCode === currency);
    const content = shown.length ? table.table : nothing;
    if (area.firstChild !== content) area.replaceChildren(content);
    table.show(shown);
  }

  return {
    show,
    /** A game is opened: its stakes are on their way. */
    begin(title: string, onChoose: typeof join) {
      join = onChoose;
      stakes = [];
      currency = ALL;
      table.show(stakes);
      write(find('.page-title'), title);
      showCurrencies([], ALL);
      area.replaceChildren(...onTheWay);
    },
  };
}
