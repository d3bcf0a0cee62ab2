/*
 * Fills the live score panel of a tournament table from the event's detail, its live figures and
 * the table itself. The embedded event view delivers the first two through `onDetail` and
 * `onLive`, which keep the latest value and redraw the part that depends on it. The clocks and the
 * spectators are also redrawn four times a second, and the scope from `showMenu` goes to both the
 * view and that timer.
 */
import { $app } from '../../app/app';
import type { TableWithSeats } from '../../app/contracts/table';
import { getNickName } from '../../app/helpers';
import { finder, make, write } from '../../app/pages/elements';
import { initialPage } from '../../app/pages/fragments';
import { fancyTimeFormat, getOrdinal } from '../../app/texts/dates';
import { checkNumCommas } from '../../app/texts/numbers';
import { cap, nameIn } from '../../app/texts/texts';
import { writeFields } from '../../ctrl/inGame/fields';
import type { EventDetail, FullTourneyData } from '../../wire/tourney';
import { eventView } from '../event/eventView';
import { levelTexts } from '../event/levelTexts';
import { wholeChips } from '../event/liveTables';
import { photo, whenChanged } from '../parts/pieces';
import { getTypeName, timeOf } from '../words/format';
import { stacksOf, standingOf } from '../words/standings';

const PANEL = '#tourneyLiveScore';

/** Opens the panel beside a tournament's table: where the player stands, the event, and who watches. */
export async function showTourneyLiveScore(table: TableWithSeats): Promise<void> {
  const panel = await initialPage('tourneyLiveScore', 'dist/html/game_tourney-livescore.html');
  const { tyid, selfUid } = table;
  // Loading the panel takes time, and the table may have left `$app.gameTable` meanwhile; then
  // nothing opens.
  if (!panel || tyid === undefined || !$app.gameTable.includes(table)) return;
  if (!panel.isConnected) document.body.append(panel);
  const find = finder(panel);
  const scope = $app.gameTableFunc.showMenu(PANEL);
  find('.close').onclick = () => $app.gameTableFunc.hideMenu(PANEL);
  find<HTMLDetailsElement>('.spectators').open = false;

  let detail: EventDetail | undefined;
  let live: FullTourneyData | undefined;
  // A count of 0 becomes a dash, just like a missing one: `Number(undefined)` is NaN, which is
  // falsy too.
  const count = (value?: number) => (Number(value) ? checkNumCommas(value) : '-');

  function showStanding(): void {
    const standing = standingOf(detail?.rank, selfUid);
    const stacks = detail && stacksOf(detail);
    // Unlike `count`, this keeps a 0 as an amount, and gives a dash only for a missing stack.
    const stack = (amount?: number) => (amount === undefined ? '-' : wholeChips(amount));
    writeFields(panel as HTMLElement, {
      name: `#${tyid} ${detail?.tourney.name ?? nameIn(table.tourneyName)}`,
      rank: standing ? getOrdinal(standing.place) : '-',
      myEntries: count(standing?.player.entries),
      smallest: stack(stacks?.smallest),
      largest: stack(stacks?.largest),
      average: stack(stacks?.average),
    });
  }

  const drawSpectators = whenChanged(find('.spectators ul'));

  function showClocks(): void {
    const level = live && levelTexts(live);
    // Milliseconds become seconds, negative before the start. Below, 90 seconds too early gives
    // max(0, -90) = 0, and `|| 0` catches NaN, which `Math.max` would pass on.
    const since = ($app.getCurrentTime() - timeOf(detail?.tourney.tourneyTime)) / 1000;
    writeFields(panel as HTMLElement, {
      // Only an "mtt" shows how long it has run.
      elapsed: getTypeName(detail?.tourney.type) === 'mtt' ? fancyTimeFormat(Math.max(0, since) || 0) : '',
      toLevel: level?.toLevel ?? '0:00',
      level: level?.level ?? '-',
      stakes: level?.stakes || '-',
      nextStakes: level?.nextStakes || '-',
      toBreak: level?.toBreak || '-',
      lateEntries: count(live?.lateRegistrations),
      reEntries: count(live?.totalReEntries),
      entries: count(live?.totalEntries),
      players: live ? `${live.currentPlayers}/${live.totalPlayers}` : '-',
    });

    const spectators = table.spectatorInfo?.spectators ?? [];
    write(find('#spectators-count'), spectators.length);
    drawSpectators(spectators, () => {
      if (!spectators.length) return [make('li', 'none', cap('no spectators'))];
      return spectators.map(({ name, uid, head }) => {
        return make('li', '', photo(head), make('span', '', getNickName(name, uid, selfUid)));
      });
    });
  }

  const view = eventView(tyid, scope, {
    cid: table.clubId,
    isAtTable: true,
    hasOwnFigures: true,
    onDetail(next) {
      detail = next;
      showStanding();
    },
    onLive(next) {
      live = next;
      showClocks();
    },
  });
  find('.event').replaceChildren(view.element);
  // The first drawing does not wait for replies: while `detail` and `live` are unset, the figures
  // are dashes, `toLevel` is 0:00, and the name comes from the table.
  showStanding();
  showClocks();
  scope.every(250, showClocks);
}
