import { sameId } from '../../app/ids';
import type { Amount, Id } from '../../wire/basics';
import type { GgniuPlayer } from '../../wire/ggniu';

/** Somebody at the table, as far as the server has told of him. */
export type PlayerRow = Partial<GgniuPlayer> & { uid: Id };

export type Players = readonly PlayerRow[];

/** What is known of the player with this uid; undefined when nothing is. */
export const getPlayerRow = (players: Players, uid: Id | undefined) => players.find((row) => sameId(row.uid, uid));

/**
 * The player who has the bank, as long as there are chips in it: they are his `bid`, and nobody else has one. Should
 * the server tell a bid of several, the last one counts.
 */
export const bankerOf = (players: Players) => players.findLast(({ bid }) => bid);

/** The players after the server has told of some. What an entry does not tell stays as it was. */
export function updatePlayers(players: Players, entries: readonly PlayerRow[]): Players {
  const rows = new Map(players.map((row) => [String(row.uid), row]));
  for (const entry of entries) {
    if (!entry?.uid) continue;
    const before = rows.get(String(entry.uid));
    const row = { ...before, ...entry, betType: entry.betType || before?.betType };
    for (const amount of ['wallet', 'bet', 'bid'] as const) row[amount] = Number(row[amount]) || 0;
    rows.set(String(entry.uid), row);
  }
  return [...rows.values()];
}

/** The players after this one has got the bank. Whoever had it before has it no longer. */
export function withBanker(players: Players, uid: Id, bid: Amount): Players {
  return updatePlayers(players, [...players.map((row) => ({ uid: row.uid, bid: 0 })), { uid, bid }]);
}

/** The players without the bet of this one, or without any bets. */
export const withoutBets = (players: Players, uid?: Id): Players =>
  players.map((row) => (uid === undefined || sameId(row.uid, uid) ? { ...row, bet: 0 } : row));

/** The players without this one. When the banker goes, so do all bets. */
export function removePlayer(players: Players, uid: Id): Players {
  const others = players.filter((row) => !sameId(row.uid, uid));
  return getPlayerRow(players, uid)?.bid ? withoutBets(others) : others;
}
