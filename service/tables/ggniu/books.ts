import type { BetRanges, GgniuGameInfo, GgniuPlayer, GgniuResultPlayer } from '../../../src/wire/ggniu';
import { emojiGem } from '../room/chatter';
import { feeOf } from '../room/fee';
import { type Person, playerOf, type Room, type Seat } from '../room/room';
import { type Bet, modeOf, payOut, scoreOf } from './rules';

/** The number of rounds for which the highest bidder has the bank. */
export const bankerRounds = 5;

/** The house's fee for a bid that wins the bank, in per cent. The banker pays it when the first bets are settled. */
const bidFee = 1;

/** The player who has the bank. */
export interface Banker {
  seat: Seat;
  /** The part of the seat's chips with which the banker pays the players. */
  chips: number;
  /** The number of rounds that the banker has begun. */
  rounds: number;
  /** The chips that the banker still owes for his bid. */
  fee: number;
}

/**
 * Keeps account of who has the bank and who has bet how much, and pays the bets. Amounts are chips until they are told.
 */
export function openBooks(room: Room) {
  const { item } = room.table;
  const mode = modeOf(item.mode);
  const minBet = room.toChips(item.minBet ?? 1);
  const { toAmount } = room;

  const books = {
    /**
     * The least bid for the bank, and the least chips that a banker needs. The stakes of ggniu, "10/1000", name it
     * after the least bet.
     */
    minBid: room.toChips(Number(item.forcedBet.split('/').at(-1))),
    /** The least showhand, which is a bet that is won or lost once, whatever the points. */
    leastShowhand: 5 * minBet,
    banker: undefined as Banker | undefined,
    bets: new Map<Seat, Bet>(),

    appoint(seat: Seat, bid: number): Banker {
      books.banker = { seat, chips: bid, rounds: 1, fee: Math.floor((bid * bidFee) / 100) };
      return books.banker;
    },

    /** The chips that a seat has besides the bank. */
    walletOf: (seat: Seat) => seat.wallet - (books.banker?.seat === seat ? books.banker.chips : 0),

    /**
     * The limits of a player's bets: he must be able to lose at the worst odds. With too few chips, the most is below
     * the least.
     */
    limitsOf(seat: Seat): BetRanges {
      const bank = books.banker?.chips ?? books.minBid;
      // A bet is at most what the player can pay at these odds. It is also at most the bank divided by this number, but
      // the least bet is allowed however small the bank is.
      const range = (least: number, odds: number, divisor: number) => {
        const most = Math.min(Math.floor(seat.wallet / odds), Math.max(least, Math.floor(bank / divisor)));
        return { minBet: toAmount(least), maxBet: toAmount(most) };
      };
      // A normal bet can cost `betMode` times its amount, a showhand costs it once.
      return { normal: range(minBet, item.betMode ?? 1, 10), showhand: range(books.leastShowhand, 1, 2) };
    },

    /** A person at the table, as everybody is told of him. */
    recordOf(person: Person): GgniuPlayer {
      const { seat } = person;
      if (!seat) return { ...playerOf(person), seated: false, wallet: 0, bid: 0, bet: 0 };
      const bet = books.bets.get(seat);
      return {
        ...playerOf(person),
        ...books.limitsOf(seat),
        seated: true,
        wallet: toAmount(books.walletOf(seat)),
        bid: toAmount(books.banker?.seat === seat ? books.banker.chips : 0),
        bet: toAmount(bet?.chips ?? 0),
        ...(bet && { betType: bet.type }),
      };
    },

    gameInfo: (roundId: number, startTime: string): GgniuGameInfo => ({
      roundId,
      emojiGem,
      startTime,
      bankerRounds,
      bankerUid: books.banker?.seat.person.account.uid ?? 0,
      bankerCounter: books.banker?.rounds ?? 0,
      forcedBet: { minBid: toAmount(books.minBid) },
    }),

    /** Moves the chips at the end of a round. Returns the result of the banker, and then of each player who has bet. */
    payBets(banker: Banker, cards: Map<Seat, number>): GgniuResultPlayer[] {
      const cardOf = (seat: Seat) => cards.get(seat) ?? 0;
      const bets = [...books.bets];
      const hands = bets.map(([seat, bet]) => ({ bet, card: cardOf(seat) }));
      const { shares, bankerWin } = payOut(hands, cardOf(banker.seat), banker.chips, mode);

      function pay(seat: Seat, win: number): GgniuResultPlayer {
        const tax = feeOf(room, win);
        const { points, name } = scoreOf(cardOf(seat), mode);
        seat.wallet += win - tax;
        room.house += tax;
        if (seat === banker.seat) banker.chips += win - tax;
        return {
          uid: seat.person.account.uid,
          card: cardOf(seat),
          // Only a combination of digits has more than ten points.
          cardColor: seat === banker.seat ? 'red' : points > 10 ? 'green' : 'blue',
          cardType: name,
          cardRate: points,
          win: toAmount(win),
          winAfterFee: toAmount(win - tax),
        };
      }

      const players = bets.map(([seat, { chips, type }], index) => {
        // `water` is the part of a win that the bank could not pay.
        const { win = 0, water = 0 } = shares[index] ?? {};
        return { ...pay(seat, win), bet: toAmount(chips), betType: type, water: toAmount(water) };
      });
      const bankerResult = pay(banker.seat, bankerWin);
      const fee = Math.min(banker.fee, banker.chips);
      banker.fee = 0;
      banker.chips -= fee;
      banker.seat.wallet -= fee;
      room.house += fee;
      return [{ ...bankerResult, isBanker: 1, bankerBidFee: toAmount(fee) }, ...players];
    },
  };
  return books;
}
