import type { Amount, GameId, SeatId, StoreItems } from '../src/wire/basics';
import type { ClubTableItem } from '../src/wire/http/lobby';
import type { UserPreferences } from '../src/wire/records';
import type { TableToken } from '../src/wire/tableSocket';
import type { Counter } from './books/books';

/* What the world is made of: accounts, clubs and their tables. */

export interface Account {
  uid: number;
  /** The name to log in with. */
  acc: string;
  name: string;
  /** The path of the photo; empty for the default one. */
  head: string;
  /** A photo that the player has uploaded, as PNG. */
  photo?: Buffer;
  /** The last photo that his camera has taken at a live-video table, as JPEG, and the name under which it is served. */
  livePhoto?: { file: string; jpeg: Buffer };
  email: string;
  /** The phone number with which he has registered, "+65 81234567". */
  phone?: string;
  /** True until he has typed the code that was texted to his phone. */
  isInactive?: boolean;
  /** The sealed password; there is none until he has chosen one. */
  password?: string;
  quote: string;
  biography: string;
  /** The player's currency. */
  currency: string;
  /** The clubs that the player sees; the first one is where he begins. */
  clubs: number[];
  /** The player's credit in cents, by club. */
  credits: Map<string, number>;
  gems: number;
  /** The number of tickets for jackpots. */
  jTix: number;
  /** The number of tickets for lotteries. */
  lTix: number;
  settings: UserPreferences;
  /** Names that the player gave others, by uid. */
  nickNames: Record<string, string>;
  /** The player's own marks on others, by uid: a colour and a remark. */
  labels: Record<string, { style: number; memo: string }>;
  /** Products bought in the store. */
  owned: Set<string>;
  /** Items of the store that others see at the table. */
  wears?: StoreItems;
  isBot: boolean;
}

export interface Club {
  id: number;
  name: string;
  logo: string;
  /** The notice that is shown when the club is entered, or empty. */
  pop: string;
  games: GameId[];
  /** The tax on each buy-in and top-up at all its tables, in per cent. */
  buyInTax?: number;
  /** True for a closed club, which the players' lists may still name. */
  isGone?: boolean;
  /** The player who has founded the club, if it is a player's own, and those who ask to join it. */
  owner?: { uid: number; applicants: Account[] };
  /** The credit with which a new player begins in the club, in dollars. */
  welcome: Amount;
}

export interface Table {
  id: number;
  clubId: number;
  gameId: GameId;
  /** The table as the lobby's lists show it. */
  item: ClubTableItem;
  /** The rules, as every player gets them with the token. */
  rules: Omit<TableToken, 'uid' | 'token' | 'userExCode' | 'userExRate' | 'isResit'> & { tbExCode: string };
  /** The limits of the buy-in, in the currency of the table. */
  buyIn: BuyIn;
  /** The limits of the banker's buy-in, at tables where seat 0 has the bank. */
  bank?: BuyIn & {
    /** True where bots leave the banker's seat to people. */
    isFree?: boolean;
  };
  /** How many bots keep the table going. */
  bots: number;
  /** True where bots keep no seat free once a person sits there. */
  fillsUp?: boolean;
  /** The tax on each buy-in and top-up, in per cent, paid on top of it. */
  buyInTax?: number | undefined;
  /** The situation that every hand leads to, by its cards and what the bots do: for trying the client. */
  staged?: 'allIn' | 'jackpot' | undefined;
  /** The seconds that a player has to decide on an insurance. */
  insuranceSec?: number;
  /** The password that opens a locked table. */
  password?: string;
}

export interface BuyIn {
  min: Amount;
  max: Amount;
  /** The step between the amounts that can be chosen. */
  units: Amount;
}

/** The limits of the buy-in at this seat. */
export function buyInAt({ bank, buyIn }: Table, seatId: SeatId): BuyIn {
  return (seatId === 0 && bank) || buyIn;
}

/** A table as the books know it. */
export function counterOf({ id, gameId, item, rules }: Table): Counter {
  const aof = Number(item.isAoF) ? 1 : 0;
  const place = { gameId, aof, tableId: id, name: item.name, stake: item.forcedBet } as const;
  return { place, clubId: item.userClubID, currency: rules.tbExCode };
}
