import { sameId } from '../../src/app/ids';
import type { Amount, Id } from '../../src/wire/basics';
import type { RoundRecord } from '../../src/wire/http/inGame';
import { toCents } from '../cents';
import type { Booking, Cause, Place, RoundPlayed } from './bookings';

/**
 * What every player has paid and won, line by line. Whatever changes the balance of a human player passes here, so his
 * lines of a club add up to the balance there, to the cent, as soon as none of his chips lie on a table. Transfers that
 * are pending or have failed are no part of that sum.
 */
export interface Books<Player> {
  /**
   * Pays the player, or takes from him when the amount is below 0, and writes down why. The amount is in `currency`, or
   * else in the player's own. False when he has too little; nothing has changed then.
   */
  pay(player: Player, clubId: Id, amount: Amount, cause: Cause, currency?: string): boolean;
  /**
   * Carries chips to a table (below 0) or back from it; the amount is in the table's currency. The chips are still the
   * player's, so this writes no line. False when he has too little; nothing has changed then.
   */
  carry(player: Player, table: BookedTable, amount: Amount): boolean;
  /** Writes down what the player has won in a round, or lost (below 0), in the currency of the table. */
  round(player: Player, table: BookedTable, amount: Amount, roundId: Id, record?: RoundRecord): void;
  /**
   * Closes the player's stay at a table, when all his chips are back. What the tax on chips and changing money have
   * cost him goes to his last round there, or to a line of its own if he played none.
   */
  leave(player: Player, table: BookedTable): void;

  /** The player's lines, the oldest first. */
  of(player: Player, clubId?: Id): Booking[];
  /** The time that the next line gets. `welcomeWithPast` replaces it while it writes lines of past weeks. */
  now: () => number;
}

/** What the books need to know of a table. */
export interface BookedTable {
  place: Place;
  clubId: Id;
  currency: string;
}

/** What the books need of the world. */
interface Credits<Player> {
  /** Adds to the player's credit, or takes from it (below 0). False when he has too little. */
  change(player: Player, clubId: Id, amount: Amount): boolean;
  exchange(amount: Amount, from: string, to: string): Amount;
}

/** The books of one player. */
interface Ledger {
  lines: Booking[];
  /** The lines of rounds and of their jackpots, to which later payments for the same are added. */
  rounds: Map<string, Booking>;
  /** The player's stays, by the table's id. */
  stays: Map<string, Stay>;
}

/** A player's stay at a table, in cents. */
interface Stay {
  /** The change of the player's balance by the chips that he carried to the table and back, in his own currency. */
  carried: number;
  /** What the rounds have brought, in the currency of the table. */
  won: number;
  /** What was written down for the rounds, in the player's own currency. */
  written: number;
  /** The line of the player's last round at the table. */
  last?: Booking;
}

export function createBooks<Player extends { currency: string; isBot: boolean }>(
  credits: Credits<Player>,
): Books<Player> {
  const ledgers = new WeakMap<Player, Ledger>();

  function ledgerOf(player: Player): Ledger {
    const ledger = ledgers.get(player) ?? { lines: [], rounds: new Map(), stays: new Map() };
    // Nobody reads the books of a bot.
    if (!player.isBot) ledgers.set(player, ledger);
    return ledger;
  }

  function stayOf(player: Player, { place }: BookedTable): Stay {
    const { stays } = ledgerOf(player);
    const stay = stays.get(String(place.tableId)) ?? { carried: 0, won: 0, written: 0 };
    stays.set(String(place.tableId), stay);
    return stay;
  }

  /** Writes a line, or adds to that of the same round. */
  function write(player: Player, clubId: Id, cents: number, cause: Cause): Booking {
    const { lines, rounds } = ledgerOf(player);
    const key = 'roundId' in cause && [cause.kind, cause.place.gameId, cause.place.tableId, cause.roundId].join();
    const sameRound = key && rounds.get(key);
    if (sameRound) {
      const changes = Object.entries(cause).filter(([, value]) => value !== undefined);
      return Object.assign(sameRound, Object.fromEntries(changes), { cents: sameRound.cents + cents });
    }
    const line: Booking = { ...cause, at: books.now(), clubId, cents };
    lines.push(line);
    if (key) rounds.set(key, line);
    return line;
  }

  const books: Books<Player> = {
    now: Date.now,

    pay(player, clubId, amount, cause, currency = player.currency) {
      const ownAmount = credits.exchange(amount, currency, player.currency);
      // A transfer that is pending or has failed moves no money.
      const isMoved = cause.kind !== 'transfer' || !cause.status;
      if (isMoved && !credits.change(player, clubId, ownAmount)) return false;
      write(player, clubId, toCents(ownAmount), cause);
      return true;
    },

    carry(player, table, amount) {
      const ownAmount = credits.exchange(amount, table.currency, player.currency);
      if (!credits.change(player, table.clubId, ownAmount)) return false;
      stayOf(player, table).carried += toCents(ownAmount);
      return true;
    },

    round(player, table, amount, roundId, record) {
      const stay = stayOf(player, table);
      // The sum so far is exchanged, not each round by itself, so that parts of a cent don't pile up.
      stay.won += toCents(amount);
      const cents = toCents(credits.exchange(stay.won / 100, table.currency, player.currency)) - stay.written;
      stay.written += cents;
      stay.last = write(player, table.clubId, cents, { kind: 'round', place: table.place, roundId, record });
    },

    leave(player, table) {
      const { carried, written, last } = stayOf(player, table);
      ledgerOf(player).stays.delete(String(table.place.tableId));
      if (last) last.cents += carried - written;
      else if (carried) write(player, table.clubId, carried, withoutRound(table.place));
    },

    of: (player, clubId) =>
      ledgerOf(player).lines.filter((line) => clubId === undefined || sameId(line.clubId, clubId)),
  };
  return books;
}

/** The cause of a line for a stay at a table in which the player has played no round. */
const withoutRound = (place: Place): RoundPlayed => ({ kind: 'round', place, roundId: 0 });
