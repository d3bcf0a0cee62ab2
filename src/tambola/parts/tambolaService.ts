import io from 'socket.io-client';
import { $app } from '../../app/app';
import type { TambolaService } from '../../app/contracts/inGame';
import { showNotice } from '../../app/dialogs/notices';
import { listenGuarded } from '../../app/guarded';
import { sameId } from '../../app/ids';
import { currentClub } from '../../app/pages/screens';
import type { Stop } from '../../app/scope';
import { getSessid } from '../../app/session/sessionIds';
import { store } from '../../app/store';
import { translate } from '../../app/texts/texts';
import type { Handlers, Id } from '../../wire/basics';
import type { HousieAutoEntry, HousieEvents } from '../../wire/housieSocket';

/** Automatic purchase, which buys a player's tickets for several rounds of a room: its socket and its orders. */
export const tambolaService = {
  connect,
  disconnect,
  subHousieAuto,
  cancelHousieAuto,
  /**
   * Forgets the listed orders. The connection stays: orders may live only as long as it does. The server reports them
   * when they next buy.
   */
  resetAutoTableList: () => entries.clear(),
  watch,
  /** The orders, the one first that was reported first; one whose rounds are used up stays listed. */
  autoTableList: () => [...entries.values()],
  /** The order of a room, as long as it has rounds left. */
  runningIn: (tid: Id) => {
    const entry = entries.get(String(tid));
    return Number(entry?.leftRounds) > 0 ? entry : undefined;
  },
  /**
   * True when the server has taken an order for this room, and has not bought yet: the same again would be a second
   * one.
   */
  isAccepted: (tid: Id) => Date.now() - (accepted.get(String(tid)) ?? 0) < ROUND_MS,
};
$app.tambolaService = tambolaService satisfies TambolaService;

const PATIENCE_MS = 10_000;
/** The longest time of a round: by then an order has bought, or never will. */
const ROUND_MS = 10 * 60_000;
const ORDER_TAKEN = '00-00';
const ORDER_CANCELLED = '01-00';
const START_FAILED = 'Auto failed. Please try again later.';
const CANCEL_FAILED = 'Cancel auto failed. Please try again later.';

/** What the player orders: the room, and the numbers of tickets and rounds. */
type Order = Parameters<TambolaService['subHousieAuto']>[0];
/** Tells a waiting player whether the server has done what he wanted. */
type Answer = (isDone: boolean) => void;

let socket: SocketIOClient.Socket | undefined;
/** The server, session and club for which the socket was opened. */
let openedFor = '';
/** The club in which the player's credit pays for the listed orders. */
let payer: Id | undefined;
/** The orders as the server has reported them, by room. */
const entries = new Map<string, HousieAutoEntry>();
/** Cancellations without an answer, by room: they go out again with each connection. */
const cancelling = new Map<string, { tid: Id; answer?: Answer }>();
/**
 * Rooms whose order was to be cancelled, whatever the server has answered. Until the player orders there again, a new
 * connection isn't told what the server still reports of them.
 */
const cancelled = new Set<string>();
/** When each order was taken of which no purchase has been reported yet, by room. */
const accepted = new Map<string, number>();
/** The order that the player is waiting for; `isSent` once the server has been asked. */
let starting: { order: Order; isSent: boolean; answer: Answer } | undefined;
const watchers = new Set<(tid: Id) => void>();

/** Opens the socket, unless it is open for this session and club. */
function connect(): void {
  const query = { uid: store.get('gameUser')?.userID, _sessid: getSessid(), ucid: currentClub() };
  if (query.uid === undefined || !query._sessid) return;
  const wanted = JSON.stringify([$app.gameServerUrl, query]);
  if (socket && openedFor === wanted) return;
  close();
  openedFor = wanted;
  // What was ordered in one club is not ordered again at the cost of another.
  if (!sameId(payer, query.ucid)) entries.clear();
  payer = query.ucid;
  socket = io($app.gameServerUrl, { path: '/housie', query, transports: ['websocket'], forceNew: true });
  listenGuarded(socket, handlers);
  socket.on('connect', resubAuto);
  // The next page or order opens another connection.
  socket.on('disconnect', close);
}

/** Closes the socket. The orders that were reported stay listed. */
function close(): void {
  const closing = socket;
  socket = undefined;
  closing?.close();
  // The next connection names the orders that were reported. Whether the others go on is unknown.
  const unreported = [...accepted.keys()];
  accepted.clear();
  unreported.forEach(announce);
}

/** Closes the socket and forgets everything, as when the player logs out. */
function disconnect(): void {
  for (const record of [entries, cancelling, cancelled, accepted]) record.clear();
  starting = undefined;
  close();
}

/** Calls `changed` when something has happened to a room's order, or its fate has become unknown. */
function watch(changed: (tid: Id) => void): Stop {
  watchers.add(changed);
  return () => void watchers.delete(changed);
}

function announce(tid: Id): void {
  for (const changed of watchers) changed(tid);
}

/**
 * Sends a new connection the listed orders again, so that they go on and the server tells how they stand: also those
 * whose rounds are used up, but none that was to be cancelled. Then it sends the cancellations without an answer, and
 * an order that has waited for the connection.
 */
function resubAuto(): void {
  for (const [room, entry] of entries) if (!cancelled.has(room)) socket?.emit('subHousieAuto', entry);
  for (const { tid } of cancelling.values()) socket?.emit('cancelHousieAuto', { tid });
  sendOrder();
}

/** Sends the order, once, and only while the player waits for it. */
function sendOrder(): void {
  if (!starting || starting.isSent || !socket?.connected) return;
  starting.isSent = true;
  cancelled.delete(String(starting.order.tid));
  cancelling.delete(String(starting.order.tid));
  socket.emit('subHousieAuto', starting.order);
}

/** Starts automatic purchase in a room. Resolves with whether the server has taken the order. */
async function subHousieAuto(order: Order): Promise<boolean> {
  const { answered, answer } = awaitAnswer(START_FAILED);
  const request = { order, isSent: false, answer };
  starting = request;
  connect();
  sendOrder();
  const isStarted = await answered;
  // An answer that came in time has already cleared `starting`, or another order has taken its place.
  if (starting !== request) return isStarted;
  starting = undefined;
  // The order may have arrived all the same, while the player believes that nothing is bought: so it is cancelled.
  if (request.isSent) cancel(order.tid);
  return false;
}

/** Ends automatic purchase in a room. Resolves with whether the server has done so. */
function cancelHousieAuto(tid: Id): Promise<boolean> {
  const { answered, answer } = awaitAnswer(CANCEL_FAILED);
  cancel(tid, answer);
  return answered;
}

/** Cancels an order. Without `answer` the client does so by itself, and the player reads only of a success. */
function cancel(tid: Id, answer?: Answer): void {
  cancelled.add(String(tid));
  cancelling.set(String(tid), { tid, ...(answer && { answer }) });
  connect();
  if (socket?.connected) socket.emit('cancelHousieAuto', { tid });
}

/** Waits for an answer. When none comes in time, it counts as a failure, and the connection is given up. */
function awaitAnswer(failure: string): { answered: Promise<boolean>; answer: Answer } {
  let answer: Answer = () => {};
  const answered = new Promise<boolean>((resolve) => {
    const timer = setTimeout(() => {
      showNotice({ msg: failure, class: 'error' });
      resolve(false);
      close();
      if (cancelling.size || entries.size) connect();
    }, PATIENCE_MS);
    answer = (isDone) => {
      clearTimeout(timer);
      resolve(isDone);
    };
  });
  return { answered, answer };
}

function tell(isDone: boolean, success: string, tid: Id, failure: string): void {
  showNotice(isDone ? { msg: translate(success) + tid, class: 'success' } : { msg: failure, class: 'error' });
}

/** Answers the player who waits for his order; false when he waits for none in this room. */
function answerStart(tid: Id, isStarted: boolean): boolean {
  if (!starting?.isSent || !sameId(starting.order.tid, tid)) return false;
  starting.answer(isStarted);
  starting = undefined;
  return true;
}

const handlers: Handlers<HousieEvents> = {
  subHousieAutoRes({ code, tid }) {
    const isDone = code === ORDER_TAKEN;
    tell(isDone, 'You have successfully started auto in table #', tid, START_FAILED);
    const room = String(tid ?? starting?.order.tid);
    if (!isDone && accepted.delete(room)) announce(room);
    // An answer for another room is about an earlier order.
    if (answerStart(room, isDone) && isDone) accepted.set(room, Date.now());
  },
  cancelHousieAutoRes({ code, tid }) {
    const isDone = code === ORDER_CANCELLED;
    // An answer for a room without a cancellation is taken as the answer to the last one in the list.
    const cancellation = cancelling.get(String(tid)) ?? [...cancelling.values()].at(-1);
    if (isDone || !cancellation || cancellation.answer) {
      tell(isDone, 'You have successfully canceled auto in table #', tid, CANCEL_FAILED);
    }
    if (!cancellation) return;
    cancelling.delete(String(cancellation.tid));
    cancellation.answer?.(isDone);
    if (!isDone) return;
    entries.delete(String(cancellation.tid));
    accepted.delete(String(cancellation.tid));
    announce(cancellation.tid);
  },
  housieTicketPlaced(entry) {
    entries.set(String(entry.tid), entry);
    accepted.delete(String(entry.tid));
    // An order that buys has been taken, also where the other answer is late or lost.
    if (Number(entry.leftRounds) > 0) answerStart(entry.tid, true);
    announce(entry.tid);
  },
};
