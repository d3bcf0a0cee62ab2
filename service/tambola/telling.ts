import type { Id } from '../../src/wire/basics';
import type { ReplyOf } from '../../src/wire/http';
import type {
  OwnTickets,
  PrizeAmounts,
  TambolaBall,
  TambolaEvent,
  TambolaReportItem,
  TambolaRoom,
} from '../../src/wire/http/tambola';
import type { Account } from '../model';
import type { Room, Round, Ticket } from './room';
import { missing, PATTERNS, prizesOf } from './rules';

/** A room as one player is told it, in his currency. */
export function listed(room: Room, account: Account): TambolaRoom {
  const { id, name, rangeType, price } = room.plan;
  const [inPlay, forNext] = [soldOf(room, room.running), soldOf(room, room.onSale)];
  return {
    id,
    name,
    rangeType,
    price: room.money(account, price),
    // Any number above 0 says that the player takes part.
    isSelfJoined: room.ticketsOf(account, room.running).length + room.ticketsOf(account, room.onSale).length,
    playerAmount: playersOf(inPlay).length,
    potAmount: room.money(account, inPlay.length * price),
    nextPlayerAmount: playersOf(forNext).length,
    nextPotAmount: room.money(account, forNext.length * price),
    nextTicketAmount: forNext.length,
    leftTime: secondsTo(room, room.onSale.startsAt),
  };
}

/** What a player in a room is told: the draw, the sale, his own tickets and his second chance. */
export function liveInfo(room: Room, account: Account): ReplyOf<'tambola/getLiveInfo.php'> {
  const { plan, running, onSale, lastEnded, oneBallTime } = room;
  const event: TambolaEvent[] = [];
  if (running) event.push({ command: 'lottery', data: lottery(room, running, account) });

  const leftTime = secondsTo(room, onSale.startsAt);
  const sale = { rid: onSale.rid, leftTime, prizeAmount: prizeAmounts(room, onSale, account) };
  // The draw comes after the sale, since a client may show the prizes that it is told last.
  if (running) event.unshift({ command: 'nextStake', data: sale });
  else event.push({ command: 'stake', data: sale });
  // Tickets for the next round can still be given back.
  const tickets = ownTickets(room, onSale, account);
  if (tickets) event.unshift({ command: 'cancelStake', data: { ...sale, tickets } });

  const chance = room.chanceOf(account);
  if (chance && lastEnded) {
    // `times` counts the balls that the player has drawn; `leftNum` is the one number that his ticket lacks.
    const data = {
      rid: lastEnded.rid,
      leftTime: secondsTo(room, room.chanceEndOf(lastEnded)),
      prizeAmount: room.money(account, chance.cents),
      chips: room.money(account, plan.price),
      times: chance.reveals.length,
      bet: chance.reveals.map(({ ball }) => ({ ball })),
      card: chance.ticket.card,
      leftNum: chance.leftNum,
    };
    event.push({ command: 'extraBet', data });
  }
  const balls = lastEnded ? drawnOf(room, lastEnded).slice(-6).reverse() : [];
  const { id: tid, name, price } = plan;
  const nowRound = { rid: (running ?? onSale).rid };
  return { info: { tid, name, price: room.money(account, price), oneBallTime, nowRound, lastBalls: { balls } }, event };
}

/** The statement gives the time of a round this much later than it was. Clients take that off again. */
export const CLOCK_AHEAD_MS = 2.5 * 3_600_000;

/** The line of a player's statement for a round. */
export function reportItem(room: Room, round: Round, account: Account): TambolaReportItem {
  const { name, price } = room.plan;
  const money = (cents: number) => room.money(account, cents);
  const tickets = room.ticketsOf(account, round);
  const wins = round.wins.filter(({ ticket }) => tickets.includes(ticket));
  const reveals = round.chances.get(account)?.reveals ?? [];
  const won = PATTERNS.map((pattern) => [pattern, centsOf(wins.filter((win) => win.pattern === pattern))] as const);
  return {
    rid: round.rid,
    tbName: name,
    time: new Date(room.realTimeOf(round.startsAt) + CLOCK_AHEAD_MS).toISOString(),
    price: money(price),
    ticketQty: tickets.length,
    prizes: Object.fromEntries(won.filter(([, cents]) => cents).map(([pattern, cents]) => [pattern, money(cents)])),
    // The balls that the player has drawn in the second chance, numbered from 1.
    extra: Object.fromEntries(reveals.map(({ cents }, at) => [at + 1, { stake: money(price), win: money(cents) }])),
    winLoss: money(centsOf([...wins, ...reveals]) - (tickets.length + reveals.length) * price),
  };
}

/** A finished round with its balls and the player's tickets, as his statement shows it. */
export function resultDetail(room: Room, round: Round, account: Account): ReplyOf<'tambola/getResultDetail.php'> {
  const patternsOf = (wins: Round['wins']) => [...new Set(wins.map(({ pattern }) => pattern))];
  return {
    score: drawnOf(room, round).map((num, place) => ({
      num,
      prize: patternsOf(round.wins.filter(({ at }) => at === place)),
    })),
    card: room.ticketsOf(account, round).map((ownTicket) => ({
      ticketID: ownTicket.ticketID,
      card: ownTicket.card,
      pattern: patternsOf(round.wins.filter(({ ticket }) => ticket === ownTicket)),
    })),
  };
}

/** The running draw, as a player is told of it. */
function lottery(room: Room, round: Round, account: Account) {
  const tickets = ownTickets(room, round, account);
  return {
    balls: round.order.map((_, place) => ball(room, round, place, account)),
    ...(tickets && { tickets }),
    joinUsers: playersOf(round.tickets),
    ticketAmount: round.tickets.length,
    potAmount: room.money(account, round.tickets.length * room.plan.price),
    prizeAmount: prizeAmounts(room, round, account),
  };
}

/** A ball of a round, with what it has won, and how many numbers each player then lacks for the next prize. */
function ball(room: Room, round: Round, place: number, account: Account): TambolaBall {
  const fallen = new Set(round.order.slice(0, place + 1));
  const won = round.wins.filter(({ at }) => at <= place);
  const openPatterns = PATTERNS.filter((pattern) => !won.some((win) => win.pattern === pattern));
  const needs = new Map<Id, number>();
  for (const { owner, card } of openPatterns.length ? round.tickets : []) {
    const need = missing(card, fallen);
    needs.set(owner.uid, Math.min(needs.get(owner.uid) ?? Infinity, ...openPatterns.map((pattern) => need[pattern])));
  }
  const prizes = PATTERNS.map((pattern) => {
    const wins = won.filter((win) => win.at === place && win.pattern === pattern);
    const uids = playersOf(wins.map(({ ticket }) => ticket)).map(({ uid }) => ({
      uid,
      amount: room.money(account, centsOf(wins.filter(({ ticket }) => ticket.owner.uid === uid))),
    }));
    return { pattern, uids };
  });
  return {
    num: round.order[place] ?? 0,
    time: room.realTimeOf(room.timeOfBall(round, place)) / 1000,
    prizes: prizes.filter(({ uids }) => uids.length),
    tickets: room.ticketsOf(account, round).map((ownTicket) => ({
      ticketID: ownTicket.ticketID,
      pattern: missing(ownTicket.card, fallen),
      prize: won.filter(({ ticket }) => ticket === ownTicket).map(({ pattern }) => ({ pattern })),
    })),
    ranks: [...needs].map(([uid, balanceBall]) => ({ uid, balanceBall })),
  };
}

function ownTickets(room: Room, round: Round, account: Account): OwnTickets | undefined {
  const tickets = room.ticketsOf(account, round);
  if (!tickets.length) return undefined;
  return {
    rid: round.rid,
    // "s" marks the tickets that the player has chosen himself.
    tickets: tickets.map(({ ticketID, card, isChosen }) => ({ ticketID, card, buyType: isChosen ? 's' : '' })),
  };
}

function prizeAmounts(room: Room, round: Round, account: Account): PrizeAmounts {
  const prizes = prizesOf(soldOf(room, round).length * room.plan.price);
  return Object.fromEntries(PATTERNS.map((pattern) => [pattern, room.money(account, prizes[pattern])]));
}

/** The tickets of a round that are sold by now. */
const soldOf = (room: Room, round?: Round) => round?.tickets.filter(({ soldAt }) => soldAt <= room.now()) ?? [];
/** The owners of some tickets, each of them once. */
const playersOf = (tickets: Ticket[]) => [...new Map(tickets.map(({ owner }) => [owner.uid, owner])).values()];
/** The balls that a round draws, up to the full house. */
const drawnOf = (room: Room, round: Round) => round.order.slice(0, room.lastBall(round) + 1);
const centsOf = (list: { cents: number }[]) => list.reduce((sum, { cents }) => sum + cents, 0);
/** The seconds until a moment, rounded up: a client that asks again then finds it passed. */
const secondsTo = (room: Room, time: number) => Math.ceil((time - room.now()) / 1000);
