import { $app } from '../app/app';
import type { CloseTable, OpenTable, ServedTable, TableSetup, TourneySetup } from '../app/contracts/table';
import { infoBox } from '../app/dialogs/dialogs';
import { showNotice } from '../app/dialogs/notices';
import { sameId } from '../app/ids';
import { currentClub, screenName } from '../app/pages/screens';
import { ajaxJsonp } from '../app/requests';
import { store } from '../app/store';
import { storeCurrencies } from '../app/texts/numbers';
import { translate } from '../app/texts/texts';
import { wait } from '../app/wait';
import type { GameId, Id } from '../wire/basics';
import type { GameTableEntry } from '../wire/records';
import { TimeTween } from './TimeTween';
import { fetchTableClass, tableClass } from './tableKinds';

/** The open tables, those that wait to be opened, and the way from the one to the other. */
Object.assign($app, { gameTable: [], gameTableQue: [], tournamentTableQueue: [], addingTid: 0, addGameQue });
Object.assign($app.gameTableFunc, {
  addGameTable,
  openTable,
  leaveGameTable,
  dropTable,
  restartGameTable,
  isTableFull,
  checkMaxTable,
  storeGameTable,
});

const MAX_TABLES = 4;
/** Time to read that a table has ended (ms). */
const READING = 1500;

type CashEntry = Extract<GameTableEntry, { tableId: Id; gid: Id; isLudoKing?: never }>;

/** Of locked tables, by table id; never stored. */
const passwords = new Map<string, string>();

function addGameTable(tableId: Id, clubId: Id, gid: GameId, password?: string): void {
  if (password) passwords.set(String(tableId), password);
  const slot = slotOf(tableId);
  if (slot >= 0) {
    $app.enlargeTable(slot);
    return;
  }
  if (isOnPage() && $app.addingTid) showNotice({ msg: 'Table loading...' });
  queueTable({ tableId, clubId, gid });
}

/** The table opens when its turn comes; from the lobby the way leads to the table page first. */
export function queueTable(entry: GameTableEntry): void {
  if (isOnPage()) {
    if (!isQueued(entry)) $app.gameTableQue.push(entry);
    void addGameQue();
    return;
  }
  // Whoever taps quickly chooses two before the lobby is gone.
  if (!isQueued(entry)) store.set('gameTable', [...queued(), entry]);
  location.hash = '#/gametable';
}

const isOnPage = () => isPageOpen && screenName() === 'gametable';

/** What waits to be opened, or is being opened. */
function queued(): GameTableEntry[] {
  if (isOnPage()) return $app.gameTableQue;
  return screenName() === 'gametable' ? storedTables() : [];
}

export const isQueued = (entry: GameTableEntry) => queued().some((other) => sameId(idOf(other), idOf(entry)));

/** Slots that no table has, or waits for. */
export const freeSlots = () => MAX_TABLES - $app.gameTable.length - queued().filter(isNotOpen).length;

const isNotOpen = (entry: GameTableEntry) => !$app.gameTable.some((table) => sameId(idOf(entryOf(table)), idOf(entry)));

const slotOf = (tableId: Id) => $app.gameTable.findIndex((table) => sameId(table.tableId, tableId));

/** Grows with each stay on the table page: what was begun during an earlier one ends there. */
let stay = 0;

let isPageOpen = false;

/** There is something to draw on. Meanwhile the server is asked about the first table. */
let canvas = Promise.resolve(true);

const storedTables = () => store.get('gameTable') ?? [];

/** The player is on the table page: the tables he left open last time, or chose in the lobby, open. */
export function openStoredTables(canvasOpens = canvas): void {
  canvas = canvasOpens;
  isPageOpen = true;
  // Those that are open or on their way stay as they are.
  if (!$app.addingTid) $app.gameTableQue = storedTables().filter(isNotOpen);
  void addGameQue();
}

/** He is back in the lobby: what he chooses there opens with the table page. */
export function leaveTables(): void {
  isPageOpen = false;
}

/** Opens what waits, one after the other. Whatever becomes of a table, the next one has its turn. */
async function addGameQue(): Promise<void> {
  if ($app.addingTid) return;
  const mine = ++stay;
  const isHere = () => mine === stay && screenName() === 'gametable';

  // After a reload no other page has connected it.
  $app.infoService.checkConnection();
  let clubId = currentClub();
  for (let entry = $app.gameTableQue[0]; entry; entry = $app.gameTableQue[0]) {
    $app.addingTid = idOf(entry);
    if ('clubId' in entry) clubId = entry.clubId;
    try {
      await openEntry(entry, isHere);
    } catch (error) {
      reportFailure(error, entry);
    }
    if (!isHere()) return;
    const id = $app.addingTid;
    $app.gameTableQue = $app.gameTableQue.filter((waiting) => !sameId(idOf(waiting), id));
    storeGameTable();
  }
  $app.addingTid = 0;
  if (!$app.gameTable.length) location.hash = `#/gamelist/${clubId}`;
}

function idOf(entry: GameTableEntry): Id {
  if (entry.isTournament) return entry.data.tid;
  // Several matches may be played in one arena.
  return 'isLudoKing' in entry ? `ludokinglobby${entry.id ?? ''}` : entry.tableId;
}

async function openEntry(entry: GameTableEntry, isHere: () => boolean): Promise<void> {
  if (!entry.isTournament && !('isLudoKing' in entry)) await openCashTable(entry, isHere);
  else if (!(await canvas)) return;
  else if (entry.isTournament) await $app.tournamentFunc.enterTable(entry.data);
  else await $app.gameTableFunc.addLudoTable(entry, isHere);
}

async function openCashTable({ tableId, clubId, gid }: CashEntry, isHere: () => boolean): Promise<void> {
  const gameId = Number(gid) as GameId;
  fetchTableClass(gameId);
  const [info, preferences, gameSetting] = await Promise.all([
    $app.gameList.getTableInfo({ gid, tid: tableId, cid: clubId }),
    $app.getUserPreferencesSettings(),
    $app.storeItemMap.generateGameSetting(gameId),
  ]);
  if (!info || !preferences || !gameSetting || !isHere()) return;
  const tableInfo = info.table;
  if (!tableInfo) {
    showNotice({ msg: `${translate('Game table #')}${tableId} ${translate('has ended.')}` });
    // Where nothing else is to come, the lobby follows: not before this has been read.
    if (!$app.gameTable.length && $app.gameTableQue.length < 2) await wait(READING);
    return;
  }
  const pwd = passwords.get(String(tableId));
  const token = await ajaxJsonp(
    'getToken.php',
    { tid: tableInfo.id, ucid: clubId, vs: $app.version, fuv: $app.forceUpdateVersion, ...(pwd && { pwd }) },
    // Who needs a newer client reads the service's own words as well.
    { refused: (code, reply) => $app.offerUpdate(code, reply) && code !== '168' },
  );
  if (!token || !isHere()) return;
  if (token.uid === undefined) throw new Error('The table’s token is empty');
  if (checkMaxTable(clubId, token.maxTables)) {
    infoBox('Exceed the maximum number', 'notice');
    return;
  }

  // The canvas may come last, when the player has left and is back already.
  if (!(await canvas) || !isHere()) return;

  storeCurrencies(token);
  $app.getUserNetworkLatency(token.uid);
  $app.setUserPreferences();

  const { mode } = tableInfo;
  const isNamed = mode !== undefined && !$app.pokerGameIds.includes(gameId);
  const modeName = isNamed ? $app.GamesEnum[gameId]?.[token.isAoF]?.mode[mode] : undefined;
  await openTable(Number(tableInfo.gameID) as GameId, {
    tableId,
    clubId,
    machine: token.machine,
    selfUid: token.uid,
    token: { ...token, rebuild: 0, tableId, ucid: clubId, ...(token.isResit && { isRebuild: 1 }) },
    tableInfo,
    isAOF: Number(token.isAoF) ? 1 : 0,
    isTournament: 0,
    decimal: token.decimal > 0 ? 2 : 0,
    waitSec: Number(token.waitSec),
    isJackpotEnabled: Boolean(Number(token.jackpotEnable) && $app.lgParamSetting.showJackpot),
    ...(modeName && { modeName }),
    gameSetting,
  });
}

async function openTable(gameId: GameId, setup: TableSetup & Partial<TourneySetup>): Promise<ServedTable | undefined> {
  const mine = stay;
  const [Table, hasCanvas] = await Promise.all([tableClass(gameId), canvas]);
  if (!hasCanvas || mine !== stay || screenName() !== 'gametable') return undefined;
  if (!Table) {
    showNotice({ msg: 'Game id invalid.', class: 'error' });
    return undefined;
  }
  return placeTable(Object.assign(new Table($app.gameTable.length, gameId), setup));
}

/** Gives a table the next slot, and lets it draw itself and join. Undefined: it was closed meanwhile. */
export async function placeTable<Table extends OpenTable>(table: Table): Promise<Table | undefined> {
  table.idx = $app.gameTable.length;
  $app.gameTable.push(table);
  try {
    await table.ini();
  } catch (error) {
    closeTable(table, `#/gamelist/${table.clubId}`);
    throw error;
  }
  // It may have been closed, or the player may have left, while it was drawn.
  if (!$app.gameTable.includes(table)) return undefined;
  if ($app.gameTable.length > 1) $app.collapseTables();
  else $app.enlargeTable(0);
  return table;
}

/** A fault of ours: the player reads that it did not work, the service what happened. */
function reportFailure(error: unknown, entry: GameTableEntry): void {
  console.error(error);
  showNotice({ msg: 'An error occured while entering table. Please re-login and try again.', class: 'error' });
  const { message, stack } = error instanceof Error ? error : new Error(String(error));
  const report = {
    msg: message,
    data: 'addGameTable',
    tid: idOf(entry),
    cid: entry.isTournament ? currentClub() : entry.clubId,
    ...(stack && { stack }),
  };
  void ajaxJsonp('exception.php', report, { quiet: true, refused: () => true });
}

async function leaveGameTable(table: OpenTable, force = false): Promise<void> {
  if (await table.leaveTable(force)) closeTable(table, `#/gamelist/${table.token.ucid}`);
}

function dropTable(table: OpenTable): void {
  const { isTournament, gameId, isAOF, token } = table;
  const tourneys = $app.velkarmode ? `#/gamepage/${store.get('gid')}/0` : `#/tournament/tournament_home/${token.ucid}`;
  // Ludo has no page of stakes.
  const stakes = gameId === 51 ? `#/gamelist/${token.ucid}` : `#/gamepage/${gameId}/${isAOF}`;
  closeTable(table, isTournament ? tourneys : stakes);
}

const SETUP = [
  'tableId',
  'clubId',
  'machine',
  'selfUid',
  'tableInfo',
  'isAOF',
  'isTournament',
  'decimal',
  'waitSec',
  'isJackpotEnabled',
  'modeName',
  'gameSetting',
] satisfies (keyof TableSetup)[];

async function restartGameTable(table: ServedTable, other?: TableSetup & TourneySetup): Promise<void> {
  const Table = await tableClass(table.gameId);
  const { idx, gameId } = table;
  if (!Table || $app.gameTable[idx] !== table) return;
  table.destroy();
  TimeTween.instance.clear(table.tableId);
  const same = Object.fromEntries(SETUP.map((key) => [key, table[key]]));
  const again = Object.assign(new Table(idx, gameId), other ?? { ...same, token: { ...table.token, rebuild: 1 } });
  $app.gameTable[idx] = again;
  await again.ini();
  $app.layoutTables();
}

/**
 * The one way in which a table ends: nothing of it remains, the later ones move up, and after the last one `route`
 * opens, unless a further table is on its way.
 */
export const closeTable: CloseTable = (table, route) => {
  const slot = $app.gameTable.indexOf(table);
  if (slot < 0) return;
  $app.gameTable.splice(slot, 1);
  $app.gameTable.forEach((open, idx) => {
    open.idx = idx;
  });
  try {
    table.destroy();
  } catch (error) {
    // Its slot is free all the same.
    console.error(error);
  }
  TimeTween.instance.clear(table.tableId);
  storeGameTable();

  const { activeTableIdx, gameTable, addingTid, gameTableQue } = $app;
  if (!gameTable.length) {
    // Who reads a page of the lobby stays there.
    if (!addingTid && !gameTableQue.length && screenName() === 'gametable') location.hash = route;
  } else if (gameTable.length === 1) $app.enlargeTable(0);
  // Who plays at another table is not disturbed.
  else if (activeTableIdx !== undefined && activeTableIdx !== slot)
    $app.enlargeTable(activeTableIdx - (slot < activeTableIdx ? 1 : 0));
  else $app.collapseTables();

  $app.tournamentFunc.checkTournamentTableQ();
  $app.ludoKingEvents.checkLudoKingQ();
};

function isTableFull(): boolean {
  return $app.gameTable.length >= MAX_TABLES;
}

function checkMaxTable(clubId: Id, maxTables: number): boolean {
  return isTableFull() || $app.gameTable.filter((table) => sameId(table.clubId, clubId)).length >= maxTables;
}

/** Remembers the tables, also those still waiting, so that a reload brings them back: tournaments last. */
function storeGameTable(): void {
  const waiting = $app.gameTableQue.filter(isNotOpen);
  const withoutSlot = $app.tournamentTableQueue.map((data) => ({ isTournament: 1, data }) as const);
  const entries = [...$app.gameTable.map(entryOf), ...waiting, ...withoutSlot];
  entries.sort((a, b) => (a.isTournament ?? 0) - (b.isTournament ?? 0));
  store.set('gameTable', entries);
}

function entryOf(table: OpenTable): GameTableEntry {
  const { tableId, clubId, gameId, id, playerMoved } = table;
  if (playerMoved) return { isTournament: 1, data: playerMoved };
  if (gameId === 51)
    return { isLudoKing: true, tableId, clubId, gid: 51, isTournament: 0, ...(id !== undefined && { id }) };
  return { tableId, clubId, gid: gameId, isTournament: 0 };
}
