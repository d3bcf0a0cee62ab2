import { Assets, Spritesheet, Texture } from 'pixi.js';

/** A loaded file. */
export interface Resource {
  /** Of a picture. */
  texture?: Texture;
  /** Of an atlas, by frame name. */
  textures?: Record<string, Texture>;
  /** Of any other JSON file, such as a skeleton. */
  data?: unknown;
}

/** All loaded files, by the path under which they were asked for. */
export const resources: Record<string, Resource> = {};

const loading = new Map<string, Promise<void>>();

/** Loads files, each once, whoever asks. A file that is missing is reported and left out: no table waits for it. */
export async function load(...paths: string[]): Promise<void> {
  await Promise.all(
    paths.map((path) => {
      let file = loading.get(path);
      if (!file) {
        file = fetchFile(path);
        loading.set(path, file);
      }
      return file;
    }),
  );
}

async function fetchFile(path: string): Promise<void> {
  try {
    const file: unknown = await Assets.load({ src: path, data: { cachePrefix: `${path}/` } });
    resources[path] =
      file instanceof Texture
        ? { texture: file }
        : file instanceof Spritesheet
          ? { textures: file.textures }
          : { data: file };
  } catch (error) {
    console.warn(`"${path}" is missing`, error);
  }
}

/** A frame by its bare name, or a picture by its path. Cards and tiles have the same frames in every style: name the atlas. */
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
