import type { HousieActions, HousieEvents } from '../../src/wire/housieSocket';
import { fieldsOf, idOf, wholeNumberOf } from '../fields';
import type { Account } from '../model';
import { Refusal } from '../refusal';
import type { Sockets } from '../sockets';
import type { World } from '../world';
import type { Hall } from './hall';
import { type Buyer, MOST_TICKETS, type Room } from './room';

/** The time after which a service that is told to be terse reports a new order; otherwise it does so at once. */
const REPORT_MS = 8000;

/** The codes that answer a wish for an order, or for its end. An order that fails later ends with `notOrdered`. */
const CODES = { ordered: '00-00', notOrdered: '00-01', cancelled: '01-00', notCancelled: '01-01' };

/** A player's order to buy tickets in several rounds. */
interface Order extends Buyer {
  room: Room;
  /** The number of tickets for each round. */
  tickets: number;
  leftRounds: number;
  /** The last round for which the order has bought. */
  rid?: number;
}

/**
 * The socket "/housie" (another name of tambola): orders that buy tickets round after round, whether or not their
 * player looks on.
 */
export function openAutoPurchase(world: World, sockets: Sockets, hall: Hall): void {
  const housie = sockets.open<HousieActions, HousieEvents>('/housie');
  const orders = new Set<Order>();
  const find = (account: Account, room?: Room) =>
    [...orders].find((order) => order.account === account && order.room === room);

  /** Tells a player how many tickets his order buys in a round, and for how many rounds it still will. */
  function report({ account, room, tickets, leftRounds }: Order): void {
    housie.to(String(account.uid)).emit('housieTicketPlaced', { tid: room.plan.id, tickets, leftRounds });
  }

  /**
   * Buys tickets for the round on sale, none of them chosen by the player. Returns false when the room refuses, for
   * want of credit or another reason: then the order has ended.
   */
  function place(order: Order): boolean {
    let isBought = true;
    try {
      order.room.buy(order, [], order.tickets);
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      isBought = false;
    }
    order.rid = order.room.onSale.rid;
    order.leftRounds = isBought ? order.leftRounds - 1 : 0;
    if (order.leftRounds) orders.add(order);
    else orders.delete(order);
    return isBought;
  }

  /** Lets the orders of a room buy for its next round, when one has ended. */
  function renew(room: Room): void {
    for (const order of [...orders]) {
      if (order.room !== room || order.rid === room.onSale.rid) continue;
      const failure = { code: CODES.notOrdered, tid: room.plan.id };
      if (!place(order)) housie.to(String(order.account.uid)).emit('subHousieAutoRes', failure);
      report(order);
    }
  }

  housie.use((socket, next) => {
    const { uid, _sessid, ucid } = socket.handshake.query;
    const account = world.account(world.session(String(_sessid))?.uid);
    const isKnown = account && String(account.uid) === uid && account.clubs.includes(Number(ucid));
    next(isKnown ? undefined : new Error('Authentication error'));
  });

  housie.on('connection', (socket) => {
    const { uid, _sessid, ucid } = socket.handshake.query;
    const account = world.account(String(uid)) as Account;
    void socket.join(String(uid));
    socket.use((_packet, next) => (world.session(String(_sessid)) ? next() : socket.disconnect(true)));
    if (!world.isTerse) for (const order of orders) if (order.account === account) report(order);

    socket.on('subHousieAuto', (message: unknown) => {
      const fields = fieldsOf(message);
      const tid = idOf(fields.tid) ?? '';
      const room = hall.room(tid);
      const [tickets = 0, rounds = 0] = [wholeNumberOf(fields.tickets), wholeNumberOf(fields.rounds)];
      const running = find(account, room);
      if (fields.rounds === undefined) {
        // A client that is back asks, without `rounds`, how an order stands. Only a missing one needs an answer: a
        // running one is reported unasked, at the latest after the round.
        if (!running) socket.emit('housieTicketPlaced', { tid, tickets, leftRounds: 0 });
        return;
      }
      // Clients offer orders for 2 to 10 rounds.
      const isSound = tickets >= 1 && tickets <= MOST_TICKETS && rounds >= 2 && rounds <= 10;
      const order = room && isSound && !running && { account, ucid: String(ucid), room, tickets, leftRounds: rounds };
      if (!order || !place(order)) {
        socket.emit('subHousieAutoRes', { code: CODES.notOrdered, tid });
        return;
      }
      order.room.onRoundEnd = () => renew(order.room);
      socket.emit('subHousieAutoRes', { code: CODES.ordered, tid });
      if (world.isTerse) setTimeout(() => orders.has(order) && report(order), REPORT_MS).unref();
      else report(order);
    });

    socket.on('cancelHousieAuto', (message: unknown) => {
      const tid = idOf(fieldsOf(message).tid) ?? '';
      const room = hall.room(tid);
      const order = find(account, room);
      if (order) orders.delete(order);
      socket.emit('cancelHousieAutoRes', { code: room ? CODES.cancelled : CODES.notCancelled, tid });
    });
  });
}
