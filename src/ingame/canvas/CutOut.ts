import { Sprite, Texture } from 'pixi.js';
import { texture } from './resources';

/**
 * Copies a frame of an atlas into a picture of its own, so that the graphics card need not hold the whole atlas for it.
 * The library doesn't keep the copy in its cache: the caller has to destroy it. Returns undefined while the atlas is
 * not loaded yet.
 */
export function cutOut(name: string, atlas: string): Texture | undefined {
  const { source, frame } = texture(name, atlas);
  const { resource, resolution } = source;
  if (!resource) return undefined;
  const canvas = document.createElement('canvas');
  canvas.width = frame.width * resolution;
  canvas.height = frame.height * resolution;
  canvas.getContext('2d')?.drawImage(resource, -frame.x * resolution, -frame.y * resolution);
  return Texture.from({ resource: canvas, resolution, autoGenerateMipmaps: true }, true);
}

/**
 * A sprite that shows a copy of one frame at a time, and frees it when another one is shown. Its place is its middle.
 */
export class CutOut extends Sprite {
  private current: { name: string; cut: Texture } | undefined;

  constructor(private readonly atlas: string) {
    super({ anchor: 0.5 });
    this.once('destroyed', () => this.current?.cut.destroy(true));
  }

  show(name: string): void {
    const old = this.current;
    if (old?.name === name) return;
    const cut = cutOut(name, this.atlas);
    this.current = cut && { name, cut };
    this.texture = cut ?? texture(name, this.atlas);
    old?.cut.destroy(true);
  }
}
