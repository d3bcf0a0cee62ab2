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

/** Writes a text where it has changed: the rest of the page stays untouched. */
export function write(place: Node | null, text: string | number): void {
  if (place && place.textContent !== String(text)) place.textContent = String(text);
}
