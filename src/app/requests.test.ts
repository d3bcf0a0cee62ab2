/*
 * Checks what callers and players get from `ajaxJsonp` when a request succeeds, fails, comes too
 * late or meets maintenance, and how `formOf` writes out records. `fetch` is replaced in most
 * tests, and the results are read from the returned value, the notices in the document, the
 * overlay and the functions on `$app`. The document and those functions are made anew before each
 * test, so counts of their calls start at zero.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { $app } from './app';
import { ajaxJsonp, formOf } from './requests';
import { store } from './store';

const json = (reply: unknown) => new Response(JSON.stringify(reply));
/**
 * Throws the kind of error with which `fetch` rejects when there is no connection. The stub that
 * calls it is async, so the throw becomes a rejection.
 */
const offline = (): Response => {
  throw new TypeError('Failed to fetch');
};
const notices = () => [...document.querySelectorAll('.notice')].map((notice) => notice.textContent);
const overlay = () => document.querySelector<HTMLElement>('.loading-container');

beforeEach(() => {
  // Timers stand still until a test moves them on, so a notice cannot vanish before it is read.
  vi.useFakeTimers();
  document.body.innerHTML = '<div class="notice-container"></div><div class="loading-container"></div>';
  Object.assign($app, { gameApiUrl: 'https://api/mem/', lines: [], forceLogoutNotice: vi.fn(), logout: vi.fn() });
  // Vitest runs a function returned from `beforeEach` after the test; this one lets the timers
  // still pending run out.
  return () => vi.runAllTimers();
});

// In brackets stands the status of the answer, or 403 for none at all, and 601 for one that is no JSON record.
test.each<[string, () => Response, string[]]>([
  ['a refusal in the words of the server', () => json({ errCode: 3, errMsg: '<b>No</b> chips' }), ['<b>No</b> chips']],
  ['a refusal without words', () => json({ errCode: '17' }), ['errDefault']],
  ['no connection', offline, ['Network unstable [403]']],
  ['an endpoint that is gone', () => new Response('', { status: 404 }), ['Network unstable [404]']],
  ['a page in place of an answer', () => new Response('<html>'), ['Network unstable [601]']],
  ['a text in place of an answer', () => json('ok'), ['Network unstable [601]']],
  ['a login elsewhere, which has its own dialog', () => json({ errCode: '9000', isLogout: 1, errMsg: 'x' }), []],
  ['the end of the session, of which the login page tells', () => json({ isLogout: 1 }), []],
])('%s: no answer for the caller, a word for the player', async (_, answer, expected) => {
  vi.stubGlobal('fetch', async () => answer());
  const reply = ajaxJsonp('getInfo.php', {});
  // Read before the reply is awaited: the overlay has to show as soon as the request is made.
  expect(overlay()?.hidden).toBe(false);
  expect(await reply).toBeUndefined();
  // `textContent` would be "No chips" if the server's message had been parsed as markup. The tags
  // are still in it, so it was shown as plain text.
  expect(notices()).toEqual(expected);
  expect(overlay()?.hidden).toBe(true);
});

test.each([{ errCode: 9000 }, { isLogout: 1 }])(
  'a late %o to a request of the last session does not end the new one',
  async (end) => {
    // Takes the `resolve` of the latest request, so that the test decides when the answer arrives.
    let answer = (_: Response) => {};
    vi.stubGlobal('fetch', () => new Promise<Response>((resolve) => (answer = resolve)));
    // Adds up both ways in which a session can end, so the two kinds of reply can share one test.
    const ended = () => vi.mocked($app.forceLogoutNotice).mock.calls.length + vi.mocked($app.logout).mock.calls.length;
    store.set('_sessid', 'before');
    const late = ajaxJsonp('getInfo.php', {});
    // The session changes while the request is under way. `fetch` has to be called before
    // `ajaxJsonp` first waits, or `answer` would still be the empty function and the request would
    // hang.
    store.set('_sessid', 'now');
    answer(json(end));
    expect(await late).toBeUndefined();
    expect(ended()).toBe(0);
    const current = ajaxJsonp('getInfo.php', {});
    answer(json(end));
    await current;
    // The counterpart: the same reply to a request of the current session does end it, so the zero
    // above is not due to a reply that has no effect at all.
    expect(ended()).toBe(1);
  },
);

test('a request that fails because the browser is too old is not blamed on the network', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // A `TypeError` just like the one for a lost connection, so the class of the error alone cannot
  // tell the two cases apart.
  vi.spyOn(AbortSignal, 'timeout').mockImplementationOnce(() => {
    throw new TypeError('AbortSignal.timeout is not a function');
  });
  expect(await ajaxJsonp('getInfo.php', {})).toBeUndefined();
  expect(notices()).toEqual(['An unexpected error has occurred. Please contact our support.']);
});

test('an empty reply is an answer', async () => {
  vi.stubGlobal('fetch', async () => new Response(''));
  // The body is no valid JSON, yet the caller gets an empty record, which differs from the
  // undefined of a failure.
  expect(await ajaxJsonp('setDailyGem.php', {})).toEqual({});
  expect(notices()).toEqual([]);
});

test('nulls and empty rows are left out of an answer, except where a place in a list counts', async () => {
  // In `clubs` null, the empty list and the empty record go, and the first club loses its `logo`.
  // `tickets` keeps its empty list, because the other entry is a filled list and so these are not
  // records.
  const said = {
    errCode: null,
    buttonSeat: null,
    clubs: [null, { id: 1, logo: null }, [], {}],
    none: [null],
    // Lists of numbers, texts or lists keep their gaps.
    cards: [null, 12],
    levels: ['', null],
    tickets: [[], [5, null]],
    // The place of an insurance is its pot, and that of blinds their level.
    insurance: { turn: [null, { seatId: 2, win: null }] },
    blind: [{ smallAmount: 5 }, [], { smallAmount: 20 }],
  };
  vi.stubGlobal('fetch', async () => json(said));
  expect(await ajaxJsonp('getInfo.php', {})).toEqual({
    // With `isStrict`, `register` takes a missing `errCode` for a failure, and null for success.
    errCode: null,
    clubs: [{ id: 1 }],
    none: [],
    cards: [null, 12],
    levels: ['', null],
    tickets: [[], [5, null]],
    insurance: { turn: [{}, { seatId: 2 }] },
    blind: [{ smallAmount: 5 }, [], { smallAmount: 20 }],
  });
});

test('during maintenance a player at a game reads why a request fails, for automatic ones only once; others leave', async () => {
  // Leaving the page would break off the tests, so the call is only recorded.
  const leave = vi.spyOn(location, 'assign').mockImplementation(() => {});
  vi.stubGlobal('fetch', async () => json({ isUm: true }));
  const isTold = async (endpoint: 'extendSession.php' | 'setDailyGem.php') => {
    // Lets the notice of the call before run out, since otherwise it would be counted for this one
    // too.
    vi.runAllTimers();
    expect(await ajaxJsonp(endpoint, {})).toBeUndefined();
    return notices().length > 0;
  };
  // No table is open, so it is the running tambola alone that makes the player count as being at a
  // game.
  Object.assign($app, { gameTable: [], gameHtmlPath: '', isTambolaRunning: () => true });
  // The client extends the session by itself.
  expect([await isTold('extendSession.php'), await isTold('extendSession.php')]).toEqual([true, false]);
  expect([await isTold('setDailyGem.php'), await isTold('setDailyGem.php')]).toEqual([true, true]);
  expect(leave).not.toHaveBeenCalled();

  // Now nothing holds the player: the same request shows no notice and leads to the error page.
  $app.isTambolaRunning = undefined;
  expect(await isTold('setDailyGem.php')).toBe(false);
  expect(leave).toHaveBeenCalledWith(expect.stringContaining('error.html?type=um&lang='));
});

test.each<['login.php' | 'getInfo.php', reply: object, isTaken: boolean]>([
  ['getInfo.php', { user: { id: 7 } }, true],
  ['getInfo.php', { user: null, errCode: 5, errMsg: 'x', _sessid: 's' }, false],
  ['login.php', { user: { id: 7 } }, false],
])('during maintenance "%s" answers with %j, which counts: %s', async (endpoint, reply, isTaken) => {
  // Calls recorded by an earlier test could still be counted on this spy, so it is reset before it
  // gets its empty function again.
  const leave = vi
    .spyOn(location, 'assign')
    .mockReset()
    .mockImplementation(() => {});
  vi.stubGlobal('fetch', async () => json({ isUm: true, ...reply }));
  // A filled `user` makes the reply of "getInfo.php" count in spite of `isUm`. A `user` of null
  // does not, and for "login.php" even a filled one is not enough.
  expect((await ajaxJsonp(endpoint, {} as never)) !== undefined).toBe(isTaken);
  expect(leave).toHaveBeenCalledTimes(isTaken ? 0 : 1);
});

test('a caller can explain an error code itself, and then no notice shows', async () => {
  vi.stubGlobal('fetch', async () => json({ errCode: 168, errMsg: 'x', version: '2' }));
  const refused = vi.fn(() => true);
  expect(await ajaxJsonp('getInfo.php', {}, { refused })).toBeUndefined();
  // The code arrives as the text "168" although the server sent a number, and the whole reply
  // comes with it, so the caller can read fields such as `version`.
  expect(refused).toHaveBeenCalledWith('168', expect.objectContaining({ version: '2' }));
  expect(notices()).toEqual([]);
});

test('a quick request leaves the overlay of a slow one', async () => {
  let answer = (_: Response) => {};
  vi.stubGlobal('fetch', () => new Promise<Response>((resolve) => (answer = resolve)));
  const slow = ajaxJsonp('getInfo.php', {});
  // Has to be kept now, since the second request overwrites `answer` with its own `resolve`.
  const answerSlow = answer;
  const quick = ajaxJsonp('getInfo.php', {});
  answer(json({}));
  await quick;
  // One request is still open, so the overlay must stay until that one has ended as well.
  expect(overlay()?.hidden).toBe(false);
  answerSlow(json({}));
  await slow;
  expect(overlay()?.hidden).toBe(true);
});

test('a table that does not answer in time leaves the player where he is, since others may wait for their turn', async () => {
  vi.stubGlobal('fetch', async () => {
    throw new DOMException('', 'AbortError');
  });
  // A signal that is aborted from the start, as it would be once the time limit has passed.
  // Together with the `AbortError` from `fetch`, this makes the request look timed out without any
  // waiting.
  vi.spyOn(AbortSignal, 'timeout').mockReturnValue(AbortSignal.abort());
  location.hash = '#/gametable';
  Object.assign($app, { gameTable: [] });
  expect(await ajaxJsonp('getToken.php', { tid: 1, ucid: 12, vs: '1', fuv: '1' })).toBeUndefined();
  expect(location.hash).toBe('#/gametable');
  expect(notices()).toEqual(['Enter table timeout, please re-enter the table.']);
});

test('records and lists go out as the server reads them', () => {
  // Null goes out as an empty text. Fields of a record stand in brackets, plain values in a list
  // get empty brackets, and records in a list get their index, as in "f[0][g]".
  const form = formOf({ a: null, b: true, c: { d: 1 }, e: [1, 2], f: [{ g: 'x y' }] });
  expect([...form].map(([name, value]) => `${name}=${value}`)).toEqual([
    'a=',
    'b=true',
    'c[d]=1',
    'e[]=1',
    'e[]=2',
    'f[0][g]=x y',
  ]);
});

test('a photo goes out with the session', async () => {
  let sent: unknown;
  vi.stubGlobal('fetch', async (_: string, { body }: RequestInit) => {
    // Keeps the body, so that the form can be examined after the request.
    sent = body;
    return json({});
  });
  store.set('_sessid', 's1');
  await ajaxJsonp('uploadHead.php', { head: new Blob(['png']) });
  // The caller passed just the photo, so the session's id was added on the way.
  expect((sent as FormData).get('_sessid')).toBe('s1');
  // A form hands a `Blob` back as a new `File` object, so the contents are compared and not the
  // objects.
  expect(await ((sent as FormData).get('head') as Blob).text()).toBe('png');
});
