import { Assets, Spritesheet, Texture, type TextureSource } from 'pixi.js';
import { addressOf } from './addresses';

/** A loaded file. */
export interface Resource {
  /** The file's picture, if it is one. */
  texture?: Texture;
  /** The pictures of an atlas, by frame name. */
  textures?: Record<string, Texture>;
  /** The content of a JSON file that is no atlas, such as the data of an animated figure. */
  data?: unknown;
}

/** All loaded files, by the path under which they were asked for. */
export const resources: Record<string, Resource> = {};

/** The files that are loaded or on their way, by path. One that fails is removed, so that the next call tries again. */
const loading = new Map<string, Promise<void>>();

/** The longest time for which `load` waits for its files. */
const PATIENCE_MS = 15_000;

/**
 * Loads files, each only once. The promise always resolves, after `PATIENCE_MS` at the latest. A file that can't be
 * loaded is reported and left out.
 */
export async function load(...paths: string[]): Promise<void> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise((resolve) => {
    timer = setTimeout(resolve, PATIENCE_MS);
  });
  await Promise.race([Promise.all(paths.map(loadOne)), late]);
  clearTimeout(timer);
}

/** Loads a file, and resolves when it is there or has failed, however long that takes. */
export function loadOne(path: string): Promise<void> {
  let file = loading.get(path);
  if (!file) {
    file = fetchFile(path).catch((error: unknown) => {
      console.warn(`"${path}" could not be loaded`, error);
      loading.delete(path);
    });
    loading.set(path, file);
  }
  return file;
}

async function fetchFile(path: string): Promise<void> {
  const src = await addressOf(path);
  // Mipmaps keep pictures sharp that are drawn smaller than their files.
  const picture = { autoGenerateMipmaps: true };
  const data = { ...picture, textureOptions: picture, cachePrefix: `${path}/` };
  const file: unknown = await Assets.load({ src, data }, { strategy: 'retry', retryCount: 2 });
  if (file instanceof Texture) resources[path] = { texture: file };
  else if (file instanceof Spritesheet)
    // A large atlas has several pages, each a file of its own.
    resources[path] = { textures: Object.assign({}, file.textures, ...file.linkedSheets.map((page) => page.textures)) };
  else if (file) resources[path] = { data: file };
  else throw new Error('Unknown kind of file');
  const { texture, textures } = resources[path];
  for (const { source } of texture ? [texture] : Object.values(textures ?? {})) pictures.add(source);
}

const pictures = new Set<TextureSource>();

/**
 * Removes pictures from the graphics card that were last drawn before this time, in ms like `performance.now()`. They
 * go back there when they are drawn again.
 */
export function putAway(before: number): void {
  for (const picture of pictures) if (picture._gcLastUsed < before) picture.unload();
}

/**
 * A frame of any atlas by its name, or a picture by its path; `Texture.EMPTY` until it is loaded. Cards and tiles have
 * the same names in every style, so they also need the path of their atlas.
 */
export function texture(name: string, atlas?: string): Texture {
  if (atlas) return resources[atlas]?.textures?.[name] ?? Texture.EMPTY;
  const picture = resources[name]?.texture;
  if (picture) return picture;
  for (const path in resources) {
    const frame = resources[path]?.textures?.[name];
    if (frame) return frame;
  }
  return Texture.EMPTY;
}
