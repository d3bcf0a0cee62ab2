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
  /** Path of the photo; empty for the default one. */
  head: string;
  /** One that the player has uploaded, as PNG. */
  photo?: Buffer;
  /** The last one that his camera has taken at a live-video table, as JPEG, and the name under which it is served. */
  livePhoto?: { file: string; jpeg: Buffer };
  email: string;
  /** "+65 81234567", where he has registered with one. */
  phone?: string;
  /** He has not brought the code that was texted there yet. */
  isInactive?: boolean;
  /** Sealed, and only once he has chosen one. */
  password?: string;
  quote: string;
  biography: string;
  /** The player's currency. */
  currency: string;
  /** The clubs that the player sees; the first one is where he begins. */
  clubs: number[];
  /** Cents by club. */
  credits: Map<string, number>;
  gems: number;
  /** Tickets for jackpots and lotteries. */
  jTix: number;
  lTix: number;
  settings: UserPreferences;
  /** Names that the player gave others, by uid. */
  nickNames: Record<string, string>;
  /** The player's own marks on others, by uid: a colour and a remark. */
  labels: Record<string, { style: number; memo: string }>;
  /** Products bought in the store. */
  owned: Set<string>;
  /** What the others see of it at the table. */
  wears?: StoreItems;
  isBot: boolean;
}

export interface Club {
  id: number;
  name: string;
  logo: string;
  /** A notice when the club is entered, or empty. */
  pop: string;
  games: GameId[];
  /** Per cent, at all its tables. */
  buyInTax?: number;
  /** It was closed, but the players' lists may still name it. */
  isGone?: boolean;
  /** A player's own: who has founded it, and who asks to join. */
  owner?: { uid: number; applicants: Account[] };
  /** What a new player finds there, in units of the player's currency. */
  welcome: Amount;
}

export interface Table {
  id: number;
  clubId: number;
  gameId: GameId;
  /** As the lists show it. */
  item: ClubTableItem;
  /** The rules, as every player gets them with the token. */
  rules: Omit<TableToken, 'uid' | 'token' | 'userExCode' | 'userExRate' | 'isResit'>;
  /** In the currency of the table. */
  buyIn: BuyIn;
  /** Whoever takes seat 0 has the bank, and brings more. */
  bank?: BuyIn & {
    /** Bots leave the seat to people. */
    isFree?: boolean;
  };
  /** How many bots keep the table going. */
  bots: number;
  /** Once a person sits here, they keep no seat free for another one. */
  fillsUp?: boolean;
  /** Per cent of a buy-in or top-up, paid on top of it. */
  buyInTax?: number | undefined;
  /** Cards and bots see to it that this happens in every hand. */
  staged?: 'allIn' | 'jackpot' | undefined;
  /** Seconds to decide on an insurance. */
  insuranceSec?: number;
  /** Opens a locked table. */
  password?: string;
}

export interface BuyIn {
  min: Amount;
  max: Amount;
  units: Amount;
}

/** What a seat costs. */
export function buyInAt({ bank, buyIn }: Table, seatId: SeatId): BuyIn {
  return (seatId === 0 && bank) || buyIn;
}

/** A table as the books know it. */
export function counterOf({ id, gameId, item, rules }: Table): Counter {
  const aof = Number(item.isAoF) ? 1 : 0;
  const place = { gameId, aof, tableId: id, name: item.name, stake: item.forcedBet } as const;
  return { place, clubId: item.userClubID, currency: rules.tbExCode };
}
