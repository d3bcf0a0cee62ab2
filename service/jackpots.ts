import { GameType, isGame } from '../src/app/GameType';
import type { HandRank } from '../src/wire/basics';

/** The hands that win a game's jackpot, and how many times the player's stake on it each of them pays. */
export function payouts(gid: number): { name: HandRank; odds: number }[] {
  // Four tiles of six pips each, four with equal halves, 39 pips or more in all, and 9 or fewer. The ceme games list
  // these hands too, but none is made there: their hands have two tiles.
  const domino: [HandRank, number][] = [
    ['sixDewa', 5000],
    ['double', 1000],
    ['pureLarge', 500],
    ['pureSmall', 500],
  ];
  const cards: [HandRank, number][] = [
    ['royalFlush', 5000],
    ['straightFlush', 1000],
    ['fourOfAKind', 200],
    ['fullHouse', 10],
  ];
  // Among thirteen cards good hands are less rare, so they pay less.
  const thirteenCards: [HandRank, number][] = [
    ['straightFlush', 25],
    ['fourOfAKind', 10],
  ];
  return (
    isGame(gid, 'PotCeme', 'RotatingBankerCeme', 'FixedBankerCeme', 'DominoQQ')
      ? domino
      : gid === GameType.Masuk11
        ? thirteenCards
        : cards
  ).map(([name, odds]) => ({
    name,
    odds,
  }));
}
