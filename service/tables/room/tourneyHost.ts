import type { Flag } from '../../../src/wire/basics';

/**
 * What a tournament is to one of its tables. It seats the players and owns the chips; it writes the stakes of each level
 * into `table.item`, where the dealer reads them before each hand.
 */
export interface TourneyHost<Person> {
  /** False before the start, in a break, and while the table waits for others. */
  mayDeal(): boolean;
  /** Somebody has come to the table and seen the hand: he hears of level and break. */
  greet(person: Person): void;
  /** Between two hands: bullets are redeemed, players are out or move on. */
  settle(): void;
  /** For "gameInfo". */
  about(): { isTimeChips: Flag; isFinalTable: Flag };
  /** For whatever tells of a player or his turn. */
  stockOf(person: Person): { balanceTimeChips: number; balanceBullets: number } | undefined;
  /** The seconds that it buys; 0: he has none. */
  spendTimeChip(person: Person): number;
  hears: Record<string, (person: Person, ...args: unknown[]) => void>;
}
