import { $app } from '../../app/app';
import type { TableSetup, TableWithSeats, TourneySetup } from '../../app/contracts/table';
import { showNotice } from '../../app/dialogs/notices';
import { isSet } from '../../app/flags';
import { gamesOf } from '../../app/GameType';
import { hasSeats } from '../../app/hasSeats';
import { sameId } from '../../app/ids';
import { screenName } from '../../app/pages/screens';
import { store } from '../../app/store';
import { nameIn, translate } from '../../app/texts/texts';
import { getEventDetailAPI } from '../../ctrl/tourneyRequests';
import { MarqueeManager } from '../../ingame/MarqueeManager';
import { hideSidePanels } from '../../ingame/table/sidePanels';
import { fetchTableClass } from '../../ingame/tableKinds';
import { isQueued, queueTable } from '../../ingame/tables';
import type { Flag, GameId, Id, Numeric, TourneyName } from '../../wire/basics';
import type { FullTourneyData, PlayerMoved } from '../../wire/tourney';
import { currentSubscriptionData } from './live';

/*
 * The server seats and moves the player by itself; his tables follow. One that takes no other's place waits in the
 * queue of all tables until it is opened.
 */

/** The last move in each tournament, by `tyid`. */
const playerMoveData: Record<string, PlayerMoved> = {};

/** The live data that was told before the last move: it still shows the player at his old table. */
let overtaken: FullTourneyData | undefined;

/** Tournaments whose table is being opened. A move that comes meanwhile is followed afterwards. */
const opening = new Set<string>();

/** The games that tournaments are played in. */
const GAMES: readonly number[] = gamesOf('Holdem1', 'Holdem3', 'Holdem6', 'Holdem10', 'DominoQQ');
const NO_SLOT = {
  En: 'A tournament you have registered has started. Please leave an existing table as you cannot have more than 4 tables running simultaneously.',
  Zh: '您参加的赛事已经开始。现在无法带你入座因为桌子额度已满，请离开你四张游戏桌的其中一张，感谢配合。',
};

/** Fetches what a tournament adds to a table. */
const fetchPlay = () => import('../../ingame/tourney/tourneyPlay');

/** The open table with this number. */
const tableAt = (tid: Id | undefined) => $app.gameTable.filter(hasSeats).find(({ tableId }) => sameId(tableId, tid));
export const isTableOpen = (tid: Id) => Boolean(tableAt(tid));

/** The table that the player was moved from, also when a move in between was never heard of. */
const tableLeft = ({ from, tyid }: PlayerMoved) =>
  tableAt(from) ??
  $app.gameTable.filter(hasSeats).find(({ playerMoved }) => playerMoved && isSeatIn(playerMoved, tyid));

/** Whether a move gives the player a seat of his own in the tournament `tyid`. */
const isSeatIn = (move: PlayerMoved, tyid: Id) => !move.isSpectator && sameId(move.tyid, tyid);

/** Follows the server, which has seated the player in a tournament, or has moved him to another table. */
export function doPlayerMove(told: PlayerMoved): void {
  if (!told?.tid || !told.user) return;
  // The lists of players and tables that may come with a move are not kept.
  const { users: _users, tables: _tables, ...move } = told as PlayerMoved & { users?: unknown; tables?: unknown };
  // A player has one seat in a tournament. The tables where he was before are no longer joined ones, so that they open
  // when he is brought there again.
  const last = playerMoveData[move.tyid];
  for (const tid of [move.from, last?.tid]) if (tid && !sameId(tid, move.tid)) removeJoinedTableListByTid(tid);
  playerMoveData[move.tyid] = move;
  const live = currentSubscriptionData();
  if (sameId(live?.tyid, move.tyid)) overtaken = live;
  const isNewReEntry = isSet(move.isReEntry) && !(isSet(last?.isReEntry) && sameId(last?.tid, move.tid));
  if (!opening.has(String(move.tyid))) follow(move, isNewReEntry);
}

/**
 * Opens the table that a move leads to, in the place of the old one if there is one. `isNewReEntry` is false for a
 * re-entry that is told again.
 */
function follow(move: PlayerMoved, isNewReEntry: boolean): void {
  const [newTable, oldTable] = [tableAt(move.tid), tableLeft(move)];
  if (newTable) {
    if (oldTable && oldTable !== newTable) {
      // The old table's line is closed without a word: a player who says that he leaves would sit out.
      oldTable.disconnect();
      void $app.gameTableFunc.leaveGameTable(oldTable, true);
    }
    // A player who watched this very table, or re-enters at the one where he went out, opens it anew. Any other who has
    // his seat there has only been told the same move again.
    const mustReopen =
      newTable.playerMoved?.isSpectator || (isSet(move.isReEntry) && !isSet(newTable.playerMoved?.isReEntry));
    if (newTable.seated && !mustReopen) return;
    // A table that knows nothing of its game yet is still joining, and is told of the seat by itself.
    if (newTable.gameInfo) void switchTournamentTable(move, newTable);
    return;
  }
  // A table that is in the list of joined ones, but not open, has been closed: the same move doesn't open it again.
  const isJoined = $app.gameTableFunc.joinedTableList.some((tid) => sameId(tid, move.tid));
  if (isJoined && !isNewReEntry) return;

  $app.tournamentTableQueue = $app.tournamentTableQueue.filter((waiting) => !isSeatIn(waiting, move.tyid));
  if (oldTable) void switchTournamentTable(move, oldTable);
  else checkCurrentPage(move);
}

/**
 * Queues the table of a move. When other tables come first, the player reads that his tournament has started, unless
 * this one waits already, as it does after a reload. From another page he is taken to that of the tables.
 */
function checkCurrentPage(move: PlayerMoved): void {
  const entry = { isTournament: 1, data: move } as const;
  const mustWait = ($app.addingTid || $app.tournamentTableQueue.length) && !isQueued(entry);
  if (mustWait && !move.isSpectator) showNotice({ msg: 'The tournament you have registered has started' });
  queueTable(entry);
}

/** Opens the new table in the slot of the old one. Nothing of the old one's hand stays on it. */
async function switchTournamentTable(move: PlayerMoved, table: TableWithSeats): Promise<void> {
  const { tableId: from, tableInfo, gameSetting, blockedDevice, tourneyTime, tourneyType } = table;
  const isSameTable = sameId(from, move.tid);
  table.disconnect();
  // The table of a player who was out would close once he has read his summary, but now he plays on.
  table.closeTableAfterSummary = false;
  removeJoinedTableListByTid(from);
  if (isSet(move.isReEntry)) tellJoined(move);
  else if (!isSameTable) {
    showNotice({
      msg: `${translate('You have been moved from table')} #${from} ${translate('to table')} #${move.tid}`,
    });
  }
  await whileOpening(move, async () => {
    const { playTourney } = await fetchPlay();
    const setup = setupOf(move, tableInfo.liveVideo);
    await $app.gameTableFunc.restartGameTable(table, {
      ...setup,
      // When the table is the same as before, its running round is told again.
      token: { ...setup.token, rebuild: isSameTable ? 1 : 0 },
      playTourney,
      gameSetting,
      blockedDevice,
      tourneyTime,
      tourneyType: tourneyType ?? setup.tourneyType,
    });
    $app.gameTableFunc.joinedTableList.push(move.tid);
    $app.gameTableFunc.storeGameTable();
  });
}

/**
 * Opens the table, or lets it wait for a free slot. Resolves when the next table may open. `isHere` tells whether the
 * player still waits for this one.
 */
export async function enterTable(stored: PlayerMoved, isHere: () => boolean): Promise<void> {
  // After a reload, a move that the server has told counts more than the stored one; but the server need not tell any.
  if (!stored.isSpectator) playerMoveData[stored.tyid] ??= stored;
  const move = (!stored.isSpectator && playerMoveData[stored.tyid]) || stored;
  const gameId = Number(move.gameId) as GameId;
  const { gameTableFunc } = $app;
  $app.infoService.checkConnection();
  if (isTableOpen(move.tid)) return;
  if (!GAMES.includes(gameId)) return showNotice({ msg: 'Invalid Game ID', class: 'error' });
  if (gameTableFunc.isTableFull()) return waitForSlot(move);
  $app.tournamentTableQueue = $app.tournamentTableQueue.filter(({ tid }) => !sameId(tid, move.tid));
  fetchTableClass(gameId);

  await whileOpening(move, async () => {
    // The player gets his table also where these requests fail, since his chips are in play.
    const [{ playTourney }, detail, gameSetting = { EmojiList: [], CardStyle: [], TableStyle: [] }] = await Promise.all(
      [
        fetchPlay(),
        getEventDetailAPI({ tyid: move.tyid, cid: move.user.ucid }),
        $app.storeItemMap.generateGameSetting(gameId),
        $app.getUserPreferencesSettings(),
      ],
    );
    // A move that was followed meanwhile may have opened the table already.
    if (!isHere() || isTableOpen(move.tid)) return;
    $app.getUserNetworkLatency(move.user.uid);
    $app.setUserPreferences();
    const setup = setupOf(move, detail?.tourney.liveVideo ?? move.liveVideo);
    const details = {
      blockedDevice: detail?.noBuyInDevice,
      tourneyTime: detail?.tourney.tourneyTime,
      tourneyType: typeOf(detail?.tourney ?? move),
    };
    if (!(await gameTableFunc.openTable(gameId, { ...setup, ...details, gameSetting, playTourney }))) return;
    tellJoined(move);
    if (!move.isSpectator) gameTableFunc.joinedTableList.push(move.tid);
  });
}

/** Opens a table by `work`, and then follows a move to another one that has come meanwhile. */
async function whileOpening(move: PlayerMoved, work: () => Promise<void>): Promise<void> {
  const tyid = String(move.tyid);
  const moveBefore = playerMoveData[tyid];
  opening.add(tyid);
  try {
    await work();
  } finally {
    opening.delete(tyid);
  }
  const latest = playerMoveData[tyid];
  if (latest && latest !== moveBefore && !sameId(latest.tid, move.tid)) follow(latest, isSet(latest.isReEntry));
}

/** Keeps a move until a slot is free, and tells the player why; a table that he only wants to watch doesn't wait. */
function waitForSlot(move: PlayerMoved): void {
  if (move.isSpectator) showNotice({ msg: 'Exceed the maximum number', class: 'warn' });
  else if (!$app.tournamentTableQueue.some(({ tid }) => sameId(tid, move.tid))) {
    MarqueeManager.instance.addTopMarquee(translate(nameIn(NO_SLOT)), $app.getCurrentTime() + 60_000);
    $app.tournamentTableQueue.push(move);
  }
}

/** Opens the table that has waited longest, when a slot has become free. */
export function checkTournamentTableQ(): void {
  const data = $app.tournamentTableQueue.shift();
  if (data) queueTable({ isTournament: 1, data });
}

export function removeJoinedTableListByTid(tid: Id): void {
  $app.gameTableFunc.joinedTableList = $app.gameTableFunc.joinedTableList.filter((other) => !sameId(other, tid));
}

/**
 * Takes the player's last table in a tournament off the list of joined ones. When he enters once more, he may get a
 * seat at that very table, which has to open then. Returns what puts it back, unless he was moved meanwhile.
 */
export function unjoinLastTable(tyid: Id): () => void {
  const tid = playerMoveData[tyid]?.tid;
  const joined = $app.gameTableFunc.joinedTableList;
  if (tid === undefined || !joined.some((other) => sameId(other, tid))) return () => {};
  removeJoinedTableListByTid(tid);
  return () => {
    if (sameId(playerMoveData[tyid]?.tid, tid)) $app.gameTableFunc.joinedTableList.push(tid);
  };
}

/** Forgets the seats of a player whose session has ended. */
export function forgetSeats(): void {
  for (const tyid of Object.keys(playerMoveData)) delete playerMoveData[tyid];
  $app.tournamentTableQueue = [];
  $app.gameTableFunc.joinedTableList = [];
}

/**
 * Leads the player back to his own table, for the club `ucid`. When he was seated or moved while this device was away,
 * the live data knows the table. It is opened as if to watch it, since the server knows whose seat it is.
 */
export function takeSeat(tyid: Id, ucid: Id): void {
  const move = playerMoveData[tyid];
  const live = currentSubscriptionData();
  const tables = live && live !== overtaken && sameId(live.tyid, tyid) ? live.tables : [];
  const name = store.get('gameUser')?.userInfo?.name;
  const [ownTable, otherTable] = tables.filter(({ users }) => users?.some(({ userName }) => userName === name));
  // The player is found by his name, unless another one has the same.
  if (ownTable && !otherTable) spectateTourneyTable(ownTable.tid, ucid);
  else if (move) showTable(move);
}

/** Opens a table of the live data to watch, for the club `ucid`. */
export function spectateTourneyTable(tid: Id, ucid: Id): void {
  const { tables = [], lastTable, ...live } = currentSubscriptionData() ?? {};
  const table = tables.find((each) => sameId(each.tid, tid));
  if (!table || !('tyid' in live)) return;
  const ownMove = playerMoveData[live.tyid];
  if (ownMove && sameId(ownMove.tid, tid)) {
    showTable(ownMove);
    return;
  }
  showTable({
    ...live,
    tid,
    to: tid,
    instanceId: table.instanceId,
    // `lastTable` is the one table that may have another number of seats than the rest.
    seatsPerTable: sameId(lastTable?.tid, tid) ? Number(lastTable?.seatsPerTable) : live.seatsPerTable,
    user: { ucid, uid: store.get('gameUser')?.userID ?? '' },
    // Whether players are seen by camera is told by the tournament's details, which are fetched with the table.
    liveVideo: 0,
    isReEntry: 0,
    isSpectator: true,
  });
}

/** Brings the table of a move into view, and opens it if need be. */
function showTable(move: PlayerMoved): void {
  const open = tableAt(move.tid);
  if (screenName() === 'gametable') hideSidePanels();
  if (open) $app.enlargeTable(open.idx);
  else queueTable({ isTournament: 1, data: move });
}

function tellJoined({ tid }: PlayerMoved): void {
  showNotice({ msg: `${translate('You have joined tournament table')} #${tid}` });
}

/** The description from which the table of a move is opened. */
function setupOf(
  move: PlayerMoved,
  liveVideo: Numeric | Flag | undefined,
): Omit<TableSetup & TourneySetup, 'gameSetting' | 'playTourney'> {
  const { tid: tableId, user } = move;
  return {
    tableId,
    clubId: user.ucid,
    selfUid: user.uid,
    machine: move.instanceId,
    token: { isTournament: 1, rebuild: 0, tableId, ucid: user.ucid },
    tableInfo: {
      maxPersons: Number(move.seatsPerTable),
      // These stakes hold until the table tells its own; the steps of a raise at domino qq always go by them.
      forcedBet: '20/40',
      liveVideo: Number(liveVideo) === 1 ? 1 : 0,
    },
    isAOF: 0,
    isTournament: 1,
    decimal: 0,
    waitSec: Number(move.waitStakeSec),
    isJackpotEnabled: false,
    tyid: move.tyid,
    tourneyName: namesOf(move.name),
    tourneyType: typeOf(move),
    tournamentBlindsMode: Number(move.mode),
    isBullet: isSet(move.isBullets),
    tourneyChips: Number(move.chips),
    breakMode: move.breakMode,
    playerMoved: move,
  };
}

/** The kind of a tournament, whose number may come as text. */
const typeOf = ({ type }: Pick<PlayerMoved, 'type'>) => Number(type) as typeof type;

/** The names of a tournament by language. A name that is no JSON stands for both. */
function namesOf(name: string): TourneyName {
  try {
    const { En, Zh } = JSON.parse(name);
    if (En != null) return { En: String(En), Zh: String(Zh ?? En) };
  } catch {
    // The name is plain text.
  }
  return { En: name ?? '', Zh: name ?? '' };
}
