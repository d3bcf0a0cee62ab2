import { $app } from '../../app/app';
import type { GameId } from '../../wire/basics';

/** A game, alone or with `ALL_IN_OR_FOLD` for that form of it. */
export type GameForm = readonly [gid: GameId, aof?: 0 | 1];

/** The names of some games, in the language of the moment: "Ceme Turn, Ceme Fixed & Banker Poker". */
export function gameNames(games: readonly GameForm[]): string {
  const names = games.map(([gid, aof = 0]) => $app.GamesEnum[gid]?.[aof]?.nameCap ?? '');
  const last = names.pop() ?? '';
  return names.length ? `${names.join(', ')} & ${last}` : last;
}
