import type { Flag } from '../../../src/wire/basics';

/**
 * What a tournament is to one of its tables. It seats the players and gives them their chips; it writes the stakes of
 * each level into `table.item`, where the dealer reads them before each hand.
 */
export interface TourneyHost<Person> {
  /**
   * Whether the table may deal: not before the start, not in a break, and not while it waits for other tables or for a
   * player who chooses his bullets. After a no, the dealer's `walletsChanged` is called once it may, which lets
   * him begin the next hand.
   */
  mayDeal(): boolean;
  /** Tells somebody who has come to the table how the tournament stands, such as its level or a break. */
  greet(person: Person): void;
  /**
   * Redeems bullets (further stacks of chips) between two hands, and takes players away who are out or move to another
   * table.
   */
  settle(): void;
  /** The fields with which "gameInfo" tells of the tournament. */
  about(): { isTimeChips: Flag; isFinalTable: Flag };
  /**
   * The time chips and bullets that a player has left, for events that tell of him or his turn; undefined for somebody
   * without a seat.
   */
  stockOf(person: Person): { balanceTimeChips: number; balanceBullets: number } | undefined;
  /** Takes a time chip from a player, and returns the seconds that it buys; 0 when he has none. */
  spendTimeChip(person: Person): number;
  /** What the tournament does with each event that a player sends for it. */
  hears: Record<string, (person: Person, ...args: unknown[]) => void>;
}
