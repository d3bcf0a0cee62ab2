import { $app } from '../app/app';
import { asError } from '../app/asError';
import type { ServedTable, TableSetup, TourneySetup } from '../app/contracts/table';
import { infoBox } from '../app/dialogs/dialogs';
import { showNotice } from '../app/dialogs/notices';
import { isSet } from '../app/flags';
import { sameId } from '../app/ids';
import { replacePage } from '../app/pages/backButton';
import { currentClub, screenName } from '../app/pages/screens';
import { ajaxJsonp } from '../app/requests';
import { getbandwidth } from '../app/start/lines';
import { store } from '../app/store';
import { storeCurrencies } from '../app/texts/currencies';
import { translate } from '../app/texts/texts';
import { wait } from '../app/wait';
import type { GameId, Id } from '../wire/basics';
import type { GameTableEntry } from '../wire/records';
import { checkMaxTable, idOf, isNotOpen, MAX_TABLES, placeTable, slotOf, storeGameTable } from './slots';
import { fetchTableClass, tableClass } from './tableKinds';

Object.assign($app, { gameTableQue: [], tournamentTableQueue: [], addingTid: 0, addGameQue });
Object.assign($app.gameTableFunc, { addGameTable, openTable });

/** The time for which the player can read that a table has ended, before the lobby comes back. */
const READING_MS = 1500;

type CashEntry = Extract<GameTableEntry, { tableId: Id; gid: Id; isLudoKing?: never }>;

/** The passwords of locked tables, by table id; they are never stored. */
const passwords = new Map<string, string>();

/** Opens a table in the next free slot, or enlarges it when it is open already. */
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

/** Lets a table wait for its turn to be opened. From the lobby, the player is first taken to the table page. */
export function queueTable(entry: GameTableEntry): void {
  if (isOnPage()) {
    if (!isQueued(entry)) $app.gameTableQue.push(entry);
    void addGameQue();
    return;
  }
  // A player who taps quickly can choose two tables before the lobby is gone.
  if (!isQueued(entry)) store.set('gameTable', [...waitingTables(), entry]);
  location.hash = '#/gametable';
}

/** Whether the player is on the table page, and its queue takes tables. */
const isOnPage = () => isPageOpen && screenName() === 'gametable';

/** The tables that wait to be opened, or are being opened. */
function waitingTables(): GameTableEntry[] {
  if (isOnPage()) return $app.gameTableQue;
  // On the way to the table page they are stored. In the lobby none waits: what is stored was open at the last visit.
  return screenName() === 'gametable' ? storedTables() : [];
}

export const isQueued = (entry: GameTableEntry) => waitingTables().some((other) => sameId(idOf(other), idOf(entry)));

/** The number of slots that no table has, or waits for. */
export const freeSlots = () => MAX_TABLES - $app.gameTable.length - waitingTables().filter(isNotOpen).length;

/** The number of the last run of the queue. What an earlier run had begun to open is given up. */
let queueRun = 0;

/** True from the moment when the table page opens its tables until the player is back in the lobby. */
let isPageOpen = false;

/**
 * Resolves when the canvas is open, or with false when there is none. The first table asks the server for its data
 * meanwhile.
 */
let canvas = Promise.resolve(true);

/**
 * Reads the stored list of tables. A login stores it as the server tells it, with `isTournament` perhaps as the text
 * "0", which would count as true.
 */
const storedTables = () =>
  (store.get('gameTable') ?? []).map(
    (entry) => ({ ...entry, isTournament: isSet(entry.isTournament) ? 1 : 0 }) as GameTableEntry,
  );

/** Opens the tables that the player left open last time, or chose in the lobby, when he comes to the table page. */
export function openStoredTables(canvasOpens = canvas): void {
  canvas = canvasOpens;
  isPageOpen = true;
  // Tables that are open or on their way stay as they are.
  if (!$app.addingTid) $app.gameTableQue = storedTables().filter(isNotOpen);
  void addGameQue();
}

/** Tells that the player is back in the lobby: what he chooses there opens with the table page. */
export function leaveTables(): void {
  isPageOpen = false;
}

/** Opens the tables that wait, one after the other. Whatever becomes of a table, the next one has its turn. */
async function addGameQue(): Promise<void> {
  if ($app.addingTid) return;
  const run = ++queueRun;
  const isHere = () => run === queueRun && screenName() === 'gametable';

  // After a reload no other page has connected the session's socket.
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
  if (!$app.gameTable.length) replacePage(`#/gamelist/${clubId}`);
}

/** Opens a table of any kind. `isHere` tells whether the player still waits for it. */
async function openEntry(entry: GameTableEntry, isHere: () => boolean): Promise<void> {
  if (!entry.isTournament && !('isLudoKing' in entry)) await openCashTable(entry, isHere);
  else if (!(await canvas) || !isHere()) return;
  else if (entry.isTournament) await $app.tournamentFunc.enterTable(entry.data, isHere);
  else await $app.gameTableFunc.addLudoTable(entry, isHere);
}

/** Asks for what a cash table needs, and opens it. The player reads why when that isn't possible. */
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
    // When this was the only table, the lobby follows: not before the notice has been read.
    if (!$app.gameTable.length && $app.gameTableQue.length < 2) await wait(READING_MS);
    return;
  }
  const pwd = passwords.get(String(tableId));
  const token = await ajaxJsonp(
    'getToken.php',
    { tid: tableInfo.id, ucid: clubId, vs: $app.version, fuv: $app.forceUpdateVersion, ...(pwd && { pwd }) },
    // A player who needs a newer app (code 168) reads the service's own words as well.
    { refused: (code, reply) => $app.offerUpdate(code, reply) && code !== '168' },
  );
  if (!token || !isHere()) return;
  if (token.uid === undefined) throw new Error('The table’s token is empty');
  if (checkMaxTable(clubId, token.maxTables)) {
    infoBox('Exceed the maximum number', 'notice');
    return;
  }

  // The canvas may be ready only when the player has left the page and come back: then another run opens the table.
  if (!(await canvas) || !isHere()) return;

  storeCurrencies(token);
  // Reports the player's connection, and gives a new device its first settings.
  $app.getUserNetworkLatency(token.uid);
  $app.setUserPreferences();

  // The felt names the mode of a game, except at the poker games.
  const { mode } = tableInfo;
  const isNamed = mode !== undefined && !$app.pokerGameIds.includes(gameId);
  const modeName = isNamed ? $app.GamesEnum[gameId]?.[token.isAoF]?.mode[mode] : undefined;
  await openTable(Number(tableInfo.gameID) as GameId, {
    tableId,
    clubId,
    // The name of the server to which the table's socket leads.
    machine: token.machine,
    selfUid: token.uid,
    // `rebuild` becomes 1 when the table joins again after a lost line. `isRebuild` tells the table's server that the
    // player still has a seat there.
    token: { ...token, rebuild: 0, tableId, ucid: clubId, ...(isSet(token.isResit) && { isRebuild: 1 }) },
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

/**
 * Makes a table of this game and gives it a slot; undefined when the player has closed it or gone elsewhere, when there
 * is no canvas, or when the client doesn't know the game.
 */
async function openTable(gameId: GameId, setup: TableSetup & Partial<TourneySetup>): Promise<ServedTable | undefined> {
  const run = queueRun;
  const [Table, hasCanvas] = await Promise.all([tableClass(gameId), canvas]);
  if (!hasCanvas || run !== queueRun || screenName() !== 'gametable') return undefined;
  if (!Table) {
    showNotice({ msg: 'Game id invalid.', class: 'error' });
    return undefined;
  }
  // Only a server line that has answered can take the place of one that fails.
  void getbandwidth();
  return placeTable(Object.assign(new Table($app.gameTable.length, gameId), setup));
}

/** Reports an error in the client: the player reads that the table did not open, and the service gets the error. */
function reportFailure(error: unknown, entry: GameTableEntry): void {
  console.error(error);
  showNotice({ msg: 'An error occured while entering table. Please re-login and try again.', class: 'error' });
  const { message, stack } = asError(error);
  const report = {
    msg: message,
    data: 'addGameTable',
    tid: idOf(entry),
    cid: entry.isTournament ? currentClub() : entry.clubId,
    ...(stack && { stack }),
  };
  void ajaxJsonp('exception.php', report, { hidesProgress: true, refused: () => true });
}
