import type { Id } from '../../src/wire/basics';
import type { PlayerMoved } from '../../src/wire/tourney';
import { addBot } from '../bots';
import { fieldsOf, idOf } from '../fields';
import { createRandom } from '../luck';
import type { Account } from '../model';
import { isRepeated } from '../repeats';
import type { Sockets } from '../sockets';
import type { TableRooms } from '../tables';
import { dealers } from '../tables/dealers';
import { createClock } from '../tables/room/clock';
import { spare, terseMove } from '../terse';
import type { World } from '../world';
import { type Directed, direct, seatingSeconds } from './director';
import type { Event } from './event';
import type { House } from './floor';
import { blindsOf, type Plan, plans } from './plans';
import { liveData } from './words';

export interface Tourneys {
  /** The tournaments of a club that are not over. The programme begins when somebody first asks for it. */
  inClub(clubId: number): Event[];
  ended(clubId: number): Event[];
  find(tyid: Id | undefined): Directed | undefined;
  /**
   * Adds a tournament for a test. It starts when `seatPlayers` is called or, without a timetable, when it is full, but
   * not by itself at `startsAt`.
   */
  add(clubId: number, plan: Plan, startsAt?: number): Directed;
  /** Lets bots fill a tournament that waits until it is full, when somebody has entered. Any other stays as it is. */
  fillWithBots(directed: Directed): void;
  close(): void;
}

const MINUTE_MS = 60_000;
const DAY_MS = 24 * 60 * MINUTE_MS;
/** The number of ended tournaments of a club that can be looked up. */
const mostEnded = 200;

/** The programme of the clubs, and what the session's socket tells of it. */
export function createTourneys(
  world: World,
  { info }: Pick<Sockets, 'info'>,
  rooms: Pick<TableRooms, 'add'>,
): Tourneys {
  const directedById = new Map<string, Directed>();
  /** The clubs whose programme has begun. */
  const begun = new Set<number>();
  const bots: Account[] = [];
  // The numbers that a tournament and a table were given last.
  let [lastEvent, lastTable] = [7000, 20_000];

  const house: House = {
    nextTableId: () => ++lastTable,
    open: rooms.add,
    tell: ({ uid }, move) => tellMove(info.to(`player ${uid}`), move),
  };

  /**
   * Tells a client to which table its player is brought. A terse service leaves out what it may, and a repeating one
   * says it twice.
   */
  function tellMove(to: { emit(event: 'playerMoved', move: PlayerMoved): unknown }, move: PlayerMoved): void {
    const said = world.isTerse ? (spare([{ playerMoved: terseMove }], 'playerMoved', move) as PlayerMoved) : move;
    for (let times = isRepeated(world, 'playerMoved') ? 2 : 1; times; times--) to.emit('playerMoved', said);
  }

  const eventsOf = (clubId: number) =>
    [...directedById.values()].map(({ event }) => event).filter((event) => event.clubId === clubId);
  const nextOf = (clubId: number, plan: Plan | undefined) =>
    eventsOf(clubId).find((event) => event.plan === plan && event.phase === 'open');

  /** A bot that plays tournaments only, and several at once. */
  function botAt(n: number): Account {
    bots[n] ??= addBot(world, n);
    return bots[n];
  }

  function enterBot({ event, enter }: Directed): void {
    // Tournaments that follow one another begin with different bots.
    let n = ((event.tyid * 17) % 40) + event.entrants.size;
    while (event.entrants.has(botAt(n).uid)) n++;
    const bullets = 1 + Math.floor(event.random() * event.plan.bullets);
    enter(botAt(n), bullets);
  }

  function add(clubId: number, plan: Plan, startsAt = Date.now()): Directed {
    const tyid = ++lastEvent;
    const event: Event = {
      tyid,
      clubId,
      plan,
      world,
      clock: createClock(world.speed),
      random: createRandom(tyid),
      phase: 'open',
      startsAt,
      target: nextOf(clubId, plan.target),
      guarantee: plan.guarantee,
      entrants: new Map(),
      lateEntries: 0,
      isClosed: false,
      knockOuts: 0,
      tables: [],
      blinds: blindsOf(plan),
      level: 0,
      played: 0,
      countedAt: 0,
      breaksTaken: 0,
      isHandForHand: false,
    };
    const directed = direct(event, house);
    directedById.set(String(tyid), directed);
    while (event.entrants.size < plan.bots) enterBot(directed);
    return directed;
  }

  /**
   * Announces the next tournament of a kind. One with a timetable starts on the minute, since the start that players
   * read has no seconds.
   */
  function announce(clubId: number, plan: Plan): void {
    if (!plan.startsEvery) return void add(clubId, plan);
    const every = plan.startsEvery * MINUTE_MS;
    const startsAt = Math.ceil((Date.now() + (seatingSeconds + 1) * 1000) / every) * every;
    const { event, seatPlayers } = add(clubId, plan, startsAt);
    event.clock.afterReal((startsAt - Date.now()) / 1000 - seatingSeconds, () =>
      seatPlayers((startsAt - Date.now()) / 1000),
    );
  }

  /** Adds a past tournament, which bots have played among themselves. */
  function addPast(clubId: number, plan: Plan, startsAt: number): void {
    const directed = add(clubId, { ...plan, bots: plan.startsEvery ? plan.bots : plan.maxPlayers - 1 });
    const { event } = directed;
    // A tournament that waits until it is full starts with this bot, any other with the next line.
    enterBot(directed);
    directed.seatPlayers();
    event.clock.skip(() => event.phase === 'over');
    Object.assign(event, { startsAt, endedAt: startsAt + event.played });
  }

  /** Keeps one tournament of each kind open, and forgets the oldest past ones. The first time it also makes some up. */
  function keepProgramme(clubId: number): void {
    const offered = plans[clubId]?.filter(({ gameId }) => dealers[gameId]) ?? [];
    for (const plan of offered) if (!nextOf(clubId, plan)) announce(clubId, plan);
    for (const { tyid } of eventsOf(clubId)
      .filter(({ phase }) => phase === 'over')
      .slice(0, -mostEnded))
      directedById.delete(String(tyid));
    if (begun.has(clubId)) return;
    begun.add(clubId);
    for (const [n, plan] of offered.entries()) {
      if (plan.hasPast)
        for (const days of [4, 1, 0]) addPast(clubId, plan, Date.now() - days * DAY_MS - (20 + n) * MINUTE_MS);
    }
    // One more of the first kind is under way when somebody first looks.
    if (offered[0]) add(clubId, offered[0]).seatPlayers(0);
  }

  /** The sockets that want live data, each with the number of the tournament. */
  const watchers = new Map<{ emit(event: 'fullTourneyData', json: string): unknown }, Id | undefined>();

  /** Sends live data to those who want it: to all, or to one who has just asked. */
  function tellWatchers(onlySocket?: object): void {
    const texts = new Map<Event, string>();
    for (const [socket, tyid] of watchers) {
      const event = directedById.get(String(tyid))?.event;
      if (!event || event.phase === 'open' || (onlySocket && socket !== onlySocket)) continue;
      if (!texts.has(event)) texts.set(event, JSON.stringify(liveData(event)));
      socket.emit('fullTourneyData', texts.get(event) as string);
    }
  }
  const timer = setInterval(tellWatchers, 1000);

  info.on('connection', (socket) => {
    const { uid } = socket.handshake.query;
    void socket.join(`player ${uid}`);
    // The player may have been seated or moved while he was away.
    for (const { event } of directedById.values()) {
      const entrant = event.entrants.get(Number(uid));
      // This tells him his last move again. Some servers then still call it a re-entry, and a terse service does as
      // they do.
      if (entrant?.sitsAt && entrant.move)
        tellMove(socket, { ...entrant.move, ...(!world.isTerse && { isReEntry: 0 }) });
    }
    socket.on('subscribeTourneyData', (sent) => {
      watchers.set(socket, idOf(fieldsOf(sent).tyid));
      tellWatchers(socket);
    });
    socket.on('unsubscribeTourneyData', () => watchers.delete(socket));
    socket.on('disconnect', () => watchers.delete(socket));
  });

  const programme = (clubId: number) => {
    keepProgramme(clubId);
    return eventsOf(clubId);
  };

  return {
    inClub: (clubId) => programme(clubId).filter(({ phase }) => phase !== 'over'),
    ended: (clubId) => programme(clubId).filter(({ phase }) => phase === 'over'),
    find: (tyid) => directedById.get(String(tyid)),
    add,
    fillWithBots(directed) {
      const { event } = directed;
      const arrive = () => {
        const isWanted = [...event.entrants.values()].some(({ account }) => !account.isBot);
        if (event.phase !== 'open' || !isWanted) return;
        enterBot(directed);
        event.clock.after(2000, arrive);
      };
      if (!event.plan.startsEvery) event.clock.after(5000, arrive);
    },
    close() {
      clearInterval(timer);
      for (const { event } of directedById.values()) event.clock.close();
    },
  };
}
