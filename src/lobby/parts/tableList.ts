import { $app } from '../../app/app';
import { isSet } from '../../app/flags';
import { make, makeButton, write } from '../../app/pages/elements';
import { currentClub } from '../../app/pages/screens';
import { poll } from '../../app/poll';
import type { Scope } from '../../app/scope';
import { secToTime } from '../../app/texts/dates';
import { translate } from '../../app/texts/texts';
import type { GameId } from '../../wire/basics';
import type { ClubTableItem } from '../../wire/http/lobby';
import { keyedList } from './keyedList';
import { tableTexts } from './tableTexts';

const REFRESH_MS = 5000;

/**
 * The tables of a game one by one, with their seats and rules, and the time that is left at those that will close; a
 * tap opens one. With `aof` these are only its all-in-or-fold tables (1) or only the others (0). Those that the player
 * has open already are left out. The list is kept fresh until `scope` ends.
 */
export function tableList(gid: GameId, aof: 0 | 1 | undefined, scope: Scope, cid = currentClub()): HTMLElement {
  const element = make('ul', 'open-tables');
  const show = keyedList<ClubTableItem>(element, ({ id }) => id, makeRow);
  let tables: ClubTableItem[] = [];

  poll(scope, REFRESH_MS, async (silent) => {
    const { getClubTablesByGid, checkIsTableAdded } = $app.gameList;
    const answer = await getClubTablesByGid(gid, cid, { hidesProgress: true, hidesFailure: silent });
    if (!answer) return false;
    tables = answer.filter(
      ({ id, isAoF }) => (aof === undefined || Number(isSet(isAoF)) === aof) && !checkIsTableAdded(id),
    );
    show(tables);
    return true;
  });
  scope.every(1000, () => show(tables));
  return element;
}

/**
 * The rules that are marked in a table's row: the table's fields, and the text keys of their marks. "CSD" marks a table
 * where the others' hands may be bought after a hand.
 */
const MARKS = { isInsurance: 'insurance', isCSD: 'CSD', isVIP: 'VIP', checkGPS: 'GPS', liveVideo: '! LIVE' } as const;

function makeRow() {
  const [stake, label, name, extra, limits] = [make('b'), make('small'), make('b'), make('small'), make('small')];
  const [marks, players, time, number] = [make('span', 'marks'), make('b'), make('small'), make('small')];
  const row = makeButton(
    'panel',
    make('span', 'stake', stake, label),
    make('span', 'about', name, extra, limits, marks),
    make('span', 'seats', players, time, number),
  );
  let shown: ClubTableItem | undefined;

  return {
    element: make('li', '', row),
    show(table: ClubTableItem) {
      // A table with `countDown` will close: it had `remainTime` seconds left at the second `getSec`.
      const { countDown, remainTime = 0, getSec = 0 } = table;
      write(
        time,
        isSet(countDown) ? secToTime(Math.max(0, Number(remainTime) + getSec - Math.floor(Date.now() / 1000))) : '',
      );
      if (table === shown) return;
      shown = table;
      const texts = tableTexts(table);
      for (const [element, text] of [
        [stake, texts.stake],
        [label, texts.label],
        [name, texts.name],
        [extra, texts.extra],
        [limits, texts.limits],
        [players, `${table.sitPersons}/${table.maxPersons}`],
        [number, `${$app.isClubMode ? '' : '#'}${table.id}`],
      ] as const) {
        write(element, text);
      }
      players.dataset.fill = texts.fill;
      const rules = Object.entries(MARKS).filter(([field]) => isSet(table[field as keyof typeof MARKS]));
      marks.replaceChildren(
        // The field `yy` says that the table needs a password.
        ...(table.yy ? [make('i', 'icon-lock')] : []),
        ...rules.map(([, text]) => make('span', 'pill', translate(text, 'upper'))),
      );
      row.onclick = () => void $app.gameList.enterTable(table);
    },
  };
}
