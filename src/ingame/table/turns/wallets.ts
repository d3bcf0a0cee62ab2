import type { Amount, Flag, Handlers, SeatId } from '../../../wire/basics';
import type { BettingEvents, PreviousControl } from '../../../wire/betting';
import type { GameTable } from '../GameTable';
import { isBetting, isPaidBack, isRejoin, moveKey, type TurnHand } from './moves';

/** A table whose players bet in turn. `before` is its hand without the last event. */
export type TableWithTurns = GameTable & { before: TurnHand };

type Events = Pick<BettingEvents, 'pollPlayer'> & {
  stateChange: [{ previousControl?: PreviousControl; rejoin?: Flag }];
};

/** The handlers that keep the wallets in the seats up to date with turns and moves. */
export function turnWallets(table: TableWithTurns): Handlers<Events> {
  return {
    // A player who comes back has been told of newer wallets than that of the move which ended the last betting round.
    stateChange: ({ previousControl, rejoin }) => !isRejoin(rejoin) && chargeMove(table, previousControl),

    pollPlayer({ seatId, currentWallet, previousControl }) {
      chargeMove(table, previousControl);
      setWallet(table, seatId, currentWallet);
    },
  };
}

/**
 * Sets the wallet that a move has left. Only the first telling is news, and only while bets are made: later the wallet
 * may have grown again.
 */
export function chargeMove(table: TableWithTurns, move: PreviousControl | undefined): void {
  const { before } = table;
  if (!move || table.checkGameSteps(`move-${moveKey(move)}`)) return;
  const isOpen = isBetting(before) && !before.isRevealed && !before.isOver;
  if (isOpen && !isPaidBack(before, move)) setWallet(table, move.seatId, move.currentWallet);
}

/** Sets the wallet of a seat, if an event tells both. */
export function setWallet(table: GameTable, seatId: SeatId | undefined, wallet: Amount | undefined): void {
  if (seatId !== undefined && wallet !== undefined) table.seats.update(seatId, { wallet: Number(wallet) });
}
