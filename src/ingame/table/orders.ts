import { showNotice } from '../../app/dialogs/notices';
import { sameId } from '../../app/ids';
import type { Id } from '../../wire/basics';
import type { PeerTableEvents } from '../../wire/peerTable';
import type { SocketTable } from './SocketTable';

type Order = 'leaveTable' | 'standUp' | 'reBuyIn' | 'withdraw' | 'cancelWithdraw';

/**
 * The time within which a server that is there sends something, and within which it has told the player's seat and
 * chips after he has joined again.
 */
const RETELLING_MS = 2000;

/** An order that was sent once. The same order sent again is another object, so that the two are told apart. */
interface SentOrder {
  isDone(): boolean;
}

/** The player's orders that the server has yet to answer. */
export interface Orders {
  /**
   * Remembers an order that has been sent. If the line is lost, `isDone` is asked later whether the order was carried
   * out.
   */
  remember(order: Order, isDone: () => boolean): void;
}

/**
 * Remembers the player's orders until the server answers them. If one was lost with the line, he reads so after he has
 * joined again.
 */
export function createOrders(table: SocketTable & { willStandUp: boolean; awaitsSeat: boolean }): Orders {
  const pending = new Map<Order, SentOrder>();
  /**
   * Makes the handler for the answer to an order. An answer that names no player is taken for the own one: a refusal
   * may leave the name out.
   */
  const answerTo =
    (order: Order) =>
    ({ uid }: { uid?: Id }) => {
      if (uid === undefined || sameId(uid, table.selfUid)) pending.delete(order);
    };

  /** Warns the player if one of these orders is still without an answer, and was not carried out either. */
  function warnOfLost(doubtful: [Order, SentOrder][]): void {
    const unanswered = doubtful.filter(([order, sent]) => pending.get(order) === sent && pending.delete(order));
    const lost = unanswered.filter(([, sent]) => !sent.isDone());
    if (!lost.length) return;
    showNotice({
      msg: 'Your last request may not have arrived. Look at your chips before you ask again. Chips that you buy during a round come after it.',
      duration: 'slow',
      class: 'warn',
    });
  }

  table.connection.listen<PeerTableEvents>({
    joinResult() {
      const doubtful = [...pending];
      if (doubtful.length) table.scope.after(RETELLING_MS, () => warnOfLost(doubtful));
    },
    // A player who may leave can still have a hand to play. If the line is lost before its end, he has to ask again.
    leaveResult: ({ status }) => status !== 'success' && pending.delete('leaveTable'),
    stoodUp: answerTo('standUp'),
    downgradeToStander: answerTo('standUp'),
    topUp: answerTo('reBuyIn'),
    buyInRes: answerTo('reBuyIn'),
    rebuyInErr: () => pending.delete('reBuyIn'),
    withdrawRes: answerTo('withdraw'),
    cancelWithdrawRes: answerTo('cancelWithdraw'),
    // A refusal that names no command may be meant for any of these.
    gameControlError: ({ command }) => {
      for (const order of ['standUp', 'reBuyIn'] as const) if ((command ?? order) === order) pending.delete(order);
      if ((command ?? 'standUp') === 'standUp') table.willStandUp = false;
      if ((command ?? 'takeSeat') === 'takeSeat') table.awaitsSeat = false;
    },
  });

  return {
    remember(order, isDone) {
      const sent = { isDone };
      pending.set(order, sent);
      // A player who leaves may have a hand to play first, so it is not enough that the order has arrived.
      if (order === 'leaveTable') return;
      // Some servers carry out an order without an answer. If the server sends anything after it, the order has
      // arrived.
      void table.connection.isHeard(RETELLING_MS).then((isHeard) => {
        if (isHeard && pending.get(order) === sent) pending.delete(order);
      });
    },
  };
}
