/** Emoji from the Noto set: whole, or some of their pieces, so that a face can move its mouth. */
import { iconBody, num } from './kit';

/** An emoji around (x, y), whole or only some of its pieces, which are numbered from the back to the front. */
export function emoji(name: string, x: number, y: number, size: number, pieces?: readonly number[]): string {
  const body = iconBody('noto', name);
  // The set draws each emoji on a square of 128.
  const transform = `translate(${num(x - size / 2)} ${num(y - size / 2)}) scale(${num(size / 128)})`;
  // Many emoji call their gradients by the same names.
  const drawing = (pieces ? cut(body, pieces) : body).replace(/(id="|url\(#|href="#)/g, `$1${name}-`);
  return `<g transform="${transform}">${drawing}</g>`;
}

/** Cuts an emoji down to these pieces. Definitions belong to no piece and always come along. */
function cut(body: string, pieces: readonly number[]): string {
  const all = topElements(body);
  const isDefinition = (element: string) =>
    /^<(defs|linearGradient|radialGradient|clipPath|mask|filter)\b/.test(element);
  const drawn = all.filter((element) => !isDefinition(element));
  return all.filter(isDefinition).join('') + pieces.map((piece) => drawn[piece] ?? '').join('');
}

/** The outermost elements of an SVG, one text for each. */
function topElements(svg: string): string[] {
  const elements: string[] = [];
  let depth = 0;
  let start = 0;
  for (const tag of svg.matchAll(/<(\/?)\w+[^>]*?(\/?)>/g)) {
    const [, closes, isEmpty] = tag;
    if (depth === 0) start = tag.index;
    if (closes) depth--;
    else if (!isEmpty) depth++;
    if (depth === 0) elements.push(svg.slice(start, tag.index + tag[0].length));
  }
  return elements;
}
