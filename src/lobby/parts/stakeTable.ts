import { make, write } from '../../app/pages/elements';
import type { Amount } from '../../wire/basics';
import type { QuickJoinStake } from '../../wire/http/lobby';
import { formatNumber, isForeign, ownAmount } from './amounts';
import { flagOf } from './currencyBar';
import { type Column, type Sort, sortedTable } from './sortedTable';

/** The number by which amounts of all currencies are compared. */
const inCommon = (amount: Amount, { tbExRate }: QuickJoinStake) => amount * tbExRate;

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
    value: (stake) => inCommon(Number.parseFloat(stake.blind), stake),
    cell(cell) {
      const [currency, blind, own] = [make('span', 'soft'), make('b'), make('span', 'local')];
      cell.append(currency, ' ', blind, own);
      return (stake) => {
        write(currency, stake.tbExCode);
        write(blind, formatNumber(stake.blind));
        write(own, isForeign(stake) ? ownAmount(stake.blind, stake) : '');
      };
    },
  },
  {
    name: 'buy-in',
    value: (stake) => inCommon(stake.buyIn, stake),
    cell(cell) {
      const [amount, own] = [new Text(), make('span', 'local')];
      cell.append(make('i', 'icon-chip3'), ' ', amount, own);
      return (stake) => {
        write(amount, formatNumber(stake.buyIn));
        write(own, isForeign(stake) ? ownAmount(stake.buyIn, stake) : '');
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

/** A cell with an icon and a number. */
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
