import type { GameId } from '../../src/wire/basics';
import { openBank } from './cardTable/bank';
import { cardBrain } from './cardTable/brain';
import { poker, sakong, shortPoker } from './cardTable/cardGames';
import { dealCards } from './cardTable/cardTable';
import { openPeek } from './cardTable/peek';
import { openPot } from './cardTable/pot';
import { dominoQQBrain } from './domino/brain';
import { ceme } from './domino/ceme';
import { dealDominoQQ } from './domino/dominoQQ';
import { pokerBrain } from './holdem/brain';
import { dealHoldem } from './holdem/holdem';
import type { Dealer, Room } from './room/room';
import type { Brain } from './room/temper';

/** Who deals which game. */
export const dealers: Partial<Record<GameId, (room: Room) => Dealer>> = {
  1: dealHoldem,
  3: dealHoldem,
  6: dealHoldem,
  10: dealHoldem,
  12: dealCards(ceme, openPot, openPeek),
  13: dealCards(ceme, openBank, openPeek),
  14: dealCards(ceme, openBank, openPeek),
  15: dealDominoQQ,
  16: dealCards(poker, openBank, openPeek),
  17: dealCards(sakong, openBank, openPeek),
  18: dealCards(shortPoker, openBank, openPeek),
  20: dealCards(poker, openPot, openPeek),
};

/** How its bots play it. */
export const brains: Partial<Record<GameId, Brain>> = {
  1: pokerBrain,
  3: pokerBrain,
  6: pokerBrain,
  10: pokerBrain,
  12: cardBrain,
  13: cardBrain,
  14: cardBrain,
  15: dominoQQBrain,
  16: cardBrain,
  17: cardBrain,
  18: cardBrain,
  20: cardBrain,
};
