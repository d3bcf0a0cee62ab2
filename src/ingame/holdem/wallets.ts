import { sameId } from '../../app/ids';
import type { Amount, Handlers, SeatId } from '../../wire/basics';
import type { PreviousControl } from '../../wire/betting';
import type { HoldemEvents } from '../../wire/holdem';
import type { GameTable } from '../table/GameTable';
import { type Hand, isBetting } from './hand';

/** What the events of a hand do to the wallets in the seats. Chips that have a way to go are promised until they arrive. */
export function walletEvents(table: GameTable & { before: Hand }): Handlers<HoldemEvents> {
  function set(seatId: SeatId | undefined, wallet: Amount | undefined): void {
    if (seatId !== undefined && wallet !== undefined) table.seats.update(seatId, { wallet: Number(wallet) });
  }

  /** Only the first telling is news, and only while bets are made: later the wallet may have grown again. */
  function moved(move: PreviousControl | undefined): void {
    if (!move || table.checkGameSteps(`move-${moveKey(move)}`)) return;
    if (isBetting(table.before) && !table.before.isRevealed) set(move.seatId, move.currentWallet);
  }

  return {
    seatAssigned: ({ seatId, currentWallet }) => table.status !== 'SHOWDOWN' && set(seatId, currentWallet),
    stateChange: ({ previousControl, rejoin }) => !rejoin && moved(previousControl),

    pollPlayer({ seatId, currentWallet, previousControl }) {
      moved(previousControl);
      set(seatId, currentWallet);
    },

    revealPrivateCards({ previousControl, refund }) {
      if (!refund?.isRebuild) moved(previousControl);
      if (refund && isBetting(table.before)) table.seats.promise(refund.seatId, Number(refund.wallet));
    },

    result({ players }) {
      for (const { seatId, uid, updatedWallet } of players) {
        const isThere = sameId(table.seats.list[seatId]?.player?.uid, uid);
        if (isThere && updatedWallet >= 0) table.seats.promise(seatId, Number(updatedWallet));
      }
    },
  };
}

/** Tells one move from all others of its hand. */
export const moveKey = ({ state, seatId, command, currentWallet }: PreviousControl) =>
  [state, seatId, command, currentWallet].join('-');
