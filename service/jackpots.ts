import { GameType, isGame } from '../src/app/GameType';
import type { HandRank } from '../src/wire/basics';

/** Hands that win a jackpot, and how many times its price they pay. */
export function payouts(gid: number): { name: HandRank; odds: number }[] {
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
  // Jackpots of thirteen cards, among which few hands are rare.
  const thirteen: [HandRank, number][] = [
    ['straightFlush', 25],
    ['fourOfAKind', 10],
  ];
  return (
    isGame(gid, 'PotCeme', 'RotatingBankerCeme', 'FixedBankerCeme', 'DominoQQ')
      ? domino
      : gid === GameType.Masuk11
        ? thirteen
        : cards
  ).map(([name, odds]) => ({
    name,
    odds,
  }));
}
