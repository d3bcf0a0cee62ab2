/*
 * Tests automatic purchase against a faked socket: `sent` records what the client emits, and
 * `tell` plays the server's events. Each test starts connected, as user 1 in club 1, with orders
 * reported for rooms 1 to 3. The tests share one service object, hence the disconnect after each.
 * Fake timers make the ten seconds without an answer pass at once.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { store } from '../../app/store';
import { storeUser } from '../../testing/user';
import { tambolaService } from './tambolaService';

/** The server's end of the latest connection. */
const line = vi.hoisted(() => ({
  sent: [] as unknown[][],
  tell: (_event: string, _message?: object) => {},
}));

// Vitest moves this call above the imports; `line` exists by then because `vi.hoisted` made it.
vi.mock('socket.io-client', () => ({
  default() {
    const handlers = new Map<string, (message?: object) => void>();
    const socket = {
      connected: false,
      // One handler is kept per event, so a second one for the same event would replace the first.
      on: (event: string, handler: () => void) => handlers.set(event, handler),
      emit: (...message: unknown[]) => line.sent.push(message),
      close() {},
    };
    // Each new socket starts an empty record, so the tests see only what went out on the latest
    // connection.
    line.sent = [];
    line.tell = (event, message) => {
      // The flag is set before the handler runs, which therefore finds the socket connected.
      if (event === 'connect') socket.connected = true;
      handlers.get(event)?.(message);
    };
    return socket;
  },
}));

// Codes of the server: "00-00" when it has taken an order, "01-00" when it has cancelled one. Any other is a refusal.
// After ten seconds without an answer, the player is told that his order has failed.

/** An order, which buys tickets for several rounds of a room by itself, as the server reports it after a purchase. */
const entry = (tid: number | string, leftRounds = 3) => ({ tid, tickets: 2, leftRounds });
/** The rooms with an order. */
const listed = () => tambolaService.autoTableList().map(({ tid }) => Number(tid));

/**
 * `connect` can put a new socket behind `line.tell`, so the last call has to look it up again.
 */
function reconnect(): void {
  line.tell('disconnect');
  tambolaService.connect();
  line.tell('connect');
}

beforeEach(() => {
  vi.useFakeTimers();
  storeUser({ userID: 1 });
  store.set('cid', 1);
  store.set('_sessid', 'session');
  tambolaService.connect();
  line.tell('connect');
  // A report alone puts an order on the list, so nothing has to be ordered here.
  for (const tid of [1, 2, 3]) line.tell('housieTicketPlaced', entry(tid));
});
afterEach(() => tambolaService.disconnect());

it('a new connection names all listed orders again as they were last reported, also one without rounds left', () => {
  // The id is text this time, yet the report must replace that of room 2 in its place, not add a
  // fourth order.
  line.tell('housieTicketPlaced', entry('2', 0));
  reconnect();
  expect(line.sent).toEqual([entry(1), entry('2', 0), entry(3)].map((order) => ['subHousieAuto', order]));
  expect([1, 2].map((tid) => Boolean(tambolaService.runningIn(tid)))).toEqual([true, false]);
});

it('quick cancellations end each its own order, and an answer for an unknown room ends the latest', async () => {
  // The method is handed over without its object, so it has to work without `this`.
  const cancels = [1, 2, 3].map(tambolaService.cancelHousieAuto);
  for (const tid of ['1', 2]) line.tell('cancelHousieAutoRes', { code: '01-00', tid });
  expect(listed()).toEqual([3]);
  // Only the cancellation for room 3 is still open, so the answer for room 99 settles that one.
  line.tell('cancelHousieAutoRes', { code: '01-00', tid: 99 });
  expect([listed(), await Promise.all(cancels)]).toEqual([[], [true, true, true]]);
});

it('what was cancelled is never ordered again, though the answer is lost or a report comes late', () => {
  void tambolaService.cancelHousieAuto(1);
  void tambolaService.cancelHousieAuto(2);
  line.tell('cancelHousieAutoRes', { code: '01-00', tid: 2 });
  line.tell('housieTicketPlaced', entry(2));
  reconnect();
  // Room 1 had no answer, so its cancellation is repeated; room 2 was confirmed, so its late
  // report brings nothing back. Only room 3 is ordered again.
  expect(line.sent).toEqual([
    ['subHousieAuto', entry(3)],
    ['cancelHousieAuto', { tid: 1 }],
  ]);
});

it('an order that the player was told has failed does not go out later', async () => {
  tambolaService.disconnect();
  const started = tambolaService.subHousieAuto({ tid: 4, tickets: 24, rounds: 10 });
  // The async form also lets promise callbacks run while the time passes.
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await started).toBe(false);
  reconnect();
  expect(line.sent).toEqual([]);
});

it('an order counts as taken until it is reported, however the two answers follow one another', async () => {
  const order = (tid: number) => {
    const started = tambolaService.subHousieAuto({ tid, tickets: 1, rounds: 2 });
    return { started, answer: () => line.tell('subHousieAutoRes', { code: '00-00', tid }) };
  };
  // Here the answer comes before the report, so the order counts as taken in between. For the
  // fifth the report comes first, and the later answer must not mark it as taken again.
  const fourth = order(4);
  fourth.answer();
  expect([await fourth.started, tambolaService.isAccepted('4')]).toEqual([true, true]);
  line.tell('housieTicketPlaced', entry('4'));
  const fifth = order(5);
  line.tell('housieTicketPlaced', entry(5));
  fifth.answer();
  expect([await fifth.started, ...[4, 5].map(tambolaService.isAccepted)]).toEqual([true, false, false]);
});

it('an order that has bought is not taken back, though its answer is lost', async () => {
  const started = tambolaService.subHousieAuto({ tid: 4, tickets: 1, rounds: 2 });
  // One of two rounds is left, so the order has bought once: that proves it was taken, and no
  // cancellation may follow.
  line.tell('housieTicketPlaced', entry('4', 1));
  await vi.advanceTimersByTimeAsync(10_000);
  expect([await started, line.sent.at(-1)?.[0]]).toEqual([true, 'subHousieAuto']);
});

it('the watchers hear of an order that was taken and has come to nothing', () => {
  const isAccepted = () => tambolaService.isAccepted(4);
  const heard: boolean[] = [];
  const stop = tambolaService.watch(() => heard.push(isAccepted()));
  // A taken order ends here in two ways, by a later refusal with "00-01" and by a lost connection.
  for (const end of ['subHousieAutoRes', 'disconnect']) {
    void tambolaService.subHousieAuto({ tid: 4, tickets: 1, rounds: 2 });
    line.tell('subHousieAutoRes', { code: '00-00', tid: 4 });
    expect(isAccepted()).toBe(true);
    line.tell(end, { code: '00-01', tid: 4 });
  }
  stop();
  // Exactly two calls, both with false: the watchers are not called when the order is taken, or
  // true would be in the list.
  expect(heard).toEqual([false, false]);
});

it('an order that went out and was never answered is taken back', async () => {
  const started = tambolaService.subHousieAuto({ tid: 4, tickets: 24, rounds: 10 });
  await vi.advanceTimersByTimeAsync(10_000);
  // A connection without an answer is given up, so the cancellation goes out with the next one.
  line.tell('connect');
  // The player hears of a failure, but the server may have the order, so the last message must
  // cancel it.
  expect([await started, line.sent.at(-1)]).toEqual([false, ['cancelHousieAuto', { tid: 4 }]]);
});

it('after a long absence the list is forgotten, while the connection and its orders go on', () => {
  // Kept for comparison: a new socket would put another function into `line.tell`.
  const { tell } = line;
  void tambolaService.subHousieAuto({ tid: 4, tickets: 1, rounds: 2 });
  tell('subHousieAutoRes', { code: '00-00', tid: 4 });
  tambolaService.resetAutoTableList();
  tambolaService.connect();
  tell('housieTicketPlaced', entry(2));
  // Only room 2 was reported after the reset, so it stands alone in the list, while order 4 still
  // counts as taken.
  expect([line.tell === tell, listed(), tambolaService.isAccepted(4)]).toEqual([true, [2], true]);
});

it('the orders of one club are not sent again on behalf of another', () => {
  // The three orders were reported under club 1, so the connection for club 2 must send none of
  // them.
  store.set('cid', 2);
  reconnect();
  expect(line.sent).toEqual([]);
});

it('an event without a message is reported as an error, and the orders stay as they are', () => {
  // The spy keeps the expected error out of the test's output and counts it.
  const error = vi.spyOn(console, 'error').mockReturnValue();
  line.tell('housieTicketPlaced');
  expect(error).toHaveBeenCalledOnce();
  expect(listed()).toEqual([1, 2, 3]);
});
