import { $app } from '../../app/app';
import { sameId } from '../../app/ids';
import { currentClub } from '../../app/pages/screens';
import { isChinese } from '../../app/texts/texts';
import { MarqueeManager } from '../../ingame/MarqueeManager';
import { freeSlots, isQueued, queueTable } from '../../ingame/tables';
import type { Id } from '../../wire/basics';
import type { LudoRefusal } from '../../wire/ludo';
import type { GameTableEntry } from '../../wire/records';
import { after, type Match, type MatchMessage } from './match';

// This module finds a match its table: the one that asked for it, one whose rejoin bar was pressed, or a new one.

/** A ludo table in its slot, with what it does about the messages of the server. */
export interface LudoTable {
  /** The number of the "join" whose answer belongs to this table. */
  readonly id: number;
  readonly match: Match | undefined;
  /** True once the table shows its score board, which the player closes himself. */
  readonly hasScoreBoard: boolean;
  readonly clubId: Id;
  /** Takes the match that this table plays, as it stands now. */
  setCurrentTable(match: Match): void;
  hear(message: MatchMessage): void;
  /** Called when the server refuses what the player has asked for in his match. */
  refused(refusal: LudoRefusal): void;
  /** Called when the server has answered "join", and there is no match to play. */
  cancelMatching(): void;
  /** Says that ludo is unavailable, and closes the table. */
  showUM(): void;
  close(): void;
  /** Takes the number of players who wait at each table of the arenas, by the table's id. */
  setPlayerCount(counts: Record<string, number>): void;
  /** Takes the number of the player's running matches that have no table: the rejoin bar offers to bring them back. */
  setLobbyRejoin(count: number): void;
}

export const ludoTables = new Set<LudoTable>();

export const tableOfMatch = (rid: Id | undefined) => [...ludoTables].find(({ match }) => sameId(match?.rid, rid));
/** The table to which the answer to the "join" with this number belongs, while it has no match. */
export const askerOf = (idx: Id | undefined) => [...ludoTables].find(({ id, match }) => !match && sameId(id, idx));

/**
 * The time for which the server's answer to "join" is held back, so that messages which come right after it are heard
 * first. For the same time the socket stays closed when the client asks for its running matches anew.
 */
export const JOIN_DELAY_MS = 500;

/**
 * The matches that wait for a table, by `rid`; they go on meanwhile. A match is `new` for `JOIN_DELAY_MS`, then it is
 * `due` for a table; it is `parked` when no slot was free.
 */
const ludoJoinResQ = new Map<string, { match: Match; status: 'new' | 'due' | 'parked' }>();

/**
 * The ids of matches whose tables were closed. No table takes them until the player asks for his running matches, or a
 * new "join" is answered with one of them.
 */
const ludoJoinedList = new Set<string>();

/** The table whose rejoin bar was pressed, until `takeRejoining` has returned it. */
let rejoining: LudoTable | undefined;

/**
 * Gives a match to its table, or lets it wait for one. The server tells the match that a "join" has found, and after
 * each new connection all that are running.
 */
export function joinTableRes(match: Match): void {
  const rid = String(match.rid);
  const table = tableOfMatch(rid);
  if (table) {
    table.setCurrentTable(match);
    return;
  }
  if (match.state === 'SUMMARY') {
    ludoJoinResQ.delete(rid);
    askerOf(match.idx)?.cancelMatching();
    return;
  }
  if (ludoJoinedList.has(rid) && !askerOf(match.idx)) return;
  const waiting = { match, status: 'new' as 'new' | 'due' };
  ludoJoinResQ.set(rid, waiting);
  setTimeout(() => {
    waiting.status = 'due';
    moveLudoTable();
  }, JOIN_DELAY_MS);
}

/** Takes a message of a match that no table plays. */
export function tellQueued(message: MatchMessage): void {
  const waiting = ludoJoinResQ.get(String(message.rid));
  if (!waiting) return;
  waiting.match = after(waiting.match, message);
  if (waiting.match.state !== 'SUMMARY') return;
  ludoJoinResQ.delete(String(message.rid));
  const asker = askerOf(waiting.match.idx);
  if (message.type === 'tableRefunded') asker?.showUM();
  else asker?.cancelMatching();
}

/** Forgets the waiting matches for which `stays` returns false: they are over, or their table could not be opened. */
export function keepQueued(stays: (match: Match) => boolean): void {
  for (const [rid, { match }] of ludoJoinResQ) if (!stays(match)) ludoJoinResQ.delete(rid);
}

export function rememberAsLeft(rid: Id): void {
  ludoJoinedList.add(String(rid));
}

/**
 * Gives the waiting matches their tables. With `force`, the player has asked for one more ludo table: if no match waits
 * for one, a table opens that shows the lobby.
 */
export function moveLudoTable(force = false): void {
  // The time serves as the number of the new table until it sends a "join".
  if (force && !ludoJoinResQ.size && !openFor(Date.now())) tellOfLimit();
  for (const [rid, waiting] of ludoJoinResQ) {
    const { match, status } = waiting;
    if (status === 'new') continue;
    // A match whose own table is about to open leaves the one with the rejoin bar to others.
    const table = askerOf(match.idx) ?? (isQueued(entryFor(match.idx)) ? undefined : takeRejoining());
    if (table) {
      ludoJoinResQ.delete(rid);
      table.setCurrentTable(match);
    } else if (openFor(match.idx)) waiting.status = 'due';
    else if (status !== 'parked') {
      waiting.status = 'parked';
      tellOfLimit();
    }
  }
}

/** Returns, once, the table whose rejoin bar was pressed, if it is still open and has no match. */
function takeRejoining(): LudoTable | undefined {
  const table = rejoining;
  rejoining = undefined;
  return table && ludoTables.has(table) && !table.match ? table : undefined;
}

/** The entry with which a table for this "join" is queued. */
function entryFor(id: number): GameTableEntry {
  return { isLudoKing: true, tableId: 'ludokinglobby', clubId: currentClub(), id };
}

/** Opens a table for a "join" with this number; false when every slot is taken. */
function openFor(id: number): boolean {
  const entry = entryFor(id);
  if (isQueued(entry)) return true;
  if (freeSlots() < 1) return false;
  queueTable(entry);
  return true;
}

const LIMIT = {
  en: 'You have a LudoKing table running. Please leave an existing table as you cannot have more than 4 tables running simultaneously.',
  zh: '您有一桌 LudoKing 正在进行。最多只能同时开 4 桌，请先离开其中一桌。',
};

/** Tells the player by a notice along the upper edge that no slot is free: within a minute, or not at all. */
function tellOfLimit(): void {
  const text = isChinese() ? LIMIT.zh : LIMIT.en;
  MarqueeManager.instance.addTopMarquee(text, $app.getCurrentTime() + 60_000);
}

/** Called when a slot is free again: asks the server for the running matches anew, if one of them had found no slot. */
export function checkLudoKingQ(): void {
  if ([...ludoJoinResQ.values()].some(({ status }) => status === 'parked')) askForMatches();
}

/** Brings back the running matches that have no table, the first of them in this one. */
export function rejoin(table: LudoTable): void {
  ludoJoinedList.clear();
  rejoining = table;
  askForMatches();
}

/** Connects anew, since the server tells all running matches only to a player who connects. */
function askForMatches(): void {
  $app.infoService.disconnect();
  setTimeout(() => $app.infoService.connect(), JOIN_DELAY_MS);
}
