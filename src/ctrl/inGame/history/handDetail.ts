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

/** The table whose rounds were asked for last: the answer for another one opens nothing. */
let wantedTable: ServedTable | undefined;

/** Shows the finished rounds of a table, one at a time, beginning with the latest. */
export async function showHandDetail(table: ServedTable): Promise<void> {
  const tid = table.tableId;
  wantedTable = table;
  const [panel, rounds] = await Promise.all([
    initialPage('handDetail', 'dist/html/game_handdetail.html'),
    ajaxJsonp('getAllRoundIDs.php', { tid }),
  ]);
  if (!panel || !rounds || wantedTable !== table) return;
  const ids = listOf(rounds.roundIDs);
  const latest = await ajaxJsonp('getOneRound.php', { tid, rid: ids.at(-1) ?? '' });
  // The table may have been closed meanwhile.
  if (!latest || wantedTable !== table || !$app.gameTable.includes(table)) return;

  if (!panel.isConnected) document.body.append(panel);
  localize(panel);
  const find = finder(panel);
  const slider = find<HTMLInputElement>('input');
  const stepButtons = [...panel.querySelectorAll<HTMLButtonElement>('[data-step]')];
  const last = ids.length - 1;
  /** The index in `ids` of the round that is shown. */
  let shownIndex = last;
  /** The last request for a round: the answer to an older one shows nothing, and none does once the panel is gone. */
  let latestRequest: object | undefined;

  /** Shows the record of a round. If `ids` lacks its id, it counts as the one at `askedIndex`, which was asked for. */
  function show(record: Partial<RoundRecord>, askedIndex: number): void {
    const id = record.round?.id;
    const index = ids.findIndex((roundId) => sameId(roundId, id));
    shownIndex = index < 0 ? askedIndex : index;
    const rows = id
      ? historyRows(record, table)
      : [make('li', 'empty-state', make('i', 'icon-statement'), translate('no rounds available', 'ucfirst'))];
    find('.round-rows').replaceChildren(...rows);
    find('.round-rows').scrollTop = 0;
    // From a round that is gone the player can still go on to the others.
    find('footer').hidden = !id && last < 1;
    find('.steps').classList.toggle('single', last < 1);
    showIndex(shownIndex);
    for (const button of stepButtons) button.disabled = indexFor(button) === shownIndex;
    offerActions(record);
  }

  /**
   * Offers to watch the round again and to report its players, where that is possible. A report names at least two
   * others, who seem to have played together.
   */
  function offerActions(record: Partial<RoundRecord>): void {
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

  function showIndex(index: number): void {
    slider.value = String(index + 1);
    fillSlider(slider, last > 0 ? index / last : 1);
    writeFields(find('footer'), { counter: `${index + 1}/${Math.max(1, ids.length)}` });
  }

  /** The index of the round to which a button leads. */
  function indexFor({ dataset }: HTMLElement): number {
    const indexes: Record<string, number> = { first: 0, previous: shownIndex - 1, next: shownIndex + 1, last };
    return Math.min(last, Math.max(0, indexes[dataset.step ?? ''] ?? shownIndex));
  }

  async function goTo(index: number): Promise<void> {
    const request = {};
    latestRequest = request;
    const record = await ajaxJsonp('getOneRound.php', { tid, rid: ids[index] ?? '' });
    if (latestRequest !== request) return;
    if (record) show(record, index);
    else showIndex(shownIndex);
  }

  writeFields(find('header'), { table: `#${tid}` });
  slider.max = String(ids.length);
  slider.oninput = () => showIndex(slider.valueAsNumber - 1);
  slider.onchange = () => goTo(slider.valueAsNumber - 1);
  for (const button of stepButtons) button.onclick = () => goTo(indexFor(button));
  find('.close').onclick = () => $app.gameTableFunc.hideMenu(PANEL);
  show(latest, last);
  $app.gameTableFunc.showMenu(PANEL).add(() => {
    latestRequest = undefined;
  });
}
