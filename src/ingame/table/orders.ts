import { showNotice } from '../../app/dialogs/notices';
import { sameId } from '../../app/ids';
import type { Id } from '../../wire/basics';
import type { PeerTableEvents } from '../../wire/peerTable';
import type { SocketTable } from './SocketTable';

/** An order that the server carries out when the hand is over, and answers at once. */
type Order = 'leaveTable' | 'standUp' | 'reBuyIn' | 'withdraw' | 'cancelWithdraw';

/** The time within which a player who has joined again knows his seat and his chips. */
const RETELLING_MS = 2000;

/** The player's orders that the server has yet to answer. */
export interface Orders {
  /**
   * Remembers an order that has gone out. `isDone` tells whether, after a lost line, the seats show that it was carried
   * out.
   */
  sent(order: Order, isDone: () => boolean): void;
}

/** Remembers orders until they are answered. If the line took one with it, the player reads so when he is back. */
export function createOrders(table: SocketTable & { willStandUp: boolean; awaitsSeat: boolean }): Orders {
  const pending = new Map<Order, () => boolean>();
  /**
   * Makes the handler for the answer to an order. An answer that names nobody is the player's own: a refusal need not
   * name him.
   */
  const answers =
    (order: Order) =>
    ({ uid }: { uid?: Id }) => {
      if (uid === undefined || sameId(uid, table.selfUid)) pending.delete(order);
    };

  function tellLost(doubtful: [Order, () => boolean][]): void {
    const unanswered = doubtful.filter(([order, isDone]) => pending.get(order) === isDone && pending.delete(order));
    const lost = unanswered.filter(([, isDone]) => !isDone());
    if (!lost.length) return;
    showNotice({
      msg: 'Your last request may not have arrived. Look at your chips before you ask again.',
      duration: 'slow',
      class: 'warn',
    });
  }

  table.connection.listen<PeerTableEvents>({
    joinResult() {
      const doubtful = [...pending];
      if (doubtful.length) table.scope.after(RETELLING_MS, () => tellLost(doubtful));
    },
    leaveResult: ({ status }) => status !== 'success' && pending.delete('leaveTable'),
    stoodUp: answers('standUp'),
    downgradeToStander: answers('standUp'),
    topUp: answers('reBuyIn'),
    buyInRes: answers('reBuyIn'),
    rebuyInErr: () => pending.delete('reBuyIn'),
    withdrawRes: answers('withdraw'),
    cancelWithdrawRes: answers('cancelWithdraw'),
    gameControlError: ({ command }) => {
      for (const order of ['standUp', 'reBuyIn'] as const) if ((command ?? order) === order) pending.delete(order);
      if ((command ?? 'standUp') === 'standUp') table.willStandUp = false;
      if ((command ?? 'takeSeat') === 'takeSeat') table.awaitsSeat = false;
    },
  });

  return {
    sent(order, isDone) {
      pending.set(order, isDone);
      if (order === 'leaveTable') return;
      // Some servers carry an order out without an answer: when they are heard after it, it has arrived.
      void table.connection.isHeard(RETELLING_MS).then((isHeard) => {
        if (isHeard && pending.get(order) === isDone) pending.delete(order);
      });
    },
  };
}
