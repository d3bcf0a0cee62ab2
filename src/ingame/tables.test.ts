/*
 * Runs the real queue of `tables` and the slots it fills against a made-up `$app`, mocked requests
 * and a table class that draws nothing, then checks which tables are open, in which slots, and
 * what is stored. The usual path is that ids go into the store, `openStoredTables` starts the
 * queue, and the test waits until `addingTid` is back at 0 before it looks. `beforeEach` renews
 * `$app` and the answers to requests, but the variables inside `tables`, such as the run number
 * and the canvas, live on from one test to the next.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { $app } from '../app/app';
import type { OpenTable, TableClass } from '../app/contracts/table';
import { GameType } from '../app/GameType';
import { store } from '../app/store';
import type { Id } from '../wire/basics';
import type { GameTableEntry } from '../wire/records';

/** What the player is told, in a notice or a dialog. */
const told = vi.hoisted(() => vi.fn());
/**
 * Stands in for `ajaxJsonp`. It has to be hoisted, because the `vi.mock` factories run before the
 * ordinary constants of this module are set.
 */
const request = vi.hoisted(() => vi.fn());
vi.mock('../app/dialogs/notices', () => ({ showNotice: ({ msg }: { msg: string }) => told(msg) }));
vi.mock('../app/dialogs/dialogs', () => ({ infoBox: told }));
vi.mock('../app/requests', () => ({ ajaxJsonp: request }));
/** The class of the tables, which a test may replace by a broken one. */
const tableClasses = vi.hoisted(() => ({}) as { holdem: TableClass });
// Only `Holdem1` has a class here. Another id, such as 99 in the list of failures, gives
// undefined, which `openTable` answers with a notice.
vi.mock('./tableKinds', () => ({
  tableClass: async (gameId: number) => (gameId === GameType.Holdem1 ? tableClasses.holdem : undefined),
  fetchTableClass() {},
}));
const { closeTable } = await import('./slots');
/**
 * Loading `tables` also puts `addGameTable` and `openTable` on `$app.gameTableFunc`, through which
 * the tests call them.
 */
const { leaveTables, openStoredTables } = await import('./tables');

/** The id of the table whose opening goes wrong. */
const BAD = 2;

/** A table that draws nothing. */
class Table {
  tableId: Id = 0;
  clubId: Id = 0;
  isDestroyed = false;
  constructor(
    public idx: number,
    readonly gameId: number,
  ) {}
  async ini() {}
  destroy() {
    this.isDestroyed = true;
  }
  async leaveTable() {
    return true;
  }
}

const openIds = () => $app.gameTable.map((table) => table.tableId);
/**
 * An entry without a `tableId` would show up as false instead of being dropped, so a stray one
 * makes the comparison fail.
 */
const storedIds = () => store.get('gameTable')?.map((entry) => 'tableId' in entry && entry.tableId);
const cash = (...ids: number[]): GameTableEntry[] =>
  ids.map((tableId) => ({ tableId, clubId: 7, gid: GameType.Holdem1 }));

/** Opens the table page, where these tables were open last time. */
async function visit(...ids: number[]): Promise<void> {
  store.set('gameTable', cash(...ids));
  openStoredTables();
  // The queue sets `addingTid` before its first await, so this can't end at once on the 0 from
  // before the visit.
  await settled();
}
/** Waits until no table is being opened. */
const settled = () => vi.waitFor(() => expect($app.addingTid).toBe(0), { interval: 1 });

beforeEach(() => {
  vi.clearAllMocks();
  // `reportFailure` logs the errors that the tests cause on purpose.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // The queue gives up as soon as the screen is not the table page, so each test has to start
  // there.
  location.hash = '#/gametable';
  // Set anew for each test, since clearing the mocks doesn't bring back an answer that a test has
  // replaced. Requests other than the token's, such as the error report, get an empty object.
  request.mockImplementation(async (endpoint: string) =>
    endpoint === 'getToken.php' ? { uid: 1, decimal: 0, maxTables: 4, waitSec: 15, isAoF: 0 } : {},
  );
  tableClasses.holdem = Table as unknown as TableClass;
  Object.assign($app, {
    gameTable: [],
    lines: [],
    gameTableQue: [],
    addingTid: 0,
    activeTableIdx: undefined,
    pokerGameIds: [GameType.Holdem1],
    lgParamSetting: { showJackpot: 1 },
    gameList: { getTableInfo: async ({ tid }: { tid: Id }) => ({ table: { id: tid, gameID: GameType.Holdem1 } }) },
    storeItemMap: { generateGameSetting: async () => ({}) },
    infoService: { checkConnection: () => {} },
    tournamentFunc: { checkTournamentTableQ: () => {} },
    ludoKingEvents: { checkLudoKingQ: () => {} },
    getUserPreferencesSettings: async () => ({}),
    setUserPreferences: () => {},
    getUserNetworkLatency: () => {},
    enlargeTable: (slot: number) => {
      $app.activeTableIdx = slot;
    },
    collapseTables: () => {
      $app.activeTableIdx = undefined;
    },
  });
});

describe('opening tables', () => {
  it('brings the tables of the last visit back in order', async () => {
    await visit(1, 2, 3);
    expect(openIds()).toEqual([1, 2, 3]);
    expect($app.gameTable.map(({ idx }) => idx)).toEqual([0, 1, 2]);
  });

  it('brings back a table that a login has told in texts', async () => {
    // The text "0" is truthy. Unless `storedTables` turned it into 0, this cash table would be
    // taken for a tournament. The id stays a text, as the expectation shows.
    store.set('gameTable', [{ tableId: '1', clubId: '7', gid: '1', isTournament: '0' as never }]);
    openStoredTables();
    await settled();
    expect(openIds()).toEqual(['1']);
  });

  it('lets a table chosen meanwhile wait for its turn, and opens none twice', async () => {
    store.set('gameTable', cash(1));
    openStoredTables();
    // Table 1 is still being opened, so table 2 joins the queue behind it. The second call brings
    // the same id as a text and must be recognised as already queued.
    $app.gameTableFunc.addGameTable(2, 7, GameType.Holdem1);
    $app.gameTableFunc.addGameTable('2', 7, GameType.Holdem1);
    expect(told).toHaveBeenCalledWith('Table loading...');
    // A reload at this moment loses neither.
    $app.gameTableFunc.storeGameTable();
    expect(storedIds()).toEqual([1, 2]);
    await settled();
    // Table 1 is open by now, so this only enlarges its slot, 0, although the id comes as a text.
    $app.gameTableFunc.addGameTable('1', 7, GameType.Holdem1);
    await settled();
    expect(openIds()).toEqual([1, 2]);
    expect($app.activeTableIdx).toBe(0);
  });

  it('opens both tables that were chosen before the lobby was gone', async () => {
    leaveTables();
    location.hash = '#/gamelist/7';
    // The first call stores table 1 and changes the hash. The second finds the page not yet opened
    // and appends to the stored list, giving 1 and 2. The third finds 1 in that list and adds
    // nothing.
    for (const id of [1, 2, 1]) $app.gameTableFunc.addGameTable(id, 7, GameType.Holdem1);
    openStoredTables();
    await settled();
    expect(openIds()).toEqual([1, 2]);
  });

  const failures: [what: string, arrange: () => void, isTold: boolean][] = [
    ['its record can’t be had', () => spoil('getTableInfo', undefined), false],
    ['it has ended', () => spoil('getTableInfo', {}), true],
    ['the lookup breaks', () => spoil('getTableInfo', new Error('broken')), true],
    ['the settings of the account can’t be had', () => once($app, 'getUserPreferencesSettings', undefined), false],
    [
      'the player’s emojis and styles can’t be had',
      () => once($app.storeItemMap, 'generateGameSetting', undefined),
      false,
    ],
    ['the way in is refused', () => request.mockImplementationOnce(async () => undefined), false],
    ['the token is empty', () => request.mockImplementationOnce(async () => ({})), true],
    ['the club allows no more', () => request.mockImplementationOnce(async () => ({ uid: 1, maxTables: 1 })), true],
    ['nobody knows the game', () => spoil('getTableInfo', { table: { id: BAD, gameID: 99 } }), true],
    ['it can’t be made', () => breakTable('constructor'), true],
    ['it can’t be drawn', () => breakTable('ini'), true],
    ['it breaks and can’t even be taken down', () => breakTable('ini', 'destroy'), true],
  ];

  it.each(failures)('goes on with the next one when %s', async (_, arrange, isTold) => {
    await visit(1);
    store.set('gameTable', cash(1, BAD, 3));
    // Comes after table 1 is open, so an answer or a class that is spoilt once hits the next table
    // in the queue, `BAD`, and table 3 gets the good one again.
    arrange();
    openStoredTables();
    await settled();
    expect(openIds()).toEqual([1, 3]);
    expect(storedIds()).toEqual([1, 3]);
    // A slot number is the count of open tables when the table is made. Table 3 must therefore get
    // slot 1, with no gap left by the table that failed.
    expect($app.gameTable.map(({ idx }) => idx)).toEqual([0, 1]);
    // Where this test expects no notice, the request itself has told the player why.
    expect(told.mock.calls.length > 0).toBe(isTold);
  });

  it('returns to the lobby when no table could be opened', async () => {
    request.mockImplementation(async () => undefined);
    await visit(1, 2);
    // The 7 is the club of the entries in the queue, which `addGameQue` remembers for the way
    // back.
    expect(location.hash).toBe('#/gamelist/7');
  });

  it('opens nothing more when the player leaves the page, but keeps the tables for his next visit', async () => {
    store.set('gameTable', cash(1, 2));
    openStoredTables();
    location.hash = '#/gamelist/7';
    // The router does this when it leaves the table page.
    $app.addingTid = 0;
    // `settled` would return at once here, as `addingTid` is 0 already. The pause lets the
    // abandoned run get its answers and notice that the player is gone; it then stops before it
    // stores a shorter list.
    await new Promise((resolve) => setTimeout(resolve, 10));
    expect(openIds()).toEqual([]);
    expect(storedIds()).toEqual([1, 2]);
  });

  it('opens a table once for a player who leaves and comes back before there is something to draw on', async () => {
    store.set('gameTable', cash(1));
    let draw = (_isReady: boolean) => {};
    const canvas = new Promise<boolean>((resolve) => {
      draw = resolve;
    });
    // This run gets its token and then waits for the canvas, which stays pending until `draw` is
    // called.
    openStoredTables(canvas);
    await new Promise((resolve) => setTimeout(resolve, 10));
    // The router does this when it leaves the table page.
    $app.addingTid = 0;
    // With `addingTid` at 0, this fills the queue from the store again and starts a second run,
    // which waits for the same canvas.
    openStoredTables(canvas);
    await new Promise((resolve) => setTimeout(resolve, 10));
    // Both runs wake up now. The first sees that its number is no longer the latest and gives up,
    // so only the second makes table 1.
    draw(true);
    await settled();
    expect(openIds()).toEqual([1]);
  });

  function once(service: object, name: string, answer: unknown) {
    // Only the next call gets this answer; later ones reach the function that was there before.
    vi.spyOn(service as Record<string, () => Promise<unknown>>, name).mockResolvedValueOnce(answer);
  }

  /** Lets the lookup of the bad table resolve with this answer, or fail with this error. */
  function spoil(name: 'getTableInfo', answer: unknown) {
    const good = $app.gameList[name];
    const bad = async () => {
      if (answer instanceof Error) throw answer;
      return answer;
    };
    // Compares strictly, so the id must be the number 2 and not a text. Other tables still reach
    // the good lookup.
    $app.gameList[name] = ((request) => (request.tid === BAD ? bad() : good(request))) as typeof good;
  }

  /** Lets the next table that is made fail at these steps. */
  function breakTable(...steps: ('constructor' | 'ini' | 'destroy')[]) {
    let made = 0;
    const fail = () => {
      throw new Error('broken');
    };
    tableClasses.holdem = class extends Table {
      /**
       * Field initialisers run right after `super` returns, so the check in the constructor
       * already sees the value. The first table made from this class gets 1 and is bad, the second
       * gets 2 and is good.
       */
      private isBad = ++made === 1;
      constructor(idx: number, gameId: number) {
        super(idx, gameId);
        if (this.isBad && steps.includes('constructor')) fail();
      }
      override async ini() {
        if (this.isBad && steps.includes('ini')) fail();
      }
      override destroy() {
        if (this.isBad && steps.includes('destroy')) fail();
      }
    } as unknown as TableClass;
  }
});

describe('closing a table', () => {
  const close = (slot: number) => closeTable($app.gameTable[slot] as OpenTable, '#/gamelist/7');

  // `open` and `left` list the ids of tables. `active`, `closed` and `next` are slots: `active` and `next` are those of
  // the enlarged table before and after. A table that is left alone is enlarged.
  it.each([
    { open: [1, 2, 3, 4], active: undefined, closed: 1, left: [1, 3, 4], next: undefined },
    { open: [1, 2, 3], active: 2, closed: 0, left: [2, 3], next: 1 },
    { open: [1, 2, 3], active: 0, closed: 2, left: [1, 2], next: 0 },
    { open: [1, 2, 3], active: 1, closed: 1, left: [1, 3], next: undefined },
    { open: [1, 2], active: undefined, closed: 0, left: [2], next: 0 },
  ])('$closed of $open with $active enlarged leaves $left in order', async ({ open, active, closed, left, next }) => {
    await visit(...open);
    $app.activeTableIdx = active;
    // Taken before closing, because the slot may belong to the next table afterwards.
    const table = $app.gameTable[closed] as unknown as Table;
    close(closed);
    expect(table.isDestroyed).toBe(true);
    expect(openIds()).toEqual(left);
    expect(storedIds()).toEqual(left);
    expect($app.gameTable.map(({ idx }) => idx)).toEqual(left.map((_, idx) => idx));
    // The enlarged table keeps its size when it moves up: if slot 0 of three closes while slot 2
    // is enlarged, that table is now in slot 1.
    expect($app.activeTableIdx).toBe(next);
    expect(location.hash).toBe('#/gametable');
  });

  it('leads from a tournament to the page of its game when the player last looked at ludo, which has none', async () => {
    await visit(1);
    $app.velkarmode = true;
    store.set('gid', GameType.LudoKing);
    // The table was opened as a cash game of `Holdem1`; these fields turn it into a tournament of
    // another game, so the 3 in the page can come neither from the stored game nor from the one it
    // was opened with.
    const table = Object.assign($app.gameTable[0] as OpenTable, { gameId: GameType.Holdem3, isTournament: 1 });
    $app.gameTableFunc.dropTable(table);
    expect(location.hash).toBe('#/gamepage/3/0');
  });

  it.each([
    { isTournament: 0, page: '#/gamepage/1/0' },
    { isTournament: 1, page: '#/tournament/tournament_home/7' },
  ])(
    'leads to "$page" of the club in which the player had his last table, and makes that club the current one',
    async ({ isTournament, page }) => {
      await visit(1);
      $app.velkarmode = false;
      // Differs from the table's club, 7, so the check at the end fails if `dropTable` leaves the
      // stored club alone.
      store.set('cid', 1);
      const table = Object.assign($app.gameTable[0] as OpenTable, { isAOF: 0, isTournament, token: { ucid: 7 } });
      $app.gameTableFunc.dropTable(table);
      expect([location.hash, store.get('cid')]).toEqual([page, 7]);
    },
  );

  it('leads to the lobby after the last table, unless another is on its way', async () => {
    await visit(1);
    // Put straight into the queue without starting it, so table 2 is still waiting when the only
    // open table closes.
    $app.gameTableQue = cash(2);
    close(0);
    expect(location.hash).toBe('#/gametable');
    // `addingTid` is still 0, so the visit fills the queue from the store and really opens table
    // 2. Nothing waits behind it when it closes.
    await visit(2);
    close(0);
    expect(location.hash).toBe('#/gamelist/7');
  });
});
