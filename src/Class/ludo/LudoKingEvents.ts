import { $app } from '../../app/app';
import { showNotice } from '../../app/dialogs/notices';
import { plainly } from '../../app/plainly';
import type { Stop } from '../../app/scope';
import type { Id } from '../../wire/basics';
import type { LudoCommand, LudoMessage, LudoRefusal } from '../../wire/ludo';
import { type MatchMessage, matchOf } from './match';
import {
  askerOf,
  JOIN_DELAY_MS,
  joinTableRes,
  keepQueued,
  type LudoTable,
  ludoTables,
  tableOfMatch,
  tellQueued,
} from './queue';
import { isUnavailable, refusalText } from './Setting/LudoErrorCodes';

// All ludo tables share the session's socket: what it tells of a match goes to the table of that match.

/** The ids of the player's matches that are not over, as far as the server has told them. */
let ludoRoundList = new Set<string>();
/** How many players wait at each table of the arenas, by the table's id. */
let ludoTableCounts: Record<string, number> = {};
/** Ends the news of how many players wait. */
let unsubscribe: Stop = () => {};

/**
 * Sends a command at once, or not at all: false when there is no line. A choice that came late would count for another
 * turn.
 */
export function sendEvent(command: LudoCommand): boolean {
  let isSent = false;
  // With a line, the function is called at once; without one, it is withdrawn before it could be.
  const withdraw = $app.infoService.onConnect(() => {
    $app.infoService.send('ludoKing', command);
    isSent = true;
  });
  withdraw();
  return isSent;
}

/** Takes a message about ludo that the session's socket has heard. */
export function setLudoEvents(told: LudoMessage | LudoRefusal): void {
  if (!told || typeof told !== 'object') return;
  const message = plainly(told);
  if (isRefusal(message)) refused(message);
  else if (message.type === 'joinRes') joinTableRes(matchOf(message));
  else if (message.type === 'roundList') setRoundList(message.rids);
  else if (message.type === 'playerCount') setPlayerCount(message.tables);
  else forward(message);
}

const isRefusal = (message: LudoMessage | LudoRefusal): message is LudoRefusal => 'code' in message && !!message.code;

/** Tells the player what the server has refused, and the table that it concerns. */
function refused(refusal: LudoRefusal): void {
  const tell = () => showNotice({ msg: refusalText(refusal), class: 'error' });
  if (refusal.type !== 'joinRes') {
    tell();
    const playing = [...ludoTables].filter(({ match }) => match);
    // A refusal that names no match concerns the one that is played, if there is only one.
    const isOnlyMatch = refusal.rid === undefined && playing.length === 1;
    (isOnlyMatch ? playing[0] : tableOfMatch(refusal.rid))?.refused(refusal);
    return;
  }
  // The answer to "join" takes effect late, so that messages which come right after it are heard first.
  setTimeout(() => {
    const asker = askerOf(refusal.idx);
    if (isUnavailable(refusal)) return asker?.showUM();
    tell();
    asker?.cancelMatching();
  }, JOIN_DELAY_MS);
}

/**
 * Takes the list of the player's matches that are not over. The tables of all others close, except those that show a
 * score board: the player may still be reading it.
 */
function setRoundList(rids: Id[]): void {
  if (!Array.isArray(rids)) return;
  ludoRoundList = new Set(rids.map(String));
  keepQueued(({ rid }) => ludoRoundList.has(String(rid)));
  for (const table of [...ludoTables]) {
    const isOver = table.match && !ludoRoundList.has(String(table.match.rid));
    if (isOver && !table.hasScoreBoard) table.close();
  }
  setJoinedTable();
}

function setPlayerCount(counts: Record<string, number> | undefined): void {
  ludoTableCounts = counts ?? {};
  for (const table of ludoTables) table.setPlayerCount(ludoTableCounts);
}

/** Passes a message to the table of its match, or to a match that still waits for its table. */
function forward(message: MatchMessage): void {
  const table = tableOfMatch(message.rid);
  if (table) table.hear(message);
  else tellQueued(message);
  const { type } = message;
  const isOver =
    type === 'result' || type === 'tableRefunded' || (type === 'stateChange' && message.newState === 'SUMMARY');
  if (isOver) setRunning(message.rid, false);
}

/** Notes that a table has got a match, or that the match is over for the player. */
export function setRunning(rid: Id, isRunning: boolean): void {
  if (isRunning) ludoRoundList.add(String(rid));
  else ludoRoundList.delete(String(rid));
  setJoinedTable();
}

/** Tells each ludo table how many of the player's matches have no table. */
function setJoinedTable(): void {
  const count = [...ludoRoundList].filter((rid) => !tableOfMatch(rid)).length;
  for (const table of ludoTables) table.setLobbyRejoin(count);
}

/** Lets a table hear the messages that are meant for it, until the returned function is called. */
export function register(table: LudoTable): Stop {
  if (!ludoTables.size) subscribePlayerCount(table.clubId);
  ludoTables.add(table);
  table.setPlayerCount(ludoTableCounts);
  setJoinedTable();
  return () => {
    ludoTables.delete(table);
    setJoinedTable();
    if (!ludoTables.size) unsubscribe();
  };
}

/** Asks the server to keep telling how many players wait in the arenas of a club, anew with each connection. */
function subscribePlayerCount(ucid: Id): void {
  const stop = $app.infoService.onConnect(() => sendEvent({ cmd: 'subscribePlayerCount', ucid }));
  unsubscribe = () => {
    stop();
    sendEvent({ cmd: 'unsubscribePlayerCount', ucid });
  };
}
