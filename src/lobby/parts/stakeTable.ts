import { make, write } from '../../app/pages/elements';
import type { Amount } from '../../wire/basics';
import type { QuickJoinStake } from '../../wire/http/lobby';
import { formatNumber, isForeign, ownAmount } from './amounts';
import { flagOf } from './currencyBar';
import { type Column, type Sort, sortedTable } from './sortedTable';

/** An amount in the currency that all rates refer to, so that stakes of several currencies can be sorted. */
const inCommonCurrency = (amount: Amount, { tbExRate }: QuickJoinStake) => amount * tbExRate;

const columns: Column<QuickJoinStake>[] = [
  {
    name: 'currency',
    cell(cell) {
      const flag = cell.appendChild(make('i'));
      return ({ tbExCode }) => {
        flag.className = flagOf(tbExCode);
      };
    },
  },
  {
    name: 'stakes',
    // Of a stake such as "10/20", the first amount counts.
    value: (stake) => inCommonCurrency(Number.parseFloat(stake.blind), stake),
    cell(cell) {
      const [currency, blind, converted] = [make('span', 'soft'), make('b'), make('span', 'local')];
      cell.append(currency, ' ', blind, converted);
      return (stake) => {
        write(currency, stake.tbExCode);
        write(blind, formatNumber(stake.blind));
        write(converted, isForeign(stake) ? ownAmount(stake.blind, stake) : '');
      };
    },
  },
  {
    name: 'buy-in',
    value: (stake) => inCommonCurrency(stake.buyIn, stake),
    cell(cell) {
      const [amount, converted] = [new Text(), make('span', 'local')];
      cell.append(make('i', 'icon-chip3'), ' ', amount, converted);
      return (stake) => {
        write(amount, formatNumber(stake.buyIn));
        write(converted, isForeign(stake) ? ownAmount(stake.buyIn, stake) : '');
      };
    },
  },
  { name: 'tables', value: ({ tolTable }) => tolTable, cell: counter('icon-table', ({ tolTable }) => tolTable) },
  { name: 'players', value: ({ tolPlayer }) => tolPlayer, cell: counter('icon-user2', ({ tolPlayer }) => tolPlayer) },
  {
    name: 'open',
    cell(cell) {
      cell.append(make('i', 'icon-arrow-right'));
      return () => {};
    },
  },
];

/** Makes the `cell` of a column that shows an icon and a number. */
function counter(icon: string, value: (stake: QuickJoinStake) => number): Column<QuickJoinStake>['cell'] {
  return (cell) => {
    const count = new Text();
    cell.append(make('i', icon), ' ', count);
    return (stake) => write(count, value(stake));
  };
}

/** The stakes of a game with their tables and players, sorted by `sort` until the player presses a heading. */
export function stakeTable(sort: Sort, onChoose: (stake: QuickJoinStake) => void) {
  return sortedTable<QuickJoinStake>({ columns, keyOf: ({ key }) => key, sort, onChoose });
}
