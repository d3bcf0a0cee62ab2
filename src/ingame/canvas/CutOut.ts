import { Sprite, Texture } from 'pixi.js';
import { texture } from './resources';

/**
 * Makes a frame a picture of its own: where few of a large atlas are seen, the graphics card is spared the rest.
 * Whoever asks for it destroys it. Undefined while the atlas is not there yet.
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

/** A sprite that shows one cut-out frame after the other, by its middle. */
export class CutOut extends Sprite {
  private shown: { name: string; cut: Texture } | undefined;

  constructor(private readonly atlas: string) {
    super({ anchor: 0.5 });
    this.once('destroyed', () => this.shown?.cut.destroy(true));
  }

  show(name: string): void {
    const before = this.shown;
    if (before?.name === name) return;
    const cut = cutOut(name, this.atlas);
    this.shown = cut && { name, cut };
    this.texture = cut ?? texture(name, this.atlas);
    before?.cut.destroy(true);
  }
}
