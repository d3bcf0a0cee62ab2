import type { Amount, Blinds } from '../../src/wire/basics';
import type { PlayerMoved, TourneyStage } from '../../src/wire/tourney';
import type { Account } from '../model';
import type { Clock } from '../tables/room/clock';
import type { Room, Seat } from '../tables/room/room';
import type { World } from '../world';
import { type Prize, prizesOf } from './payouts';
import { type Plan, ticketOf } from './plans';

/** One tournament, from its announcement to the last prize. */
export interface Event {
  tyid: number;
  clubId: number;
  plan: Plan;
  world: World;
  /** Levels and breaks; each table has a clock of its own. */
  clock: Clock;
  random: () => number;
  /** "seating": the players are at their tables and wait for the start. */
  phase: 'open' | 'seating' | 'running' | 'over';
  /** By the clock on the wall, in ms; one that starts when it is full knows it only then. */
  startsAt: number;
  endedAt?: number;
  /** A satellite's. */
  target?: Event;
  /** What the house promises; of a drawn tournament, once it is full. */
  guarantee: Amount;

  entrants: Map<number, Entrant>;
  lateEntries: number;
  isClosed: boolean;
  knockOuts: number;
  tables: EventTable[];

  blinds: Blinds[];
  /** From 0. */
  level: number;
  /** Milliseconds of play, without breaks, and when they were last counted. */
  played: number;
  countedAt: number;
  breaksTaken: number;
  /** A break; without `endsAt`, by the event's clock, the last hands before it are still played. */
  pause?: { since: number; endsAt?: number };
  /** One place before the prizes the tables play hand for hand. */
  isHandForHand: boolean;
}

export interface Entrant {
  account: Account;
  entries: number;
  /** What he begins with, until he has a seat; the winner's, when it is over. */
  chips: number;
  /** Not taken yet, and asked for during a hand. */
  bullets: number;
  redeems: number;
  /** Without chips he may choose how many to redeem until then, by the event's clock. */
  choosesUntil?: number;
  timeChips: number;
  /** In his own currency; a seat that was won is not paid for, and can't be given back. */
  paid: Amount;
  hasWonSeat: boolean;
  place?: { table: EventTable; seat: Seat };
  /** How he came to his table. */
  move?: PlayerMoved;
  /** So many knock-outs came before his; who went out together shares a place. */
  outAfter?: number;
  prize?: Prize;
  /** He went out at this table while he was off line. */
  untoldAt?: Room;
}

export interface EventTable {
  room: Room;
  /** As the players count them, from 1. */
  number: number;
  isFinal: boolean;
  /** Hand for hand: it has played its hand. */
  isDone: boolean;
  close(): void;
}

export const isIn = ({ outAfter }: Entrant) => outAfter === undefined;
export const remaining = ({ entrants }: Event) => [...entrants.values()].filter(isIn);
export const chipsOf = ({ place, chips }: Entrant) => place?.seat.wallet ?? chips;
export const entriesOf = ({ entrants }: Event) => [...entrants.values()].reduce((sum, { entries }) => sum + entries, 0);
export const seatsOf = ({ room }: EventTable) => room.seats.filter((seat) => seat !== undefined);
export const isBetweenHands = (table: EventTable) => !seatsOf(table).some(table.room.dealer.isPlaying);

/** What the players have paid in; a drawn tournament pays its draw instead. */
export const poolOf = (event: Event) => (event.plan.type === 3 ? 0 : entriesOf(event) * event.plan.buyIn);

export function prizesIn(event: Event): Prize[] {
  const { plan, guarantee } = event;
  const pool = Math.max(poolOf(event), guarantee);
  return pool ? prizesOf(pool, entriesOf(event), plan.target && ticketOf(plan.target)) : [];
}

export function stageOf({ phase, isClosed, entrants, plan }: Event): TourneyStage {
  const isFull = entrants.size >= plan.maxPlayers;
  if (phase === 'over') return 6;
  if (phase !== 'running') return isFull ? 4 : 1;
  if (isClosed) return 3;
  return isFull ? 5 : 2;
}

/** Best first: those who play by their chips, then those who are out. Each list is one place. */
export function standings(event: Event): Entrant[][] {
  const playing = remaining(event).sort((a, b) => chipsOf(b) - chipsOf(a));
  const out = [...event.entrants.values()].filter((entrant) => !isIn(entrant));
  const places = new Map<number, Entrant[]>();
  for (const entrant of out.sort((a, b) => Number(b.outAfter) - Number(a.outAfter))) {
    const at = Number(entrant.outAfter);
    places.set(at, [...(places.get(at) ?? []), entrant]);
  }
  return [...playing.map((entrant) => [entrant]), ...places.values()];
}

export const levelMs = ({ plan }: Event) => plan.levelMinutes * 60_000;

/** When so much more has been played, by the clock on the wall. */
export const wallTimeAfter = ({ world }: Event, ms: number) => Math.round(Date.now() + ms / world.speed);

export const levelLeft = (event: Event) => (event.level + 1) * levelMs(event) - event.played;

/** Infinite where there are no breaks. */
export const untilBreak = ({ plan, breaksTaken, played }: Event) =>
  (plan.breaks?.every ?? Number.POSITIVE_INFINITY) * 60_000 * (breaksTaken + 1) - played;
