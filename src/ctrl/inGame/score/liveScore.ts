import { $app, AppType } from '../../../app/app';
import type { TableWithSeats } from '../../../app/contracts/table';
import { isSet } from '../../../app/flags';
import { getNickName } from '../../../app/helpers';
import { listOf } from '../../../app/lists';
import { find, make } from '../../../app/pages/elements';
import { initialPage } from '../../../app/pages/fragments';
import { ajaxJsonp } from '../../../app/requests';
import type { Scope } from '../../../app/scope';
import { secToTime } from '../../../app/texts/dates';
import { checkNumCommas, roundDownFixed } from '../../../app/texts/numbers';
import { localize, translate } from '../../../app/texts/texts';
import { colouredBy } from '../../../rounds/figures';
import type { Player } from '../../../wire/basics';
import { writeFields } from '../fields';
import { photoOf } from '../history/historyRows';
import { scoreRows, winLossText } from './scores';
import './score.css';

const PANEL = '#rightLiveScoreSec';

/** Shows who has won and lost how much at a cash table, who is looking on, and how long the table has left. */
export async function showLiveScore(table: TableWithSeats): Promise<void> {
  const panel = await initialPage('livescore', 'dist/html/game_livescore.html');
  if (!panel || !$app.gameTable.includes(table)) return;
  if (!panel.isConnected) document.body.append(panel);
  localize(panel);

  const spectators = listOf(table.spectatorInfo?.spectators).filter(Boolean);
  panel.querySelector('tbody')?.replaceChildren(...rowsOf(table));
  panel.querySelector('#spectatorListUL')?.replaceChildren(...spectators.map((player) => spectator(player, table)));
  writeFields(panel, { table: `#${table.tableId}`, time: '-', spectators: String(spectators.length || '') });
  chooseColumns(panel, table);
  find(panel, '.close').onclick = () => $app.gameTableFunc.hideMenu(PANEL);
  await showTime(panel, table, $app.gameTableFunc.showMenu(PANEL));
}

/** The rows of the score: the house's result with insurance, where it is sold, and then the players. */
function rowsOf({
  spectatorInfo = { players: [], histories: [], spectators: [] },
  selfUid,
  tableInfo,
}: TableWithSeats) {
  const decimals = $app.appType === AppType.store || $app.velkarmode ? 0 : 2;
  const money = (amount: number) => checkNumCommas(roundDownFixed(amount || 0, decimals));
  const row = (className: string, name: string, buyIn: string, withdrawn: string, winLoss: number) => {
    const cells = [name, buyIn, withdrawn, colouredBy(winLoss, winLossText(winLoss, decimals))];
    return make('tr', className, ...cells.map((cell) => make('td', '', cell)));
  };
  const scores = scoreRows(spectatorInfo, selfUid);
  const rows = scores.map(({ className, uid, name, buyIn, withdraw, winLoss }) =>
    row(className, getNickName(name || 'NoName', uid, selfUid), money(buyIn), money(withdraw), winLoss),
  );
  // What insurance has paid the players is the loss of the house.
  const paid = scores.reduce((sum, { insuranceWin }) => sum + (Number(insuranceWin) || 0), 0);
  if (isSet(tableInfo.isInsurance)) rows.unshift(row('', translate('insurance', 'capitalize'), '-', '-', -paid));
  return rows;
}

const spectator = ({ uid, name, head }: Player, { selfUid }: TableWithSeats) =>
  make('li', '', photoOf(head), make('span', '', getNickName(name, uid, selfUid)));

/**
 * Shows the columns of buy-ins and withdrawals, which only the games of `pokerGameIds` have. A phone has room for one
 * of them, and lets the player choose.
 */
function chooseColumns(panel: HTMLElement, { gameId, token }: TableWithSeats): void {
  const isPoker = $app.pokerGameIds.includes(gameId);
  // With `isWithdrawInsWin` the wins from insurance leave the table by themselves.
  const hasWithdrawals = isPoker && (isSet(token.canWithdraw) || isSet(token.isWithdrawInsWin));
  const toggle = find(panel, '#toggleBuyInWithdraw');
  function show(buyIn: boolean, withdrawn: boolean): void {
    panel.classList.toggle('hideBuyInCol', !buyIn);
    panel.classList.toggle('hideWithdrawCol', !withdrawn);
    toggle.textContent = translate(withdrawn ? 'show buy-in' : 'show withdrawn', 'upper');
    toggle.onclick = () => show(withdrawn, buyIn);
  }
  toggle.hidden = !hasWithdrawals || Boolean($app.isIpad);
  show(isPoker, hasWithdrawals && Boolean($app.isIpad));
}

/** Shows the `remainTime` of the table, and counts it down if the table has `countDown`. */
async function showTime(panel: HTMLElement, { gameId, tableId, token }: TableWithSeats, scope: Scope): Promise<void> {
  const reply = await ajaxJsonp(
    'getTableInfo.php',
    { gid: gameId, tid: tableId, cid: token.ucid },
    { hidesProgress: true },
  );
  const { remainTime, countDown, getSec } = reply?.table ?? {};
  if (scope.isClosed || remainTime == null) return;
  const nowSeconds = () => Math.floor($app.getCurrentTime() / 1000);
  const timedAt = Number(getSec) || nowSeconds();
  const show = () => {
    const passed = isSet(countDown) ? nowSeconds() - timedAt : 0;
    writeFields(panel, { time: secToTime(Math.max(0, Math.trunc(Number(remainTime)) - passed)) });
  };
  show();
  if (isSet(countDown)) scope.every(1000, show);
}
