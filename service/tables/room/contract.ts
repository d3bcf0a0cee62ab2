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
 * An open table: who is there, who sits with how many chips, and what they say to one another. The game itself is the
 * dealer's. Chips are whole numbers of the smallest chip: units, or cents where the table counts cents.
 */
export interface Room {
  world: World;
  table: Table;
  clock: Clock;
  random: () => number;
  dealer: Dealer;
  /** True at a tournament's table, which keeps the seat of a player who leaves: he sits out. */
  isTournament: boolean;
  tourney?: TourneyHost<Person>;
  /** The people at the table, by uid. */
  people: Map<string, Person>;
  /** Players who had a seat here and are gone, by uid. */
  gone: Map<string, Person>;
  /**
   * The chips with which players have left their seats, by uid: a player who comes back soon has to bring them again.
   * `at` is the time when he left, by the table's clock.
   */
  leftWith: Map<string, { chips: number; at: number }>;
  seats: (Seat | undefined)[];
  /**
   * The first cards of the next pack that is shuffled, so that something can be tried. At a staged table they follow
   * the cards that it deals in every hand.
   */
  stacked: Card[];
  /** Like `stacked`, but tiles of a domino game. */
  stackedTiles: TileId[];
  /**
   * What the house has taken as fees, for jackpots and for insurance, less what it has paid out; in the table's
   * smallest chips.
   */
  house: number;
  /** The number that `nextRound` gave last. */
  roundId: number;

  /** Turns an amount into a number of the table's smallest chips: 1.5 into 150 where the table counts cents. */
  toChips(amount: Amount): number;
  /** Turns a number of the table's smallest chips into an amount: 150 into 1.5 where the table counts cents. */
  toAmount(chips: number): Amount;
  /** The next round's number, which no other table gives. */
  nextRound(): number;
  /** Tells everybody who is logged in of a great jackpot. */
  announce(win: Announcement): void;
  /** The way to send events to the table's people, typed with the events of a game. */
  voice<Events>(): Voice<Events>;
  /** Whether a hand may be dealt: not only bots are at the table, and no tournament holds the cards back. */
  isWatched(): boolean;

  /** Lets a player in; with `isBack`, his client says that it comes back. */
  join(account: Account, clubId: Id, line: Line, isBack?: boolean): Person;
  /** Notes that a player's connection is gone. At a cash table he loses his seat if he stays away. */
  lose(person: Person, line: Line): void;
  leave(person: Person): void;
  sit(person: Person, seatId: SeatId, wallet: number): Seat;
  /** Frees the player's seat: at once, or at the end of the hand that it plays. */
  standUp(person: Person): void;
  /** Takes a player away between two hands, for his tournament. His chips go with him. */
  unseat(seat: Seat): void;
  /** Does what had to wait for the end of a hand, such as moving chips that were bought and freeing seats. */
  settle(): void;
  hear(person: Person, event: string, args: unknown[]): void;
  close(): void;
}

/** Somebody at a table, with or without a seat. */
export interface Person {
  account: Account;
  /** The club under which the player is here. */
  clubId: Id;
  /** The way to the player's client; a player who is off line has none. */
  line?: Line;
  /** Calls off the loss of the seat, when a player who was off line comes back in time. */
  keepSeat?: () => void;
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
  /** Chips that were bought, and come to the seat after the hand. */
  topUp: number;
  /** Chips that leave the table after the hand. */
  withdrawal: number;
  isSitOut: boolean;
  /** Why the player leaves the seat after the hand. */
  leaveReason?: 'stoodUp' | 'left';
  /** The number of times in a row that the player let his time pass without a move. */
  missedTurns: number;
  /**
   * Calls off the loss of the seat, when its player buys the chips that he lacks. Only set while he has to buy some.
   */
  callOffDemand?: () => void;
}

/** What a player has bought, taken back and won with insurances at one table, in the table's smallest chips. */
export interface Score {
  buyIn: number;
  withdraw: number;
  insuranceWin: number;
}

export interface Dealer {
  history: Rounds;
  /** What the service leaves out of the game's events, or writes in another way, when it is told to be terse. */
  terse?: Terse;
  /** Puts a round under way at a table where nobody was looking, when somebody comes. */
  wake(): void;
  /** The game's codes for "joined" and "joined again", where they are not the usual ones. */
  joinCodes?: [string, string];
  /** True where nobody chooses a seat: everybody asks for the first one, and gets any. */
  seatsAnywhere?: boolean;
  /** Tells a player what he has to know before he hears that he has joined. */
  introduce?(person: Person): void;
  /** Shows everything as it is now to a player who comes to the table, or comes back to it. */
  greet(person: Person): void;
  seatTaken(seat: Seat): void;
  seatFreed(person: Person, seatId: SeatId, why: NonNullable<Seat['leaveReason']>): void;
  /** Hears that players' chips have changed between two hands: the next hand may be able to begin now. */
  walletsChanged(): void;
  /** The chips that the seat needs to play the next hand. */
  chipsNeeded(seat: Seat): number;
  /**
   * Whether the seat takes part in the running hand, folded or not. It is freed only after the hand, and chips that
   * are bought or withdrawn move only then.
   */
  isPlaying(seat: Seat): boolean;
  /** Lets the game go on without waiting for the player of this seat, who leaves or sits out. */
  giveUp(seat: Seat): void;
  /** Carries out a command of the game, from "gameControl"; false when there is no such command. */
  command(person: Person, command: string, fields: Fields): boolean;
  /** What the game does with events that players send. It replaces what all tables do with the same event. */
  hears: Record<string, (person: Person, ...args: unknown[]) => void>;
}

/** Sends events to one person at a table, to all, or to all but one. */
export interface Voice<Events> {
  to<Name extends keyof Events & string>(person: Person, event: Name, ...args: Said<Events, Name>): void;
  all<Name extends keyof Events & string>(event: Name, ...args: Said<Events, Name>): void;
  others<Name extends keyof Events & string>(person: Person, event: Name, ...args: Said<Events, Name>): void;
}
/** The arguments of an event. */
type Said<Events, Name extends keyof Events> = Events[Name] extends unknown[] ? Events[Name] : never;

/** A jackpot win of which everybody who is logged in hears. */
export type Announcement = InfoEvents['jackpotWin'][0][number];
