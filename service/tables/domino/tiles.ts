import type { TileId } from '../../../src/wire/basics';
import { shuffled } from '../../luck';
import type { Room } from '../room/room';

/** The 28 tiles by number: ordered by their larger half, then by the smaller one. */
const halves = [0, 1, 2, 3, 4, 5, 6].flatMap((bottom) =>
  Array.from({ length: bottom + 1 }, (_, top) => ({ top, bottom })),
);

const tileSet: TileId[] = [...halves.keys()];

/** Reads tiles from a text: "0:0 5:6" are the blank, and five over six. */
export function readTiles(text: string): TileId[] {
  return text.split(' ').map((name) => {
    const [top, bottom] = name.split(':').map(Number).sort();
    return halves.findIndex((tile) => tile.top === top && tile.bottom === bottom);
  });
}

/** Shuffles the tiles for one round. Those that were stacked, so that a certain hand can be tried, come first. */
export function packTiles(room: Room): TileId[] {
  const stacked = room.stackedTiles.splice(0);
  const otherTiles = tileSet.filter((tile) => !stacked.includes(tile));
  return [...stacked, ...shuffled(otherTiles, room.random)];
}

export const pips = (...tiles: TileId[]) =>
  tiles.reduce((sum, tile) => sum + (halves[tile]?.top ?? 0) + (halves[tile]?.bottom ?? 0), 0);

/** The score of some tiles: the last digit of all their pips. */
export const scoreOf = (tiles: TileId[]) => pips(...tiles) % 10;

export const isDouble = (tile: TileId) => halves[tile]?.top === halves[tile]?.bottom;

/**
 * The worth of the best tile, below 1000, which can decide between equal scores: doubles are the best, then the tiles
 * with the most pips, and of these the one with the larger half.
 */
export const bestTileWorth = (tiles: TileId[]) =>
  Math.max(...tiles.map((tile) => (isDouble(tile) ? 500 : 0) + 30 * pips(tile) + tile));
