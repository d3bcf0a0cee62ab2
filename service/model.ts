import type { Amount, GameId, SeatId, StoreItems } from '../src/wire/basics';
import type { ClubTableItem } from '../src/wire/http/lobby';
import type { UserPreferences } from '../src/wire/records';
import type { TableToken } from '../src/wire/tableSocket';
import type { BookedTable } from './books/books';

/* What the world is made of: accounts, clubs and their tables. */

/** The account of a player or a bot. */
export interface Account {
  uid: number;
  /** The name to log in with. */
  acc: string;
  name: string;
  /** The path of the player's photo; empty while he has none. */
  head: string;
  /** A photo that the player has uploaded, as PNG. */
  photo?: Buffer;
  /** The last photo that the player's camera took at a table, as JPEG, and the file name under which it is served. */
  livePhoto?: { file: string; jpeg: Buffer };
  email: string;
  /** The phone number with which the player has registered, "+65 81234567". */
  phone?: string;
  /** True until the player has typed the code that was texted to his phone. */
  isInactive?: boolean;
  /** The hash of the password; undefined until the player has chosen one. */
  password?: string;
  quote: string;
  biography: string;
  currency: string;
  /** The ids of the clubs that the player sees; he begins in the first one. */
  clubs: number[];
  /** The player's credit at each club, in cents, by the club's id as a text. */
  credits: Map<string, number>;
  gems: number;
  jackpotTickets: number;
  /** The player's tickets for the lotteries of the web store. */
  lotteryTickets: number;
  settings: UserPreferences;
  /** Names that the player gave others, by uid. */
  nickNames: Record<string, string>;
  /** The player's own marks on others, by uid: a colour and a remark. */
  labels: Record<string, { style: number; memo: string }>;
  /** The ids of the store's products that the player owns, besides those that belong to everybody. */
  owned: Set<string>;
  /** The store's items that others see on the player at a table. */
  wears?: StoreItems;
  isBot: boolean;
}

/** The ids of the clubs that are there from the start. */
export const ClubId = {
  globalLobby: 1,
  nusantara: 2,
  siam: 3,
  quietCorner: 4,
  closed: 5,
  /** The club with 300 stakes. */
  crowd: 6,
  nightOwls: 7,
} as const;

export interface Club {
  id: number;
  name: string;
  logo: string;
  /** The notice that is shown when the club is entered, or empty. */
  pop: string;
  games: GameId[];
  /** The tax on the chips that are bought at its tables, in per cent. */
  buyInTax?: number;
  /** True for a closed club, which the players' lists may still name. */
  isGone?: boolean;
  /** The player who has founded the club, if it is a player's own, and those who ask to join it. */
  owner?: { uid: number; applicants: Account[] };
  /** The credit with which a new player begins in the club, in dollars. */
  welcomeCredit: Amount;
}

export interface Table {
  id: number;
  clubId: number;
  gameId: GameId;
  /** What the lobby's lists tell of a table, such as its stakes and seats. */
  item: ClubTableItem;
  /** The rules, as every player gets them with the token; `tbExCode` is the table's currency. */
  rules: Omit<TableToken, 'uid' | 'token' | 'userExCode' | 'userExRate' | 'isResit'> & { tbExCode: string };
  /** The limits of the buy-in, in the currency of the table. */
  buyIn: BuyIn;
  /** The limits of the banker's buy-in; left out where seat 0 doesn't have the bank. */
  bank?: BuyIn & {
    /** True where bots leave the banker's seat to people. */
    isForPeople?: boolean;
  };
  bots: number;
  /** True where bots keep no seat free once a person sits there. */
  fillsUp?: boolean;
  /** The tax of the table's club on the chips that are bought here, in per cent, paid on top of their price. */
  buyInTax?: number | undefined;
  /**
   * The situation to which the cards and the bots lead every hand of this table, so that it can be tried in the client:
   * everybody all in, or a hand that wins the jackpot.
   */
  staged?: 'allIn' | 'jackpot' | undefined;
  /** The seconds that a player has to decide on an insurance. */
  insuranceSec?: number;
  password?: string;
}

/** The limits within which a player chooses his chips when he sits down. */
export interface BuyIn {
  min: Amount;
  max: Amount;
  /** The step between the amounts that can be chosen. */
  units: Amount;
}

export function buyInAt({ bank, buyIn }: Table, seatId: SeatId): BuyIn {
  return (seatId === 0 && bank) || buyIn;
}

export function bookedTableOf({ id, clubId, gameId, item, rules }: Table): BookedTable {
  // `aof` is 1 where players go all in or fold.
  const aof = Number(item.isAoF) ? 1 : 0;
  const place = { gameId, aof, tableId: id, name: item.name, stake: item.forcedBet } as const;
  return { place, clubId, currency: rules.tbExCode };
}
