import express, { Router } from 'express';
import { sameId } from '../../src/app/ids';
import type { Id } from '../../src/wire/basics';
import { fieldsOf, idOf, wholeNumberOf } from '../fields';
import { createRandom } from '../luck';
import type { World } from '../world';
import { Room, type RoomPlan } from './room';

/** The tambola rooms. */
export interface Hall {
  /** All rooms, as they are now. They open when somebody first looks. */
  rooms(): Room[];
  room(tid: Id | undefined): Room | undefined;
  random: () => number;
  close(): void;
}

/**
 * The rooms, from the cheapest price group (`rangeType`) on. In the first room, a quick one, a round takes about two
 * minutes. Prices are in cents, times in seconds.
 */
const PLANS: RoomPlan[] = [
  { id: 3201, name: 'Espresso', rangeType: 1, price: 100, oneBallTime: 1, pause: 45 },
  { id: 3202, name: 'Piazza', rangeType: 1, price: 100, oneBallTime: 3, pause: 60 },
  { id: 3203, name: 'Broadway', rangeType: 2, price: 250, oneBallTime: 3, pause: 60 },
  { id: 3204, name: 'Harlem', rangeType: 2, price: 250, oneBallTime: 4, pause: 60 },
  { id: 3205, name: 'Lotus', rangeType: 3, price: 500, oneBallTime: 3, pause: 60 },
  { id: 3206, name: 'Marigold', rangeType: 3, price: 500, oneBallTime: 4, pause: 60 },
  { id: 3207, name: 'Sphinx', rangeType: 4, price: 2500, oneBallTime: 5, pause: 90 },
];

/** Prepares the tambola rooms. `seed` settles their luck. */
export function createHall(world: World, seed = 1): Hall {
  // Tambola has luck of its own: the cards at the tables don't depend on whether it is played.
  const random = createRandom(seed);
  let openRooms: Room[] | undefined;
  let timer: ReturnType<typeof setInterval> | undefined;

  function open(plan: RoomPlan, index: number): Room {
    const room = new Room(plan, world, random);
    // Each room has a round behind it; in every other one, some balls of the next have fallen.
    room.skipTo('end');
    const ball = index * 9;
    if (index % 2) room.skipTo(ball);
    return room;
  }

  function rooms(): Room[] {
    openRooms ??= PLANS.map(open);
    timer ??= setInterval(rooms, 250).unref();
    for (const room of openRooms) room.catchUp();
    return openRooms;
  }

  return {
    rooms,
    room: (tid) => rooms().find(({ plan }) => sameId(plan.id, tid)),
    random,
    close: () => clearInterval(timer),
  };
}

/**
 * Answers "/faults/tambola", which lets a room leap ahead, as `skipTo` does. Like all of "/faults", it is for tests,
 * and to try things out by hand.
 */
export function tambolaOrders(hall: Hall): Router {
  return Router().post('/faults/tambola', express.json({ type: () => true }), (request, response) => {
    const { tid, to } = fieldsOf(request.body);
    const room = hall.room(idOf(tid));
    room?.skipTo(wholeNumberOf(to) ?? (to === 'end' ? 'end' : 'start'));
    response.json({ rooms: room ? 1 : 0 });
  });
}
