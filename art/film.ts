/** Film strips: every animation of the moving figures, with ten of its moments side by side. */
import { readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import type { SkeletonData } from '../src/ingame/canvas/skeletonData';
import { duration, poseAt } from '../src/ingame/canvas/skeletonPose';
import { type Asset, publicFolder } from './assets';
import { num, picture, text } from './kit';
import { type Cell, cellsOfAtlas, writeSheet } from './sheet';

/**
 * The first and the last moment fall on the ends of the animation, so there are nine steps between
 * ten pictures: one of 1.8 s is shown at 0, 0.2, 0.4 and so on up to 1.8 s.
 */
const moments = 10;
/** The width and height of each moment, in pixels. */
const side = 150;

/** Writes a contact sheet for each atlas, with a film strip for every animation of the figures that use it. */
export async function drawFilms(figures: Asset[], folder: string): Promise<void> {
  // Both maps are keyed by atlas, not by figure: figures that share an atlas have its cells loaded
  // once, and their strips end up on one sheet.
  const strips = new Map<string, string[]>();
  const atlases = new Map<string, Map<string, Cell>>();
  for (const { file, w, h } of figures) {
    const data = JSON.parse(readFileSync(join(publicFolder, file), 'utf8')) as SkeletonData;
    const atlas = data.skeleton?.images ?? '';
    if (!atlases.has(atlas)) atlases.set(atlas, new Map((await cellsOfAtlas(atlas)).map((cell) => [cell.name, cell])));
    const pictures = atlases.get(atlas) as Map<string, Cell>;
    for (const [name, animation] of Object.entries(data.animations ?? {})) {
      const frames = Array.from({ length: moments }, (_, i) => {
        const pose = poseAt(data, animation, (duration(animation) * i) / (moments - 1));
        const shown = pose.map((part) => {
          const cell = pictures.get(part.frame);
          const { width = 0, height = 0 } = part;
          // The box lies around 0, 0, so the matrix of the part turns and scales it about its
          // middle. The cell is stretched to the size that the pose gives, whatever its own
          // proportions.
          const box = `x="${-width / 2}" y="${-height / 2}" width="${width}" height="${height}"`;
          const blend = part.blend === 'additive' ? 'style="mix-blend-mode:screen"' : '';
          return `<image ${box} preserveAspectRatio="none" opacity="${num(part.color[3])}" ${blend} transform="matrix(${part.matrix.map((value) => value.toFixed(4)).join(' ')})" href="data:image/png;base64,${cell?.png.toString('base64')}"/>`;
        });
        // The longer side of the figure is fitted into 142 pixels, so one listed as 284 x 200 is
        // drawn at half size. The inner SVG has its own edges, which cut off limbs that swing out
        // instead of letting them cover the next moment.
        return `<svg x="${i * side}" width="${side - 4}" height="${side - 4}"><rect width="100%" height="100%" fill="#1a5c46"/><g transform="translate(${side / 2} ${side / 2}) scale(${num((side - 8) / Math.max(w, h))})">${shown.join('')}</g></svg>`;
      });
      const title = `${basename(file, '.json')}: ${name}, ${num(duration(animation))} s`;
      strips.set(atlas, [
        ...(strips.get(atlas) ?? []),
        frames.join('') + text(title, 6, side - 14, 13, '#ffe97a', { anchor: 'start' }),
      ]);
    }
  }
  for (const [atlas, rows] of strips) {
    // Each strip was drawn as if it were the topmost one; only here is it moved down to its row.
    const inner = rows.map((row, i) => `<g transform="translate(0 ${i * side})">${row}</g>`).join('');
    const name = atlas.replace(/^dist\/images\//, 'film_');
    await writeSheet(folder, name, picture(moments * side, rows.length * side, inner));
  }
}
