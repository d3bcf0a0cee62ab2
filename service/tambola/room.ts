import { TAMBOLA } from '../../src/app/GameType';
import type { Player } from '../../src/wire/basics';
import type { TambolaRoom, TicketCard } from '../../src/wire/http/tambola';
import { botNames } from '../bots';
import { shuffled } from '../luck';
import type { Account } from '../model';
import { Refusal } from '../refusal';
import { storyOf, tambolaPicture } from '../stories';
import type { World } from '../world';
import { luckyOrder, makeCard, NUMBERS, numbersOf, type Win, winsOf } from './rules';

/** What sets a room apart from the others. Its `rangeType` is the number of its price group. */
export interface RoomPlan extends Pick<TambolaRoom, 'name' | 'rangeType'> {
  id: number;
  /** The price of a ticket in cents of a dollar. */
  price: number;
  /** The seconds between two balls, while the service runs at its usual speed. */
  oneBallTime: number;
  /** The seconds from the end of a round to the start of the next. */
  pause: number;
}

/** The player who pays for a ticket or a ball, and the club (`ucid`) from which he pays. */
export interface Buyer {
  account: Account;
  ucid: string;
}

export interface Ticket {
  ticketID: number;
  card: TicketCard;
  isChosen: boolean;
  /** The moment from which the ticket counts as sold: made-up players buy theirs one after the other. */
  soldAt: number;
  owner: Player;
  /** The player who bought the ticket; undefined for a made-up one. */
  buyer?: Buyer;
}

/** The second chance of a player who ends a round one number short. */
export interface Chance {
  ticket: Ticket;
  /** The number that the ticket still lacks. */
  leftNum: number;
  /** The prize for drawing the number that the ticket lacks, in cents of a dollar. */
  cents: number;
  /** The balls that the player has drawn, and what each has won. */
  reveals: { ball: number; cents: number }[];
  drum: number[];
  isOver: boolean;
}

/** One round of a room, from the sale of its tickets to the second chance. */
export interface Round {
  /** The round's number, by which clients know it. */
  rid: number;
  /** The moment at which the sale ends; soon after it the first ball falls. */
  startsAt: number;
  tickets: Ticket[];
  /** All balls in their order; they fall until the full house is won. Empty until the round starts. */
  order: number[];
  /** All wins of the round, the first ones first; empty until the round starts. */
  wins: Win<Ticket>[];
  /** The number of wins that are paid. */
  paid: number;
  chances: Map<Account, Chance>;
}

/** The most tickets that a player can have in a round. */
export const MOST_TICKETS = 24;
/** The most balls that a player can draw in a second chance. */
const MOST_REVEALS = 3;
/** The time from the end of the sale to the first ball. Nobody can buy then: he would mean the round that has begun. */
const LEAD_MS = 3000;
/** The time for which the full house stays on the screens. */
const CHEER_MS = 2000;
/** The time in which a second chance can be taken. */
const CHANCE_MS = 25_000;

/** One room: it sells, draws, pays and offers the second chance, round after round. */
export class Room {
  /** The round whose balls are drawn now. */
  running?: Round | undefined;
  onSale: Round;
  lastEnded?: Round;
  /** Ended rounds in which a person had tickets. */
  readonly played: Round[] = [];
  /** Called when a draw has ended. */
  onRoundEnd = () => {};
  /** The seconds between two balls. No client shows more than one a second, however fast the service runs. */
  readonly oneBallTime: number;

  /** The milliseconds by which the room's time has leapt ahead. */
  private skipped = 0;
  /** The number of rounds that were opened. */
  private rounds = 0;
  /** The number of tickets that were printed. */
  private printed = 0;

  constructor(
    readonly plan: RoomPlan,
    private readonly world: World,
    private readonly random: () => number,
  ) {
    this.oneBallTime = Math.max(1, plan.oneBallTime / world.speed);
    this.onSale = this.open(this.now() + plan.pause * 1000);
  }

  /** The room's own time in ms, which can leap ahead. */
  now = () => Date.now() + this.skipped;
  /** A moment of the room's time, as the clocks of players show it. */
  realTimeOf = (time: number) => time - this.skipped;
  /** The moment at which the ball of this place, from 0, falls. */
  timeOfBall = (round: Round, place: number) => round.startsAt + LEAD_MS + place * this.oneBallTime * 1000;
  /** The place of the ball that wins the full house. */
  lastBall = (round: Round) => round.wins.at(-1)?.at ?? 0;
  endOf = (round: Round) => this.timeOfBall(round, this.lastBall(round)) + CHEER_MS;
  chanceEndOf = (round: Round) => this.endOf(round) + CHANCE_MS;
  ticketsOf = (account: Account, round?: Round) =>
    round?.tickets.filter(({ buyer }) => buyer?.account === account) ?? [];
  /** An amount in cents of a dollar, changed into the player's currency. */
  money = (account: Account, cents: number) => this.world.exchange(cents / 100, 'USD', account.currency);

  catchUp(): void {
    for (;;) {
      const { running } = this;
      if (running) {
        this.pay(running);
        if (this.now() < this.endOf(running)) return;
        this.finish(running);
      } else if (this.now() >= this.onSale.startsAt) this.start(this.onSale);
      else return;
    }
  }

  /**
   * Leaps to the start of the next round, or to a ball (from 1) or the end of the running one. If none is running, the
   * next one begins first.
   */
  skipTo(moment: 'start' | 'end' | number): void {
    this.catchUp();
    if (moment === 'start' || !this.running) this.leap(this.onSale.startsAt);
    if (moment === 'start' || !this.running) return;
    const end = this.endOf(this.running);
    this.leap(moment === 'end' ? end : Math.min(this.timeOfBall(this.running, moment - 1), end));
  }

  /** Buys the chosen tickets for the round on sale, and `others` more with new cards: all of them, or none. */
  buy(buyer: Buyer, chosen: TicketCard[], others: number): void {
    const { account } = buyer;
    const count = chosen.length + others;
    if (this.running && this.now() < this.timeOfBall(this.running, 0)) {
      throw new Refusal(3201, 'Too late: this round has just begun. Nothing was charged.');
    }
    if (count < 1 || count + this.ticketsOf(account, this.onSale).length > MOST_TICKETS) {
      throw new Refusal(3202, `You can play with 1 to ${MOST_TICKETS} tickets in a round.`);
    }
    this.charge(buyer, this.onSale, count * this.plan.price);
    const owner = { uid: account.uid, name: account.name, head: account.head };
    for (let index = 0; index < count; index++) {
      this.onSale.tickets.push({ ...this.print(owner, this.now(), chosen[index]), buyer });
    }
  }

  /** Takes back all tickets that a player has for the round on sale, and refunds them. */
  cancel(account: Account, rid: string | undefined): void {
    if (String(this.onSale.rid) !== rid) throw new Refusal(3203, 'This round has begun: your tickets are in play.');
    const ownTickets = this.ticketsOf(account, this.onSale);
    if (!ownTickets.length) throw new Refusal(3204, 'You have no tickets for this round.');
    for (const { buyer } of ownTickets) this.book(buyer, this.onSale, this.plan.price);
    this.onSale.tickets = this.onSale.tickets.filter((ticket) => !ownTickets.includes(ticket));
  }

  /** The player's second chance, as long as it is open. */
  chanceOf(account: Account): Chance | undefined {
    const chance = this.lastEnded?.chances.get(account);
    return this.lastEnded && !chance?.isOver && this.now() < this.chanceEndOf(this.lastEnded) ? chance : undefined;
  }

  /** Draws one more ball of a second chance, for the price of a ticket. */
  reveal(buyer: Buyer, rid: string | undefined): Chance['reveals'][number] {
    const chance = this.chanceOf(buyer.account);
    const round = this.lastEnded;
    if (!chance || !round || String(round.rid) !== rid) throw new Refusal(3205, 'The second chance is over.');
    this.charge(buyer, round, this.plan.price);
    const ball = chance.drum.pop() ?? 0;
    const reveal = { ball, cents: ball === chance.leftNum ? chance.cents : 0 };
    chance.reveals.push(reveal);
    chance.isOver = reveal.cents > 0 || chance.reveals.length === MOST_REVEALS;
    if (reveal.cents) this.book(buyer, round, reveal.cents);
    return reveal;
  }

  private leap(to: number): void {
    this.skipped += Math.max(0, to - this.now());
    this.catchUp();
  }

  /** Opens a round for sale. It is settled from the start which tickets the made-up players buy, and when. */
  private open(startsAt: number): Round {
    const { random } = this;
    const guests = shuffled([...botNames.keys()], random).slice(0, 5 + Math.floor(random() * 8));
    const tickets = guests.flatMap((index) => {
      // The pictures for players are numbered from 11 to 18.
      const owner = { uid: 1000 + index, name: botNames[index] ?? '', head: tambolaPicture(11 + (index % 8)) };
      // A moment before the sale has begun means that the ticket is sold from the start.
      const soldAt = startsAt - random() * 1.6 * (startsAt - this.now());
      return Array.from({ length: 1 + Math.floor(random() * 6) }, () => this.print(owner, soldAt));
    });
    const rid = this.plan.id * 10_000 + ++this.rounds;
    return { rid, startsAt, tickets, order: [], wins: [], paid: 0, chances: new Map() };
  }

  /** Makes a ticket: with this card if it was chosen, else with a new one. */
  private print(owner: Player, soldAt: number, chosen?: TicketCard): Ticket {
    const card = chosen ?? makeCard(this.random);
    return { ticketID: ++this.printed, card, isChosen: Boolean(chosen), soldAt, owner };
  }

  private start(round: Round): void {
    const lucky = round.tickets.find(({ buyer }) => buyer && storyOf(buyer.account.acc)?.isLucky);
    round.order = lucky ? luckyOrder(lucky.card, this.random) : shuffled(NUMBERS, this.random);
    round.wins = winsOf(round.tickets, round.order, round.tickets.length * this.plan.price);
    this.running = round;
    this.onSale = this.open(this.endOf(round) + this.plan.pause * 1000);
  }

  /** Pays each prize when its ball falls. */
  private pay(round: Round): void {
    for (const { at, ticket, cents } of round.wins.slice(round.paid)) {
      if (this.timeOfBall(round, at) > this.now()) return;
      this.book(ticket.buyer, round, cents);
      round.paid++;
    }
  }

  /** Ends a round, and opens the second chances that it leaves. */
  private finish(round: Round): void {
    const drum = round.order.slice(this.lastBall(round) + 1);
    for (const ticket of round.tickets) {
      // A player's first ticket that lacks one number only gets a second chance, if enough balls are left to draw from.
      const [leftNum, ...more] = numbersOf(ticket.card.flat()).filter((num) => drum.includes(num));
      if (!ticket.buyer || !leftNum || more.length || drum.length < 2 * MOST_REVEALS) continue;
      // A fair prize would be about the price of a ticket for each ball in the drum. This one is a little less.
      const cents = (drum.length - MOST_REVEALS) * this.plan.price;
      const chance = { ticket, leftNum, cents, reveals: [], drum: shuffled(drum, this.random), isOver: false };
      if (!round.chances.has(ticket.buyer.account)) round.chances.set(ticket.buyer.account, chance);
    }
    if (round.tickets.some(({ buyer }) => buyer)) this.played.push(round);
    this.lastEnded = round;
    this.running = undefined;
    this.onRoundEnd();
  }

  private charge(buyer: Buyer, round: Round, cents: number): void {
    if (!this.book(buyer, round, -cents)) throw new Refusal(3206, 'You don’t have enough credits.');
  }

  /** Changes the buyer's balance; false when there is too little. Made-up players have no `buyer`, and no balance. */
  private book(buyer: Buyer | undefined, { rid }: Round, cents: number): boolean {
    if (!buyer) return true;
    const { id, name, price } = this.plan;
    const place = { gameId: TAMBOLA, tableId: id, name, stake: String(this.money(buyer.account, price)) };
    return this.world.books.pay(buyer.account, buyer.ucid, cents / 100, { kind: 'round', place, roundId: rid }, 'USD');
  }
}
