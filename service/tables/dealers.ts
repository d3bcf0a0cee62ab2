import type { GameId } from '../../src/wire/basics';
import { openBank } from './cardTable/bank';
import { cardBrain } from './cardTable/brain';
import { poker, sakong, shortPoker } from './cardTable/cardGames';
import { dealCards } from './cardTable/cardTable';
import { openPeek } from './cardTable/peek';
import { openPot } from './cardTable/pot';
import { dealTwoLevels, twoLevelsBrain } from './cardTable/twoLevels';
import { dominoQQBrain } from './domino/brain';
import { ceme } from './domino/ceme';
import { dealDominoQQ } from './domino/dominoQQ';
import { ggniuBrain } from './ggniu/brain';
import { dealGgniu } from './ggniu/ggniu';
import { pokerBrain } from './holdem/brain';
import { dealHoldem } from './holdem/holdem';
import { masukBrain } from './masuk/brain';
import { dealMasuk } from './masuk/masuk';
import type { Dealer, Room } from './room/room';
import type { Brain } from './room/temper';
import { dealVideoPoker } from './videoPoker/videoPoker';

/** Opens the dealer of each game. */
export const dealers: Partial<Record<GameId, (room: Room) => Dealer>> = {
  1: dealHoldem,
  3: dealHoldem,
  4: dealGgniu,
  6: dealHoldem,
  10: dealHoldem,
  2: dealMasuk,
  5: dealMasuk,
  7: dealMasuk,
  8: dealMasuk,
  9: dealMasuk,
  11: dealMasuk,
  12: dealCards(ceme, openPot, openPeek),
  13: dealCards(ceme, openBank, openPeek),
  14: dealCards(ceme, openBank, openPeek),
  15: dealDominoQQ,
  16: dealCards(poker, openBank, openPeek),
  17: dealCards(sakong, openBank, openPeek),
  18: dealCards(shortPoker, openBank, openPeek),
  20: dealCards(poker, openPot, openPeek),
  19: dealTwoLevels,
  22: dealTwoLevels,
  23: dealTwoLevels,
  31: dealVideoPoker,
};

/** How the bots of each game play it. */
export const brains: Partial<Record<GameId, Brain>> = {
  1: pokerBrain,
  3: pokerBrain,
  4: ggniuBrain,
  6: pokerBrain,
  10: pokerBrain,
  2: masukBrain,
  5: masukBrain,
  7: masukBrain,
  8: masukBrain,
  9: masukBrain,
  11: masukBrain,
  12: cardBrain,
  13: cardBrain,
  14: cardBrain,
  15: dominoQQBrain,
  16: cardBrain,
  17: cardBrain,
  18: cardBrain,
  20: cardBrain,
  19: twoLevelsBrain,
  22: twoLevelsBrain,
  23: twoLevelsBrain,
};
