import type { HandRank, TileId } from '../../../src/wire/basics';
import type { DominoHand } from '../../../src/wire/dominoQQ';
import { bestTileWorth, isDouble, pips, scoreOf } from './tiles';

/** Hands of four tiles that count as a whole and beat all scores, the best first. */
const specials: [HandRank, (tiles: TileId[]) => boolean][] = [
  ['sixDewa', (tiles) => tiles.every((tile) => pips(tile) === 6)],
  ['double', (tiles) => tiles.every(isDouble)],
  ['pureLarge', (tiles) => pips(...tiles) >= 39],
  ['pureSmall', (tiles) => pips(...tiles) <= 9],
];

/** Lays three or four tiles of domino qq as they count: the best pair first, then the rest. */
export function arrange(tiles: TileId[]): DominoHand {
  const ways = tiles.flatMap((one, index) =>
    tiles.slice(index + 1).map((other) => {
      const remaining = tiles.filter((tile) => tile !== one && tile !== other);
      return { cards: [one, other, ...remaining], scores: [scoreOf([one, other]), scoreOf(remaining)] };
    }),
  );
  const best = ways.reduce((top, way) => (pairValue(way.scores) > pairValue(top.scores) ? way : top));
  const special = tiles.length === 4 ? specials.find(([, fits]) => fits(tiles)) : undefined;
  return { ...best, type: special?.[0] ?? 'none' };
}

/** How strong a hand is. No two are equal: there is each tile only once. */
export function strengthOf({ cards, scores, type }: DominoHand): number {
  const special = specials.findIndex(([name]) => name === type);
  // A pair value is 99 at most, so every special hand is above it.
  return 1000 * (special < 0 ? pairValue(scores) : 200 - special) + bestTileWorth(cards);
}

/** The two scores of a hand as one number, by which hands are compared. */
const pairValue = ([high = 0, low = 0]: number[]) => 10 * high + low;
