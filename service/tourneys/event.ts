import { TourneyKind } from '../../src/app/GameType';
import { Stage } from '../../src/tourney/words/stages';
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
  /** The tournament's number, by which clients know it. */
  tyid: number;
  clubId: number;
  plan: Plan;
  world: World;
  /** The tournament's clock; each table has one of its own. */
  clock: Clock;
  random: () => number;
  /** How far the tournament is. In "seating" the players are at their tables and wait for the start. */
  phase: 'open' | 'seating' | 'running' | 'over';
  /**
   * The start by the clock on the wall, in ms. For a tournament that starts when it is full, it is the time of the
   * announcement until then.
   */
  startsAt: number;
  endedAt?: number;
  /** The tournament in which a satellite's winners get a seat. */
  target?: Event;
  /** The prize money that the house promises. Where it is drawn by lot, it is known once the tournament is full. */
  guarantee: Amount;

  entrants: Map<number, Entrant>;
  /** The number of players who have come after the start; those who enter again are not counted. */
  lateEntries: number;
  /** True when nobody can register any more. */
  isClosed: boolean;
  /** How often players were knocked out; those who go out together count once. */
  knockOuts: number;
  tables: EventTable[];

  /** The stakes of each level. */
  blinds: Blinds[];
  /** The number of the level, from 0. */
  level: number;
  /** The milliseconds of play so far, without breaks. */
  played: number;
  /** When `played` was last counted, by the event's clock. */
  countedAt: number;
  breaksTaken: number;
  /** The running break. It has no `endsAt` while the last hands before it are still played. */
  pause?: { since: number; endsAt?: number };
  /** True one place before the prizes, when the tables play hand for hand. */
  isHandForHand: boolean;
}

/** A player who has registered for a tournament. */
export interface Entrant {
  account: Account;
  /** How often the player has entered; an entry that he has taken back does not count. */
  entries: number;
  /** The player's chips while he has no seat; at a table, his seat has them. */
  chips: number;
  /** The stacks of chips that the player may still take. */
  bullets: number;
  /** The bullets that the player has asked for during a hand, and gets after it. */
  redeems: number;
  /** The end of a broke player's time to choose his bullets, by the event's clock. */
  choosesUntil?: number;
  timeChips: number;
  /** The price of the player's latest entry, in his own currency; 0 for a seat that he has won. */
  paid: Amount;
  /** True when the player has won his seat here in a satellite: he can't unregister then. */
  hasWonSeat: boolean;
  /** The player's table and seat, while he has one. */
  sitsAt?: { table: EventTable; seat: Seat };
  /** The message that has led the player to his table. */
  move?: PlayerMoved;
  /** The number of the knock-out in which the player went out; absent while he is in, and if he stays to the end. */
  outAfter?: number;
  prize?: Prize;
  /** The table that tells the player when he is back on line that the tournament is over for him. */
  untoldAt?: Room;
}

/** A table of a tournament. */
export interface EventTable {
  room: Room;
  /** The number of the table as the players count them, from 1. */
  number: number;
  isFinal: boolean;
  /** True when the table has played its hand, while all play hand for hand. */
  isDone: boolean;
  close(): void;
}

export const isStillIn = ({ outAfter }: Entrant) => outAfter === undefined;
export const remaining = ({ entrants }: Event) => [...entrants.values()].filter(isStillIn);
/** A player's chips: those at his seat, or those that he keeps without one. */
export const chipsOf = ({ sitsAt, chips }: Entrant) => sitsAt?.seat.wallet ?? chips;
/** The number of entries so far; a player who has entered again counts again. */
export const entriesOf = ({ entrants }: Event) => [...entrants.values()].reduce((sum, { entries }) => sum + entries, 0);
/** The taken seats of a table. */
export const seatsOf = ({ room }: EventTable) => room.seats.filter((seat) => seat !== undefined);
/** Whether nobody at a table takes part in a running hand. */
export const isBetweenHands = (table: EventTable) => !seatsOf(table).some(table.room.dealer.isPlaying);

/** The buy-ins of all entries; 0 where the prize is drawn by lot, since it doesn't come from them. */
export const poolOf = (event: Event) =>
  event.plan.type === TourneyKind.spng ? 0 : entriesOf(event) * event.plan.buyIn;

/** The prizes as they are now, best place first. */
export function prizesIn(event: Event): Prize[] {
  const { plan, guarantee } = event;
  const pool = Math.max(poolOf(event), guarantee);
  return pool ? prizesOf(pool, entriesOf(event), plan.target && ticketOf(plan.target)) : [];
}

/** The stage of a tournament, as clients know it. */
export function stageOf({ phase, isClosed, entrants, plan }: Event): TourneyStage {
  const isFull = entrants.size >= plan.maxPlayers;
  if (phase === 'over') return Stage.Over;
  if (phase !== 'running') return isFull ? Stage.FullBeforeStart : Stage.Open;
  if (isClosed) return Stage.Running;
  return isFull ? Stage.FullRunning : Stage.LateEntry;
}

/** All players, best first: those who play, by their chips, and then those who are out. Each list is one place. */
export function standings(event: Event): Entrant[][] {
  const playing = remaining(event).sort((a, b) => chipsOf(b) - chipsOf(a));
  const knockedOut = [...event.entrants.values()].filter((entrant) => !isStillIn(entrant));
  const places = new Map<number, Entrant[]>();
  for (const entrant of knockedOut.sort((a, b) => Number(b.outAfter) - Number(a.outAfter))) {
    const knockOut = Number(entrant.outAfter);
    places.set(knockOut, [...(places.get(knockOut) ?? []), entrant]);
  }
  return [...playing.map((entrant) => [entrant]), ...places.values()];
}

/** The milliseconds of play that a level lasts. */
export const levelMs = ({ plan }: Event) => plan.levelMinutes * 60_000;

/** The moment, by the clock on the wall, at which this much more of the game's time has passed. */
export const wallTimeAfter = ({ world }: Event, ms: number) => Math.round(Date.now() + ms / world.speed);

/** The milliseconds of play until the next level. */
export const levelLeft = (event: Event) => (event.level + 1) * levelMs(event) - event.played;

/** The milliseconds of play until the next break; infinite where there are none. */
export const untilBreak = ({ plan, breaksTaken, played }: Event) =>
  (plan.breaks?.every ?? Number.POSITIVE_INFINITY) * 60_000 * (breaksTaken + 1) - played;
