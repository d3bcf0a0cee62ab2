import { Assets, Spritesheet, Texture, type TextureSource } from 'pixi.js';
import { addressOf } from './addresses';

/** A loaded file. */
export interface Resource {
  /** The file's picture, if it is one. */
  texture?: Texture;
  /** The pictures of an atlas, by frame name. */
  textures?: Record<string, Texture>;
  /** The content of any other JSON file, such as a skeleton. */
  data?: unknown;
}

/** All loaded files, by the path under which they were asked for. */
export const resources: Record<string, Resource> = {};

/** The files that have been asked for, by path; a missing one is dropped, so that it can be asked for again. */
const loading = new Map<string, Promise<void>>();

/** The longest time for which a table waits for its files. */
const PATIENCE_MS = 15_000;

/**
 * Loads files, each once, whoever asks. The promise always resolves: a file that can't be had is reported and left out.
 */
export async function load(...paths: string[]): Promise<void> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise((resolve) => {
    timer = setTimeout(resolve, PATIENCE_MS);
  });
  await Promise.race([Promise.all(paths.map(loadOne)), late]);
  clearTimeout(timer);
}

/** Resolves when the file is there, however late, or missing; the next one to ask for a missing file tries again. */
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
  // Options of all pictures: on most screens they are drawn smaller than they were painted.
  const picture = { autoGenerateMipmaps: true };
  const data = { ...picture, textureOptions: picture, cachePrefix: `${path}/` };
  const file: unknown = await Assets.load({ src, data }, { strategy: 'retry', retryCount: 2 });
  if (file instanceof Texture) resources[path] = { texture: file };
  else if (file instanceof Spritesheet)
    // A large atlas goes on over several pages.
    resources[path] = { textures: Object.assign({}, file.textures, ...file.linkedSheets.map((page) => page.textures)) };
  else if (file) resources[path] = { data: file };
  else throw new Error('Unknown kind of file');
  const { texture, textures } = resources[path];
  for (const { source } of texture ? [texture] : Object.values(textures ?? {})) pictures.add(source);
}

/** The pictures of all loaded files. */
const pictures = new Set<TextureSource>();

/**
 * Takes pictures from the graphics card that were last drawn before this time. They go back when they are drawn again.
 */
export function putAway(before: number): void {
  for (const picture of pictures) if (picture._gcLastUsed < before) picture.unload();
}

/**
 * A frame by its bare name, or a picture by its path; empty until it is loaded. Cards and tiles have the same frames in
 * every style: name the atlas.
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
