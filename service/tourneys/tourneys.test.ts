import { afterEach, expect, test } from 'vitest';
import type { PollPlayer } from '../../src/wire/betting';
import type { PlayerMoved } from '../../src/wire/tourney';
import { addClubs } from '../clubs';
import { ClubId } from '../model';
import type { Sockets } from '../sockets';
import type { Room } from '../tables/room/room';
import { createWorld } from '../world';
import { chipsOf, type Entrant, entriesOf, isBetweenHands, poolOf, remaining, seatsOf } from './event';
import { createTourneys } from './index';
import { prizesOf, sharePlaces } from './payouts';
import { type Plan, plans } from './plans';
import { award, unregister } from './register';

const planNamed = (name: string) => plans[ClubId.globalLobby]?.find((plan) => plan.name === name) as Plan;
let close = () => {};
afterEach(() => close());

/**
 * Opens a tournament for Ann, without sockets: she joins each table to which she is led, and goes all in if she may.
 */
function open(plan: Plan) {
  const world = createWorld();
  addClubs(world);
  const rooms = new Map<string, Room>();
  const moves: PlayerMoved[] = [];
  const heard = new Set<string>();
  const info = { on() {}, to: () => ({ emit: (_: string, move: PlayerMoved) => moves.push(move) }) };
  const add = (room: Room) => {
    rooms.set(String(room.table.id), room);
    return room.close;
  };
  const tourneys = createTourneys(world, { info } as unknown as Sockets, { add });
  const target = plan.target && tourneys.add(ClubId.globalLobby, plan.target).event;
  const directed = tourneys.add(ClubId.globalLobby, plan, Date.now() + 3_600_000);
  const { event } = directed;
  const ann = world.addAccount({ acc: 'ann', clubs: [ClubId.globalLobby] });
  world.change(ann, ClubId.globalLobby, 1000);
  close = () => {
    tourneys.close();
    for (const room of rooms.values()) room.close();
  };

  function follow({ tid }: PlayerMoved): void {
    const room = rooms.get(String(tid)) as Room;
    const send = (said: string, [poll]: unknown[]) => {
      heard.add(said);
      if (said !== 'pollPlayer') return;
      const { canAllIn, canCheck } = (poll as PollPlayer).betLimit ?? {};
      const command = canAllIn ? 'allIn' : canCheck ? 'check' : 'call';
      room.clock.after(100, () => room.hear(person, 'gameControl', [{ command }]));
    };
    const person = room.join(ann, ClubId.globalLobby, { send, close() {} });
  }

  /**
   * Lets the tournament go on, second by second, until `until` is true, for an hour at most; `each` is called after
   * each second.
   */
  function run(until: () => boolean, each = () => {}): void {
    for (let second = 0; second < 3600 && !until(); second++) {
      for (const move of moves.splice(0)) follow(move);
      for (const { clock } of [event, ...event.tables.map(({ room }) => room)]) {
        let isDue = false;
        clock.after(1000, () => {
          isDue = true;
        });
        clock.skip(() => isDue);
      }
      each();
    }
  }
  return { ...directed, tourneys, directed, target, world, ann, heard, run };
}

/** The names of plans, one for each game and each kind of tournament. */
const offered = [
  'Quick Cup',
  'Domino Dash',
  'Ticket Race',
  'Omaha Rupiah',
  'Short Deck Freeroll',
  'Six Pack',
  'Gold Draw',
];

test.each(offered)('%s is played to its end; no chip and no cent is lost', (name) => {
  const plan = planNamed(name);
  const { event, directed, tourneys, enter, seatPlayers, run, ann, heard } = open(plan);
  enter(ann, 1);
  // In those that start by the clock, the players are seated now; the others start as soon as they are full.
  if (plan.startsEvery) seatPlayers();
  else tourneys.fillWithBots(directed);
  run(
    () => event.phase === 'over',
    () => {
      if (!event.tables.length || !event.tables.every(isBetweenHands)) return;
      const held = remaining(event).reduce((sum, each) => sum + chipsOf(each) + each.bullets * plan.chips, 0);
      expect(held).toBe(entriesOf(event) * plan.bullets * plan.chips);
      expect(event.tables.flatMap(seatsOf)).toHaveLength(remaining(event).length);
    },
  );
  expect(event.phase).toBe('over');
  // The stakes grow so fast that all is over within ten minutes of play.
  expect(event.played).toBeLessThan(10 * 60_000);
  const paid = [...event.entrants.values()].reduce((sum, { prize }) => sum + Math.round((prize?.amount ?? 0) * 100), 0);
  expect(paid).toBe(100 * Math.max(poolOf(event), event.guarantee));
  expect(heard.has('tourneyLosers') || heard.has('tourneyWinners')).toBe(true);
});

test('a player pays once, gets it back, re-enters as often as allowed, and is paid his prize', () => {
  const { event, enter, seatPlayers, order, run, world, ann } = open({ ...planNamed('Quick Cup'), reEntries: 1 });
  const annsEntry = () => event.entrants.get(ann.uid) as NonNullable<ReturnType<typeof event.entrants.get>>;
  // She begins with two of her three bullets.
  enter(ann, 2);
  expect(() => enter(ann, 1)).toThrow('already');
  // An entry costs 100, and a fee of 10.
  expect(world.credit(ann, ClubId.globalLobby)).toBe(890);
  unregister(event, ann);
  expect(world.credit(ann, ClubId.globalLobby)).toBe(1000);
  expect(() => enter(ann, 4)).toThrow('bullets');

  enter(ann, 1);
  seatPlayers();
  expect(() => unregister(event, ann)).toThrow('started');
  // She loses her chips and all her bullets.
  order(annsEntry(), 'out');
  run(() => !annsEntry().sitsAt);
  // She pays 110 once more, and begins with all three bullets of 1000 chips.
  enter(ann, 3);
  expect([annsEntry().entries, chipsOf(annsEntry()), world.credit(ann, ClubId.globalLobby)]).toEqual([2, 3000, 780]);
  order(annsEntry(), 'win');
  run(() => event.phase === 'over');
  // The winner gets half of the guaranteed 2500.
  expect(world.credit(ann, ClubId.globalLobby)).toBe(780 + 1250);
});

test('a satellite plays hand for hand before its prizes, and its winner has a seat that he cannot give back', () => {
  // The house promises 960, which are three seats in the target at 320. In the plan, `seats` are those of each table.
  const { event, target, enter, seatPlayers, run, ann, heard } = open({
    ...planNamed('Ticket Race'),
    seats: 2,
    bots: 5,
    guarantee: 960,
  });
  enter(ann, 1);
  // With so many chips she wins.
  Object.assign(event.entrants.get(ann.uid) ?? {}, { chips: 1e7 });
  seatPlayers();
  run(() => event.phase === 'over');
  expect(heard).toContain('handForHandStart');
  expect(target && (() => unregister(target, ann))).toThrow('not allowed');
});

test('a full tournament can be left until it starts, and whoever wins a seat there is paid its worth', () => {
  const grand = planNamed('Ticket Race').target as Plan;
  // Where a start comes every ten minutes, players can leave until five minutes before it.
  const { event, enter, world, ann } = open({
    ...planNamed('Ticket Race'),
    startsEvery: 10,
    bots: 0,
    maxPlayers: 2,
    target: { ...grand, bots: 0, maxPlayers: 0 },
  });
  enter(ann, 1);
  const entrant = event.entrants.get(ann.uid) as Entrant;
  const credit = world.credit(ann, ClubId.globalLobby);
  // So shortly before the start, nobody can leave a tournament that still has a place.
  event.startsAt = Date.now() + 60_000;
  expect(() => unregister(event, ann)).toThrow('not allowed');
  // The tournament in which she wins a seat has no places at all, so it is full.
  award(event, entrant, { amount: 320, isTicket: true }, 1);
  expect(world.credit(ann, ClubId.globalLobby)).toBe(credit + 320);
  event.plan.maxPlayers = 1;
  unregister(event, ann);
  expect(event.entrants.size).toBe(0);
});

// Prizes depend on the pool, the number of entries, and at a satellite the worth of a seat. Those who share prizes are
// given by their best place and their number.
test.each([
  ['odd cents go to the winner', prizesOf(100.01, 12), [50.01, 30, 20]],
  ['a satellite pays seats, and what is left over to the next player', prizesOf(700, 14, 320), [320, 320, 60]],
  ['two share the last prize', sharePlaces(prizesOf(100.01, 12), 3, 2), [10, 10]],
  ['two share the last seat and what is left over', sharePlaces(prizesOf(700, 14, 320), 2, 2), [190, 190]],
])('%s', (_, prizes, amounts) => {
  expect(prizes.map(({ amount }) => amount)).toEqual(amounts);
});
