import { sameId } from '../../app/ids';
import type { Handlers } from '../../wire/basics';
import type { HoldemEvents } from '../../wire/holdem';
import { isBetting } from '../table/turns/moves';
import { chargeMove, setWallet, type TableWithTurns } from '../table/turns/wallets';

/**
 * Handlers that take players' wallets from the events of hold'em; `turnWallets` has those for turns and moves. Chips
 * that have yet to fly to the seat are owed until they arrive.
 */
export function walletEvents(table: TableWithTurns): Handlers<HoldemEvents> {
  return {
    seatAssigned({ seatId = -1, currentWallet }) {
      const before = table.before.seats[seatId];
      const isInHand = before?.isPlaying && sameId(before.uid, table.seats.list[seatId]?.player?.uid);
      // In the show-down the wallet of a player of this hand may count winnings whose chips are still on their way.
      if (table.status !== 'SHOWDOWN' || !isInHand) setWallet(table, seatId, currentWallet);
    },

    revealPrivateCards({ previousControl, refund }) {
      // `previousControl` is the last move. With `isRebuild` it is told again, to a player who already knows newer
      // wallets.
      if (!refund?.isRebuild) chargeMove(table, previousControl);
      // A refund that is told again in the show-down is ignored: its player may have won chips since.
      if (refund && isBetting(table.before)) table.seats.owe(refund.seatId, Number(refund.wallet));
    },

    result({ players }) {
      for (const { seatId, uid, updatedWallet } of players) {
        const isThere = sameId(table.seats.list[seatId]?.player?.uid, uid);
        // A wallet below 0 means that the result tells none.
        if (isThere && updatedWallet >= 0) table.seats.owe(seatId, Number(updatedWallet));
      }
    },
  };
}
