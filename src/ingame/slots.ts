import { $app } from '../app/app';
import type { CloseTable, OpenTable, ServedTable, TableSetup, TourneySetup } from '../app/contracts/table';
import { GameType, isGame } from '../app/GameType';
import { sameId } from '../app/ids';
import { replacePage } from '../app/pages/backButton';
import { gameRoute, screenName } from '../app/pages/screens';
import { store } from '../app/store';
import type { Id } from '../wire/basics';
import type { GameTableEntry } from '../wire/records';
import { tableClass } from './tableKinds';

/** The open tables, in the order of their slots. */
$app.gameTable = [];
Object.assign($app.gameTableFunc, {
  leaveGameTable,
  dropTable,
  restartGameTable,
  isTableFull,
  checkMaxTable,
  storeGameTable,
});

export const MAX_TABLES = 4;

/** Gives a table the next slot and opens it there; undefined when it was closed meanwhile. */
export async function placeTable<Table extends OpenTable>(table: Table): Promise<Table | undefined> {
  table.idx = $app.gameTable.length;
  $app.gameTable.push(table);
  try {
    await table.ini();
  } catch (error) {
    closeTable(table, `#/gamelist/${table.clubId}`);
    throw error;
  }
  // The table may have been closed, or the player may have left, while it was drawn.
  if (!$app.gameTable.includes(table)) return undefined;
  if ($app.gameTable.length > 1) $app.collapseTables();
  else $app.enlargeTable(0);
  return table;
}

/** Leaves a table, and closes it once the player may go. With `force` it closes without asking anybody. */
async function leaveGameTable(table: OpenTable, force = false): Promise<void> {
  if (await table.leaveTable(force)) closeTable(table, `#/gamelist/${table.token.ucid}`);
}

/** Closes a table without telling its server. After the last one the player is back in the lobby. */
function dropTable(table: OpenTable): void {
  const { isTournament, gameId, isAOF, token } = table;
  const tourneyPage = $app.velkarmode ? gameRoute(gameId) : `#/tournament/tournament_home/${token.ucid}`;
  // Ludo has no page with its stakes. All-in-or-fold tables (`isAOF`) have one of their own.
  const stakesPage = isGame(gameId, 'LudoKing') ? `#/gamelist/${token.ucid}` : `#/gamepage/${gameId}/${isAOF}`;
  closeTable(table, isTournament ? tourneyPage : stakesPage);
}

/** The fields of a `TableSetup` that stay the same when the table is opened anew: all but `token`. */
const SETUP_FIELDS = [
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

/**
 * Puts a new table into the slot of this one: the same table again, or the one to which its tournament has `moved` the
 * player.
 */
async function restartGameTable(table: ServedTable, moved?: TableSetup & TourneySetup): Promise<void> {
  const Table = await tableClass(table.gameId);
  const { idx, gameId } = table;
  if (!Table || $app.gameTable[idx] !== table) return;
  table.destroy();
  const setup = Object.fromEntries(SETUP_FIELDS.map((key) => [key, table[key]]));
  // `rebuild` is 0 when a table opens, and 1 with each later connection.
  const next = Object.assign(new Table(idx, gameId), moved ?? { ...setup, token: { ...table.token, rebuild: 1 } });
  $app.gameTable[idx] = next;
  await next.ini();
  $app.layoutTables();
}

/**
 * Closes a table for good: nothing of it remains, and the later ones move up. After the last one `route` opens, if the
 * player is still on the page of the tables and no further one is on its way.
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
    // The slot is free, even if the table could not be taken down.
    console.error(error);
  }
  storeGameTable();

  const { activeTableIdx, gameTable, addingTid, gameTableQue } = $app;
  if (!gameTable.length) {
    // A player who reads a page of the lobby stays there.
    if (!addingTid && !gameTableQue.length && screenName() === 'gametable') {
      // Stakes and tournaments are those of the current club, and he may have come to his table from another one.
      store.set('cid', table.clubId);
      replacePage(route);
    }
  } else if (gameTable.length === 1) $app.enlargeTable(0);
  // When another table is enlarged, it stays so.
  else if (activeTableIdx !== undefined && activeTableIdx !== slot)
    $app.enlargeTable(activeTableIdx - (slot < activeTableIdx ? 1 : 0));
  else $app.collapseTables();

  // A tournament's table or a match of ludo may wait for the free slot.
  $app.tournamentFunc.checkTournamentTableQ();
  $app.ludoKingEvents.checkLudoKingQ();
};

/** Whether the player has as many tables open as he can have. */
function isTableFull(): boolean {
  return $app.gameTable.length >= MAX_TABLES;
}

/** Whether the player can open no further table: in all, or of this club. */
export function checkMaxTable(clubId: Id, maxTables: number): boolean {
  return isTableFull() || $app.gameTable.filter((table) => sameId(table.clubId, clubId)).length >= maxTables;
}

/** Remembers the tables, also those still waiting, so that a reload brings them back. Tournaments come last. */
export function storeGameTable(): void {
  const waiting = $app.gameTableQue.filter(isNotOpen);
  const tourneysWithoutSlot = $app.tournamentTableQueue.map((data) => ({ isTournament: 1, data }) as const);
  const entries = [...$app.gameTable.map(entryOf), ...waiting, ...tourneysWithoutSlot];
  entries.sort((a, b) => (a.isTournament ?? 0) - (b.isTournament ?? 0));
  store.set('gameTable', entries);
}

/** What is stored of a table, so that a reload can open it again. */
function entryOf(table: OpenTable): GameTableEntry {
  const { tableId, clubId, gameId, id, playerMoved } = table;
  // A table of a tournament is opened again by the move that brought the player there.
  if (playerMoved) return { isTournament: 1, data: playerMoved };
  if (isGame(gameId, 'LudoKing'))
    return {
      isLudoKing: true,
      tableId,
      clubId,
      gid: GameType.LudoKing,
      isTournament: 0,
      ...(id !== undefined && { id }),
    };
  return { tableId, clubId, gid: gameId, isTournament: 0 };
}

/** The id that tells an entry from the others: that of its table or, at ludo, one with the number of its "join". */
export function idOf(entry: GameTableEntry): Id {
  if (entry.isTournament) return entry.data.tid;
  // Several matches of ludo may have the same `tableId`.
  return 'isLudoKing' in entry ? `ludokinglobby${entry.id ?? ''}` : entry.tableId;
}

export const isNotOpen = (entry: GameTableEntry) =>
  !$app.gameTable.some((table) => sameId(idOf(entryOf(table)), idOf(entry)));

/** The slot of a table; -1 when the table is not open. */
export const slotOf = (tableId: Id) => $app.gameTable.findIndex((table) => sameId(table.tableId, tableId));
