import { isStage } from '../../src/tourney/words/stages';
import type { TourneyMove } from '../books/bookings';
import type { Account } from '../model';
import { Refusal } from '../refusal';
import { type Entrant, type Event, entriesOf, isStillIn, poolOf, stageOf } from './event';
import type { Prize } from './payouts';
import { feeAt, ticketOf } from './plans';

/* How players enter a tournament and leave it: what they pay, and what they are paid. */

/**
 * How many minutes before the start unregistration ends; 0 for tournaments that start every few minutes, and for those
 * that start as soon as they are full.
 */
export const unregistrationStopMinutes = ({ plan }: Event) => ((plan.startsEvery ?? 0) > 5 ? 5 : 0);

export function entriesLeft({ plan }: Event, entrant: Entrant | undefined): number {
  return 1 + plan.reEntries - (entrant?.entries ?? 0);
}

/** Registers a player and takes the price; a player who has won his seat in the satellite `wonIn` pays nothing. */
export function register(event: Event, account: Account, bullets: number, wonIn?: Event): Entrant {
  const { plan, phase } = event;
  const earlierEntry = event.entrants.get(account.uid);
  if (earlierEntry && isStillIn(earlierEntry)) throw new Refusal(5010, 'You are registered already.');
  if (event.isClosed || !entriesLeft(event, earlierEntry)) throw new Refusal(5011, 'Registration is closed');
  if (isStage(stageOf(event), 'FullBeforeStart', 'FullRunning')) throw new Refusal(5012, 'Registration is full');
  checkBullets(event, bullets);
  // The fee may grow with the level at which a player enters: 0 stands for the time before the start, 1 for the first.
  const price = plan.buyIn + feeAt(plan, phase === 'running' ? event.level + 1 : 0);
  // `exchange` rounds down what a player gets, and up what he pays: an amount below 0.
  const paid = wonIn ? 0 : -event.world.exchange(-price, plan.currency, account.currency);
  const ticket = wonIn && { tickets: -1, other: idAndName(wonIn) };
  if (!book(event, account, -paid, { move: 'registration', ...ticket }))
    throw new Refusal(1034, 'Insufficient Balance.');

  if (phase === 'running' && !earlierEntry) event.lateEntries++;
  const entrant: Entrant = {
    account,
    entries: (earlierEntry?.entries ?? 0) + 1,
    chips: bullets * plan.chips,
    bullets: plan.bullets - bullets,
    // The bullets that the player has asked for during a hand, and gets after it.
    redeems: 0,
    timeChips: plan.timeChips?.first ?? 0,
    paid,
    hasWonSeat: Boolean(wonIn),
  };
  event.entrants.set(account.uid, entrant);
  return entrant;
}

/** Takes a player off the list before the start, and gives him back what he has paid. */
export function unregister(event: Event, account: Account): void {
  const entrant = waitingEntrant(event, account);
  const isLate = event.plan.startsEvery && Date.now() > event.startsAt - unregistrationStopMinutes(event) * 60_000;
  // The end of unregistration does not hold for a full tournament.
  const isTooLate = isLate && !isStage(stageOf(event), 'FullBeforeStart');
  if (entrant.hasWonSeat || isTooLate) throw new Refusal(5014, 'Unregistration is not allowed for this tournament');
  event.entrants.delete(account.uid);
  book(event, account, entrant.paid, { move: 'unregistration' });
}

/** Changes the number of bullets with which a player begins, before the start. */
export function setBullets(event: Event, account: Account, bullets: number): void {
  checkBullets(event, bullets);
  Object.assign(waitingEntrant(event, account), {
    chips: bullets * event.plan.chips,
    bullets: event.plan.bullets - bullets,
  });
}

/** Gives a player his prize; one who can't use the seat that he has won gets its worth. */
export function award(event: Event, entrant: Entrant, prize: Prize, rank: number): void {
  const { account } = entrant;
  const { target, world, plan } = event;
  const canEnter = target && isStage(stageOf(target), 'Open') && !target.entrants.has(account.uid);
  const entered = prize.isTicket && canEnter ? target : undefined;
  entrant.prize = { ...prize, isTicket: Boolean(entered) };
  const won = entered ? 0 : world.exchange(prize.amount, plan.currency, account.currency);
  book(event, account, won, { move: 'result', rank, ...(entered && { tickets: 1, other: idAndName(entered) }) });
  if (entered) register(entered, account, 1, event);
}

/** A tournament as the books name it. */
const idAndName = ({ tyid, plan }: Event) => ({ tyid, name: { En: plan.name, Zh: plan.name } });

/**
 * Changes a player's credit, in his currency, with a line in the books; false when he has too little. Bots neither pay
 * nor are paid.
 */
function book(event: Event, account: Account, amount: number, cause: Omit<TourneyMove, 'kind' | 'tourney'>): boolean {
  if (account.isBot) return true;
  const { type, gameId, speed, buyIn, target } = event.plan;
  const money = { buyIn, guaranteed: event.guarantee, pool: poolOf(event), ticketWorth: target && ticketOf(target) };
  const tourney = {
    ...idAndName(event),
    ...money,
    type,
    gameId,
    speed,
    startsAt: event.startsAt,
    entries: entriesOf(event),
  };
  return event.world.books.pay(account, event.clubId, amount, { kind: 'tourney', tourney, ...cause });
}

/** A player who has registered for a tournament that has not begun; without one the request is refused. */
function waitingEntrant(event: Event, account: Account): Entrant {
  const entrant = event.entrants.get(account.uid);
  if (!entrant) throw new Refusal(5013, 'You are not registered.');
  if (event.phase !== 'open') throw new Refusal(5015, 'The tournament has started.');
  return entrant;
}

function checkBullets({ plan }: Event, bullets: number): void {
  if (!Number.isInteger(bullets) || bullets < 1 || bullets > plan.bullets) {
    throw new Refusal(5016, 'This number of bullets is not allowed.');
  }
}
