import { Texture } from 'pixi.js';
import { $app } from '../../app/app';
import { loadPicture } from '../../app/pictures';

/** The width and height of a photo in pixels. */
const SIZE = 182;

/**
 * Fetches the photo at the address `head`, and cuts it round to fit its border. Returns undefined when that fails. The
 * caller has to destroy the texture.
 */
export async function loadPhoto(head: string): Promise<Texture | undefined> {
  const image = new Image();
  image.crossOrigin = 'anonymous';
  if (!(await loadPicture(image, $app.getIngameHeadUrl(head)))) return undefined;
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = SIZE;
  const pen = canvas.getContext('2d');
  if (!pen) return undefined;
  pen.imageSmoothingQuality = 'high';
  pen.arc(SIZE / 2, SIZE / 2, SIZE / 2, 0, 2 * Math.PI);
  pen.clip();
  // The shorter side of the photo is as long as the circle is wide, so no part of the circle stays empty.
  const scale = SIZE / Math.min(image.width, image.height);
  const width = image.width * scale;
  const height = image.height * scale;
  pen.drawImage(image, (SIZE - width) / 2, (SIZE - height) / 2, width, height);
  return Texture.from({ resource: canvas, autoGenerateMipmaps: true }, true);
}
