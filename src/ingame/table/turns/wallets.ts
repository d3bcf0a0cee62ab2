import type { Amount, Flag, Handlers, SeatId } from '../../../wire/basics';
import type { BettingEvents, PreviousControl } from '../../../wire/betting';
import type { GameTable } from '../GameTable';
import { isBetting, isPaidBack, isRejoin, moveKey, type TurnHand } from './moves';

/** A table whose players bet in turn. `before` is the state of the hand before the last event. */
export type TableWithTurns = GameTable & { before: TurnHand };

/** The events of both hold'em and domino qq that tell a player's wallet during the betting. */
type Events = Pick<BettingEvents, 'pollPlayer'> & {
  stateChange: [{ previousControl?: PreviousControl; rejoin?: Flag }];
};

/** The handlers that take the players' wallets out of turns and moves into the seats. */
export function turnWallets(table: TableWithTurns): Handlers<Events> {
  return {
    // A player who comes back already knows newer wallets than the one in this move, which ended the last betting
    // round.
    stateChange: ({ previousControl, rejoin }) => !isRejoin(rejoin) && chargeMove(table, previousControl),

    pollPlayer({ seatId, currentWallet, previousControl }) {
      chargeMove(table, previousControl);
      setWallet(table, seatId, currentWallet);
    },
  };
}

/**
 * Sets the wallet that a player has after a move. A move that was told before is ignored. So is one that comes when the
 * hands are open or the show-down has begun, or after a part of its bet was paid back: the player may have got chips
 * since.
 */
export function chargeMove(table: TableWithTurns, move: PreviousControl | undefined): void {
  const { before } = table;
  if (!move || table.checkGameSteps(`move-${moveKey(move)}`)) return;
  const isOpen = isBetting(before) && !before.isRevealed && !before.isOver;
  if (isOpen && !isPaidBack(before, move)) setWallet(table, move.seatId, move.currentWallet);
}

/** Nothing happens when an event has left out the seat or the wallet. */
export function setWallet(table: GameTable, seatId: SeatId | undefined, wallet: Amount | undefined): void {
  if (seatId !== undefined && wallet !== undefined) table.seats.update(seatId, { wallet: Number(wallet) });
}
