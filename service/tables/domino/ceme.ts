import type { TileId } from '../../../src/wire/basics';
import type { CardGame } from '../cardTable/cardGames';
import { bestTileWorth, packTiles, scoreOf } from './tiles';

/**
 * Ceme: two tiles, and the last digit of their pips. The banker wins a tie, and pays twice for a nine; a player loses
 * his bet only once (`maxMultiplier`). Nobody wins a side bet at a tie. Where all play for one pot, the better tile
 * decides a tie.
 */
export const ceme: CardGame<TileId> = {
  pack: packTiles,
  handSize: 2,
  commonCount: 0,
  maxMultiplier: 1,
  judge: (hands) =>
    hands.map((tiles) => ({ score: scoreOf(tiles), strength: 1000 * scoreOf(tiles) + bestTileWorth(tiles) })),
  againstBanker: ({ score }, banker) => (score <= banker.score ? -1 : score === 9 ? 2 : 1),
  againstPlayer: ({ score }, other) => score - other.score,
  write: ({ cards, score }) => ({ cards, point: score }),
};
