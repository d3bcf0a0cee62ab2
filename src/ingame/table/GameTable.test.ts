/*
 * Drives a table through a fake socket: `say` plays the server or the line, and the checks look at
 * what the table has sent, which notices it has raised and what state it keeps. Before each test a
 * fresh table joins, so `wire.sent` already holds one `joinTable`. The timers are fake: time
 * passes only through `passSeconds` or `advanceTimersByTimeAsync`, and the latter also lets
 * promises settle. Reading `notices` empties it, so a later call in the same test gives only the
 * newer texts.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { $app } from '../../app/app';
import type { TableSetup } from '../../app/contracts/table';
import { GameType } from '../../app/GameType';
import type { Scope } from '../../app/scope';
import { GameTable } from './GameTable';
import { peerEvents } from './peerEvents';

/** The table's last connection, which leads to this test instead of a server. */
const wire = vi.hoisted(() => ({
  handlers: new Map<string, ((...values: unknown[]) => void)[]>(),
  /** The events that the table has sent, with their values. */
  sent: [] as unknown[][],
  connected: false,
}));
vi.mock('socket.io-client', () => ({
  default() {
    // A new socket forgets the handlers of the one before, so after a `reconnect` the events of
    // `say` reach the newest connection alone.
    wire.handlers.clear();
    return {
      // A getter, so that a socket made earlier still reports what `say` has set since.
      get connected() {
        return wire.connected;
      },
      on: (event: string, handler: () => void) =>
        wire.handlers.set(event, [...(wire.handlers.get(event) ?? []), handler]),
      // The values are copied at the moment of sending, so a later change to the same object can't
      // alter the record.
      emit: (...values: unknown[]) => wire.sent.push(structuredClone(values)),
      close() {},
    };
  },
}));
const showNotice = vi.hoisted(() => vi.fn());
vi.mock('../../app/dialogs/notices', () => ({ showNotice: ({ msg }: { msg: string }) => showNotice(msg) }));
const hideDlgOther = vi.hoisted(() => vi.fn());
vi.mock('../../app/dialogs/dialogs', () => ({
  hideDlgOther,
  hideDlgConfirm() {},
  showDlgCommon() {},
  hideDlgModal() {},
  // Every question with yes or no is answered with yes at once, so no test hangs on a dialog.
  yesnoBox: async () => true,
}));

/** Lets the table hear an event from its server, or from its line. */
const say = (event: string, ...values: unknown[]) => {
  // The flag changes before the handlers run, because a handler that asks whether the line is open
  // must see the new state.
  if (event === 'connect') wire.connected = true;
  if (event === 'disconnect') wire.connected = false;
  for (const handler of wire.handlers.get(event) ?? []) handler(...values);
};
/**
 * This runs the timers that are due but doesn't wait for promises. Where the result comes after an
 * `await`, the tests use `advanceTimersByTimeAsync` instead, often with 0.
 */
const passSeconds = (count: number) => vi.advanceTimersByTime(count * 1000);
/** The texts of the notices since the last call. */
const notices = () => showNotice.mock.calls.splice(0).map(([text]) => text);

const JOINED = '00-04-000';
const JOINED_AGAIN = '00-04-001';
const UNHEARD = 'The server may not have heard that you want to leave. Leave again to go all the same.';
/** The notice after a lost line, when an order had no answer. */
const LOST =
  'Your last request may not have arrived. Look at your chips before you ask again. Chips that you buy during a round come after it.';

const topUp = { command: 'reBuyIn', tableId: 9, seatId: 0, buyAmount: 50, uid: 7, token: '' } as const;

/** A table that draws nothing, and notes the colours of its network light. */
class Table extends GameTable {
  protected registerFamily(): void {
    this.connection.listen(peerEvents(this));
  }
  lights: (string | undefined)[] = [];
  async ini() {}
  override setNetworkLight(colour?: string) {
    this.lights.push(colour);
  }
  /**
   * Replaced by a mock, so that a test can count how often the table is cleared.
   */
  override reset = vi.fn();
}

let table: Table;
const leaveGameTable = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  Object.assign($app, {
    gameTable: [],
    currentNetwork: {},
    gameTableFunc: { leaveGameTable },
    reconnectWSNetwork: vi.fn(),
    forceLogoutNotice: vi.fn(),
  });
  wire.sent = [];
  table = new Table(0, GameType.Holdem1);
  // In all tests the player has the id 7, his table the number 9, and its club (`ucid`) the number 1.
  const setup: Partial<TableSetup> = {
    tableId: 9,
    selfUid: 7,
    decimal: 2,
    isTournament: 0,
    token: { ucid: 1, reconnect: 3 },
    tableInfo: {},
  };
  Object.assign(table, setup);
  $app.gameTable = [table];
  // The fields are set first, since joining needs the number of the table and its token. Then the
  // line opens, and the answer of the server completes the join.
  table.joinTable();
  say('connect');
  say('joinResult', { code: JOINED });
});

describe('the line to the server', () => {
  it.each([
    ['quick answers', [50, 300], ['green', 'green']],
    ['a slow one', [301, 3000], ['yellow', 'yellow']],
    ['a very slow one', [3001], ['red']],
    ['after trouble, two good ones', [3001, 50, 50], ['red', 'green']],
  ])('has a light for %s', (_, latencies, lights) => {
    // The limits are inclusive: 300 is still green and 3000 still yellow, while 301 and 3001 fall
    // into the next colour. In the last row three answers give only two lights, because the first
    // good answer after red changes nothing yet.
    for (const ms of latencies) say('pong', ms);
    expect(table.lights).toEqual(lights);
  });

  it('turns its light yellow after 15 seconds of silence, and red after 20', () => {
    say('pong', 20);
    // The silence counts from the last `pong`: 14 seconds leave the light alone, one more makes
    // 15, and another five make 20.
    passSeconds(14);
    expect(table.lights).toEqual(['green']);
    passSeconds(1);
    expect(table.lights).toEqual(['green', 'yellow']);
    passSeconds(5);
    expect(table.lights).toEqual(['green', 'yellow', 'red']);
    expect(notices()).toEqual(['LatencyErrorMsg']);
  });

  it('joins again when it is back, and gets the running round', () => {
    say('disconnect');
    say('connect');
    // Here the table opens a new connection by itself, without a `disconnect` before it. The join
    // that follows must ask for the running round just as after a lost line.
    table.reconnect();
    say('connect');
    // With `rebuild`, the server tells the running round.
    expect(
      wire.sent.map(([event, tableId, token]) => [event, tableId, (token as { rebuild?: number }).rebuild]),
    ).toEqual([
      ['joinTable', 9, undefined],
      ['joinTable', 9, 1],
      ['joinTable', 9, 1],
    ]);
  });

  it('gives the table up at the attempt that the token names', () => {
    // The table gives up at the third failure in a row: `token.reconnect` is 3.
    const fail = () => say('reconnecting');
    fail();
    say('connect');
    // After the second failure another line is tried, which has attempts of its own. Then the line stays the same.
    vi.mocked($app.reconnectWSNetwork).mockImplementationOnce(() => table.reconnect());
    // The failure before `connect` no longer counts. Of these four, two use up the first line and
    // two fall on the next one, so the fifth is the third in a row there and ends the table.
    for (let failure = 0; failure < 4; failure++) fail();
    expect(leaveGameTable).not.toHaveBeenCalled();
    fail();
    expect(leaveGameTable).toHaveBeenCalledWith(table, true);
  });

  it('that never opens is given up for another after 13 seconds', () => {
    say('disconnect');
    table.reconnect();
    // No `connect` comes after `reconnect`, so the wait runs on: nothing may happen after 12
    // seconds, and the thirteenth asks for another line.
    passSeconds(12);
    expect($app.reconnectWSNetwork).not.toHaveBeenCalled();
    passSeconds(1);
    expect($app.reconnectWSNetwork).toHaveBeenCalled();
  });

  it('never carries out later what the player wanted while it was gone', () => {
    say('disconnect');
    expect(table.send('gameControl', { command: 'standUp' })).toBe(false);
    expect(notices()).toEqual(['LatencyErrorMsg']);
    say('connect');
    // Two joins and nothing else: the refused `standUp` was dropped, not kept for the new line.
    // That is why `send` returns false, so that its caller knows.
    expect(wire.sent.map(([event]) => event)).toEqual(['joinTable', 'joinTable']);
  });

  it('does not break when events come malformed, unknown or by the hundred', () => {
    for (const event of [...wire.handlers.keys(), 'whatever']) {
      // These three tell about the line itself and would change its state, so the odd values go
      // only to the events that the server sends.
      if (['connect', 'disconnect', 'reconnecting'].includes(event)) continue;
      for (const value of [undefined, null, 'text', 5, {}, { seatInfo: 'x', seatId: '99', code: 4 }]) say(event, value);
    }
    // A malformed event may have ended the table in its own way. Those calls are forgotten, so
    // that the check below speaks of the 200 rounds alone.
    leaveGameTable.mockClear();
    for (let round = 1; round <= 200; round++) say('gameInfo', { roundId: round });
    expect(table.gameInfo?.roundId).toBe(200);
    expect(leaveGameTable).not.toHaveBeenCalled();
  });
});

// A code that has no text of its own reads "errDefault". The server does write "effectvie".
// A top-up is rounded to cents, and a withdrawal is cut. The player reads nothing of the chips of others, of an
// automatic top-up that came to nothing, and of a move out of turn.
it.each<[event: string, payload: object, notices: string[]]>([
  ['joinResult', { code: '00-04-002' }, ['errDefault', 'You have left the table.']],
  ['buyInRes', { code: '', uid: '7', amt: 1234.5 }, ['You have bought-in 1,234.50.']],
  ['buyInRes', { code: '00-10-006', uid: 7, amt: 5 }, ['Your top-up amount is invalid.']],
  ['buyInRes', { code: '00-10-077', uid: 7, amt: 0 }, ['errDefault']],
  ['buyInRes', { code: '', uid: 8, amt: 5 }, []],
  [
    'gameControlError',
    { command: 'takeSeat', code: '00-00-001' },
    ['Buy-in was not successful.', 'Insufficient Balance.'],
  ],
  ['gameControlError', { command: 'reBuyIn' }, ['Top-up was not successful.', 'errDefault']],
  ['topUp', { uid: 7, msg: 'Top up effectvie!', amt: 12.3456 }, ['You have top-up 12.35']],
  ['topUp', { uid: 7, msg: 'later', amt: 5 }, ['Top-up will take effect at the end of the round.']],
  ['autoRebuy', { code: '00-14-000', amt: 0 }, []],
  ['withdrawRes', { uid: 7, code: '00-12-07', data: { buyOut: 10.999 } }, ['Successfully withdrawn 10.99!']],
  ['withdrawRes', { uid: 7, code: '1', msg: 'no' }, ['Withdrawal request failed. Please try again. (no)']],
  ['withdrawRes', { uid: 8, code: '00-12-07', data: { buyOut: 1 } }, []],
  ['illegalAction', { msg: 'Not your call!' }, []],
])('after %s %j the player reads %j', (event, payload, texts) => {
  say(event, payload);
  // The order counts too: a failed purchase of a seat first says that it failed and then why. An
  // empty list means that the event stays silent.
  expect(notices()).toEqual(texts);
});

it('a new round clears the table once, however often it is told', () => {
  // The number 1 and the text "1" name the same round, so three events make two rounds and two
  // calls of `reset`.
  for (const roundId of [1, '1', 2]) say('gameInfo', { roundId });
  expect(table.reset).toHaveBeenCalledTimes(2);
  // The first call for a step returns false and notes it, and a repeat in the same round returns
  // true. Round 3 forgets the note, so the step counts as new again.
  expect([table.checkGameSteps('deal'), table.checkGameSteps('deal')]).toEqual([false, true]);
  say('gameInfo', { roundId: 3 });
  expect(table.checkGameSteps('deal')).toBe(false);
});

it('a withdrawal waits no longer than the round, though its end was missed', () => {
  // The code says that the withdrawal waits for the end of the hand.
  const request = () => say('withdrawRes', { uid: 7, code: '00-12-01', data: { buyOut: 10 } });
  const pending = [1, '1', 2, '2'].map((roundId) => {
    say('gameInfo', { roundId });
    // Read before the new request, so it tells what the last one has left behind. Round 1 starts
    // with false, its repeat finds the request still pending, and round 2 starts with false again
    // although no end of round 1 was told.
    const isPending = table.withdrawPending;
    request();
    return isPending;
  });
  expect(pending).toEqual([false, true, false, true]);
});

it.each([
  ['', 7, 5, 1],
  ['', 8, 5, 0],
  ['00-10-077', 7, 0, 0],
])('"buyInRes" with code "%s" for user %i and %i chips asks for the credit %i times', (code, uid, amt, times) => {
  const setClubCredit = vi.spyOn(table, 'setClubCredit');
  say('buyInRes', { code, uid, amt });
  // Of these rows only the first asks: the chips went to the player himself and no error code came
  // with them. The second is about another player, and the third is a failure.
  expect(setClubCredit).toHaveBeenCalledTimes(times);
});

it('the player has the seat that the list of seats says, and new chips only after the show-down', async () => {
  const { createSeatStore } = await import('./SeatStore');
  table.seats = createSeatStore(3);
  const me = { seatId: 0, uid: 7, status: 'playing', wallet: 100 } as const;
  say('newObserver', { seatInfo: [me] });
  expect([table.seated, table.selfSeatId]).toEqual([true, 0]);
  table.status = 'SHOWDOWN';
  // The list brings 300 chips during the show-down, but `mostUpdatedWallet` must stay at 100, or
  // the player would learn the outcome too early.
  say('newStander', { seatInfo: [{ ...me, wallet: 300 }] });
  expect(table.mostUpdatedWallet).toBe(100);
  say('downgradeToStander', { uid: 7, stoodUpSeatId: 0, seatInfo: [{ seatId: 0 }] });
  expect([table.seated, table.selfSeatId]).toEqual([false, undefined]);
  expect(notices()).toEqual(['You have stood up from the table.']);
});

it.each([
  { seatId: 1, status: 'empty' },
  { seatId: -1, status: 'occupied' },
] as const)('the player has no seat at %j', async (seat) => {
  const { createSeatStore } = await import('./SeatStore');
  table.seats = createSeatStore(3);
  // Both entries carry the player's own id, so the id alone doesn't seat him: a seat marked as
  // empty and the number -1 each rule it out.
  say('newObserver', { seatInfo: [{ ...seat, uid: 7 }] });
  expect(table.seated).toBe(false);
});

it('an emoji of another player is known by two whole numbers, and by nothing else', () => {
  const showEmoji = vi.spyOn(table, 'showEmoji');
  // The first text begins with a number, of which 1 is kept and the rest is dropped. The second
  // begins with none, so no emoji is shown for it.
  for (const set of ['1/../../mem/logout.php?x=', '../x']) say('emoji', { seatId: 1, data: { set, idx: 2 } });
  expect(showEmoji.mock.calls).toEqual([[1, { set: 1, idx: 2 }]]);
});

it('the event "stoodUp" disables no entry of the menu', () => {
  table.setSelfSeat(0);
  say('stoodUp', { uid: 7, seatId: 0 });
  expect(table.willStandUp).toBe(false);
});

it('the table of a player who is suspended closes at once', () => {
  const dropTable = vi.fn();
  Object.assign($app.gameTableFunc, { dropTable });
  // The table of a suspended player doesn't wait until he has read the summary of his tournament.
  table.closeTableAfterSummary = true;
  say('playerLeft', { uid: 7, reason: 'playerSuspended' });
  expect(dropTable).toHaveBeenCalledWith(table);
  expect(leaveGameTable).not.toHaveBeenCalled();
});

it.each([
  [true, 'playing', false],
  [false, 'occupied', false],
  [false, 'playing', true],
] as const)(
  'with velkarmode %s, a player who is %s stays to the end of the hand: %s',
  async (velkarmode, status, stays) => {
    const { createSeatStore } = await import('./SeatStore');
    Object.assign($app, { velkarmode });
    table.seats = createSeatStore(1);
    say('newObserver', { seatInfo: [{ seatId: 0, uid: 7, status }] });
    const ended = vi.fn();
    void table.leaveTable().then(ended);
    // The promise is left open on purpose, and the step of 0 milliseconds lets the request go out
    // before the server answers it.
    await vi.advanceTimersByTimeAsync(0);
    say('leaveResult', { status: 'success' });
    await vi.advanceTimersByTimeAsync(0);
    expect(wire.sent.at(-1)).toEqual(['leaveTable', 9]);
    expect(notices()).toEqual(stays ? ['You will leave the table at the end of this round.'] : []);
    expect(ended).toHaveBeenCalledTimes(stays ? 0 : 1);
    // Where the player stays, `leaveTable` is still pending after the success, and only this event
    // ends it. In the other rows it has ended before, and the event does no harm.
    say('downgradeToStander', { uid: 7 });
    await vi.advanceTimersByTimeAsync(0);
    expect(ended).toHaveBeenCalledWith(true);
  },
);

it('a player who has only watched a tournament leaves at once, and reads that he has left', async () => {
  Object.assign(table, { isTournament: 1 });
  $app.tournamentFunc = { removeJoinedTableListByTid() {} } as unknown as typeof $app.tournamentFunc;
  // Nothing moves the fake clock and no answer is given, so this line would hang if a mere
  // spectator had to wait for the server.
  expect(await table.leaveTable()).toBe(true);
  expect(notices()).toEqual(['You have left the table.']);
});

describe('a player with a seat who leaves', () => {
  /** Seats the player in a hand that he plays. */
  const playHand = async () => {
    const { createSeatStore } = await import('./SeatStore');
    // With this mode off and the status "playing", a success means that he stays to the end of the
    // hand. The `beforeEach` below turns the mode on, so tests that don't call `playHand` leave
    // without that wait.
    $app.velkarmode = false;
    table.seats = createSeatStore(1);
    say('newObserver', { seatInfo: [{ seatId: 0, uid: 7, status: 'playing' }] });
  };
  /** Asks to leave; what it returns is called with whether the table may be closed. */
  const leave = async () => {
    const ended = vi.fn();
    void table.leaveTable().then(ended);
    await vi.advanceTimersByTimeAsync(0);
    return ended;
  };

  beforeEach(() => {
    $app.velkarmode = true;
    table.setSelfSeat(0);
  });

  // Whatever comes from the server after the wish to leave tells that it has arrived.
  it.each([
    ['the server says so', () => say('leaveResult', { status: 'success' })],
    ['the server says it as it does to all', () => say('playerLeft', { uid: 7 })],
    ['the server refuses, though he has no hand to see to its end', () => say('leaveResult', { status: 'failed' })],
    ['the server says anything else', () => say('gameInfo', { roundId: 4 })],
    ['there is a heartbeat', () => say('pong', 20)],
    ['the server hangs up', () => say('disconnect', 'io server disconnect')],
  ])('has left when %s', async (_, answer) => {
    const ended = await leave();
    expect(ended).not.toHaveBeenCalled();
    answer();
    await vi.advanceTimersByTimeAsync(0);
    expect(ended).toHaveBeenCalledWith(true);
    // The promise only says that the table may be closed. The table must not close itself as well.
    expect(leaveGameTable).not.toHaveBeenCalled();
  });

  it('keeps his table while all is silent, until a late answer', async () => {
    const ended = await leave();
    await vi.advanceTimersByTimeAsync(3000);
    // After three seconds of silence the player is warned, but the promise stays open, so the late
    // answer below can still complete his first wish.
    expect([ended.mock.calls, notices()]).toEqual([[], [UNHEARD]]);
    say('leaveResult', { status: 'success' });
    await vi.advanceTimersByTimeAsync(0);
    expect(ended).toHaveBeenCalledWith(true);
  });

  it('gets out of a silent table however quickly he asks again', async () => {
    let ended = await leave();
    // He asks at 0, 1, 2, 3 and 4 seconds. If each wish began the wait of three seconds anew, it
    // would never run out. It counts from the first, so the last wish comes a second after the
    // warning and gets him out.
    for (let second = 0; second < 4; second++) {
      await vi.advanceTimersByTimeAsync(1000);
      ended = await leave();
    }
    expect(ended).toHaveBeenCalledWith(true);
  });

  it('stays when there is no line, unless he asks again after he has read why', async () => {
    say('disconnect');
    expect((await leave()).mock.calls).toEqual([[false]]);
    // Asking again at once gives the same refusal and the same notice. Only a wish made a second
    // later counts as one made after reading it.
    expect((await leave()).mock.calls).toEqual([[false]]);
    expect(notices()).toEqual([UNHEARD, UNHEARD]);
    passSeconds(1);
    expect((await leave()).mock.calls).toEqual([[true]]);
  });

  it.each([
    [[], true, [UNHEARD]],
    [[{ seatId: 0, uid: 7, status: 'playing' }], false, [UNHEARD, LOST]],
  ])('whose line is lost at that moment: the seats %j tell whether he has gone', async (seatInfo, hasGone, texts) => {
    const ended = await leave();
    say('disconnect');
    await vi.advanceTimersByTimeAsync(0);
    say('connect');
    say('joinResult', { code: JOINED_AGAIN });
    say('newObserver', { seatInfo });
    // The new list of seats decides. If he is missing from it, his wish was heard and the result
    // is true. If he still sits there, the wish was lost: the result is false, and a second notice
    // says so.
    await vi.advanceTimersByTimeAsync(2000);
    expect(ended.mock.calls).toEqual([[hasGone]]);
    expect(notices()).toEqual(texts);
  });

  it('is heard when he asks again after a lost line, before it is known what became of his first wish', async () => {
    await playHand();
    await leave();
    say('disconnect');
    await vi.advanceTimersByTimeAsync(0);
    say('connect');
    say('joinResult', { code: JOINED_AGAIN });
    // One second is less than the two that the test above allows for the verdict, so the fate of
    // the first wish is still open when he asks again.
    await vi.advanceTimersByTimeAsync(1000);
    const ended = await leave();
    notices();
    await vi.advanceTimersByTimeAsync(1000);
    say('leaveResult', { status: 'success' });
    expect(notices()).toEqual(['You will leave the table at the end of this round.']);
    expect([ended.mock.calls, table.willLeaveTable]).toEqual([[], true]);
  });

  it('always gets out when the server has hung up, or without a seat', async () => {
    // This is the reason that socket.io gives when the server itself has closed the connection. A
    // plain `disconnect` keeps a seated player at first, but this one lets him go at once.
    say('disconnect', 'io server disconnect');
    expect((await leave()).mock.calls).toEqual([[true]]);
    say('connect');
    say('disconnect');
    table.setSelfSeat(undefined);
    expect((await leave()).mock.calls).toEqual([[true]]);
  });

  it('can ask again when his tournament has refused', async () => {
    table.isTournament = 1;
    const ended = await leave();
    expect(table.willLeaveTable).toBe(true);
    say('leaveResult', { status: 'failed' });
    await vi.advanceTimersByTimeAsync(0);
    expect([ended.mock.calls, table.willLeaveTable]).toEqual([[[false]], false]);
    expect(notices()).toEqual(["You can't leave the table now."]);
    // The wait for an answer begins anew with his next wish.
    await vi.advanceTimersByTimeAsync(2500);
    await leave();
    // By now 3.5 seconds have passed since the first wish, but only one since the second. A wait
    // left over from the first would have raised the warning.
    await vi.advanceTimersByTimeAsync(1000);
    expect(notices()).toEqual([]);
  });

  it('gets out with a second wish when his tournament says nothing', async () => {
    table.isTournament = 1;
    await leave();
    // At other tables a heartbeat is enough to let a player go. In a tournament it isn't taken for
    // an answer, so the warning still comes after three seconds and `willLeaveTable` is taken
    // back.
    say('pong', 20);
    await vi.advanceTimersByTimeAsync(3000);
    expect([notices(), table.willLeaveTable]).toEqual([[UNHEARD], false]);
    passSeconds(1);
    expect((await leave()).mock.calls).toEqual([[true]]);
  });

  it('waits for the server once more after a refusal that came late', async () => {
    await playHand();
    await leave();
    await vi.advanceTimersByTimeAsync(5000);
    say('leaveResult', { status: 'failed' });
    // The warning is two seconds old, so without the refusal this wish would get him out at once.
    // The refusal shows that the server is listening, and so the new wish waits for its answer.
    expect((await leave()).mock.calls).toEqual([]);
  });

  it('plays his hand to its end when the server says so late, also if he asks again', async () => {
    await playHand();
    await leave();
    await vi.advanceTimersByTimeAsync(5000);
    say('leaveResult', { status: 'success' });
    expect((await leave()).mock.calls).toEqual([]);
  });

  it.each(['success', 'failed'])('is not kept to the end of a hand that is over, by "%s"', async (status) => {
    await playHand();
    const ended = await leave();
    // The hand ends between the wish and the answer. What counts is the state of the table when
    // the answer comes, not when he asked.
    table.status = 'JOIN';
    say('leaveResult', { status });
    await vi.advanceTimersByTimeAsync(0);
    expect(ended).toHaveBeenCalledWith(true);
  });
});

it('a player who has paid for a seat stays without a line, since the server may have given it to him', async () => {
  $app.velkarmode = true;
  table.takeSeatEx({ command: 'takeSeat', tableId: 9, seatId: 0, buyAmount: 50, uid: 7, token: '' });
  say('disconnect');
  expect(await table.leaveTable()).toBe(false);
  say('connect');
  // The table has joined again and he has no seat, so the purchase is no longer in doubt, and the
  // next loss of the line doesn't hold him.
  say('joinResult', { code: JOINED_AGAIN });
  say('disconnect');
  expect(await table.leaveTable()).toBe(true);
});

it('no seat is bought for a player who has one by now, and no chips for one who has lost his', async () => {
  const order = { tableId: 9, seatId: 0, buyAmount: 50, uid: 7, token: '' };
  table.takeSeatEx({ ...order, command: 'reBuyIn' });
  table.setSelfSeat(0);
  table.takeSeatEx({ ...order, command: 'takeSeat' });
  // Neither order has gone out: the top-up came while he had no seat, and the purchase of a seat
  // when he already had one.
  expect(wire.sent.map(([event]) => event)).toEqual(['joinTable']);
});

it('a player who stands up at one table keeps the dialog that he has open at another', () => {
  // With a second table in the list, an open dialog may belong to that one, so standing up here
  // must leave it alone.
  $app.gameTable.push(new Table(1, GameType.Holdem1));
  table.setSelfSeat(0);
  say('downgradeToStander', { uid: 7 });
  expect(hideDlgOther).not.toHaveBeenCalled();
});

it.each<[string, (answer: (request?: object) => void) => void]>([
  ['his answer', (answer) => answer()],
  ['its time', () => passSeconds(9)],
  ['his seat', () => say('downgradeToStander', { uid: 7 })],
])('the demand that the player buys chips ends with %s', async (_, end) => {
  let answer = (_request?: object) => {};
  // The mock keeps the function that resolves its promise, so that the test can give the player's
  // answer later, or never.
  const reBuyin = vi.fn((..._asked: unknown[]) => new Promise((resolve) => (answer = resolve)));
  Object.assign($app.gameTableFunc, { reBuyin });
  table.setSelfSeat(0);
  // The question closes one second before the ten are over.
  say('insufficientFunds', { uidList: [7], countDownSeconds: 10 });
  // The third argument is the scope of the question. Its closing is the sign that the demand is
  // over, whichever of the three ends comes first.
  const demand = reBuyin.mock.calls[0]?.[2] as Scope;
  expect(demand.isClosed).toBe(false);
  end(answer);
  await vi.advanceTimersByTimeAsync(0);
  expect(demand.isClosed).toBe(true);
});

it.each<[string, since: () => void, timesAsked: number]>([
  ['once more when the table has joined', () => say('joinResult', { code: JOINED_AGAIN }), 2],
  ['no third time when the server asks anew', () => say('insufficientFunds', { uidList: [7], countDownSeconds: 5 }), 2],
  ['no more when the time is over', () => passSeconds(9), 1],
  ['no more when he has bought chips by himself', () => table.takeSeatEx(topUp), 1],
])('a player whose chips could not be ordered without a line is asked %s', async (_, since, timesAsked) => {
  // The first question is answered at once with an order, which can't go out because the line is
  // gone. Any later question stays open.
  const reBuyin = vi.fn(() => new Promise(() => {})).mockResolvedValueOnce(topUp);
  Object.assign($app.gameTableFunc, { reBuyin });
  table.setSelfSeat(0);
  say('disconnect');
  say('insufficientFunds', { uidList: [7], countDownSeconds: 10 });
  await vi.advanceTimersByTimeAsync(0);
  say('connect');
  since();
  // In the first row this is the second join since the line came back, and it must not ask a third
  // time.
  say('joinResult', { code: JOINED_AGAIN });
  expect(reBuyin).toHaveBeenCalledTimes(timesAsked);
});

describe('an order that takes effect later', () => {
  const seat = { seatId: 0, uid: 7, status: 'occupied', wallet: 100 };

  beforeEach(async () => {
    const { createSeatStore } = await import('./SeatStore');
    table.seats = createSeatStore(1);
    say('newObserver', { seatInfo: [seat] });
  });

  it.each<[what: string, act: () => void, answer: [string, object] | undefined, wallet: number, isLost: boolean]>([
    ['a top-up', () => table.takeSeatEx(topUp), undefined, 100, true],
    ['a top-up that the chips show', () => table.takeSeatEx(topUp), undefined, 150, false],
    ['an answered top-up', () => table.takeSeatEx(topUp), ['topUp', { uid: 7, msg: 'later', amt: 50 }], 100, false],
    ['a withdrawal', () => table.doWithdrawEx({ buyOut: 30, token: '' }), undefined, 100, true],
    ['a withdrawal that the chips show', () => table.doWithdrawEx({ buyOut: 30, token: '' }), undefined, 70, false],
    ['a wish to stand up', () => table.playerAction('standUp'), undefined, 100, true],
    [
      'a refused wish to stand up',
      () => table.playerAction('standUp'),
      ['gameControlError', { command: 'standUp' }],
      100,
      false,
    ],
  ])('%s', async (_, act, answer, wallet, isLost) => {
    act();
    if (answer) say(...answer);
    say('disconnect');
    say('connect');
    say('joinResult', { code: JOINED_AGAIN });
    // The chips in the new list are the evidence. After a top-up of 50, 150 shows that it arrived,
    // and after a withdrawal of 30, 70 does. An unchanged 100 counts as lost, unless the server
    // had answered the order before.
    say('newObserver', { seatInfo: [{ ...seat, wallet }] });
    notices();
    passSeconds(2);
    expect(notices()).toEqual(isLost ? [LOST] : []);
  });

  it('has arrived when the server has been heard since, whether it answers or not', async () => {
    table.doWithdrawEx({ buyOut: 30, token: '' });
    // The heartbeat comes after the order on the same line, so the order counts as arrived, and
    // losing the line afterwards raises no notice.
    say('pong', 20);
    await vi.advanceTimersByTimeAsync(0);
    say('disconnect');
    say('connect');
    say('joinResult', { code: JOINED_AGAIN });
    notices();
    passSeconds(2);
    expect(notices()).toEqual([]);
  });

  it('is confirmed only when it has gone out', () => {
    say('disconnect');
    table.takeSeatEx(topUp);
    say('connect');
    table.takeSeatEx(topUp);
    expect(notices()).toEqual(['LatencyErrorMsg', 'Top-up requested.']);
  });

  it('that is refused can be given again', () => {
    table.willStandUp = true;
    // A refused top-up says nothing about the wish to stand up, so that wish stays. Only the
    // refusal of `standUp` itself takes it back.
    say('gameControlError', { command: 'reBuyIn' });
    expect(table.willStandUp).toBe(true);
    say('gameControlError', { command: 'standUp', code: '1' });
    expect(table.willStandUp).toBe(false);
  });
});

it('spectators come, change and go', () => {
  const ann = { uid: 1, name: 'Ann' };
  say('spectatorInfo', { players: [], histories: [], spectators: [ann, { uid: 2, name: 'Bo' }] });
  say('spectatorUpdate', {
    delete: ['2'],
    add: {
      spectators: [
        { uid: '1', name: 'Anna' },
        { uid: 3, name: 'Cy' },
      ],
    },
  });
  // Ids are matched whether they come as text or as number: "2" removes Bo, and "1" replaces Ann
  // in her place instead of adding her a second time. Cy is new and goes to the end.
  expect(table.spectatorInfo?.spectators.map(({ name }) => name)).toEqual(['Anna', 'Cy']);
});
