import { GameType } from '../../src/app/GameType';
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

/** Opens the dealer of a game; ludo has none. */
export const dealers: Partial<Record<GameId, (room: Room) => Dealer>> = {
  [GameType.Holdem1]: dealHoldem,
  [GameType.Holdem3]: dealHoldem,
  [GameType.ggniu]: dealGgniu,
  [GameType.Holdem6]: dealHoldem,
  [GameType.Holdem10]: dealHoldem,
  [GameType.Masuk2]: dealMasuk,
  [GameType.Masuk5]: dealMasuk,
  [GameType.Masuk7]: dealMasuk,
  [GameType.Masuk8]: dealMasuk,
  [GameType.Masuk9]: dealMasuk,
  [GameType.Masuk11]: dealMasuk,
  [GameType.PotCeme]: dealCards(ceme, openPot, openPeek),
  [GameType.RotatingBankerCeme]: dealCards(ceme, openBank, openPeek),
  [GameType.FixedBankerCeme]: dealCards(ceme, openBank, openPeek),
  [GameType.DominoQQ]: dealDominoQQ,
  [GameType.BankerPoker]: dealCards(poker, openBank, openPeek),
  [GameType.Sakong]: dealCards(sakong, openBank, openPeek),
  [GameType.Banker6plus]: dealCards(shortPoker, openBank, openPeek),
  [GameType.PokerCeme]: dealCards(poker, openPot, openPeek),
  [GameType.BankerSKP]: dealTwoLevels,
  [GameType.GKP]: dealTwoLevels,
  [GameType.BankerGKP]: dealTwoLevels,
  [GameType.videoPoker]: dealVideoPoker,
};

/** How bots play each game. Video poker has no bots, and `service/ludo/` moves those of ludo. */
export const brains: Partial<Record<GameId, Brain>> = {
  [GameType.Holdem1]: pokerBrain,
  [GameType.Holdem3]: pokerBrain,
  [GameType.ggniu]: ggniuBrain,
  [GameType.Holdem6]: pokerBrain,
  [GameType.Holdem10]: pokerBrain,
  [GameType.Masuk2]: masukBrain,
  [GameType.Masuk5]: masukBrain,
  [GameType.Masuk7]: masukBrain,
  [GameType.Masuk8]: masukBrain,
  [GameType.Masuk9]: masukBrain,
  [GameType.Masuk11]: masukBrain,
  [GameType.PotCeme]: cardBrain,
  [GameType.RotatingBankerCeme]: cardBrain,
  [GameType.FixedBankerCeme]: cardBrain,
  [GameType.DominoQQ]: dominoQQBrain,
  [GameType.BankerPoker]: cardBrain,
  [GameType.Sakong]: cardBrain,
  [GameType.Banker6plus]: cardBrain,
  [GameType.PokerCeme]: cardBrain,
  [GameType.BankerSKP]: twoLevelsBrain,
  [GameType.GKP]: twoLevelsBrain,
  [GameType.BankerGKP]: twoLevelsBrain,
};
