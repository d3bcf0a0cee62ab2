import { beforeEach, expect, test, vi } from 'vitest';
import { $app } from '../../app/app';
import { hideNotice } from '../../app/dialogs/notices';
import { GameType, TourneyKind } from '../../app/GameType';
import { createScope } from '../../app/scope';
import { store } from '../../app/store';
import { register } from '../../ctrl/tourneyRequests';
import { closeTable } from '../../ingame/slots';
import { leaveTables, openStoredTables } from '../../ingame/tables';
import type { FullTourneyData, PlayerMoved } from '../../wire/tourney';
import { updateRealTimeDetail, watchTournament } from './live';
import {
  checkTournamentTableQ,
  doPlayerMove,
  enterTable,
  spectateTourneyTable,
  takeSeat,
  unjoinLastTable,
} from './moves';

/** A table without a canvas and without a line to the server. */
class Table {
  seats = {};
  seated = true;
  gameInfo = {};
  ini = async () => {};
  destroy() {}
  disconnect() {}
  leaveTable = async () => true;
  constructor(
    public idx: number,
    readonly gameId: number,
  ) {}
}
vi.mock('../../ingame/tableKinds', () => ({ tableClass: async () => Table, fetchTableClass() {} }));
vi.mock('../../ingame/tourney/tourneyPlay', () => ({ playTourney() {} }));

/** The club for which the player plays. */
const ucid = 1;
const send = vi.fn();
let tyid = 0;
let answer: () => Promise<object>;

beforeEach(() => {
  hideNotice();
  tyid++;
  answer = async () => ({ tourney: {} });
  location.hash = '#/gametable';
  document.body.innerHTML = '<div class="notice-container"></div>';
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify(await answer())));
  const nothing = () => {};
  Object.assign($app, {
    gameTable: [],
    lines: [],
    tournamentTableQueue: [],
    tournamentFunc: { enterTable, checkTournamentTableQ, unjoinLastTable },
    ludoKingEvents: { checkLudoKingQ: () => {} },
    infoService: { checkConnection: nothing, onConnect: (run: () => void) => run() ?? nothing, send },
    storeItemMap: { generateGameSetting: async () => ({}) },
    showMarquee: vi.fn(),
    getCurrentTime: Date.now,
    timeKnown: async () => {},
    ...Object.fromEntries(
      [
        'getUserPreferencesSettings',
        'getUserNetworkLatency',
        'setUserPreferences',
        'enlargeTable',
        'collapseTables',
        'layoutTables',
      ].map((name) => [name, nothing]),
    ),
  });
  Object.assign($app.gameTableFunc, { joinedTableList: [], hideMenu: nothing });
  $app.gameTableQue = [];
  store.set('gameTable', []);
});

/**
 * What the server says when it seats the player at the table `tid`; `from` in `more` is the table that he leaves, and
 * `instanceId` names the machine that the new one runs on. The name of the tournament should be JSON, but no table may
 * fail for it.
 */
const move = (tid: number, more: object = {}) =>
  ({
    tyid,
    tid,
    to: tid,
    instanceId: `m${tid}`,
    gameId: GameType.Holdem1,
    name: 'no JSON',
    user: { ucid, uid: 5 },
    seatsPerTable: 6,
    ...more,
  }) as PlayerMoved;
const cashTable = (tableId: number) =>
  Object.assign(new Table($app.gameTable.length, GameType.Holdem1), { tableId, token: {} }) as never;
/** The numbers of the open tables, in the order of their slots. */
const openTids = () => $app.gameTable.map(({ tableId }) => tableId);
/** Waits until no table is being opened, and these are open. */
const expectOpen = (...tids: number[]) =>
  vi.waitFor(() => expect([$app.addingTid, openTids()]).toEqual([0, tids]), 10_000);

/** Waits 10 ms, in which what was begun can go on. */
const aMoment = () => new Promise((resolve) => setTimeout(resolve, 10));

/** Puts the player on the table page, where these cash tables are open already. */
function sitAt(...tids: number[]): void {
  for (const tid of tids) $app.gameTable.push(cashTable(tid));
  openStoredTables();
}

test('a moved table keeps its slot, joins the new machine as a newcomer, and is what a reload opens', async () => {
  sitAt(1);
  doPlayerMove(move(12));
  doPlayerMove(move(12));
  await expectOpen(1, 12);
  $app.gameTable.push(cashTable(2));
  doPlayerMove(move(15, { from: '12', seatsPerTable: 7, name: '{"En":888,"Zh":null}' }));
  await expectOpen(1, 15, 2);
  expect($app.gameTable[1]).toMatchObject({
    machine: 'm15',
    tourneyName: { En: '888', Zh: '888' },
    token: { tableId: 15, rebuild: 0 },
    tableInfo: { maxPersons: 7 },
  });
  await vi.waitFor(() => expect(store.get('gameTable')?.at(-1)).toMatchObject({ data: { tid: 15 } }));
});

test('a player who is moved twice while a reload opens his old table ends at the last one', async () => {
  let arrive = () => {};
  answer = () => new Promise((resolve) => (arrive = () => resolve({ tourney: {} })));
  store.set('gameTable', [{ isTournament: 1, data: move(12) }]);
  openStoredTables();
  await aMoment();
  doPlayerMove(move(13, { from: 12 }));
  doPlayerMove(move(14, { from: 13 }));
  arrive();
  await expectOpen(14);
});

test('a player who goes back to the lobby while his table opens, and then takes his seat, gets one table', async () => {
  let draw = (_isReady: boolean) => {};
  const canvas = new Promise<boolean>((resolve) => (draw = resolve));
  const arrivals: (() => void)[] = [];
  answer = () => new Promise((resolve) => arrivals.push(() => resolve({ tourney: {} })));
  const goToLobby = () => {
    location.hash = '#/gamelist/1';
    // The router does this when it leaves the table page.
    $app.addingTid = 0;
    leaveTables();
  };
  const comeBack = async () => {
    goToLobby();
    takeSeat(tyid, ucid);
    openStoredTables(canvas);
    await aMoment();
  };
  goToLobby();
  doPlayerMove(move(12));
  openStoredTables(canvas);
  // He leaves before there is something to draw on, and once more while the event is asked for.
  await comeBack();
  draw(true);
  await aMoment();
  await comeBack();
  expect(arrivals).toHaveLength(2);
  arrivals[0]?.();
  await aMoment();
  expect(openTids()).toEqual([]);
  // The server moves him before the table is there for which he came back.
  doPlayerMove(move(13, { from: 12 }));
  arrivals[1]?.();
  await vi.waitFor(() => expect(arrivals).toHaveLength(3));
  arrivals[2]?.();
  await expectOpen(13);
});

test('with four tables open the seat waits, follows its moves, and takes the first free slot', async () => {
  sitAt(1, 2, 3, 4);
  doPlayerMove(move(12));
  await vi.waitFor(() => expect($app.showMarquee).toHaveBeenCalled());
  await expectOpen(1, 2, 3, 4);
  doPlayerMove(move(13, { from: 12 }));
  await vi.waitFor(() => expect($app.tournamentTableQueue).toMatchObject([{ tid: 13 }]));
  await expectOpen(1, 2, 3, 4);
  closeTable($app.gameTable[1] as never, '');
  await expectOpen(1, 3, 4, 13);
});

test('a table that the player has left stays closed until he asks for his seat or re-enters', async () => {
  sitAt(1);
  const leave = () => closeTable($app.gameTable[1] as never, '');
  doPlayerMove(move(12));
  await expectOpen(1, 12);
  leave();
  doPlayerMove(move(12));
  await expectOpen(1);
  takeSeat(tyid, ucid);
  await expectOpen(1, 12);
  leave();
  doPlayerMove(move(12, { isReEntry: 1 }));
  await expectOpen(1, 12);
  leave();
  doPlayerMove(move(12, { isReEntry: '1' }));
  await expectOpen(1);
  // A re-entry that is refused gives him no seat.
  answer = async () => ({ errCode: 7, errMsg: 'No.' });
  await register({ tyid, ucid, bullet: 1, dv: 0 });
  doPlayerMove(move(12, { isReEntry: '1' }));
  await aMoment();
  await expectOpen(1);
  answer = async () => ({ tourney: {} });
  // The next re-entry leads to the same table, and the server tells of it before it answers.
  void register({ tyid, ucid, bullet: 1, dv: 0 });
  doPlayerMove(move(12, { isReEntry: 1 }));
  await expectOpen(1, 12);
});

test('a re-entry at the table where the player went out opens its running round, but only once', async () => {
  sitAt(1);
  doPlayerMove(move(12));
  await expectOpen(1, 12);
  const before = $app.gameTable[1];
  doPlayerMove(move(12, { isReEntry: '1' }));
  await vi.waitFor(() => expect($app.gameTable[1]).not.toBe(before));
  const again = $app.gameTable[1];
  expect(again?.token.rebuild).toBe(1);
  await aMoment();
  doPlayerMove(move(12, { isReEntry: '1' }));
  await aMoment();
  expect($app.gameTable[1]).toBe(again);
});

test('a player who has re-entered elsewhere can be moved to the table where he went out', async () => {
  sitAt(1);
  doPlayerMove(move(12));
  await expectOpen(1, 12);
  closeTable($app.gameTable[1] as never, '');
  doPlayerMove(move(15, { isReEntry: 1 }));
  await expectOpen(1, 15);
  doPlayerMove(move(12, { from: 15 }));
  await expectOpen(1, 12);
});

test('after a reload the seat is known before the server tells of it; a move keeps the facts of the event', async () => {
  answer = async () => ({ tourney: { liveVideo: '1', type: String(TourneyKind.spng) } });
  store.set('gameTable', [{ isTournament: 1, data: move(12, { liveVideo: 0 }) }]);
  sitAt(1);
  doPlayerMove(move(12));
  expect(document.body.textContent).not.toContain('has started');
  await expectOpen(1, 12);
  closeTable($app.gameTable[1] as never, '');
  takeSeat(tyid, ucid);
  await expectOpen(1, 12);
  doPlayerMove(move(13, { from: 12 }));
  await expectOpen(1, 13);
  expect($app.gameTable[1]).toMatchObject({ tableInfo: { liveVideo: 1 }, tourneyType: TourneyKind.spng });
});

test('neither an unknown game nor an event that cannot be read keeps a player from his table', async () => {
  sitAt(1);
  answer = async () => ({ errCode: 7, errMsg: 'No.' });
  doPlayerMove(move(11, { tyid: 'other', gameId: GameType.Masuk2 }));
  doPlayerMove(move(12));
  await expectOpen(1, 12);
  expect([location.hash, document.body.textContent]).toEqual([
    '#/gametable',
    expect.stringContaining('Invalid Game ID'),
  ]);
});

test('"take seat" opens the table that newer live data show, but not that of a player with the same name', async () => {
  store.set('gameUser', { userID: 5, userInfo: { name: 'Ann' } } as never);
  const view = createScope();
  watchTournament(tyid, view, () => {});
  const tell = (seats: Record<number, string>) => {
    const tables = Object.entries(seats).map(([tid, userName]) => ({
      tid,
      instanceId: `m${tid}`,
      users: [{ userName, balanceChips: 9 }],
    }));
    updateRealTimeDetail({ ...move(0), tables } as unknown as FullTourneyData);
  };
  const openAfterTakingSeat = async () => {
    takeSeat(tyid, ucid);
    await aMoment();
    await vi.waitFor(() => expect($app.addingTid).toBe(0));
    return openTids().map(Number);
  };
  sitAt(1);
  doPlayerMove(move(12));
  await expectOpen(1, 12);
  // Two players have her name, so the last move counts.
  tell({ 11: 'Ann', 12: 'Ann' });
  expect(await openAfterTakingSeat()).toEqual([1, 12]);
  // She was moved while her device was away; her old table stays open.
  tell({ 12: 'Bo', 13: 'Ann' });
  expect(await openAfterTakingSeat()).toEqual([1, 12, 13]);
  closeTable($app.gameTable[1] as never, '');
  // The live data, which still show her at table 13, are older than this move.
  doPlayerMove(move(14, { from: 13 }));
  await expectOpen(1, 14);
  expect(await openAfterTakingSeat()).toEqual([1, 14]);
  view.close();
});

test('live data goes to the view that was opened last, and only that of its own event', async () => {
  const [lobby, panel] = [createScope(), createScope()];
  const drawn: string[] = [];
  const liveOf = (eventId: number) =>
    ({
      ...move(0),
      tyid: eventId,
      tables: [{ tid: 30, instanceId: 'm30' }],
      lastTable: { tid: 30, seatsPerTable: 7 },
    }) as unknown as FullTourneyData;
  watchTournament(70, lobby, ({ tyid }) => drawn.push(`lobby ${tyid}`));
  watchTournament(90, panel, ({ tyid }) => drawn.push(`panel ${tyid}`));
  // Data without tables are dropped as well.
  for (const data of [liveOf(70), liveOf(90), { tyid: 90 } as FullTourneyData]) updateRealTimeDetail(data);
  // A table that wants live data as well only asks for those that the panel shows: it takes none away from it.
  const table = createScope();
  send.mockClear();
  for (const eventId of [70, 90]) watchTournament(eventId, table, () => {}, true);
  expect(send.mock.calls).toEqual([['subscribeTourneyData', { tyid: 90 }]]);
  table.close();
  panel.close();
  expect(send).toHaveBeenLastCalledWith('subscribeTourneyData', { tyid: 70 });
  for (const data of [liveOf(90), liveOf(70)]) updateRealTimeDetail(data);
  expect(drawn).toEqual(['panel 90', 'lobby 70']);

  // A table that the player only watches is not taken for the one that he is moved from.
  sitAt(1);
  spectateTourneyTable(30, ucid);
  await expectOpen(1, 30);
  expect($app.gameTable[1]?.tableInfo.maxPersons).toBe(7);
  doPlayerMove(move(31, { tyid: 70 }));
  await expectOpen(1, 30, 31);
  lobby.close();
});
