import { $app } from '../../../app/app';
import type { ServedTable } from '../../../app/contracts/table';
import { isGame } from '../../../app/GameType';
import { sameId } from '../../../app/ids';
import { listOf } from '../../../app/lists';
import { fillSlider, finder, make } from '../../../app/pages/elements';
import { initialPage } from '../../../app/pages/fragments';
import { ajaxJsonp } from '../../../app/requests';
import { localize, translate } from '../../../app/texts/texts';
import { familyOf, playersOf } from '../../../rounds/hands';
import type { RoundRecord } from '../../../wire/http/inGame';
import { writeFields } from '../fields';
import { showPlayback } from '../playback/playback';
import { historyRows } from './historyRows';
import { reportPlayers } from './report';
import './history.css';

const PANEL = '#leftHandDetailSec';

/** The table whose rounds were asked for last: an older answer opens nothing. */
let wantedTable: ServedTable | undefined;

/** Shows the finished rounds of a table, one at a time, beginning with the latest. */
export async function showHandDetail(table: ServedTable): Promise<void> {
  const tid = table.tableId;
  wantedTable = table;
  const [panel, all] = await Promise.all([
    initialPage('handDetail', 'dist/html/game_handdetail.html'),
    ajaxJsonp('getAllRoundIDs.php', { tid }),
  ]);
  if (!panel || !all || wantedTable !== table) return;
  const ids = listOf(all.roundIDs);
  const latest = await ajaxJsonp('getOneRound.php', { tid, rid: ids.at(-1) ?? '' });
  // The table may have been closed meanwhile.
  if (!latest || wantedTable !== table || !$app.gameTable.includes(table)) return;

  if (!panel.isConnected) document.body.append(panel);
  localize(panel);
  const find = finder(panel);
  const slider = find<HTMLInputElement>('input');
  const steps = [...panel.querySelectorAll<HTMLButtonElement>('[data-step]')];
  const last = ids.length - 1;
  let shown = last;
  /** The round that was asked for last: an older answer shows nothing, and none does once the panel is gone. */
  let wanted: object | undefined;

  function show(record: Partial<RoundRecord>, asked: number): void {
    const id = record.round?.id;
    const place = ids.findIndex((each) => sameId(each, id));
    shown = place < 0 ? asked : place;
    const rows = id
      ? historyRows(record, table)
      : [make('li', 'empty-state', make('i', 'icon-statement'), translate('no rounds available', 'ucfirst'))];
    find('.round-rows').replaceChildren(...rows);
    find('.round-rows').scrollTop = 0;
    // From a round that is gone the player can still go on to the others.
    find('footer').hidden = !id && last < 1;
    find('.steps').classList.toggle('single', last < 1);
    showPlace(shown);
    for (const button of steps) button.disabled = target(button) === shown;
    offer(record);
  }

  function offer(record: Partial<RoundRecord>): void {
    const id = record.round?.id ?? '';
    const players = playersOf(record);
    const isPoker = Boolean(id) && familyOf(table.gameId) === 'poker';
    const playback = find('[data-do="playback"]');
    const report = find('[data-do="report"]');
    playback.hidden = !isPoker || isGame(table.gameId, 'BankerPoker', 'PokerCeme');
    report.hidden = !isPoker || $app.velkarmode || players.length <= 2;
    playback.onclick = () => showPlayback(id, table);
    report.onclick = () => reportPlayers(id, players, table.selfUid);
  }

  function showPlace(place: number): void {
    slider.value = String(place + 1);
    fillSlider(slider, last > 0 ? place / last : 1);
    writeFields(find('footer'), { counter: `${place + 1}/${Math.max(1, ids.length)}` });
  }

  function target({ dataset }: HTMLElement): number {
    const places: Record<string, number> = { first: 0, previous: shown - 1, next: shown + 1, last };
    return Math.min(last, Math.max(0, places[dataset.step ?? ''] ?? shown));
  }

  async function goTo(place: number): Promise<void> {
    const wish = {};
    wanted = wish;
    const record = await ajaxJsonp('getOneRound.php', { tid, rid: ids[place] ?? '' });
    if (wanted !== wish) return;
    if (record) show(record, place);
    else showPlace(shown);
  }

  writeFields(find('header'), { table: `#${tid}` });
  slider.max = String(ids.length);
  slider.oninput = () => showPlace(slider.valueAsNumber - 1);
  slider.onchange = () => goTo(slider.valueAsNumber - 1);
  for (const button of steps) button.onclick = () => goTo(target(button));
  find('.close').onclick = () => $app.gameTableFunc.hideMenu(PANEL);
  show(latest, last);
  $app.gameTableFunc.showMenu(PANEL).add(() => {
    wanted = undefined;
  });
}
