import type { Amount, Card, Id, SeatId, TileId } from '../../../src/wire/basics';
import type { InfoEvents } from '../../../src/wire/infoSocket';
import type { Fields } from '../../fields';
import type { Account, Table } from '../../model';
import type { Terse } from '../../terse';
import type { World } from '../../world';
import type { Clock } from './clock';
import type { Rounds } from './rounds';
import type { TourneyHost } from './tourneyHost';

/**
 * An open table: who watches, who sits with how many chips, and what they say to one another. The game itself is the
 * dealer's. Chips are whole numbers of the smallest chip: units, or cents where the table counts cents.
 */
export interface Room {
  world: World;
  table: Table;
  clock: Clock;
  random: () => number;
  dealer: Dealer;
  /** Tournament seats may be left for a while: the player sits out. */
  isTournament: boolean;
  tourney?: TourneyHost<Person>;
  people: Map<string, Person>;
  /** Players who were here before. */
  gone: Map<string, Person>;
  /** What players took along when they left. */
  leftWith: Map<string, { chips: number; at: number }>;
  /** One entry for each place. */
  seats: (Seat | undefined)[];
  /** Cards that come off the deck first in the next hand, to try a certain one. */
  stacked: Card[];
  stackedTiles: TileId[];
  /** Fees and what jackpots took, in chips. */
  house: number;
  /** The number that `nextRound` gave last. */
  roundId: number;

  toChips(amount: Amount): number;
  toAmount(chips: number): Amount;
  /** A number that no other table gives. */
  nextRound(): number;
  /** Everybody who is logged in hears of a great jackpot. */
  announce(win: Announcement): void;
  /** Speaks with the words of a game. */
  voice<Events>(): Voice<Events>;
  /** Somebody is there for whom it is worth playing, and no tournament holds the cards back. */
  isWatched(): boolean;

  join(account: Account, clubId: Id, line: Line, isBack: boolean): Person;
  /** The connection is gone; a seat waits for its player for a while. */
  lose(person: Person, line: Line): void;
  leave(person: Person, reason?: 'left' | 'playerSuspended'): void;
  sit(person: Person, seatId: SeatId, wallet: number): Seat;
  /** At the end of the hand when the seat plays. */
  standUp(person: Person): void;
  /** Between two hands, a tournament takes a player away. His chips go with him. */
  unseat(seat: Seat): void;
  /** Between two hands: the last one of the history is booked, chips come and go, and so do players. */
  settle(): void;
  /** Everything that comes from a player's client. */
  hear(person: Person, event: string, args: unknown[]): void;
  close(): void;
}

export interface Person {
  account: Account;
  /** The club under which the player is here. */
  clubId: Id;
  /** None: off line. */
  line?: Line;
  /** Takes back that the seat is given up. */
  comesBack?: () => void;
  seat?: Seat;
  score: Score;
}

/** The way to a client, or to a bot. */
export interface Line {
  send(event: string, args: unknown[]): void;
  close(): void;
}

export interface Seat {
  seatId: SeatId;
  person: Person;
  wallet: number;
  /** Bought, and there after the hand. */
  topUp: number;
  /** Leaves the table after the hand. */
  withdrawal: number;
  isSitOut: boolean;
  /** After the hand. */
  leaves?: 'stoodUp' | 'left' | 'playerSuspended';
  /** Turns in a row that the player let pass. */
  silence: number;
  /** Set while the player has to buy chips; takes the demand back. */
  isServed?: () => void;
}

export interface Score {
  buyIn: number;
  withdraw: number;
  insuranceWin: number;
}

/** Deals one game. */
export interface Dealer {
  history: Rounds;
  /** What the game's events may do without. */
  terse?: Terse;
  /** Somebody comes to a table where nobody was looking: a round is under way when the door opens. */
  wake(): void;
  /** Its words for "joined" and "joined again", where they are not the usual ones. */
  joinCodes?: [string, string];
  /** Nobody chooses a seat: everybody asks for the first one, and gets any. */
  seatsAnywhere?: boolean;
  /** What somebody who comes has to know before he hears that he has joined. */
  introduce?(person: Person): void;
  /** Somebody comes to the table, or comes back to it: shows everything as it is now. */
  greet(person: Person): void;
  seatTaken(seat: Seat): void;
  seatFreed(person: Person, seatId: SeatId, why: NonNullable<Seat['leaves']>): void;
  walletsChanged(): void;
  /** Chips with which the seat can play the next hand. */
  needs(seat: Seat): number;
  /** The seat has chips in the running hand. */
  isPlaying(seat: Seat): boolean;
  /** The player will not go on: the dealer acts for the seat until the hand is over. */
  giveUp(seat: Seat): void;
  /** A move of the game, from "gameControl". False: there is no such command. */
  command(person: Person, command: string, fields: Fields): boolean;
  /** The game's own events. */
  hears: Record<string, (person: Person, ...args: unknown[]) => void>;
}

export interface Voice<Events> {
  to<Name extends keyof Events & string>(person: Person, event: Name, ...args: Said<Events, Name>): void;
  all<Name extends keyof Events & string>(event: Name, ...args: Said<Events, Name>): void;
  others<Name extends keyof Events & string>(person: Person, event: Name, ...args: Said<Events, Name>): void;
}
type Said<Events, Name extends keyof Events> = Events[Name] extends unknown[] ? Events[Name] : never;

export type Announcement = InfoEvents['jackpotWin'][0][number];
