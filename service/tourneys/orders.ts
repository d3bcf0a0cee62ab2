import express, { Router } from 'express';
import type { Id } from '../../src/wire/basics';
import { idOf } from '../fields';
import type { World } from '../world';
import type { Fate } from './director';
import type { Tourneys } from './index';

interface Order {
  tyid: Id;
  do: 'start' | 'break' | Fate;
  /** The login name of the player whose fate it is. */
  acc?: string;
}

/**
 * Answers "/faults/tourney", which brings about in a tournament what one would have to wait for. Like all of "/faults",
 * it is for tests, and to try things out by hand.
 */
export function tourneyOrders(world: World, tourneys: Tourneys): Router {
  return Router().post('/faults/tourney', express.json({ type: () => true }), (request, response) => {
    const order = request.body as Order;
    const directed = tourneys.find(idOf(order.tyid));
    const entrant = directed?.event.entrants.get(world.accountNamed(order.acc ?? '')?.uid ?? 0);
    if (order.do === 'start') directed?.seatPlayers();
    else if (order.do === 'break') directed?.callBreak();
    else if (entrant) directed?.order(entrant, order.do);
    response.json({ tourney: Boolean(directed), player: Boolean(entrant) });
  });
}
