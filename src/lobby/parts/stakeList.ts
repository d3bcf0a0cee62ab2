import { $app } from '../../app/app';
import { make, words } from '../../app/pages/elements';
import { poll } from '../../app/poll';
import type { Scope } from '../../app/scope';
import { store } from '../../app/store';
import type { Id } from '../../wire/basics';
import type { QuickJoinStake } from '../../wire/http/lobby';
import { ALL, currencyBar } from './currencyBar';
import { showCurrencyRates } from './currencyRates';
import { stakeTable } from './stakeTable';

const REFRESH_MS = 5000;

/**
 * The stakes of a game in the current club, by currency; one tap, and a table of that stake opens. `root` has places for
 * the currencies, the exchange rates and the list: ".currency-bar", ".rates" and ".list". `choice` is what happens to the
 * chosen currency when another game comes.
 */
export function stakeList(root: HTMLElement, choice: 'reset' | 'kept' = 'reset') {
  const area = root.querySelector('.list') as HTMLElement;
  const onTheWay = Array.from({ length: 8 }, () => make('div', 'skeleton'));
  const nothing = make('p', 'empty-state', make('i', 'icon-table'), words('no tables', 'title-case'));

  let stakes: readonly QuickJoinStake[] = [];
  let currency = ALL;
  let join = (_: QuickJoinStake) => {};
  const table = stakeTable({ sortType: 'players', sortRole: 'desc' }, (stake) => join(stake));

  const showCurrencies = currencyBar(root.querySelector('.currency-bar') as HTMLElement, (code) => {
    currency = code;
    show(stakes);
  });
  const codes = () => stakes.map(({ tbExCode }) => tbExCode);
  root.querySelector('.rates')?.addEventListener('click', () => void showCurrencyRates(codes()));

  function show(next: readonly QuickJoinStake[]): void {
    stakes = next;
    // A game that lacks the chosen currency shows all it has.
    const chosen = codes().includes(currency) ? currency : ALL;
    showCurrencies(codes(), chosen);
    const shown = stakes.filter(({ tbExCode }) => chosen === ALL || tbExCode === chosen);
    const content = shown.length ? table.table : nothing;
    if (area.firstChild !== content) area.replaceChildren(content);
    table.show(shown);
  }

  /** Fetches them now and again, until the scope ends. */
  return (gid: Id, aof: Id, scope: Scope): void => {
    const cid = store.get<Id>('cid') ?? 1;
    let isOpen = true;
    scope.add(() => {
      isOpen = false;
    });
    join = async ({ key }) => {
      const tid = await $app.gameList.quickJoinTableAPI({ gid, aof, key, cid });
      if (tid && isOpen) await $app.gameList.enterQuickJoinTable({ tid, cid, gid });
    };

    if (choice === 'reset') currency = ALL;
    show([]);
    area.replaceChildren(...onTheWay);
    poll(scope, REFRESH_MS, async (silent) => {
      const answer = await $app.gameList.getQSTableApi({ gid, aof, cid }, { quiet: true, silent });
      if (answer && isOpen) show(answer);
      return Boolean(answer);
    });
  };
}
