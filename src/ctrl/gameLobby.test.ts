/*
 * Runs the requests of `$app.gameList` and the way into a locked table against a stubbed `fetch`.
 * A request with a body is logged in `asked` and answered by the function that the test has put
 * into `replies`; one without a body gets a file from the folder `public`. Storage, address and
 * log start afresh before each test, since the current club and screen decide where a refusal
 * leads.
 */
import { readFileSync } from 'node:fs';
import { beforeEach, expect, test, vi } from 'vitest';
import { $app } from '../app/app';
import { iniDialogs } from '../app/dialogs/dialogs';
import { GameType } from '../app/GameType';
import { store } from '../app/store';
import { storeUser } from '../testing/user';
import type { ClubTableItem } from '../wire/http/lobby';
import './gameLobby';

/**
 * The service sends a number here, while `leaveIfGone` compares with the string '1003', so the
 * refusals below also depend on the conversion in between.
 */
const CLUB_GONE = 1003;
/** The path at which the service takes requests. */
const API = '/mem/';

let replies: Record<string, (fields: URLSearchParams) => object>;
/** The requests that were sent, each with the values of its fields: "getClubTables.php 1". */
const asked: string[] = [];

beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  location.hash = '#/';
  asked.length = 0;
  document.body.innerHTML = '<div class="notice-container"></div>';
  vi.stubGlobal('BUILD_SETTINGS', { cacheVersion: '' });
  Object.assign($app, { gameApiUrl: API, gameHtmlPath: '/', gameTableFunc: { addGameTable: vi.fn() } });
  vi.stubGlobal('fetch', async (url: string, { body }: { body?: URLSearchParams } = {}) => {
    if (!body) return new Response(readFileSync(`public${url}`, 'utf8'));
    const request = url.replace(API, '');
    asked.push(`${request} ${[...body.values()].filter(Boolean).join(' ')}`);
    return new Response(JSON.stringify(replies[request]?.(body)));
  });
});

test('from a club that is gone the player is led to his first club; if that is gone too, he stays', async () => {
  const goneClubs = ['5'];
  replies = {
    'getClubTables.php': (fields) =>
      goneClubs.includes(fields.get('cid') ?? '') ? { errCode: CLUB_GONE } : { tables: [] },
  };
  storeUser({ iniClubID: 1 });
  store.set('cid', 5);
  expect(await $app.gameList.getClubTablesApi()).toEqual({ tables: [] });
  expect([store.get('cid'), location.hash]).toEqual([1, '#/gamelist/1']);

  // Now the refused club is the first club itself, so `leaveIfGone` returns false and no second
  // request follows. Without that check the same request would repeat for as long as the club is
  // refused.
  goneClubs.push('1');
  asked.length = 0;
  location.hash = '#/gamepage/1/0';
  expect(await $app.gameList.getClubTablesApi()).toBeUndefined();
  expect([...asked, location.hash]).toEqual(['getClubTables.php 1', '#/gamepage/1/0']);
});

test('a club that is gone leads nobody away from his tables', async () => {
  replies = { 'getClubTables.php': () => ({ errCode: CLUB_GONE }) };
  storeUser({ iniClubID: 1 });
  location.hash = '#/gametable';
  expect(await $app.gameList.getClubTablesApi(5)).toBeUndefined();
  expect([...asked, location.hash]).toEqual(['getClubTables.php 5', '#/gametable']);
});

test('equally full tables are sorted by their stakes, the highest first; those without stakes stay in place', async () => {
  // Each table is half full and of mode 0, so the stakes decide, by the second number where there
  // is one: 10 against 2 puts table 2 before table 1.
  const table = (id: number, modeInfo: unknown) => ({ id, sitPersons: 1, maxPersons: 2, mode: 0, modeInfo });
  const tables = [table(1, { mainStake: [1, 2] }), table(2, { mainStake: ['5', '10'] }), table(3, []), table(4, null)];
  replies = { 'getClubTables.php': () => ({ tables }) };
  expect((await $app.gameList.getClubTablesApi(1))?.tables.map(({ id }) => id)).toEqual([2, 1, 3, 4]);
});

test('an empty answer is an empty list, or no table', async () => {
  replies = { 'getTablesByGID.php': () => ({ tables: null }), 'getTableInfo.php': () => ({ table: [] }) };
  expect((await $app.gameList.getTableInfo({ gid: GameType.Holdem1, tid: 1, cid: 1 }))?.table).toBeUndefined();
  expect(await $app.gameList.getClubTablesByGid(GameType.Holdem1, 1)).toEqual([]);
  // No reply is set for this request, so the body is empty; that too has to give a list, not
  // undefined.
  expect(await $app.gameList.getLeaderBoardApi(1)).toEqual([]);
});

test('the boards of this month come in the order of the families on the page, with ten players each', async () => {
  // Each family's older board stands first and has 20 entries, so the result shows both the
  // sorting and the cut to ten.
  replies = {
    'getLeaderBoard.php': (fields) => ({
      boards: [11, 12].map((month) => ({ year: 2030, month, data: Array(20).fill(`${fields.get('type')} ${month}`) })),
    }),
  };
  // 5 asks for the boards of all families. Their own numbers are 1 poker, 3 banker games, 2 round robin (13 cards, ceme
  // pot and poker pot), 4 domino qq.
  // The latest month for which a family has a board, here December, counts as this month.
  const boards = await $app.gameList.getLeaderBoardApi(5);
  expect(boards?.map(({ data }) => data[0])).toEqual(['1 12', '3 12', '2 12', '4 12']);
  expect(boards?.[0]?.data).toHaveLength(10);
});

// A table whose field `yy` is set needs a password.
test('a locked table gets the password as it was typed, and the device does not keep it', async () => {
  await iniDialogs();
  // Not awaited yet: the promise stays open until the dialog is answered, which happens further
  // down.
  const entering = $app.gameList.enterTable({
    id: 88,
    userClubID: 1,
    gameID: GameType.Holdem1,
    yy: '1',
  } as ClubTableItem);
  const field = await vi.waitUntil(() => document.querySelector<HTMLInputElement>('#tablePassword'));
  // The leading blank shows that nothing trims the password on its way to the table.
  field.value = ' Open sesame';
  document.querySelector<HTMLElement>('#dlg-other .btn-right')?.click();
  await entering;
  expect($app.gameTableFunc.addGameTable).toHaveBeenCalledWith(88, 1, GameType.Holdem1, ' Open sesame');
  expect(JSON.stringify(localStorage)).not.toContain('sesame');
});
