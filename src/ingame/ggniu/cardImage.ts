import { $app } from '../../app/app';
import { pictureAddress } from './parts';

/** Offers `getCardImage` on `$app` too. Nothing in this edition calls it there. */
Object.assign($app, { getCardImage });

/** The size of a card's picture in pixels. */
export const CARD = { width: 469, height: 238 };

/** The colours in which there are pictures of the digits. */
const COLOURS = ['blue', 'red', 'green'];

/** Draws a scratch card with these three digits, as a data address. A digit whose picture can't be had is written. */
export async function getCardImage(digits: string, colour: string, width: number, height: number): Promise<string> {
  const ink = COLOURS.includes(colour) ? colour : 'blue';
  const signs = [...digits.slice(0, 3)];
  const [card, ...pictures] = await Promise.all(
    ['ggn-scratch-card-base', ...signs.map((sign) => `num-${ink}-${sign}`)].map(loadPicture),
  );
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const pen = canvas.getContext('2d');
  if (!pen) return '';
  pen.scale(width / CARD.width, height / CARD.height);
  pen.fillStyle = 'ivory';
  if (card) pen.drawImage(card, 0, 0);
  else pen.fillRect(0, 0, CARD.width, CARD.height);
  Object.assign(pen, { font: 'bold 170px Ubuntu', fillStyle: ink });
  for (const [index, picture] of pictures.entries()) {
    if (picture) pen.drawImage(picture, 80 + 130 * index, 50);
    else pen.fillText(signs[index] ?? '', 84 + 130 * index, 180);
  }
  return canvas.toDataURL();
}

/** Loads a picture; undefined when it can't be had. */
export function loadPicture(name: string): Promise<HTMLImageElement | undefined> {
  const image = Object.assign(new Image(), { crossOrigin: 'anonymous', src: pictureAddress(name) });
  return image.decode().then(
    () => image,
    () => undefined,
  );
}
