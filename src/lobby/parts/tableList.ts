import { $app } from '../../app/app';
import { secToTime } from '../../app/dates';
import { sameId } from '../../app/ids';
import { ajaxJsonp } from '../../app/requests';
import type { Scope } from '../../app/scope';
import { store } from '../../app/store';
import { translate } from '../../app/texts';
import type { GameId, Id } from '../../wire/basics';
import type { ClubTableItem } from '../../wire/http/lobby';
import { make, write } from './elements';
import { keyedList } from './keyedList';
import { poll } from './poll';
import { tableTexts } from './tableTexts';

const REFRESH_MS = 5000;

/**
 * The tables of a game one by one, with their seats, rules and the time they have left; a tap opens one. Those that the
 * player has open already are left out. For a page or panel that offers single tables; it lasts as long as `scope`.
 */
export function tableList(gid: GameId, aof: 0 | 1, scope: Scope): HTMLElement {
  const element = make('ul', 'open-tables');
  const show = keyedList<Timed>(element, ({ table }) => table.id, makeRow);
  let tables: Timed[] = [];

  poll(scope, REFRESH_MS, async (silent) => {
    const cid = store.get<Id>('cid') ?? 1;
    const reply = await ajaxJsonp('getTablesByGID.php', { gid, cid }, { quiet: true, silent });
    if (!reply) return false;
    const isOpen = ({ id }: ClubTableItem) => $app.gameTable.some(({ tableId }) => sameId(tableId, id));
    tables = (reply.tables as ClubTableItem[])
      .filter((table) => Number(Boolean(table.isAoF)) === aof && !isOpen(table))
      .map((table) => ({ table, since: Date.now() }));
    show(tables);
    return true;
  });
  scope.every(1000, () => show(tables));
  return element;
}

/** A table, and when the service told of it: its time runs from there. */
interface Timed {
  table: ClubTableItem;
  since: number;
}

/** Rules that a player wants to know before he sits down. */
const MARKS = { isInsurance: 'insurance', isCSD: 'CSD', isVIP: 'VIP', checkGPS: 'GPS', liveVideo: '! LIVE' } as const;

function makeRow() {
  const [stake, label, name, extra, limits] = [make('b'), make('small'), make('b'), make('small'), make('small')];
  const [marks, players, time] = [make('span', 'marks'), make('span', 'players'), make('small')];
  const row = make(
    'button',
    'panel',
    make('span', 'stake', stake, label),
    make('span', 'about', name, extra, limits, marks),
    make('span', 'seats', players, time),
  );
  row.type = 'button';
  let shown: ClubTableItem | undefined;

  return {
    element: make('li', '', row),
    show({ table, since }: Timed) {
      const seconds = (table.remainTime ?? 0) - (Date.now() - since) / 1000;
      write(time, table.countDown ? secToTime(Math.max(0, Math.ceil(seconds))) : '');
      if (table === shown) return;
      shown = table;
      const texts = tableTexts(table);
      for (const [place, text] of [
        [stake, texts.stake],
        [label, texts.label],
        [name, texts.name],
        [extra, texts.extra],
        [limits, texts.limits],
        [players, `${table.sitPersons}/${table.maxPersons}`],
      ] as const) {
        write(place, text);
      }
      players.dataset.fill = texts.fill;
      const rules = Object.entries(MARKS).filter(([field]) => table[field as keyof typeof MARKS]);
      marks.replaceChildren(
        ...(table.yy ? [make('i', 'icon-lock')] : []),
        ...rules.map(([, text]) => make('span', 'pill', translate(text, 'upper'))),
      );
      row.onclick = () => void $app.gameList.enterTable(table);
    },
  };
}
