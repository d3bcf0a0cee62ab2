import { $app } from '../../app/app';
import { make, write } from '../../app/pages/elements';
import type { Values } from '../../app/texts/texts';
import type { Amount } from '../../wire/basics';
import type { BetType } from '../../wire/ggniu';
import { amountText } from '../table/money';

export const pictureAddress = (name: string) =>
  `${$app.gameHtmlPath}images/ggniu-img/${name}.png${BUILD_SETTINGS.cacheVersion}`;

/** Writes each text into all elements that have its name as a class. */
export function writeSlots(root: ParentNode, texts: Values): void {
  for (const [name, text] of Object.entries(texts))
    for (const slot of root.querySelectorAll(`.${name}`)) write(slot, text);
}

/** Cents show only where there are some. */
export const chipsText = (amount: Amount | undefined) => amountText({ decimal: 0 }, amount ?? 0);

/**
 * Shows a player's photo in `image`, or in a new one. A crown takes the place of a photo that he does not have, or that
 * can't be loaded.
 */
export function showPhoto(head: string | undefined, image = make('img', 'photo')): HTMLImageElement {
  const standIn = pictureAddress('ggn-banker-img');
  const address = head ? $app.getHeadUrl(head) : standIn;
  if (image.dataset.address === address) return image;
  image.dataset.address = address;
  image.alt = '';
  image.onerror = () => {
    image.onerror = null;
    image.src = standIn;
  };
  image.src = address;
  return image;
}

/** Makes an element with a chip, in the colour of this kind of bet, and the amount. */
export const makeChips = (amount: Amount | undefined, type: BetType | undefined) =>
  make('span', 'bet-amt', make('i', `icon-chip3 ${type === 'showhand' ? type : 'normal'}`), chipsText(amount));

/**
 * Whether a picture of the chat may be loaded. Whoever sends one makes all others load it: it has to come over https,
 * unless the client plays with a local service.
 */
export function isSafePicture(address: unknown): address is string {
  const scheme = typeof address === 'string' ? /^(https?:)\/\//i.exec(address)?.[1]?.toLowerCase() : undefined;
  return scheme === 'https:' || (BUILD_SETTINGS.env === 'loc' && scheme === location.protocol);
}
