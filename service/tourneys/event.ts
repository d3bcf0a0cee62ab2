import type { Amount, Blinds } from '../../src/wire/basics';
import type { PlayerMoved, TourneyStage } from '../../src/wire/tourney';
import type { Account } from '../model';
import type { Clock } from '../tables/room/clock';
import type { Room, Seat } from '../tables/room/room';
import type { World } from '../world';
import { type Prize, prizesOf } from './payouts';
import { kinds, type Plan, ticketOf } from './plans';

/** One tournament, from its announcement to the last prize. */
export interface Event {
  tyid: number;
  clubId: number;
  plan: Plan;
  world: World;
  /** The clock of levels and breaks; each table has one of its own. */
  clock: Clock;
  random: () => number;
  /** "seating": the players are at their tables and wait for the start. */
  phase: 'open' | 'seating' | 'running' | 'over';
  /** The start by the clock on the wall, in ms. A tournament that starts when it is full knows it only then. */
  startsAt: number;
  endedAt?: number;
  /** The tournament in which a satellite's winners get a seat. */
  target?: Event;
  /** The prize money that the house promises; a drawn tournament has it once it is full. */
  guarantee: Amount;

  entrants: Map<number, Entrant>;
  lateEntries: number;
  isClosed: boolean;
  knockOuts: number;
  tables: EventTable[];

  blinds: Blinds[];
  /** The number of the level, from 0. */
  level: number;
  /** The milliseconds of play, without breaks, and when they were last counted. */
  played: number;
  countedAt: number;
  breaksTaken: number;
  /** The running break; without `endsAt`, by the event's clock, the last hands before it are still played. */
  pause?: { since: number; endsAt?: number };
  /** True one place before the prizes, when the tables play hand for hand. */
  isHandForHand: boolean;
}

export interface Entrant {
  account: Account;
  entries: number;
  /** The chips with which the player begins, until he has a seat; the winner's, when it is over. */
  chips: number;
  /** Bullets that the player has not taken yet, and those that he has asked for during a hand. */
  bullets: number;
  redeems: number;
  /** The end of a broke player's time to choose his bullets, by the event's clock. */
  choosesUntil?: number;
  timeChips: number;
  /** What the player has paid, in his own currency; a seat that was won is not paid for, and can't be given back. */
  paid: Amount;
  hasWonSeat: boolean;
  place?: { table: EventTable; seat: Seat };
  /** How the player came to his table. */
  move?: PlayerMoved;
  /** The number of knock-outs before the player's; those who go out together share a place. */
  outAfter?: number;
  prize?: Prize;
  /** The table at which the player went out while he was off line. */
  untoldAt?: Room;
}

export interface EventTable {
  room: Room;
  /** The number of the table as the players count them, from 1. */
  number: number;
  isFinal: boolean;
  /** True when the table has played its hand, while all play hand for hand. */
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
export const poolOf = (event: Event) => (event.plan.type === kinds.spng ? 0 : entriesOf(event) * event.plan.buyIn);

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

/** All players, best first: those who play by their chips, then those who are out. Each list is one place. */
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

/** The moment, by the clock on the wall, at which so much more has been played. */
export const wallTimeAfter = ({ world }: Event, ms: number) => Math.round(Date.now() + ms / world.speed);

export const levelLeft = (event: Event) => (event.level + 1) * levelMs(event) - event.played;

/** The time of play until the next break; infinite where there are none. */
export const untilBreak = ({ plan, breaksTaken, played }: Event) =>
  (plan.breaks?.every ?? Number.POSITIVE_INFINITY) * 60_000 * (breaksTaken + 1) - played;
