import { $app } from '../../app/app';
import { cardStyle } from '../../ingame/table/styles';
import type { GameId, TileId } from '../../wire/basics';

/** The pictures of the tiles in the style that the player has chosen. */
export const tileAtlas = (gameId: GameId) => `dist/images/game_sprites/v${cardStyle(gameId)}-dominoTiles.json`;

/** The name of a tile's picture; that of its back without a tile, or for one that isn't in the set. */
export const tileAlias = (tile?: TileId) => (tile !== undefined && $app.getDominoesList(tile)?.alias) || 'tb';

/** The score of the tiles, which is the last digit of all pips; undefined when one of them isn't in the set. */
export function tileScore(tiles: readonly TileId[]): number | undefined {
  let pips = 0;
  for (const id of tiles) {
    const tile = $app.getDominoesList(id);
    if (!tile) return undefined;
    pips += tile.top + tile.bottom;
  }
  return pips % 10;
}
