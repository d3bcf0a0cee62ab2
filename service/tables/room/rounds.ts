import type { Id } from '../../../src/wire/basics';
import type { RoundFlow, RoundRecord } from '../../../src/wire/http/inGame';

/** The finished rounds of a table, as its players may look them up. */
export interface Rounds {
  /** The latest last. */
  ids(): Id[];
  record(roundId: Id, viewer: Id): RoundRecord | undefined;
  flow(roundId: Id, viewer: Id): RoundFlow | undefined;
}

/** How many rounds can be looked up. */
export const remembered = 50;
