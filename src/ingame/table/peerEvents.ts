import { infoBox } from '../../app/dialogs/dialogs';
import { showNotice } from '../../app/dialogs/notices';
import { showProgress } from '../../app/dialogs/progress';
import { sameId } from '../../app/ids';
import { showErrorMessage } from '../../app/requests';
import { translate } from '../../app/texts/texts';
import type { Handlers, Id } from '../../wire/basics';
import type { PeerTableEvents } from '../../wire/peerTable';
import { commonEvents, isErrorNumber } from './commonEvents';
import type { GameTable } from './GameTable';
import { amountText } from './money';

/** Handlers for the events that hold'em, masuk and ggniu share. */
export function peerEvents(table: GameTable): Handlers<PeerTableEvents> {
  const isOwn = (uid: Id) => sameId(uid, table.selfUid);

  return {
    ...commonEvents(table),

    seatAssigned(message) {
      const { assignedSeatId, seatInfo } = message;
      if (assignedSeatId !== undefined && assignedSeatId !== '') {
        table.setSelfSeat(Number(assignedSeatId));
        table.setClubCredit();
        table.setNetworkLight('green');
      }
      if (seatInfo) table.setUsers(seatInfo);
      table.afterSeatAssigned(message);
    },

    stoodUp(message) {
      if (!table.seated) return;
      if (isOwn(message.uid)) showNotice({ msg: 'You will stand up at the end of this round.' });
    },

    downgradeToStander(message) {
      if (isOwn(message.uid)) table.afterStandingUp();
      if (message.seatInfo) table.setUsers(message.seatInfo);
      table.afterDowngradeToStander(message);
    },

    newObserver: ({ seatInfo }) => seatInfo && table.setUsers(seatInfo),
    newStander: ({ seatInfo }) => seatInfo && table.setUsers(seatInfo),
    upgradeToPlayer: ({ seatInfo }) => seatInfo && table.setUsers(seatInfo),

    rebuyInErr({ code }) {
      showProgress(false);
      if (!isErrorNumber(code)) return;
      showErrorMessage(code);
      table.hideDlgBuyin();
    },

    withdrawRes({ uid, code, data, msg }) {
      if (!isOwn(uid)) return;
      const [text, noticeClass, ending = ''] = WITHDRAWALS[code] ?? [];
      if (!text) {
        const reason = msg ? ` (${msg})` : '';
        showNotice({ msg: `${translate('Withdrawal request failed. Please try again.')}${reason}`, class: 'warn' });
        table.withdrawPending = false;
        return;
      }
      const amount = amountText({ decimal: 2 }, data.buyOut);
      showNotice({ msg: `${translate(text)} ${amount}${ending}`, class: noticeClass ?? 'success' });
      if (code === WITHDRAWAL_REQUESTED) {
        table.withdrawPending = true;
        return;
      }
      if (WITHDRAWN.includes(code)) table.withdrawPending = false;
      table.noteMovedChips();
      table.setClubCredit();
    },
    cancelWithdrawRes({ uid, msg }) {
      if (!isOwn(uid)) return;
      showNotice({ msg });
      table.withdrawPending = false;
    },

    camDenied({ type, name }) {
      const reason =
        type === 'cam' ? 'kickOutTableReason' : 'has been removed from the table for using a prohibited device';
      showNotice({ msg: `${name} ${translate(reason)}`, class: 'success' });
    },
    remainingTableLife({ m }) {
      if (!m) return;
      const which = `${translate('table #', 'capitalize')}${table.tableId}`;
      showNotice({
        msg: `${which} ${translate('is ending in less than', 'lower')} ${m} ${translate('minutes.', 'lower')}`,
      });
    },
    illegalAction({ msg, errCode }) {
      // The code for cards that may not be laid so is also the key of its text. A move out of turn needs no notice.
      if (errCode === '02-00-003') showNotice({ msg: errCode, class: 'error' });
      else if (msg !== 'Not your call!') showNotice({ msg, class: 'warn' });
    },
    systemError({ code, msg }) {
      if (!code) showNotice({ msg, class: 'error' });
      else if (isErrorNumber(String(code))) showErrorMessage(String(code));
    },
    idle: ({ msg }) => showNotice({ msg }),
    // The player has opened the table elsewhere, such as on another device.
    tableDuplicated: () => infoBox('table Duplicated!!!', 'alert'),
  };
}

/** The code for a withdrawal that waits for the end of the round. */
const WITHDRAWAL_REQUESTED = '00-12-01';
/** The codes for a withdrawal that the player has asked for, and that is done. */
const WITHDRAWN = ['00-12-00', '00-12-07'];

/**
 * The notices about withdrawals, by the server's code: text, kind of notice, and what follows the amount. The codes
 * from "00-12-071" on are for chips that the table has withdrawn by itself.
 */
const WITHDRAWALS: Partial<Record<string, [text: string, kind: 'success' | 'info', after?: string]>> = {
  '00-12-00': ['Successfully withdrawn', 'success', '!'],
  '00-12-07': ['Successfully withdrawn', 'success', '!'],
  '00-12-01': ['You have requested a withdrawal amount of', 'info'],
  '00-12-071': ['Auto Withdraw', 'success'],
  '00-12-072': ['Auto Withdraw', 'success'],
  '00-12-073': ['Auto Withdraw Insurance', 'success'],
};
