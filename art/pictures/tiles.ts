/** Domino tiles at the table, and their small forms on pages. */
import { type Atlases, type Draw, type Images, nested } from '../kit';
import { type TileStyle, tileBack, tileFace, tilePlace, tileStyles } from '../tiles';

export const atlases: Atlases = {};
export const images: Images = {};

for (const [number, style] of Object.entries(tileStyles)) {
  const frames: Record<string, Draw> = { tb: (w) => tileBack(w, style), tbEmpty: (w) => tilePlace(w) };
  for (let foot = 0; foot <= 6; foot++)
    for (let top = 0; top <= foot; top++) frames[`t${top}b${foot}`] = (w) => tileFace(top, foot, w, style);
  atlases[`dist/images/game_sprites/v${number}-dominoTiles.json`] = frames;
  images[`dist/images/game_sprites/v${number}-dominoTiles-select.png`] = () => sample(style);
  images[`dist/images/page/tiles-v${number}.png`] = () => pageTiles(style);
}

/** What the settings show of a style: its back and two tiles. */
function sample(style: TileStyle): string {
  return [tileBack(78, style), tileFace(6, 6, 78, style), tileFace(1, 5, 78, style)]
    .map((tile, i) => `<g transform="translate(${18 + i * 92} 22)">${tile}</g>`)
    .join('');
}

/**
 * The sheet of a style for pages: the upper number gives the row, the lower the column; the back stands at the lower
 * left.
 */
function pageTiles(style: TileStyle): string {
  let tiles = nested(0, 6 * 80, 40, 80, tileBack(40, style));
  for (let foot = 0; foot <= 6; foot++)
    for (let top = 0; top <= foot; top++) tiles += nested(foot * 40, top * 80, 40, 80, tileFace(top, foot, 40, style));
  return tiles;
}
