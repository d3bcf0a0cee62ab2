import { $app } from '../../app/app';
import { find, make, words } from '../../app/pages/elements';
import { currentClub } from '../../app/pages/screens';
import type { Scope } from '../../app/scope';
import type { Id, Numeric } from '../../wire/basics';
import type { QuickJoinStake } from '../../wire/http/lobby';
import { ALL, currencyBar } from './currencyBar';
import { showCurrencyRates } from './currencyRates';
import { reloadOffer } from './reloadOffer';
import { stakeTable } from './stakeTable';

/**
 * Shows the stakes of a game in the current club, by currency; a tap on a stake opens a table of it. `root` has
 * elements for the currencies, the exchange rates and the list: ".currency-bar", ".rates" and ".list". `forNextGame`
 * tells what becomes of the chosen currency each time that a game is shown. Returns the function that shows a game.
 */
export function stakeList(root: HTMLElement, forNextGame: 'resetCurrency' | 'keepCurrency' = 'resetCurrency') {
  const area = find(root, '.list');
  const skeletons = Array.from({ length: 8 }, () => make('div', 'skeleton'));
  const noTables = make('p', 'empty-state', make('i', 'icon-table'), words('no tables', 'title-case'));

  let stakes: readonly QuickJoinStake[] = [];
  let currency = ALL;
  let join = (_: QuickJoinStake) => {};
  const table = stakeTable({ sortType: 'players', sortRole: 'desc' }, (stake) => join(stake));

  const showCurrencies = currencyBar(find(root, '.currency-bar'), (code) => {
    currency = code;
    show(stakes);
  });
  const codes = () => stakes.map(({ tbExCode }) => tbExCode);
  root.querySelector('.rates')?.addEventListener('click', () => void showCurrencyRates(codes()));

  function show(next: readonly QuickJoinStake[]): void {
    stakes = next;
    showCurrencies(codes(), currency);
    const shown = stakes.filter(({ tbExCode }) => currency === ALL || tbExCode === currency);
    const content = shown.length ? table.table : noTables;
    if (area.firstChild !== content) area.replaceChildren(content);
    table.show(shown);
  }

  /**
   * Loads the stakes of a game, or with `aof` 1 of its all-in-or-fold form, for one visit, which ends with the scope.
   */
  return (gid: Id, aof: Numeric, scope: Scope): void => {
    const cid = currentClub();
    join = async ({ key }) => {
      const tid = await $app.gameList.quickJoinTableAPI({ gid, aof, key, cid });
      if (tid && !scope.isClosed) await $app.gameList.enterQuickJoinTable({ tid, cid, gid });
    };

    if (forNextGame === 'resetCurrency') currency = ALL;
    show([]);
    async function load(): Promise<void> {
      area.replaceChildren(...skeletons);
      const answer = await $app.gameList.getQSTableApi({ gid, aof, cid }, { hidesProgress: true });
      if (scope.isClosed) return;
      if (answer) show(answer);
      else area.replaceChildren(reloadOffer(load));
    }
    void load();
  };
}
