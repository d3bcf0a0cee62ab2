import { $app } from '../../app/app';
import type { OpenTable, TableWithSeats } from '../../app/contracts/table';
import { hasSeats } from '../../app/hasSeats';
import type { Scope } from '../../app/scope';
import type { WithdrawLimits } from '../../wire/http/inGame';
import type { TourneyDetails } from '../../wire/tourney';
import { commonEntries, type MenuEntries, type MenuEntry, type MenuKind, menuEntries } from './menuEntries';
import { askWithdrawLimits, withdrawable } from './withdrawable';

/** Makes an action that does nothing at a table without seats. */
const withSeats = (act: (table: TableWithSeats) => unknown) => (table: OpenTable) => hasSeats(table) && act(table);

export const ACTIONS: Record<MenuEntry, (table: OpenTable) => unknown> = {
  newAddGame: () => $app.gameTableFunc.showNewAddGame(),
  standUp: (table) => $app.gameTableFunc.doStandUpBtn(table),
  topUp: withSeats(topUp),
  withdraw: withSeats(withdraw),
  cancelWithdraw: withSeats((table) => table.cancelWithdrawEx()),
  sitOut: (table) => $app.gameTableFunc.doSitOutBtn(table),
  // Only ggniu has this entry, and it has no hands to rank: it opens on the rules.
  gameInfo: ({ gameId }) => $app.gameTableFunc.showGameInfo(gameId, 1),
  gameSettings: (table) => $app.gameTableFunc.showGameSettings(table),
  leaveRoom: (table) => $app.gameTableFunc.doLeaveRoomBtn(table),
};

async function topUp(table: TableWithSeats): Promise<void> {
  // At a tournament the player takes more of his bullets, the stacks of chips that his entry has.
  if (table.isTournament) return table.getBulletRange();
  if (table.selfSeatId === undefined) return;
  const request = await $app.gameTableFunc.reBuyin(table, table.selfSeatId);
  // `takeSeatEx` sends all orders for chips, not only those for a new seat.
  if (request) table.takeSeatEx(request);
}

async function withdraw(table: TableWithSeats): Promise<void> {
  if (table.selfSeatId === undefined) return;
  const request = await $app.gameTableFunc.withdraw(table, table.selfSeatId);
  if (request) table.doWithdrawEx(request);
}

/**
 * Calls `show` with the entries of a menu: now, when the service has said more, and as the hand goes on while the menu
 * is open. `shown` ends with the menu.
 */
export function followEntries(
  table: OpenTable,
  kind: MenuKind,
  shown: Scope,
  show: (entries: MenuEntries) => void,
): void {
  if (!hasSeats(table)) {
    show(commonEntries(table.gameId));
    return;
  }
  let tourney: TourneyDetails | undefined;
  let limits: WithdrawLimits | undefined;
  let isAsked = false;

  const refresh = () => {
    if (shown.isClosed) return;
    const entries = menuEntries(table, tourney, kind);
    // The limits of a withdrawal are asked for only once: when it is possible, which may be after the menu has opened.
    if (!isAsked && entries.withdraw === 'enabled') {
      isAsked = true;
      void askWithdrawal(table).then((answer) => {
        limits = answer;
        refresh();
      });
    }
    const wallet = table.mostUpdatedWallet;
    if (!wallet || !limits || withdrawable(limits, wallet) < 1) entries.withdraw &&= 'disabled';
    show(entries);
  };

  refresh();
  shown.add(table.seats.onChange(refresh));
  void askTourney(table).then((answer) => {
    tourney = answer;
    refresh();
  });
}

async function askTourney({ isTournament, tyid, clubId }: OpenTable): Promise<TourneyDetails | undefined> {
  if (!isTournament || tyid === undefined) return undefined;
  return (await $app.tournamentFunc.getEventDetailAPI({ tyid, cid: clubId }))?.tourney;
}

/** Asks what may be withdrawn. A refusal needs no notice: the entry is there, and can't be pressed. */
async function askWithdrawal(table: TableWithSeats): Promise<WithdrawLimits | undefined> {
  if (table.selfSeatId === undefined) return undefined;
  return askWithdrawLimits(table, table.selfSeatId, { hidesProgress: true, refused: () => true });
}
