import { showNotice } from '../app/dialogs/notices';
import { showProgress } from '../app/dialogs/progress';
import { sameId } from '../app/ids';
import { commonEvents, showFailedPurchase, showRefusal } from '../ingame/table/commonEvents';
import type { SeatedTable } from '../ingame/table/SeatedTable';
import type { Handlers } from '../wire/basics';
import type { CardTableEvents, Seats } from '../wire/cardTable';
import type { PeerTableEvents } from '../wire/peerTable';

/** Makes the handlers for the common events of tables that are told their seats with "seatSummary". */
export function seatEvents(
  table: SeatedTable & { setSeatSummary(seats: Seats): void },
): Handlers<CardTableEvents & Pick<PeerTableEvents, 'idle'> & { connect: [] }> {
  const common = commonEvents(table);
  return {
    ...common,
    seatSummary: (seats) => table.setSeatSummary(seats),
    downgradeToStander({ uid, seatSummary }) {
      if (sameId(uid, table.selfUid)) table.afterStandingUp();
      table.setSeatSummary(seatSummary);
    },
    // The player will stand up when the hand is over, and "downgradeToStander" tells when he has. In the meantime the
    // entries of the menu are enabled again.
    stoodUp({ uid }) {
      if (!sameId(uid, table.selfUid)) return;
      table.setNetworkLight();
      table.willStandUp = false;
    },
    gameControlError({ command, code, msg }) {
      showProgress(false);
      if (!showFailedPurchase(command)) showRefusal(table, code);
      if (code && msg) showNotice({ msg, duration: 'slow', class: 'error' });
    },
    connect: () => table.setNetworkLight('green'),
    exceedTableEndTime: () => table.setTableClosed(),
    topUp(message) {
      // The server spells it so when the chips have been added. Any other text shows nothing.
      if (message.msg === 'Top up effectvie!') common.topUp?.(message);
      else {
        showProgress(false);
        table.setClubCredit();
      }
    },
    idle: ({ msg }) => showNotice({ msg }),
  };
}
