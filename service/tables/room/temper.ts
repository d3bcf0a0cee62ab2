import { pick } from '../../luck';
import type { Person, Room } from './room';

/** How a bot plays: each value from 0 to 1. */
export interface Temper {
  /** How careful the bot is, as when it waits for good hands. */
  care: number;
  /** How bold the bot is, as when it bets rather than calls. */
  drive: number;
  /** How often the bot takes a risk, as when it bets with nothing. */
  nerve: number;
}

const tempers: Temper[] = [
  { care: 0.75, drive: 0.65, nerve: 0.15 },
  { care: 0.55, drive: 0.4, nerve: 0.2 },
  { care: 0.25, drive: 0.15, nerve: 0.1 },
  { care: 0.2, drive: 0.75, nerve: 0.4 },
  { care: 0.9, drive: 0.3, nerve: 0.02 },
];

export const someTemper = (random: () => number) => pick(tempers, random);

/** Plays one seat: hears what the table says to a client, and answers like one. */
export type Brain = (room: Room, person: Person, temper: Temper) => (event: string, args: unknown[]) => void;
