import { translate } from '../texts/texts';

/** What can be put into an element; undefined adds nothing. */
type Content = Node | string | undefined;

/** Makes an element with a class and its content. Texts stay texts, whatever stands in them. */
export function make<K extends keyof HTMLElementTagNameMap>(
  tag: K,
  className = '',
  ...content: Content[]
): HTMLElementTagNameMap[K] {
  const element = document.createElement(tag);
  if (className) element.className = className;
  element.append(...content.filter((part) => part !== undefined));
  return element;
}

/** Makes a button that submits no form. */
export function makeButton(className = '', ...content: Content[]): HTMLButtonElement {
  return Object.assign(make('button', className, ...content), { type: 'button' });
}

/** Makes a picture that screen readers leave out. */
export function makeImage(src: string, className = ''): HTMLImageElement {
  return Object.assign(make('img', className), { src, alt: '' });
}

/** Finds an element that our own markup is sure to have. */
export function find<Found extends HTMLElement = HTMLElement>(root: ParentNode, selector: string): Found {
  const found = root.querySelector<Found>(selector);
  if (!found) throw new Error(`The markup has no "${selector}"`);
  return found;
}

export const finder =
  <Usual extends HTMLElement = HTMLElement>(root: ParentNode) =>
  <Found extends HTMLElement = Usual>(selector: string) =>
    find<Found>(root, selector);

/** Makes a text of ours by its key. It follows when the player chooses another language. */
export function words(key: string, className = ''): HTMLElement {
  const element = make('span', className, translate(key));
  element.dataset.i18n = key;
  return element;
}

/** Writes a text where it has changed: the rest of the page stays untouched. An absent text is an empty one. */
export function write(place: Node | null, text: string | number = ''): void {
  if (place && place.textContent !== String(text)) place.textContent = String(text);
}

/** Shows a picture where it has changed: one that stays is not fetched again, and does not flicker. */
export function showImage(image: HTMLImageElement, src: string): void {
  if (image.getAttribute('src') !== src) image.src = src;
}

/** Colours a slider's track up to its knob: `share` from 0 to 1. */
export function fillSlider(slider: HTMLElement, share: number): void {
  slider.style.setProperty('--fill', `${share * 100}%`);
}
