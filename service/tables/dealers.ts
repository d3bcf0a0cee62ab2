import type { GameId } from '../../src/wire/basics';
import { openBank } from './bank';
import { poker, sakong, shortPoker } from './cardGames';
import { dealCards } from './cardTable';
import type { Rounds } from './history';
import { dealHoldem } from './holdem';
import { openPot } from './pot';
import type { Dealer, Room } from './room';

/** Opens a game at a table; the finished rounds can be looked up. */
export type Deal = (room: Room) => Dealer & { history: Rounds };

/** Who deals which game. A game without a dealer has no rooms yet. */
export const dealers: Partial<Record<GameId, Deal>> = {
  1: dealHoldem,
  3: dealHoldem,
  6: dealHoldem,
  10: dealHoldem,
  16: dealCards(poker, openBank),
  17: dealCards(sakong, openBank),
  18: dealCards(shortPoker, openBank),
  20: dealCards(poker, openPot),
};
