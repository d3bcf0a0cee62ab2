import { TourneyKind } from '../../src/app/GameType';
import type { Account } from '../model';
import {
  type Entrant,
  type Event,
  type EventTable,
  isBetweenHands,
  levelLeft,
  prizesIn,
  remaining,
  seatsOf,
  standings,
  untilBreak,
  wallTimeAfter,
} from './event';
import { createFloor, type House } from './floor';
import { entrantsAt, levelOf, serveBullets, tellEnd, voiceOf } from './host';
import { drawPrize, sharePlaces } from './payouts';
import { award, register } from './register';

/** The seconds for which the players sit at their tables before the start. */
export const seatingSeconds = 12;

const paceMs = {
  /** The time between two looks at all tables. */
  tick: 1000,
  /** The time that a hand takes on average where nobody looks. */
  unwatchedHand: 15_000,
  /**
   * The least time between the call for a break and its beginning. Tables still deal a hand that they had announced
   * before the call: `mayDeal` is not asked again for it.
   */
  lastHands: 4000,
};

/** Runs a tournament: its clock, its knock-outs and its end. */
export function direct(event: Event, house: House) {
  const { plan, clock } = event;
  const floor = createFloor(event, house, { mayDeal, settle });
  const toAll = (say: (voice: ReturnType<typeof voiceOf>) => void) => {
    for (const { room } of event.tables) say(voiceOf(room));
  };
  /** Tables that were held back, and wait for the word to deal again. */
  const held = new Set<EventTable>();
  /** What was ordered for a player, for trying things out; it happens when his table is between two hands. */
  const orders = new Map<Entrant, () => void>();

  /** True once it is clear who gets the prizes: the hands that are still played change nothing. */
  let areWinnersKnown = false;

  /** Whether a table may deal its next hand. One that may not is told later that it can go on. */
  function mayDeal(table: EventTable): boolean {
    const isChoosing = entrantsAt(event, table).some(({ choosesUntil }) => choosesUntil);
    const isWaiting = event.pause || table.isDone || isChoosing || floor.isGatheringForFinal() || areWinnersKnown;
    const isFree = event.phase === 'running' && !isWaiting;
    if (!isFree) held.add(table);
    return isFree;
  }

  /** Leads the players to their tables; the first hands are dealt after this many seconds. */
  function seatPlayers(seconds = seatingSeconds): void {
    if (event.phase !== 'open') return;
    event.phase = 'seating';
    event.startsAt = Date.now() + seconds * 1000;
    event.isClosed = !plan.lateLevels;
    // An "spng" is a tournament whose prize is drawn by lot.
    if (plan.type === TourneyKind.spng) event.guarantee = drawPrize(plan.buyIn, event.random);
    floor.seatAll();
    clock.afterReal(seconds, () => {
      event.phase = 'running';
      event.countedAt = clock.now();
      floor.raiseStakes();
      tick();
    });
  }

  /** Keeps the time, and lets tables play that nobody watches, once a second of the game. */
  function tick(): void {
    keepTime();
    for (const table of [...event.tables]) {
      if (!event.tables.includes(table) || !isBetweenHands(table)) continue;
      const isUnwatched = mayDeal(table) && !table.room.isWatched();
      if (isUnwatched && event.random() < paceMs.tick / paceMs.unwatchedHand) {
        playUnwatched(table);
        settle(table);
      } else if (!isUnwatched || orders.size) tidy(table);
      // A dealer who hears that wallets have changed begins the next hand if he can.
      if (event.tables.includes(table) && mayDeal(table) && held.delete(table)) table.room.dealer.walletsChanged();
    }
    if (event.phase === 'running') clock.after(paceMs.tick, tick);
  }

  /* ---------- Levels and breaks ---------- */

  /** Counts the time of play, and begins and ends levels and breaks. */
  function keepTime(): void {
    const now = clock.now();
    const { pause } = event;
    if (!pause?.endsAt) event.played += now - event.countedAt;
    event.countedAt = now;

    if (levelLeft(event) <= 0) nextLevel();
    if (!pause) {
      if (untilBreak(event) <= 0) callBreak();
    } else if (pause.endsAt) {
      if (now < pause.endsAt) return;
      event.pause = undefined;
      toAll((voice) => voice.all('breakEnd'));
      // The level is the same, but its clock stood still: this tells when it ends now.
      toAll((voice) => voice.all('levelUp', levelOf(event)));
    } else if (now > pause.since + paceMs.lastHands && event.tables.every(isBetweenHands)) {
      const breakMs = (plan.breaks?.lasts ?? 1) * 60_000;
      pause.endsAt = now + breakMs;
      toAll((voice) => voice.all('breakStart', { endTime: wallTimeAfter(event, breakMs) }));
    }
  }

  /** Lets a break begin when the hands are over. One that was ordered from outside doesn't replace the next. */
  function callBreak(): void {
    if (untilBreak(event) <= 0) event.breaksTaken++;
    event.pause ??= { since: clock.now() };
    for (const table of event.tables) if (isBetweenHands(table)) voiceOf(table.room).all('breakWait');
  }

  function nextLevel(): void {
    event.level++;
    floor.raiseStakes();
    if (plan.timeChips && event.level % plan.timeChips.everyLevels === 0) giveTimeChips(1);
    if (event.level !== plan.lateLevels) return;
    event.isClosed = true;
    if (plan.bullets > 1) toAll((voice) => voice.all('redeemAllBullets'));
  }

  function giveTimeChips(count: number): void {
    const most = plan.timeChips?.most ?? 0;
    for (const entrant of remaining(event)) entrant.timeChips = Math.min(most, entrant.timeChips + count);
  }

  /* ---------- Between two hands ---------- */

  /** Plays a hand where nobody looks: two bots play for a stake, and the larger stack has the better chance. */
  function playUnwatched(table: EventTable): void {
    const drawn = seatsOf(table).map((seat) => ({ seat, lot: event.random() }));
    // Two seats are drawn by lot.
    const [a, b] = drawn.sort((one, other) => one.lot - other.lot).map(({ seat }) => seat);
    if (!a || !b) return;
    const stake = Math.min(a.wallet, b.wallet, levelOf(event).current.smallAmount * Math.ceil(4 + event.random() * 20));
    const won = event.random() * (a.wallet + b.wallet) < a.wallet ? stake : -stake;
    a.wallet += won;
    b.wallet -= won;
  }

  /** Ends a hand of a table. While tables play hand for hand, it then waits for the others (`isDone`). */
  function settle(table: EventTable): void {
    table.isDone = event.isHandForHand;
    tidy(table);
    if (event.pause && !event.pause.endsAt && event.tables.includes(table)) voiceOf(table.room).all('breakWait');
  }

  /**
   * Does what is due between two hands of a table: bullets (further stacks of chips), knock-outs, moves, and the end of
   * the tournament.
   */
  function tidy(table: EventTable): void {
    if (event.phase !== 'running') return;
    for (const entrant of entrantsAt(event, table)) {
      orders.get(entrant)?.();
      orders.delete(entrant);
    }
    serveBullets(event, table);

    // When tables play hand for hand, all who lose in the same hand go out together.
    const hasPlayed = (each: EventTable) => isBetweenHands(each) && (each.isDone || seatsOf(each).length < 2);
    if (event.isHandForHand && !event.tables.every(hasPlayed) && !floor.isGatheringForFinal()) return;
    const settled = event.isHandForHand ? event.tables.filter(isBetweenHands) : [table];
    knockOut(settled.flatMap((each) => entrantsAt(event, each)).filter(isBeaten));
    areWinnersKnown = isDecided();
    if (areWinnersKnown) {
      if (event.tables.every(isBetweenHands)) finish();
      return;
    }
    for (const each of settled) if (event.tables.includes(each)) floor.balance(each);
    markFinalTable();
    keepHandForHand();
  }

  const isBeaten = ({ sitsAt, bullets }: Entrant) => !sitsAt?.seat.wallet && !bullets;

  /** Whether the tournament is decided: one player is left or, in a satellite, all who are left win a seat. */
  function isDecided(): boolean {
    return remaining(event).length <= Math.max(1, prizesIn(event).filter(({ isTicket }) => isTicket).length);
  }

  /** Takes players out of the tournament who have lost everything in the same hand. */
  function knockOut(beaten: Entrant[]): void {
    if (!beaten.length) return;
    const stillIn = remaining(event).length - beaten.length;
    const prizes = prizesIn(event);
    // The registration closes before anybody is paid, so that the pool stands.
    if (stillIn <= prizes.length) event.isClosed = true;
    const shared = sharePlaces(prizes, stillIn + 1, beaten.length);
    event.knockOuts++;
    for (const [n, entrant] of beaten.entries()) {
      entrant.outAfter = event.knockOuts;
      sendHome(entrant, stillIn + 1, shared[n]);
    }
  }

  /** Gives a player his prize, and frees his seat. */
  function sendHome(entrant: Entrant, rank: number, prize: Entrant['prize']): void {
    if (prize?.amount) award(event, entrant, prize, rank);
    const { sitsAt } = entrant;
    if (sitsAt) tellEnd(entrant, sitsAt.table.room, sitsAt.seat.person);
    floor.unseat(entrant);
  }

  /** Ends the tournament, and pays the players who are still in. */
  function finish(): void {
    const prizes = prizesIn(event);
    const winners = standings(event).slice(0, remaining(event).length).flat();
    Object.assign(event, {
      phase: 'over',
      isClosed: true,
      endedAt: Date.now(),
      pause: undefined,
      isHandForHand: false,
    });
    for (const [n, entrant] of winners.entries()) sendHome(entrant, n + 1, prizes[n]);
    for (const table of [...event.tables]) floor.closeTable(table);
  }

  /** Makes the last table of an "mtt" the final one once nobody can enter any more, and hands out time chips. */
  function markFinalTable(): void {
    const [table, other] = event.tables;
    if (!table || other || table.isFinal || plan.type !== TourneyKind.mtt || !event.isClosed) return;
    table.isFinal = true;
    giveTimeChips(plan.timeChips?.finalTable ?? 0);
  }

  /**
   * Begins and ends play hand for hand, and tells the tables of it. They play so while the next player to go out is
   * the last without a prize.
   */
  function keepHandForHand(): void {
    const wasHandForHand = event.isHandForHand;
    event.isHandForHand = event.tables.length > 1 && remaining(event).length === prizesIn(event).length + 1;
    for (const table of event.tables) table.isDone = false;
    if (wasHandForHand) toAll((voice) => voice.all(event.isHandForHand ? 'handForHandRoundEnd' : 'handForHandCancel'));
    if (event.isHandForHand) toAll((voice) => voice.all(wasHandForHand ? 'handForHandRoundBegin' : 'handForHandStart'));
  }

  return {
    event,
    seatPlayers,
    callBreak,

    /**
     * Enters a player; one who comes late has his seat at once. A tournament without a timetable (`startsEvery`) begins
     * when it is full.
     */
    enter(account: Account, bullets: number): void {
      const entrant = register(event, account, bullets);
      if (event.phase !== 'open') floor.seat(entrant);
      else if (!plan.startsEvery && event.entrants.size === plan.maxPlayers) seatPlayers();
    },

    /** Orders the player's fate after his hand: he is moved, loses his chips or all he has, or wins. */
    order(entrant: Entrant, fate: Fate): void {
      const lose = (loser: Entrant, isOut: boolean) => {
        if (loser.sitsAt) loser.sitsAt.seat.wallet = 0;
        if (isOut) loser.bullets = 0;
      };
      if (fate === 'move') orders.set(entrant, () => floor.move(entrant));
      else if (fate !== 'win') orders.set(entrant, () => lose(entrant, fate === 'out'));
      else for (const other of remaining(event)) if (other !== entrant) orders.set(other, () => lose(other, true));
    },
  };
}

/** What can be ordered for a player: he is moved, loses his chips, loses all his bullets as well, or wins. */
export type Fate = 'move' | 'broke' | 'out' | 'win';
/** A tournament, and what can be done to it from outside. */
export type Directed = ReturnType<typeof direct>;
