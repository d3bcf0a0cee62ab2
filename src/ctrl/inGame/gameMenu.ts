import { $app } from '../../app/app';
import type { GameTableFunc } from '../../app/contracts/inGame';
import type { OpenTable, TableWithSeats } from '../../app/contracts/table';
import { showNotice } from '../../app/dialogs/notices';
import { hasSeats } from '../../app/hasSeats';
import { sameId } from '../../app/ids';
import { initialPage } from '../../app/pages/fragments';
import { store } from '../../app/store';
import { nameIn, translate } from '../../app/texts/texts';
import { GameType } from '../../ingame/Config/GameType';
import type { WithdrawLimits } from '../../wire/http/inGame';
import type { GameUser } from '../../wire/records';
import type { TourneyDetails } from '../../wire/tourney';
import { balances } from '../balances';
import { writeFields } from './fields';
import { commonEntries, type MenuEntry, menuEntries } from './menuEntries';
import { askWithdrawLimits, withdrawable } from './withdrawable';

/** The menu of a table, and what its player can do with his seat. */
Object.assign($app.gameTableFunc, { showGameMenu, doLeaveRoomBtn, doStandUpBtn, doSitOutBtn });

const MENU = '#leftGameMenuSec';
const hide = () => $app.gameTableFunc.hideMenu(MENU);

async function doLeaveRoomBtn(): Promise<void> {
  const table = $app.thisTable;
  hide();
  if (!table || !(await table.leaveTable())) return;
  if (hasSeats(table) && sameId(table.bankerSelected?.uid, table.selfUid)) {
    const stepDown = translate('You will step down from Banker after current round #');
    const bets = translate("Accepted bets will still be bound by the round's results.");
    showNotice({ msg: `${stepDown}${table.gameInfo?.roundId ?? 0}. ${bets}` });
  }
  $app.gameTableFunc.dropTable(table);
}

function doStandUpBtn(): void {
  const table = $app.thisTable;
  hide();
  if (!hasSeats(table)) return;
  const isInHand = table.selfSeatId !== undefined && table.seats.list[table.selfSeatId]?.status === 'playing';
  if (!table.playerAction('standUp') || !isInHand) return;
  showNotice({ msg: 'You will stand up at the end of this round.' });
  table.willStandUp = !$app.velkarmode && !CEME.includes(table.gameId);
}

/** Here the menu stays open to a player who is about to stand up, in every edition. */
const CEME: number[] = [GameType.PotCeme, GameType.RotatingBankerCeme, GameType.FixedBankerCeme];

function doSitOutBtn(): void {
  if (hasSeats($app.thisTable)) $app.thisTable.playerAction('sitOut');
  hide();
}

/* ---------- The menu ---------- */

const withSeats = (act: (table: TableWithSeats) => unknown) => (table: OpenTable) => hasSeats(table) && act(table);

const ACTIONS: Record<MenuEntry, (table: OpenTable) => unknown> = {
  newAddGame: () => $app.gameTableFunc.showNewAddGame(),
  standUp: doStandUpBtn,
  topUp: withSeats(topUp),
  withdraw: withSeats(withdraw),
  cancelWithdraw: withSeats((table) => table.cancelWithdrawEx()),
  sitOut: doSitOutBtn,
  gameInfo: ({ gameId }) => $app.gameTableFunc.showGameInfo(gameId, 0),
  gameSettings: (table) => $app.gameTableFunc.showGameSettings(table),
  leaveRoom: doLeaveRoomBtn,
};

/** Where an entry leads to a page of its own, it is there with that page. */
const PAGES: { [Entry in MenuEntry]?: keyof GameTableFunc } = {
  gameInfo: 'showGameInfo',
  gameSettings: 'showGameSettings',
};

async function topUp(table: TableWithSeats): Promise<void> {
  if (table.isTournament) return table.getBulletRange?.();
  if (table.selfSeatId === undefined) return;
  const request = await $app.gameTableFunc.reBuyin(table, table.selfSeatId);
  if (request) table.takeSeatEx(request);
}

async function withdraw(table: TableWithSeats): Promise<void> {
  if (table.selfSeatId === undefined) return;
  const request = await $app.gameTableFunc.withdraw(table, table.selfSeatId);
  if (request) table.doWithdrawEx(request);
}

async function showGameMenu(table: OpenTable): Promise<void> {
  $app.thisTable = table;
  const menu = await initialPage('gamemenu', 'dist/html/game_gamemenu.html');
  if (!menu || $app.thisTable !== table) return;
  if (!menu.isConnected) {
    document.body.append(menu);
    for (const button of buttonsOf(menu)) {
      button.onclick = () => {
        const table = $app.thisTable;
        $app.playSound('menuTap');
        hide();
        if (table) void ACTIONS[button.dataset.entry as MenuEntry](table);
      };
    }
  }

  let tourney: TourneyDetails | undefined;
  let limits: WithdrawLimits | undefined;
  let isAsked = false;
  const refresh = () => {
    if ($app.thisTable !== table) return;
    showEntries(menu, table, tourney, limits);
    // The player may have his seat back, or his last withdrawal, only while he reads.
    if (isAsked || !hasSeats(table) || menuEntries(table).withdraw !== 'enabled') return;
    isAsked = true;
    void askWithdrawal(table).then((answer) => {
      limits = answer;
      refresh();
    });
  };

  describe(menu, table);
  refresh();
  const shown = $app.gameTableFunc.showMenu(MENU);
  // The hand goes on while the player reads.
  if (hasSeats(table)) shown.add(table.seats.onChange(refresh));
  shown.add($app.clubInfo.watch((info) => writeFields(menu, balances(info, table.token.ucid))));

  void $app.clubInfo.getMyClubInfoApi();
  tourney = await askTourney(table);
  refresh();
}

const buttonsOf = (menu: HTMLElement) => menu.querySelectorAll<HTMLButtonElement>('[data-entry]');

function showEntries(menu: HTMLElement, table: OpenTable, tourney?: TourneyDetails, limits?: WithdrawLimits): void {
  const entries = hasSeats(table) ? menuEntries(table, tourney) : commonEntries(table.gameId);
  const wallet = hasSeats(table) && table.mostUpdatedWallet;
  if (!wallet || !limits || withdrawable(limits, wallet) < 1) entries.withdraw &&= 'disabled';
  if ($app.gameTableFunc.isTableFull()) entries.newAddGame = 'disabled';
  for (const button of buttonsOf(menu)) {
    const entry = button.dataset.entry as MenuEntry;
    const page = PAGES[entry];
    const item = button.parentElement as HTMLElement;
    item.hidden = !entries[entry] || Boolean(page && !$app.gameTableFunc[page]);
    button.disabled = entries[entry] !== 'enabled';
  }
}

function describe(menu: HTMLElement, table: OpenTable): void {
  const { gameId, isAOF, tableId, tableInfo, tourneyName } = table;
  const user = store.get<GameUser>('gameUser')?.userInfo;
  const event = tourneyName && nameIn(tourneyName);
  writeFields(menu, {
    table: event ?? ($app.velkarmode ? tableInfo.name : translate(tableInfo.clubName ?? '', 'capitalize')) ?? '',
    game: $app.GamesEnum[gameId]?.[isAOF]?.nameCap ?? '',
    number: tableId ? `#${tableId}` : '',
    player: user?.name ?? '',
    topUp: translate(table.isTournament ? 'redeem bullets' : 'top up'),
  });
  const photo = menu.querySelector('img');
  if (photo) photo.src = $app.getHeadUrl(user?.head ?? '');
}

async function askTourney({ isTournament, tyid }: OpenTable): Promise<TourneyDetails | undefined> {
  if (!isTournament || tyid === undefined) return undefined;
  return (await $app.tournamentFunc.getEventDetailAPI({ tyid }))?.tourney;
}

/** A refusal needs no notice: the entry is there, and can't be pressed. */
async function askWithdrawal(table: TableWithSeats): Promise<WithdrawLimits | undefined> {
  if (table.selfSeatId === undefined) return undefined;
  return askWithdrawLimits(table, table.selfSeatId, { quiet: true, refused: () => true });
}
