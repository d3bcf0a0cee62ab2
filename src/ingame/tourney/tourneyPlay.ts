import { $app } from '../../app/app';
import type { TourneyPlay } from '../../app/contracts/table';
import { showNotice } from '../../app/dialogs/notices';
import { sameId } from '../../app/ids';
import { queueTourneySummary } from '../../tourney/atTable/summary';
import type { Handlers, Id } from '../../wire/basics';
import type { HoldemEvents } from '../../wire/holdem';
import type { SeatedTable } from '../table/SeatedTable';
import { makeBadges } from './badges';
import { bulletEvents } from './bullets';
import { keepLevels } from './levels';
import { TableLabel } from './TableLabel';
import { makeWaiting } from './waiting';

/** The time after which a table that the player has to leave closes, when the server has named no other one. */
const MOVE_MS = 20_000;

/** Adds to a table of hold'em or domino qq what it has in a tournament: levels, breaks, bullets and the summary. */
export function playTourney(table: SeatedTable): TourneyPlay {
  const { connection, scope } = table;
  const label = new TableLabel(table.gameId);
  table.frmTable?.addChildAt(label, table.frmTable.getChildIndex(table.frmSeats));
  const waiting = makeWaiting(table);
  const levels = keepLevels(table);
  makeBadges(table);
  /** True once the tournament is over for the player. */
  let hasEnded = false;

  /** Shows the player how he has done, when he is one of those for whom the tournament is over. */
  function showSummary(uids: Id[]): void {
    if (hasEnded || !uids.some((uid) => sameId(uid, table.selfUid))) return;
    hasEnded = true;
    table.closeTableAfterSummary = true;
    // The server tells a re-entry more than once, and a table with `isReEntry` isn't opened again for it. Now that the
    // player is out, another re-entry at this table has to open it anew.
    if (table.playerMoved) table.playerMoved = { ...table.playerMoved, isReEntry: 0 };
    table.hideDlgRedeemBullet();
    void table.setClubCredit();
    void queueTourneySummary(table);
  }

  const events: Handlers<HoldemEvents> = {
    joinResult() {
      // If the tables still play hand for hand, the server tells it again.
      label.showH4H(false);
      waiting.rejoin();
      levels.markUnsure();
    },
    gameInfo({ isFinalTable, serverTime }) {
      if (Number(isFinalTable) > 0) label.showFT();
      if (serverTime) $app.setServerTime(serverTime);
      waiting.showStart();
      levels.check();
    },
    // Once somebody has the turn, nobody waits any more.
    pollPlayer: waiting.hide,

    levelUp: levels.setLevelUp,
    breakWait: waiting.showBreakWait,
    breakStart({ endTime }) {
      levels.pause();
      waiting.showBreak(Number(endTime));
    },
    breakEnd() {
      levels.markUnsure();
      waiting.hide();
    },

    handForHandStart: () => label.showH4H(true),
    handForHandRoundBegin: () => label.showH4H(true),
    handForHandRoundEnd: () => label.showH4H(false),
    handForHandCancel: () => label.showH4H(false),

    switchTable() {
      table.isSwitchingTable = true;
      // The session's socket tells where the player goes.
      $app.infoService.checkConnection();
      scope.after(MOVE_MS, () => {
        // The server is not told that the player leaves: he would sit out at his next table.
        table.disconnect();
        table.close();
      });
    },
    playerLeft({ uid }) {
      if (table.isSwitchingTable && sameId(uid, table.selfUid)) showNotice({ msg: 'Switching table...' });
    },
    tourneyWinners: showSummary,
    tourneyLosers: showSummary,
  };
  connection.listen(events);
  connection.listen(bulletEvents(table));
  // The lines of text on the felt.
  return { lines: levels.lines };
}
