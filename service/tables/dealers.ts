import type { GameId } from '../../src/wire/basics';
import { openBank } from './bank';
import { poker, sakong, shortPoker } from './cardGames';
import { dealCards } from './cardTable';
import { dealHoldem } from './holdem';
import { openPot } from './pot';
import type { Dealer, Room } from './room';

/** Who deals which game. A game without a dealer has no rooms yet. */
export const dealers: Partial<Record<GameId, (room: Room) => Dealer>> = {
  1: dealHoldem,
  3: dealHoldem,
  6: dealHoldem,
  10: dealHoldem,
  16: dealCards(poker, openBank),
  17: dealCards(sakong, openBank),
  18: dealCards(shortPoker, openBank),
  20: dealCards(poker, openPot),
};
