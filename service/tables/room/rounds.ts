import { sameId } from '../../../src/app/ids';
import type { Id } from '../../../src/wire/basics';
import type { RoundDetail, RoundFlow, RoundRecord } from '../../../src/wire/http/inGame';

/** The finished rounds of a table, as its players may look them up. */
export interface Rounds {
  /** The numbers of the rounds, the latest last. */
  ids(): Id[];
  /** The hands and wins of a round, as far as this player may see them. */
  record(roundId: Id, viewer: Id): RoundRecord | undefined;
  /** The course of a round, move by move, as far as this player may see it; undefined at games that keep none. */
  flow(roundId: Id, viewer: Id): RoundFlow | undefined;
}

/** The most rounds of one table that can be looked up: its latest. */
export const mostRounds = 50;

/**
 * Keeps the hands and wins of rounds, but not their course. `forOthers` tells what of a player's part in a round the
 * others may look up.
 */
export function keepRecords(
  forOthers: (detail: RoundDetail, record: RoundRecord) => RoundDetail = (detail) => detail,
): Rounds & { keep(record: RoundRecord): void } {
  const records: RoundRecord[] = [];
  return {
    keep(record) {
      records.push(record);
      if (records.length > mostRounds) records.shift();
    },

    ids: () => records.map(({ round }) => round.id),

    record(roundId, viewer) {
      const record = records.find(({ round }) => sameId(round.id, roundId));
      if (!record) return;
      const players = record.players.map(({ detail, ...player }) => ({
        ...player,
        detail: sameId(detail.userID, viewer) ? { ...detail, isSelf: 1 as const } : forOthers(detail, record),
      }));
      return { ...record, players };
    },

    flow: () => undefined,
  };
}
