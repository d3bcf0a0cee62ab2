/*
 * Runs the login and logout methods on `$app` against a faked service and checks where the player
 * lands, what is stored and what was sent. `beforeEach` rebuilds the shared state: `answers` maps
 * an endpoint to the reply it gives, and `asked` records the requests in order. A test changes
 * `answers` before it logs in, or replaces `fetch` as a whole, and then `asked` stays empty. Page
 * changes show in `location.hash`, since `location.reload` does nothing here.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { storeUser } from '../../testing/user';
import type { MyClubsInfo } from '../../wire/http/lobby';
import type { LoginReply } from '../../wire/http/session';
import { $app } from '../app';
import { hideNotice } from '../dialogs/notices';
import { GameType } from '../GameType';
import { store } from '../store';

/**
 * Vitest moves `vi.mock` above the imports, so a plain constant would not exist yet when the
 * factory runs; `vi.hoisted` moves this one up as well.
 */
const yesnoBox = vi.hoisted(() => vi.fn());
vi.mock('../dialogs/dialogs', () => ({ yesnoBox, showDlgCommon: vi.fn() }));
// Static imports are evaluated before any statement of the file. The modules loaded with `await
// import` come after this line, so they can find the global while they load.
vi.stubGlobal('BUILD_SETTINGS', { cacheVersion: '?1' });
await import('./session');
// Imported for its effect alone: as it loads, the module puts `logout` and `forceLogout` on
// `$app`.
await import('./logout');
const { firstPage } = await import('./login');
const { showDlgCommon } = await import('../dialogs/dialogs');
const { ajaxJsonp, NO_ANSWER } = await import('../requests');

const PASSWORD = 'correct horse';
/**
 * The plain case: a photo, a club and no other device, so a login with it ends at `#/gamelist/3`.
 * `partnerLogin` writes to the reply it gets, so tests hand it a copy and never this object.
 */
const good: LoginReply = {
  _sessid: 's-1',
  sid: 'u-1',
  canSetName: 0,
  user: { userID: 7, userName: 'ann', credit: 5, selfClubID: 0, iniClubID: 3, clubExCode: 'IDR', hasHead: 1 },
};
const table = { tableId: 5, clubId: 3, gid: GameType.Holdem1 };

let answers: Record<string, object>;
let asked: { endpoint: string; form: URLSearchParams }[];

beforeEach(() => {
  hideNotice();
  localStorage.clear();
  sessionStorage.clear();
  location.hash = '#/';
  asked = [];
  answers = { 'login.php': good, 'getInfo.php': { user: { id: 7, name: 'Ann' } }, 'kickAndLogin.php': {} };
  vi.stubGlobal('fetch', async (url: string, { body }: { body: URLSearchParams }) => {
    const endpoint = url.split('/mem/')[1] ?? url;
    asked.push({ endpoint, form: body });
    return new Response(JSON.stringify(answers[endpoint] ?? {}));
  });
  // The spy stays on `location` from test to test, so the reset is what sets its calls back to
  // none.
  vi.spyOn(location, 'reload')
    .mockReset()
    .mockImplementation(() => {});
  // Only these fields are renewed for each test. `partnerLaunch` matters most: if it stayed set, a
  // logout would take the way of partners, with `alert` and `window.close`. Whatever else a test
  // sets on `$app`, it must put back itself.
  Object.assign($app, {
    gameApiUrl: 'https://api/mem/',
    lines: [{ ms: 12, url: { api: 'a', game: 'g' } }],
    getUserPreferencesSettings: vi.fn(),
    extendSession: vi.fn(),
    hideMarquee: vi.fn(),
    infoService: { disconnect: vi.fn() },
    partnerLaunch: undefined,
  });
});

// The third row has tables as well as `hasHead: 0`, and the profile wins: `enter` checks the photo
// before it looks at the tables.
test.each<[string, Partial<LoginReply>, string]>([
  ['to the games of his club', {}, '#/gamelist/3'],
  ['back to his tables', { returnTables: [table] }, '#/gametable'],
  ['to his first profile', { returnTables: [table], user: { ...good.user, hasHead: 0 } }, '#/init_profile'],
])('a login leads %s, and the password stays nowhere', async (_, reply, page) => {
  answers['login.php'] = { ...good, ...reply };
  expect(await $app.login('ann', PASSWORD)).toBe(true);
  expect(location.hash).toBe(page);
  expect(store.get('gameUser')).toMatchObject({ userID: 7, isLogin: true, userInfo: { name: 'Ann' } });
  // SHA-512 gives 64 bytes, which are 128 hex digits.
  expect(asked[0]?.form.get('pwd')).toMatch(/^[0-9a-f]{128}$/);
  const digest = asked[0]?.form.get('pwd') as string;
  // The spread copies all entries of the storage. The digest is looked for too, since `login.php`
  // takes it in place of the password.
  const kept = JSON.stringify({ ...localStorage });
  expect(kept).not.toContain(PASSWORD);
  expect(kept).not.toContain(digest);
});

test('a player gets neither tables nor balances nor names of the one before him, also when his login fails', async () => {
  storeUser({ userID: 6 });
  store.set('gameTable', [table]);
  store.set('myClubsInfo', { gem: 900 } as MyClubsInfo);
  store.set('nickNameList', { 9: 'Fish' });
  // The service accepts player 7 but then does not tell who he is. `remember` has run by then and
  // dropped what belonged to player 6, so the failure in `enter` cannot leave it behind.
  answers['getInfo.php'] = { errCode: 5 };
  await $app.login('ann', PASSWORD);
  expect([store.get('gameUser'), store.get('gameTable'), store.get('myClubsInfo')]).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
  expect($app.nickNameList).toEqual({});
});

test('when the token of the last login by Facebook has expired, the player logs in there anew, but only once', async () => {
  vi.stubGlobal('BUILD_SETTINGS', { cacheVersion: '?1', fbAppId: '1' });
  vi.stubGlobal('FB', { getLoginStatus: (done: (a: object) => void) => done({ authResponse: { accessToken: 'fb' } }) });
  const queries: string[] = [];
  // A variable, so that the same `fetch` can turn from refusing only the old token to refusing
  // every one.
  let isStale = (query: string) => query.includes('atoken=old');
  vi.stubGlobal('fetch', async (url: string) => {
    // The empty `user` is enough for `enter` to go on; without a `user` the login would fail.
    if (!url.includes('loginFB.php')) return new Response('{"user":{}}');
    queries.push(url);
    return new Response(JSON.stringify(isStale(url) ? { errCode: 9 } : { ...good, atoken: 'new' }));
  });
  store.set('atoken', 'old');
  expect(await $app.socialLogin()).toBe(true);
  expect(store.get('atoken')).toBe('new');
  // Now the token from Facebook is refused as well. A login that tried again after each refusal
  // would never end here.
  isStale = () => true;
  expect(await $app.socialLogin()).toBe(false);
  // Both logins have asked twice.
  expect(queries).toHaveLength(4);
});

/**
 * Without the field, `Number(user.hasHead)` is NaN and counts as no photo. Only the login type
 * `fbLogin` keeps such a player from the page for a first profile.
 */
const { hasHead: _, ...userAtFacebook } = good.user;

test.each<[string, string, Partial<LoginReply>, string]>([
  ['to his games', 'Ann', {}, '#/gamelist/3'],
  ['to the tables where he sits', '', { returnTables: [table] }, '#/gametable'],
  ['to the choice of a name, if he has none', '', {}, '#/fbregist'],
])('a login by Facebook, which knows of no photos, leads %s', async (_, name, more, page) => {
  vi.stubGlobal('BUILD_SETTINGS', { cacheVersion: '?1', fbAppId: '1' });
  vi.stubGlobal('FB', { getLoginStatus: (done: (a: object) => void) => done({ authResponse: { accessToken: 'fb' } }) });
  const reply = { ...good, user: userAtFacebook, ...more };
  vi.stubGlobal('fetch', async (url: string) =>
    Response.json(url.includes('loginFB.php') ? reply : { user: { id: 7, name } }),
  );
  expect(await $app.socialLogin()).toBe(true);
  expect(location.hash).toBe(page);

  // A partner's login does know of photos: a player without one makes his profile first.
  await $app.partnerLogin({ reply: { ...good, ...more, user: { ...good.user, hasHead: 0 } } });
  expect(location.hash).toBe('#/init_profile');
});

test.each([
  ['login.php', () => $app.login('ann', PASSWORD)],
  ['loginFB.php', () => $app.socialLogin()],
])(
  'when the service has ended the session that "%s" names, the player reads so, and his next login names none',
  async (endpoint, logIn) => {
    document.body.innerHTML = '<div class="notice-container"></div>';
    vi.stubGlobal('BUILD_SETTINGS', { cacheVersion: '?1', fbAppId: '1' });
    vi.stubGlobal('FB', {
      getLoginStatus: (done: (a: object) => void) => done({ authResponse: { accessToken: 'fb' } }),
    });
    const sent: (string | null)[] = [];
    let answer: object = { isLogout: 1 };
    vi.stubGlobal('fetch', async (url: string, { body }: { body?: URLSearchParams }) => {
      if (!url.includes(endpoint)) return Response.json(answers[url.split('/mem/')[1] ?? ''] ?? {});
      // `login.php` gets the session id in the body of the request, `loginFB.php` in its address.
      sent.push((body ?? new URL(url).searchParams).get('_sessid'));
      return Response.json(answer);
    });
    store.set('_sessid', 'old');
    expect(await logIn()).toBe(false);
    expect(document.body.textContent).toBe('Your session is expired. Please relogin.');
    answer = good;
    expect(await logIn()).toBe(true);
    // The first login still carries the old id. The refusal must make the device forget it, or the
    // second login would name the ended session again.
    expect(sent).toEqual(['old', '']);
  },
);

test.each([
  ['login.php', () => $app.login('ann', PASSWORD)],
  ['loginFB.php', () => $app.socialLogin()],
])('a service that is closed, and has ended all sessions, leads "%s" to the page that says so', async (_, logIn) => {
  document.body.innerHTML = '<div class="notice-container"></div>';
  const opened = vi
    .spyOn(location, 'assign')
    .mockReset()
    .mockImplementation(() => {});
  vi.stubGlobal('BUILD_SETTINGS', { cacheVersion: '?1', fbAppId: '1' });
  vi.stubGlobal('FB', { getLoginStatus: (done: (a: object) => void) => done({ authResponse: { accessToken: 'fb' } }) });
  // The reply says both things at once. `socialLogin` checks `isUm` before `endsSession`, so the
  // player is led to the maintenance page and gets no notice about his session.
  vi.stubGlobal('fetch', async () => Response.json({ isUm: 1, isLogout: 1 }));
  expect(await logIn()).toBe(false);
  expect(opened).toHaveBeenCalledWith(expect.stringContaining('error.html?type=um'));
  expect(document.body.textContent).toBe('');
});

test.each<[string, object, string]>([
  ['a wrong password', { 'login.php': { errCode: '3' } }, '#/'],
  ['an answer without a player', { 'login.php': {} }, '#/'],
  ['no answer about the player', { 'getInfo.php': { errCode: 5, errMsg: 'x' } }, '#/'],
  [
    'a session that cannot be taken over',
    { 'login.php': { ...good, duplicateUser: 1 }, 'kickAndLogin.php': { errCode: 5 } },
    '#/',
  ],
])('%s: nobody is logged in', async (_, replies, page) => {
  // Matters to the last row alone, where the player agrees to take the session over and the
  // service then refuses.
  yesnoBox.mockResolvedValue(true);
  Object.assign(answers, replies);
  expect(await $app.login('ann', PASSWORD)).toBe(false);
  expect(location.hash).toBe(page);
  expect(store.get('gameUser')).toBeUndefined();
});

test('another device keeps the session when the player says so', async () => {
  answers['login.php'] = { ...good, duplicateUser: 1 };
  yesnoBox.mockResolvedValue(false);
  expect(await $app.login('ann', PASSWORD)).toBe(false);
  expect(asked.map(({ endpoint }) => endpoint)).not.toContain('kickAndLogin.php');
  // `remember` stores the ids before the question is asked, as `kickAndLogin.php` needs the `sid`.
  // When the player declines, `forceLogout` has to remove them again.
  expect(store.get('sid')).toBeUndefined();
  expect(store.get('_sessid')).toBeUndefined();
});

// Partners call some games by numbers of their own, which are never all in or fold: 991 is hold'em. Game 51 is ludo,
// which has no page of stakes.
test.each([
  [undefined, undefined, '#/gamelist/3'],
  ['51', undefined, '#/gamelist/3'],
  ['991', '1', '#/gamepage/1/0'],
  ['6', '1', '#/gamepage/6/1'],
  ['15', undefined, '#/gamepage/15/0'],
])('a partner who launches game %s (all in or fold: %s) begins at %s', (gid, aof, page) => {
  // For 991 the whole ending `1/0` comes from `PARTNER_GAMES`, so the `1` passed for all in or
  // fold has no effect. Game 6 is not in that table and keeps it: `6/1`.
  expect(firstPage(3, gid, aof)).toBe(page);
});

test("a partner's player who comes home again meets neither the tables he has left nor an old notice", async () => {
  const notice = vi.mocked(showDlgCommon).mockReset();
  const launch = { reply: { ...good, returnTables: [table], nickNames: { 9: 'Shark' }, popupMsg: 'Hello', addGem: 5 } };
  const found = () => [location.hash, store.get('gameTable'), store.get('nickNameList')];
  await $app.partnerLogin(launch);
  expect(found()).toEqual(['#/gametable', [table], { 9: 'Shark' }]);
  // The player leaves his table and renames the other player. The second launch passes the same
  // object, in which `partnerLogin` has blanked the tables and names, so both changes stand.
  store.set('gameTable', []);
  store.set('nickNameList', { 9: 'Whale' });
  await $app.partnerLogin(launch);
  expect(found()).toEqual(['#/gamelist/3', [], { 9: 'Whale' }]);
  // The reward of 5 gems would follow when the notice closes. The mocked dialog never calls
  // `onClose`, so one call is the notice alone.
  expect(notice).toHaveBeenCalledOnce();
});

test.each<[string, Partial<LoginReply>, string]>([
  ["opens the stakes of the partner's game", {}, 'quick'],
  ['keeps the way back to the tournaments for a player at his tables', { returnTables: [table] }, 'tourney'],
])('a launch by a partner %s after a tile of tournaments was tapped', async (_, more, area) => {
  store.set('showArea', 'tourney');
  await $app.partnerLogin({ reply: { ...good, ...more }, gid: '991' });
  expect(store.get('showArea')).toBe(area);
});

test('in an edition with tambola alone a first login leads to the profile, later ones to its lobby', () => {
  const pages = [true, false].map((firstLogin) => {
    Object.assign($app, { isOnlyTbl: true, firstLogin });
    return firstPage(3);
  });
  // Put back before the check, so that a failure does not carry this edition into later tests.
  $app.isOnlyTbl = false;
  expect(pages).toEqual(['#/tambola/tbl_createprofile/3', '#/tambola/lobby/3']);
});

test.each([
  [true, ['gameUser', 'headersParam']],
  [false, []],
])('a logout (by the player: %s) leaves what the next login needs', async (confirm, forgotten) => {
  yesnoBox.mockResolvedValue(true);
  // Also leaves the login page. There, `endSession` would return before it told the service or
  // forgot anything.
  await $app.login('ann', PASSWORD);
  // The token by which the app logs in again without a password.
  store.set('headersParam', 'token');
  const before = Object.keys({ ...localStorage });
  // The request is built before the ids are forgotten, so it can still name the session. The cast
  // lets the test wait for the end of the logout.
  await ($app.logout(confirm, 'test') as unknown as Promise<void>);
  const gone = before.filter((key) => localStorage.getItem(key) === null);
  expect(gone.sort()).toEqual(['_sessid', ...forgotten, 'sid'].sort());
  // The service learns whose session it was.
  expect(Object.fromEntries(asked.at(-1)?.form ?? [])).toMatchObject({ _sessid: 's-1', sid: 'u-1' });
});

test.each(['heard', 'lost'])('a logout that is %s late does not end a new login', async (end) => {
  document.body.innerHTML = '<div class="notice-container"></div>';
  await $app.login('ann', PASSWORD);
  const usual = fetch;
  let finish = () => {};
  vi.stubGlobal('fetch', (url: string, init: RequestInit) => {
    if (!url.includes('logout.php')) return usual(url, init);
    return new Promise((resolve, reject) => {
      finish = () => (end === 'heard' ? resolve(Response.json({})) : reject(new TypeError('Failed to fetch')));
    });
  });
  // Not awaited: the call runs up to the request, which sets `finish`, and forgets the old ids.
  // The new login then stores its own, and by them `logout` sees that it must neither reload nor
  // say farewell.
  const out = $app.logout(false, 'test', undefined, 'You must relogin') as unknown as Promise<void>;
  await $app.login('ann', PASSWORD);
  finish();
  await out;
  expect(location.reload).not.toHaveBeenCalled();
  expect(document.body.textContent).not.toContain('You must relogin');
});

test('a logout that the service does not hear of says so', async () => {
  document.body.innerHTML = '<div class="notice-container"></div>';
  yesnoBox.mockResolvedValue(true);
  await $app.login('ann', PASSWORD);
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')));
  await ($app.logout(true, 'test') as unknown as Promise<void>);
  expect(document.body.textContent).toBe(`Network unstable [${NO_ANSWER}]`);
  // The ids are forgotten without waiting for the answer, so a lost request still logs the player
  // out on this device.
  expect([location.hash, store.get('sid')]).toEqual(['#/', undefined]);
});

test.each([
  ['stay with a login that tells none', 7, { 9: 'Shark' }],
  ['are not handed to another player', 8, undefined],
])('the names that a player gave others %s', async (_, userID, kept) => {
  storeUser({ userID });
  store.set('nickNameList', { 9: 'Shark' });
  await $app.login('ann', PASSWORD);
  expect(store.get('nickNameList')).toEqual(kept);
});

test('the names that a player gave others outlast his logout', async () => {
  answers['login.php'] = { ...good, nickNames: { 9: 'Shark' } };
  await $app.login('ann', PASSWORD);
  // Removes `gameUser`, so the next login can tell whose names these are only by `nickNameOwner`.
  $app.forceLogout(true, 'profile');
  answers['login.php'] = good;
  await $app.login('ann', PASSWORD);
  expect(store.get('nickNameList')).toEqual({ 9: 'Shark' });
});

test("a partner's player reads once that the service has ended his session, also in a window that stays open", async () => {
  const [told, closed] = [vi.fn(), vi.fn()];
  vi.stubGlobal('alert', told);
  vi.spyOn(window, 'close').mockImplementation(closed);
  yesnoBox.mockResolvedValue(true);
  $app.partnerLaunch = { reply: good };
  // The player logs out himself, and goes on since his window stays open. Later the service ends his session.
  await ($app.logout(true, 'profile') as unknown as Promise<void>);
  expect(told).toHaveBeenCalledOnce();
  answers['getInfo.php'] = { isLogout: 1 };
  // Each poll is told that the session is over, but only the first leads to an alert: it sets
  // `knowsSessionIsOver`, and later logouts without a question stop there.
  for (let poll = 0; poll < 3; poll++) await ajaxJsonp('getInfo.php', {}, { hidesProgress: true });
  expect(told).toHaveBeenCalledTimes(2);
  // A logout by the player asks him instead of checking `knowsSessionIsOver`, so it closes the
  // window a third time. That flag stays true in the module, so a test of `logout(false, ...)`
  // placed after this one would do nothing.
  await ($app.logout(true, 'profile') as unknown as Promise<void>);
  expect(closed).toHaveBeenCalledTimes(3);
});
