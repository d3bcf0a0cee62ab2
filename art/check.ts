/** Checks that every picture, animation and sound that the game asks for has been made, and pictures at their size. */
import { existsSync, readFileSync, statSync } from 'node:fs';
import { dirname, join } from 'node:path';
import sharp from 'sharp';
import type { SkeletonData } from '../src/ingame/canvas/skeletonData';
import { type Asset, madeFile } from './assets';

/** The fields of a spritesheet that are checked. */
interface Sheet {
  frames: Record<string, { sourceSize: { w: number; h: number } }>;
  meta: { scale: string; related_multi_packs?: string[] };
}

/** One line for each thing that is missing or has another size than the list says. */
export async function check(assets: Asset[]): Promise<string[]> {
  const faults: string[] = [];
  const sheets = new Map<string, Map<string, string>>();

  for (const { kind, file, name, w, h } of assets) {
    const path = madeFile(file);
    if (kind === 'frame') {
      if (!sheets.has(file)) sheets.set(file, sizes(path));
      const size = sheets.get(file)?.get(name);
      if (size !== `${w} x ${h}`) faults.push(`${file}: ${name} should be ${w} x ${h}, is ${size ?? 'missing'}`);
    } else if (!existsSync(path) || !statSync(path).size) {
      faults.push(`${file} is missing`);
    } else if (kind === 'image') {
      const { width, height } = await sharp(path).metadata();
      if (width !== w || height !== h) faults.push(`${file} should be ${w} x ${h}, is ${width} x ${height}`);
    }
    if (kind === 'skeleton' && existsSync(path)) {
      const { animations } = JSON.parse(readFileSync(path, 'utf8')) as SkeletonData;
      for (const animation of name.split(', '))
        if (!animations?.[animation]) faults.push(`${file} has no animation ${animation}`);
    }
  }
  return faults;
}

/** The size of each frame of an atlas, in the units of the canvas, over all its pages. */
function sizes(path: string): Map<string, string> {
  const { frames, meta } = JSON.parse(readFileSync(path, 'utf8')) as Sheet;
  const scale = Number(meta.scale);
  const found = new Map(
    Object.entries(frames).map(([name, { sourceSize }]) => [name, `${sourceSize.w / scale} x ${sourceSize.h / scale}`]),
  );
  for (const page of meta.related_multi_packs ?? [])
    for (const [name, size] of sizes(join(dirname(path), page))) found.set(name, size);
  return found;
}
