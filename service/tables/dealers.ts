import type { GameId } from '../../src/wire/basics';
import { openBank } from './cardTable/bank';
import { cardBrain } from './cardTable/brain';
import { poker, sakong, shortPoker } from './cardTable/cardGames';
import { dealCards } from './cardTable/cardTable';
import { openPeek } from './cardTable/peek';
import { openPot } from './cardTable/pot';
import { ggniuBrain } from './ggniu/brain';
import { dealGgniu } from './ggniu/ggniu';
import { dealVideoPoker } from './videoPoker/videoPoker';
import { pokerBrain } from './holdem/brain';
import { dealHoldem } from './holdem/holdem';
import type { Dealer, Room } from './room/room';
import type { Brain } from './room/temper';

/** Who deals which game. */
export const dealers: Partial<Record<GameId, (room: Room) => Dealer>> = {
  1: dealHoldem,
  3: dealHoldem,
  4: dealGgniu,
  6: dealHoldem,
  10: dealHoldem,
  16: dealCards(poker, openBank, openPeek),
  17: dealCards(sakong, openBank, openPeek),
  18: dealCards(shortPoker, openBank, openPeek),
  20: dealCards(poker, openPot, openPeek),
  31: dealVideoPoker,
};

/** How its bots play it. */
export const brains: Partial<Record<GameId, Brain>> = {
  1: pokerBrain,
  3: pokerBrain,
  4: ggniuBrain,
  6: pokerBrain,
  10: pokerBrain,
  16: cardBrain,
  17: cardBrain,
  18: cardBrain,
  20: cardBrain,
};
