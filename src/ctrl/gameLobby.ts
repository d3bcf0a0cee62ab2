import { $app } from '../app/app';
import type { GameList } from '../app/contracts/lobby';
import { infoBox, promptBox } from '../app/dialogs/dialogs';
import { isEmpty } from '../app/helpers';
import { sameId } from '../app/ids';
import { listOf } from '../app/lists';
import { currentClub, screenName } from '../app/pages/screens';
import { ajaxJsonp } from '../app/requests';
import { store } from '../app/store';
import { mainStakesOf } from '../app/texts/stakes';
import type { GameId, Id } from '../wire/basics';
import type { ClubTableItem, LeaderBoard, LudoArena } from '../wire/http/lobby';
import { tourneyRequests } from './tourneyRequests';

/**
 * What the lobby asks the service for, and the way from a choice to an open table. The functions are described at
 * `GameList`.
 */
const gameList: GameList = {
  getClubTablesApi,
  getClubTables: () => clubTables,
  async getClubTableByTableId(tableId, cid) {
    return (await getClubTablesApi(cid))?.tables.find(({ id }) => sameId(id, tableId));
  },
  async getClubTablesByGid(gid, cid, options) {
    const reply = await ajaxJsonp('getTablesByGID.php', { gid, cid }, options);
    return reply && withTimeOfAnswer(reply.tables as ClubTableItem[] | undefined);
  },
  async getTableInfo(request) {
    const reply = await ajaxJsonp('getTableInfo.php', request);
    // A table that has ended may have an empty record.
    return reply && (isEmpty(reply.table) ? {} : reply);
  },
  async getTableByGid(gid, cid) {
    // Ludo asks for its arenas as other games ask for their tables.
    const reply = await ajaxJsonp('getTablesByGID.php', { gid, cid });
    return reply?.tables as LudoArena[] | undefined;
  },

  async getQSTableApi(request, options) {
    const reply = await ajaxJsonp('getQJoinList.php', request, options);
    return reply && (reply.tables ?? []);
  },
  quickJoinTableAPI: async (request) => (await ajaxJsonp('getQJoinTableID.php', request))?.tid,
  enterQuickJoinTable: ({ tid, cid, gid }) => enter(tid, cid, gid),
  async enterTable({ id, userClubID, gameID, yy: lock }) {
    if (id) await enter(id, userClubID, gameID, lock);
    else infoBox('Invalid game Id!');
  },
  checkIsTableAdded: (id) =>
    $app.popUpGameTable[id]?.closed === false || $app.gameTable.some(({ tableId }) => sameId(tableId, id)),

  ...tourneyRequests,

  makeTableList: async (...args) => (await import('../lobby/parts/tableList')).tableList(...args),
  setLegend(gid) {
    const isPoker = $app.pokerGameIds.includes(gid);
    if (!isPoker && !$app.tableGameIds.includes(gid)) return;
    for (const legend of document.querySelectorAll<HTMLElement>('#pokerLegend, #othersLegend')) {
      legend.hidden = (legend.id === 'pokerLegend') !== isPoker;
    }
  },

  getLeaderBoardApi,
};
$app.gameList = gameList;

/* ---------- Clubs ---------- */

/** The tables of a club as last heard. */
let clubTables: Awaited<ReturnType<GameList['getClubTablesApi']>>;

async function getClubTablesApi(cid: Id = currentClub()): ReturnType<GameList['getClubTablesApi']> {
  let hasLeft = false;
  const refused = (code: string) => {
    hasLeft = leaveIfGone(cid, code);
    return false;
  };
  const reply = await ajaxJsonp('getClubTables.php', { cid }, { hidesProgress: true, refused });
  if (!reply) return hasLeft ? getClubTablesApi() : undefined;
  clubTables = { ...reply, tables: withTimeOfAnswer(reply.tables).sort(compareTables) };
  return clubTables;
}

/** The tables of an answer, each with the second at which the answer came. */
function withTimeOfAnswer(tables: readonly ClubTableItem[] | undefined): ClubTableItem[] {
  const getSec = Math.floor(Date.now() / 1000);
  return listOf(tables).map((table) => ({ ...table, getSec }));
}

const CLUB_GONE = '1003';

/**
 * Leads the player away from a club that is gone, to the club where he began; true when he has left. At his tables he
 * stays, since the way to the lobby would close them.
 */
function leaveIfGone(cid: Id, code: string): boolean {
  const firstClubId = store.get('gameUser')?.iniClubID;
  if (code !== CLUB_GONE || firstClubId === undefined) return false;
  if (sameId(firstClubId, cid) || screenName() === 'gametable') return false;
  store.set('cid', firstClubId);
  location.hash = `#/gamelist/${firstClubId}`;
  return true;
}

/** A number above the fill of every table with players, which puts empty tables last. */
const EMPTY = 999;

/**
 * Sorts tables: first those with players, the least full ones before the others, and then those without players. Among
 * equals a higher `mode` comes first, and then higher stakes, if both tables tell theirs.
 */
function compareTables(a: ClubTableItem, b: ClubTableItem): number {
  const fill = ({ sitPersons, maxPersons }: ClubTableItem) => (sitPersons ? sitPersons / maxPersons : EMPTY);
  const stake = (table: ClubTableItem) => {
    const [first, second] = mainStakesOf(table)?.mainStake ?? [];
    return second ?? first;
  };
  const [stakeA, stakeB] = [stake(a), stake(b)];
  return (
    fill(a) - fill(b) ||
    (b.mode ?? 0) - (a.mode ?? 0) ||
    (stakeA === undefined || stakeB === undefined ? 0 : stakeB - stakeA)
  );
}

/* ---------- Into a table ---------- */

/**
 * Opens a table. For one with a `lock` the player enters the password, which is sent to the service but never stored on
 * the device.
 */
async function enter(tid: Id, cid: Id, gid: Id, lock?: string): Promise<void> {
  let password = '';
  if (lock) {
    const isGiven = await promptBox({
      title: 'Enter Password',
      content:
        '<input id="tablePassword" class="form-control" type="password" autocomplete="off" autofocus data-i18n="[placeholder]Enter Password">',
      btnRightText: 'join',
    });
    if (!isGiven) return;
    password = document.querySelector<HTMLInputElement>('#tablePassword')?.value ?? '';
  }
  const isAtTable = screenName() === 'gametable';
  const gameId = Number(gid) as GameId;
  // Another window would get the password only through the device's store.
  if ($app.toPopUp && !isAtTable && !lock) {
    store.set('gameTable', [{ tableId: tid, clubId: cid, gid: gameId }]);
    return $app.popUpNewGame(tid, gameId);
  }
  $app.gameTableFunc.addGameTable(tid, cid, gameId, password);
  if (isAtTable) $app.gameTableFunc.hideMenu('#leftAddGamePanel');
}

/* ---------- Leaderboards ---------- */

/** The boards' numbers: poker, banker games, round robin (13 cards, ceme pot and poker pot) and domino qq. */
const FAMILY_BOARDS = [1, 3, 2, 4];
/** The number that stands for the newest boards of all these families. */
const ALL_FAMILIES = 5;

async function getLeaderBoardApi(type: number): Promise<LeaderBoard[] | undefined> {
  if (type === ALL_FAMILIES) return getCurrentBoards();
  const reply = await ajaxJsonp('getLeaderBoard.php', { type }, { hidesProgress: true });
  return reply && (reply.boards ?? []).sort((a, b) => b.year - a.year || b.month - a.month);
}

/** Asks for the best ten of the newest month in each family of games. */
async function getCurrentBoards(): Promise<LeaderBoard[] | undefined> {
  const newest: LeaderBoard[] = [];
  for (const type of FAMILY_BOARDS) {
    const boards = await getLeaderBoardApi(type);
    if (!boards) return undefined;
    const { year = 0, month = 0, data } = boards[0] ?? {};
    newest.push({ year, month, data: listOf(data).slice(0, 10) });
  }
  return newest;
}
