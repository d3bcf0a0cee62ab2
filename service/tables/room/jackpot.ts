import type { HandRank, JackpotWin } from '../../../src/wire/basics';
import type { JackpotTier, TableEvents } from '../../../src/wire/tableSocket';
import type { JackpotBet } from '../../books/bookings';
import { fieldsOf, wholeNumberOf } from '../../fields';
import { payouts } from '../../jackpots';
import { type Account, bookedTableOf } from '../../model';
import type { Dealer, Room, Seat } from './room';

export interface Jackpot {
  /** Charges those of the players who have subscribed to the jackpot. The subscription of one who can't pay ends. */
  charge(seats: Iterable<Seat>): void;
  /** Pays what a hand has won from the jackpot, and returns it; an empty record when that is nothing. */
  win(seat: Seat, type: HandRank): JackpotWin;
  hears: Dealer['hears'];
}

/** What a player stakes on the jackpot before each hand: the price of a tier, or tickets. */
interface Subscription {
  tier: JackpotTier;
  isTicket: boolean;
}

/** The worth of a ticket in the money of the table. */
const TICKET = 100;

/** Opens the table's jackpot: players may pay a little before each hand, and win many times as much with a rare one. */
export function createJackpot(room: Room): Jackpot {
  const { world, table } = room;
  const { jackpotEnable, jackpotAmount, jackpotTickets: ticketsPerHand, jackpotConfig } = table.rules;
  const say = room.voice<TableEvents>();
  /** How many times the price each hand wins. */
  const odds = new Map(payouts(table.gameId).map(({ name, odds }) => [name, odds]));
  const subscriptions = new WeakMap<Seat, Subscription>();
  /** The prices that were paid for the running hand. A player who chooses anew meanwhile means the next one. */
  const paid = new Map<Seat, number>();
  const priceOf = ({ tier, isTicket }: Subscription) =>
    isTicket ? ticketsPerHand * TICKET : (jackpotAmount[tier] ?? 0);

  /** Changes a player's credit, with a line in the books; false when he has too little. */
  function book(account: Account, amount: number, more?: Pick<JackpotBet, 'tickets' | 'prize'>): boolean {
    const { place, clubId, currency } = bookedTableOf(table);
    const bet: JackpotBet = { kind: 'jackpot', place, roundId: room.roundId, ...more };
    return world.books.pay(account, clubId, amount, bet, currency);
  }

  /** Takes the price of a subscription from its player; false when he can't pay. */
  function pay({ person }: Seat, subscription: Subscription): boolean {
    const { account } = person;
    if (!subscription.isTicket) {
      const price = priceOf(subscription);
      if (!book(account, -price)) return false;
      room.house += room.toChips(price);
      return true;
    }
    if (account.jackpotTickets < ticketsPerHand) return false;
    account.jackpotTickets -= ticketsPerHand;
    return book(account, 0, { tickets: ticketsPerHand });
  }

  return {
    charge(seats) {
      paid.clear();
      for (const seat of seats) {
        const subscription = subscriptions.get(seat);
        if (!subscription) continue;
        const { tier, isTicket } = subscription;
        if (pay(seat, subscription)) {
          paid.set(seat, priceOf(subscription));
          say.to(seat.person, 'jackpotBought', { isTicket: isTicket ? 1 : 0, amount: tier });
        } else {
          subscriptions.delete(seat);
          // This code says that the player can't pay.
          say.to(seat.person, 'jackpotError', { code: '00-16-01' });
        }
      }
    },

    win(seat, type) {
      const price = paid.get(seat);
      const times = odds.get(type);
      if (!price || !times) return {};
      const jackpotWin = price * times;
      const { account } = seat.person;
      book(account, jackpotWin, { prize: type });
      room.house -= room.toChips(jackpotWin);
      // `bc` marks the hands whose wins are told to everybody who is logged in.
      if (jackpotConfig[type]?.bc) {
        room.announce({
          name: account.name,
          cardType: type,
          win: jackpotWin,
          gid: table.gameId,
          isAoF: table.item.isAoF,
        });
      }
      return { jackpotWin, jackpotResult: { type } };
    },

    hears: {
      setJackpotAmount(person, sent) {
        const fields = fieldsOf(sent);
        // Whoever pays with tickets sends no tier.
        const tier = (wholeNumberOf(fields.amount) ?? 0) as JackpotTier;
        const buy = Number(fields.buy) === 1 ? 1 : 0;
        const isTicket = Number(fields.isTicket) === 1;
        const { seat } = person;
        const highestTier = 2;
        if (!jackpotEnable || tier > highestTier) return;
        const answer = { buy, amount: tier, isTicket: isTicket ? 1 : 0 } as const;
        // The codes: 00-15-01 says that the player has no seat, 00-15-00 that his choice is set.
        if (!seat) return say.to(person, 'setJackpotAmountRes', { code: '00-15-01', ...answer });
        if (buy) subscriptions.set(seat, { tier, isTicket });
        else subscriptions.delete(seat);
        say.to(person, 'setJackpotAmountRes', { code: '00-15-00', ...answer });
      },
    },
  };
}
