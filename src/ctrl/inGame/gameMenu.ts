/*
 * Adds to `$app.gameTableFunc` the panel of a table and the handlers for leaving, standing up and
 * sitting out. Opening it fetches the markup, binds the buttons to that table and then fills in
 * texts, entries and balances, which are kept up to date while the panel is shown. A tapped button
 * closes the panel before its action from `ACTIONS` runs.
 */
import { $app } from '../../app/app';
import type { OpenTable } from '../../app/contracts/table';
import { showNotice } from '../../app/dialogs/notices';
import { GameType } from '../../app/GameType';
import { hasSeats } from '../../app/hasSeats';
import { sameId } from '../../app/ids';
import { initialPage } from '../../app/pages/fragments';
import { store } from '../../app/store';
import { nameIn, translate } from '../../app/texts/texts';
import { balances } from '../balances';
import { writeFields } from './fields';
import type { MenuEntries, MenuEntry } from './menuEntries';
import { ACTIONS, followEntries } from './seatActions';

/** The menu of a table, and what its player can do with his seat. */
Object.assign($app.gameTableFunc, { showGameMenu, doLeaveRoomBtn, doStandUpBtn, doSitOutBtn });

const MENU = '#leftGameMenuSec';
const hide = () => $app.gameTableFunc.hideMenu(MENU);

async function doLeaveRoomBtn(table: OpenTable): Promise<void> {
  hide();
  // With a falsy answer the table stays in place and no notice is shown.
  if (!(await table.leaveTable())) return;
  if (hasSeats(table) && sameId(table.bankerSelected?.uid, table.selfUid)) {
    const stepDown = translate('You will step down from Banker after current round #');
    const bets = translate("Accepted bets will still be bound by the round's results.");
    showNotice({ msg: `${stepDown}${table.gameInfo?.roundId ?? 0}. ${bets}` });
  }
  $app.gameTableFunc.dropTable(table);
}

function doStandUpBtn(table: OpenTable): void {
  hide();
  if (!hasSeats(table)) return;
  const isInHand = table.selfSeatId !== undefined && table.seats.list[table.selfSeatId]?.status === 'playing';
  // The action stands first in the condition, so that it is sent for a player outside a hand too;
  // being in one decides only about the notice and `willStandUp`.
  if (!table.playerAction('standUp') || !isInHand) return;
  showNotice({ msg: 'You will stand up at the end of this round.' });
  table.willStandUp = !$app.velkarmode && !CEME.includes(table.gameId);
}

/**
 * The ceme games. Their menu stays the same for a player who is about to stand up, as every game's does with
 * `velkarmode`.
 */
const CEME: number[] = [GameType.PotCeme, GameType.RotatingBankerCeme, GameType.FixedBankerCeme];

function doSitOutBtn(table: OpenTable): void {
  if (hasSeats(table)) table.playerAction('sitOut');
  hide();
}

/* ---------- The menu ---------- */

async function showGameMenu(table: OpenTable): Promise<void> {
  // Marks the table asked for last: if this changes during the fetch, the check after it fails and
  // this call shows nothing.
  $app.thisTable = table;
  const menu = await initialPage('gamemenu', 'dist/html/game_gamemenu.html');
  if (!menu || $app.thisTable !== table || !$app.gameTable.includes(table)) return;
  if (!menu.isConnected) document.body.append(menu);
  for (const button of buttonsOf(menu)) {
    // Assigning `onclick` replaces the handler of an earlier opening, so a menu element that is
    // used again acts for the present table, once per tap.
    button.onclick = () => {
      $app.playSound('menuTap');
      hide();
      void ACTIONS[button.dataset.entry as MenuEntry](table);
    };
  }

  describe(menu, table);
  const shown = $app.gameTableFunc.showMenu(MENU);
  followEntries(table, 'gameMenu', shown, (entries) => showEntries(menu, entries));
  // `shown` ends the watching once the panel is gone. It begins before the request below, so that
  // newer club info finds it in place.
  shown.add($app.clubInfo.watch((info) => writeFields(menu, balances(info, table.token.ucid))));
  void $app.clubInfo.getMyClubInfoApi();
}

const buttonsOf = (menu: HTMLElement) => menu.querySelectorAll<HTMLButtonElement>('[data-entry]');

function showEntries(menu: HTMLElement, entries: MenuEntries): void {
  // "Full" is not this table: the player has as many tables open as he can have.
  if ($app.gameTableFunc.isTableFull()) entries.newAddGame = 'disabled';
  for (const button of buttonsOf(menu)) {
    const entry = button.dataset.entry as MenuEntry;
    const item = button.parentElement as HTMLElement;
    // A missing entry hides its whole item, while 'disabled' leaves the item in sight with a
    // button that can't be tapped.
    item.hidden = !entries[entry];
    button.disabled = entries[entry] !== 'enabled';
  }
}

/** Writes into the menu which table it belongs to, and who the player is. */
function describe(menu: HTMLElement, table: OpenTable): void {
  const { gameId, isAOF, tableId, tableInfo, tourneyName } = table;
  const user = store.get('gameUser')?.userInfo;
  // Undefined without a tournament name, so that `??` goes on to the name of the table or its
  // club.
  const tourneyTitle = tourneyName && nameIn(tourneyName);
  writeFields(menu, {
    table: tourneyTitle ?? ($app.velkarmode ? tableInfo.name : translate(tableInfo.clubName ?? '', 'capitalize')) ?? '',
    game: $app.GamesEnum[gameId]?.[isAOF]?.nameCap ?? '',
    number: tableId ? `#${tableId}` : '',
    player: user?.name ?? '',
    topUp: translate(table.isTournament ? 'redeem bullets' : 'top up'),
  });
  const photo = menu.querySelector('img');
  if (photo) photo.src = $app.getHeadUrl(user?.head ?? '');
}
