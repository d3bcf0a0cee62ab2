import { translate } from '../texts/texts';

/** An element with a class and what is in it. Texts stay texts, whatever stands in them. */
export function make<K extends keyof HTMLElementTagNameMap>(
  tag: K,
  className = '',
  ...content: (Node | string)[]
): HTMLElementTagNameMap[K] {
  const element = document.createElement(tag);
  if (className) element.className = className;
  element.append(...content);
  return element;
}

/** A text of ours by its key. It follows when the player chooses another language. */
export function words(key: string, className = ''): HTMLElement {
  const element = make('span', className, translate(key));
  element.dataset.i18n = key;
  return element;
}

/** Writes a text where it has changed: the rest of the page stays untouched. */
export function write(place: Node | null, text: string | number): void {
  if (place && place.textContent !== String(text)) place.textContent = String(text);
}
