import { createHash, randomUUID } from 'node:crypto';
import Big from 'big.js';
import { sameId } from '../src/app/ids';
import type { Amount, Id, SeatId } from '../src/wire/basics';
import type { RoundFlow, RoundRecord } from '../src/wire/http/inGame';
import type { GameTableEntry } from '../src/wire/records';
import { type Books, createBooks } from './books/books';
import { toCents } from './cents';
import { createRandom } from './luck';
import { type Account, bookedTableOf, type Club, type Table } from './model';
import { seal, unseal } from './seal';

/** What the parts of the service share, in memory: who plays where, with how much. */
export interface World {
  /** How many times faster than usual the games play: most of their pauses are divided by it. */
  speed: number;
  /** True when events and replies say no more than they have to, as `terse.ts` tells. */
  isTerse?: boolean;
  /** True when events of a game come twice, as `repeats.ts` tells. */
  isRepeating?: boolean;
  /** Returns a random number from 0 to 1, for cards, dice and bots. The same seed gives the same ones. */
  random: () => number;

  /** All accounts by uid. */
  accounts: Map<string, Account>;
  account(uid: Id | undefined): Account | undefined;
  /** The account with this login name. */
  accountNamed(acc: string): Account | undefined;
  /** Adds a player, or a bot. The uid follows from the login name. */
  addAccount(about: Partial<Account> & { acc: string }): Account;

  clubs: Club[];
  club(id: Id | undefined): Club | undefined;
  /** All tables but those of tournaments, by id. */
  tables: Map<string, Table>;
  table(id: Id | undefined): Table | undefined;

  /** The account's credit in a club, in the player's currency. */
  credit(account: Account, clubId: Id): Amount;
  /** The books: through them money is paid with its cause, and from their lines the statements are written. */
  books: Books<Account>;
  /**
   * Changes a credit by an amount in the player's currency, and writes nothing down: what players pay and win goes
   * through `books`. False when there is too little.
   */
  change(account: Account, clubId: Id, amount: Amount): boolean;
  /**
   * Moves chips from a table to the player's credit, or to the table when the amount is below 0. The amount is in the
   * table's currency. False when the credit is too low. The room books what is won or lost there.
   */
  payFromTable(account: Account, table: Table, amount: Amount): boolean;
  /** The worth of an amount in another currency, with two decimals. */
  exchange(amount: Amount, from: string, to: string): Amount;

  startSession(account: Account): Session;
  /**
   * The session with this id, unless it has ended. A restart of the service doesn't end it, but forgets which ones had
   * ended before.
   */
  session(id: string | undefined): Session | undefined;
  sessionsOf(account: Account): Session[];
  /** Why a session has ended; undefined when it still runs, or is not known. */
  endOf(id: string | undefined): SessionEnd | undefined;
  endSession(session: Session, why: SessionEnd): void;
  onSessionEnd(tell: (session: Session, why: SessionEnd) => void): void;

  /** Grants a pass, which proves later what was allowed now: to join a table, to buy in, to withdraw. */
  grant(pass: Pass): string;
  /** The content of a pass, if it is one of this kind that still holds. */
  pass<K extends Pass['kind']>(kind: K, token: string | undefined): Extract<Pass, { kind: K }> | undefined;
  /** Uses up a pass: one for a buy-in or a withdrawal counts once. */
  usePass(token: string): void;

  /** The tables where somebody deals. */
  rooms: Rooms;
}

/** The login of a player on one device. */
export interface Session {
  /** The value of "_sessid", by which the service knows the player. */
  id: string;
  /** The value of "sid", which clients send along and the service never reads. */
  sid: string;
  uid: number;
  /** The gems of the day, while they are not collected yet. */
  gift: number;
}

/** Why a session ended: another device took over, or the player or the service ended it. */
export type SessionEnd = 'elsewhere' | 'loggedOut';

/** What a player may do with the token that he was given: join a table, buy chips there, or take some off. */
export type Pass =
  | { kind: 'table'; uid: number; tableId: number; clubId: Id }
  | {
      kind: 'buyIn';
      uid: number;
      tableId: number;
      clubId: Id;
      seatId: SeatId;
      isTopUp: boolean;
      /** The part of the buy-in that the player had left with, which is not taxed again. */
      taxFree?: Amount;
      min: Amount;
      max: Amount;
    }
  | {
      kind: 'withdraw';
      uid: number;
      tableId: number;
      clubId: Id;
      /** Only whole multiples of this can be taken off. */
      units: Amount;
      max: Amount;
    };

/** What the endpoints ask about running tables. About a table without a dealer, the answer is undefined. */
export interface Rooms {
  /** The number of players on their seats. */
  seated(tableId: Id): number | undefined;
  seatOf(tableId: Id, uid: Id): { seatId: SeatId; wallet: Amount } | undefined;
  /** The chips that the player has to bring again if he returns to the table, since he has left it lately. */
  leftWith(tableId: Id, uid: Id): Amount | undefined;
  /** Puts a player who is off line on a free seat with the least buy-in, as if he had lost the connection. */
  seat(account: Account, tableId: Id): void;
  /** The cash tables at which the player still sits, of which his next login tells him. */
  openTables(uid: Id): GameTableEntry[];
  /** The numbers of finished rounds, the latest last. */
  rounds(tableId: Id): Id[] | undefined;
  /** A finished round as this player may see it. */
  round(roundId: Id, viewer: Id): RoundRecord | undefined;
  /** The steps of a finished round, as this player may see them. */
  flow(roundId: Id, viewer: Id): RoundFlow | undefined;
  close(): void;
}

/** The answers while no table is open. */
const noRooms: Rooms = {
  seated: () => undefined,
  seatOf: () => undefined,
  leftWith: () => undefined,
  seat: () => {},
  openTables: () => [],
  rounds: () => undefined,
  round: () => undefined,
  flow: () => undefined,
  close: () => {},
};

/** The worth of one unit of each currency, in dollars. */
export const exchangeRates: Record<string, number> = { USD: 1, IDR: 0.0000625, THB: 0.028, BRL: 0.2, VND: 0.00004 };

export interface WorldOptions {
  /** The number from which cards and bots take their luck. */
  seed?: number;
  speed?: number;
  /** Makes anew the account of a player who comes back after a restart of the service. */
  welcome?: (world: World, acc: string) => Account;
}

export function createWorld(options: WorldOptions = {}): World {
  const accounts = new Map<string, Account>();
  const tables = new Map<string, Table>();
  const clubs: Club[] = [];
  const sessions = new Map<string, Session>();
  const ended = new Map<string, SessionEnd>();
  const listeners: ((session: Session, why: SessionEnd) => void)[] = [];
  const passes = new Map<string, Pass>();

  function keep(session: Session): Session {
    sessions.set(session.id, session);
    return session;
  }

  const world: World = {
    speed: options.speed ?? 1,
    random: createRandom(options.seed ?? 1),

    accounts,
    account: (uid) => accounts.get(String(uid)),
    accountNamed: (acc) => [...accounts.values()].find((account) => account.acc === acc),
    addAccount(about) {
      let uid = 100000 + (createHash('sha1').update(about.acc).digest().readUInt32BE() % 900000);
      while (accounts.has(String(uid))) uid++;
      const account: Account = {
        uid,
        name: about.acc,
        head: '',
        email: '',
        quote: '',
        biography: '',
        currency: 'USD',
        clubs: [],
        credits: new Map(),
        gems: 0,
        jackpotTickets: 0,
        lotteryTickets: 0,
        settings: {},
        nickNames: {},
        labels: {},
        owned: new Set(),
        isBot: false,
        ...about,
      };
      accounts.set(String(account.uid), account);
      return account;
    },

    clubs,
    club: (id) => clubs.find((club) => sameId(club.id, id)),
    tables,
    table: (id) => tables.get(String(id)),

    credit: (account, clubId) => (account.credits.get(String(clubId)) ?? 0) / 100,
    change(account, clubId, amount) {
      const newCredit = (account.credits.get(String(clubId)) ?? 0) + toCents(amount);
      if (newCredit < 0) return false;
      account.credits.set(String(clubId), newCredit);
      return true;
    },
    books: createBooks<Account>({
      change: (...payment) => world.change(...payment),
      exchange: (...money) => world.exchange(...money),
    }),
    payFromTable: (account, table, amount) => world.books.carry(account, bookedTableOf(table), amount),
    exchange(amount, from, to) {
      if (from === to) return amount;
      const exact = new Big(amount).times(exchangeRates[from] ?? 1).div(exchangeRates[to] ?? 1);
      // Part of a cent goes to the house, so that nobody gains by changing back and forth.
      return exact.round(2, exact.lt(0) ? Big.roundUp : Big.roundDown).toNumber();
    },

    startSession(account) {
      // The name is in the id, so that a restarted service knows the player again.
      const id = seal('session', account.acc);
      return keep({ id, sid: randomUUID(), uid: account.uid, gift: 0 });
    },
    session(id = '') {
      const known = sessions.get(id);
      if (known || ended.has(id) || !options.welcome) return known;
      const acc = unseal('session', id);
      if (!acc) return undefined;
      const account = world.accountNamed(acc) ?? options.welcome(world, acc);
      // An account with a password belongs to whoever chose it, not to a session from before a restart that had the
      // same name.
      if (account.password) return undefined;
      return keep({ id, sid: randomUUID(), uid: account.uid, gift: 0 });
    },
    sessionsOf: (account) => [...sessions.values()].filter(({ uid }) => uid === account.uid),
    endOf: (id) => ended.get(id ?? ''),
    endSession(session, why) {
      if (!sessions.delete(session.id)) return;
      ended.set(session.id, why);
      for (const tell of listeners) tell(session, why);
    },
    onSessionEnd: (tell) => void listeners.push(tell),

    grant(pass) {
      // Like a session, the pass to a table outlives a restart of the service; one that moves money does not.
      const token = pass.kind === 'table' ? seal('table pass', JSON.stringify(pass)) : randomUUID();
      passes.set(token, pass);
      return token;
    },
    pass<K extends Pass['kind']>(kind: K, token: string | undefined) {
      const pass = passes.get(token ?? '') ?? tablePassIn(token);
      return pass?.kind === kind ? (pass as Extract<Pass, { kind: K }>) : undefined;
    },
    usePass: (token) => void passes.delete(token),

    rooms: noRooms,
  };
  return world;
}

/** The content of a table pass that was granted before the service was restarted. */
function tablePassIn(token = ''): Pass | undefined {
  const pass = unseal('table pass', token);
  return pass === undefined ? undefined : JSON.parse(pass);
}
