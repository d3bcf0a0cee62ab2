/** What the game asks for: the lines of assets.tsv. */
import { readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

/** A line of assets.tsv. */
export interface Asset {
  /** A frame of an atlas, a single picture, a moving figure, or a sound. */
  kind: 'frame' | 'image' | 'skeleton' | 'sound';
  /** The path that the game asks for. */
  file: string;
  /**
   * The name of a frame in its atlas or of a sound; for a figure its animations. For an image whose cells play one
   * after the other, their number and size.
   */
  name: string;
  /** The width in units of the canvas; for a picture on pages, in pixels. */
  w: number;
  /** The height in units of the canvas; for a picture on pages, in pixels. */
  h: number;
  /**
   * How the game places and scales the picture, in words that begin with "page" if pages show it; for a sound, its
   * length.
   */
  anchor: string;
  /** What the asset is, in words for whoever draws it. */
  shows: string;
}

export const artFolder = dirname(fileURLToPath(import.meta.url));
export const publicFolder = join(artFolder, '../public');

export const assets: Asset[] = readFileSync(join(artFolder, 'assets.tsv'), 'utf8')
  .trimEnd()
  .split('\n')
  .slice(1)
  .map((line) => {
    const [kind, file = '', name = '', w, h, anchor = '', shows = ''] = line.split('\t');
    return { kind, file, name, w: Number(w), h: Number(h), anchor, shows } as Asset;
  });

/** Where a file lies once it is made: some pictures have another ending than the one that the game asks for. */
export function madeFile(file: string): string {
  const manifest = readFileSync(join(publicFolder, 'dist/images/manifest.json'), 'utf8');
  return join(publicFolder, (JSON.parse(manifest) as Record<string, string>)[file] ?? file);
}

export function groupBy<T>(items: T[], key: (item: T) => string): Map<string, T[]> {
  const groups = new Map<string, T[]>();
  for (const item of items) {
    const group = groups.get(key(item));
    if (group) group.push(item);
    else groups.set(key(item), [item]);
  }
  return groups;
}
