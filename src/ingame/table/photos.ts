import { Texture } from 'pixi.js';
import { $app } from '../../app/app';
import { loadPicture } from '../../app/pictures';

/** The width of a photo in pixels; it is never shown larger. */
const SIZE = 182;

/**
 * Fetches a player's photo, cut round to fit its border; undefined when it can't be had. The texture belongs to the
 * caller, who has to destroy it.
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
  // Fills the circle, whatever the photo's form.
  const scale = SIZE / Math.min(image.width, image.height);
  const width = image.width * scale;
  const height = image.height * scale;
  pen.drawImage(image, (SIZE - width) / 2, (SIZE - height) / 2, width, height);
  return Texture.from({ resource: canvas, autoGenerateMipmaps: true }, true);
}
