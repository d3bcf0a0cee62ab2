/**
 * Shapes and paint that the pictures share, as SVG text.
 *
 * Light falls from the top middle: most fills run from light above to dark below.
 */
import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';

/** A drawing of the given size: what stands inside the SVG. */
export type Draw = (w: number, h: number) => string;
/**
 * The drawings of frames, by the path of their atlas and by name. Modules export them as `atlases`, for `bake.ts` to
 * draw. A frame that assets.tsv doesn't list brings its own size.
 */
export type Atlases = Record<string, Record<string, Draw | [w: number, h: number, draw: Draw]>>;
/** The drawings of single pictures, by path. Modules export them as `images`, for `bake.ts` to draw. */
export type Images = Record<string, Draw>;
/** Functions that make the bytes of a file, by its path. Modules export them as `files`, for `bake.ts` to write. */
export type Files = Record<string, () => Bytes | Promise<Bytes>>;
/** The pixels for each unit of an atlas, by its path: 1 for those that no module names in its `scales`. */
export type Scales = Record<string, number>;
export type Bytes = string | Uint8Array;
/** What a job of `bake.ts` writes: bytes by path below public/. */
export type Output = Record<string, Bytes>;

/** The colours of the client. A pair runs from top to foot, or from the middle outwards. */
export const palette = {
  main: '#06abeb',
  title: '#15ace1',
  panel: '#131b26',
  panelLine: '#51647a',
  room: ['#233a52', '#0a111b'],
  rail: ['#4d3a30', '#2b1f1a'],
  goldEdge: '#c59b3a',
  gold: ['#fac73d', '#dc9600'],
  jackpot: ['#ddc065', '#a57740'],
  ink: '#1b2430',
  card: '#fdfdfb',
  ivory: '#f7f1e1',
  green: '#41ad49',
  red: '#d3333f',
  yellow: '#f4ce14',
} as const;

/** The colours at top and foot of the buttons that a player acts with. Other pictures share them. */
export const actions = {
  fold: ['#ff6b6b', '#b81f2e'],
  check: ['#4fd07a', '#12823f'],
  call: ['#4db8ff', '#0d5fa8'],
  raise: ['#ffb347', '#d0650c'],
  allin: ['#ffd95a', '#c77c00'],
  checkOrFold: ['#8fa0b3', '#465366'],
  plain: ['#5b6b80', '#27313f'],
} as const;

/** A fill from top to foot; more than two colours are spread evenly. */
export function vertical(...colours: readonly string[]): string {
  return define(`<linearGradient id="$" x2="0" y2="1">${stops(colours)}</linearGradient>`);
}

/** A fill from the middle outwards, lit a little from above. */
export function radial(...colours: readonly string[]): string {
  return define(`<radialGradient id="$" cx=".5" cy=".42" r=".68">${stops(colours)}</radialGradient>`);
}

/** A colour made darker, by a factor below 1, or lighter, by one up to 2, which is white. */
export function shade(colour: string, factor: number): string {
  const parts = [1, 3, 5].map((at) => Number.parseInt(colour.slice(at, at + 2), 16));
  const mixed = parts.map((part) => (factor < 1 ? part * factor : part + (255 - part) * (factor - 1)));
  return `#${mixed.map((part) => Math.round(part).toString(16).padStart(2, '0')).join('')}`;
}

/** A fill for a light, which has the opacity `strength` in the middle, and fades away towards the edges. */
export function glow(colour: string, strength = 1): string {
  const parts = [1, 0.62, 0.26, 0.07, 0].map((part) => `${colour}/${num(part * strength)}`);
  return define(`<radialGradient id="$">${stops(parts)}</radialGradient>`);
}

/** The stops of a gradient, spread evenly. A colour with an opacity stands as `#rrggbb/0.5`. */
function stops(colours: readonly string[]): string {
  return colours
    .map((colour, i) => {
      const [hex, opacity] = colour.split('/');
      const offset = colours.length > 1 ? i / (colours.length - 1) : 0;
      return `<stop offset="${num(offset)}" stop-color="${hex}"${opacity ? ` stop-opacity="${opacity}"` : ''}/>`;
    })
    .join('');
}

const definitions = new Map<string, string>();

/** Keeps a gradient, pattern, clip or filter (its id written as `$`) and returns the `url(#…)` that refers to it. */
export function define(markup: string): string {
  const id = `d${createHash('sha1').update(markup).digest('hex').slice(0, 10)}`;
  definitions.set(id, markup.replace('id="$"', `id="${id}"`));
  return `url(#${id})`;
}

/** The definitions that a drawing refers to, and those that they refer to. */
function definitionsOf(svg: string, seen = new Set<string>()): string {
  let found = '';
  for (const [, id] of svg.matchAll(/#(d[0-9a-f]{10})\b/g)) {
    const definition = definitions.get(id ?? '');
    if (!id || !definition || seen.has(id)) continue;
    seen.add(id);
    found += definitionsOf(definition, seen) + definition;
  }
  return found;
}

export interface TextStyle {
  weight?: 400 | 700;
  italic?: boolean;
  anchor?: 'start' | 'middle' | 'end';
  /** The room added between letters. */
  spacing?: number;
  /** Further SVG attributes, such as an outline. */
  more?: string;
}

/** Writes words at (x, y). Their capitals reach as far above `y` as below it. */
export function text(words: string, x: number, y: number, size: number, fill = '#fff', style: TextStyle = {}): string {
  const { weight = 400, italic, anchor = 'middle', spacing, more = '' } = style;
  return (
    `<text x="${num(x)}" y="${num(y + size * 0.347)}" font-family="Ubuntu" font-size="${size}" font-weight="${weight}"` +
    `${italic ? ' font-style="italic"' : ''}${spacing ? ` letter-spacing="${spacing}"` : ''}` +
    ` text-anchor="${anchor}" fill="${fill}" ${more}>${words.replaceAll('&', '&amp;').replaceAll('<', '&lt;')}</text>`
  );
}

const require = createRequire(import.meta.url);

/** The icons of one package, as its file has them. */
interface IconSet {
  icons: Record<string, { body: string }>;
  aliases?: Record<string, { parent: string }>;
}
const iconSets = new Map<string, IconSet>();

/** What stands inside an icon of the package "@iconify-json/" + `set`. */
export function iconBody(set: string, name: string): string {
  const file = require.resolve(`@iconify-json/${set}/icons.json`);
  const { icons, aliases } = iconSets.get(set) ?? (JSON.parse(readFileSync(file, 'utf8')) as IconSet);
  iconSets.set(set, { icons, aliases });
  const found = icons[name] ?? icons[aliases?.[name]?.parent ?? ''];
  if (!found) throw new Error(`No icon of ${set} is called ${name}`);
  return found.body;
}

/** An icon around (x, y) in one colour or gradient, by its name at game-icons.net. */
export function icon(name: string, x: number, y: number, size: number, colour = '#fff'): string {
  const transform = `translate(${num(x - size / 2)} ${num(y - size / 2)}) scale(${(size / 512).toFixed(4)})`;
  return `<g transform="${transform}">${iconBody('game-icons', name).replaceAll('currentColor', colour)}</g>`;
}

/** A lit disc that fills the frame, as buttons have, with `inner` upon it. */
export function round(w: number, colours: readonly string[], inner = ''): string {
  const r = w / 2;
  const arc = r * 0.76;
  return (
    `<circle cx="${r}" cy="${r}" r="${r - 1}" fill="#0b0f16" opacity=".55"/>` +
    `<circle cx="${r}" cy="${r}" r="${r - 4}" fill="${vertical(...colours)}" stroke="#fff" stroke-opacity=".55" stroke-width="3"/>` +
    `<path d="M${num(r - arc * 0.92)} ${num(r - arc * 0.39)}A${num(arc)} ${num(arc)} 0 0 1 ${num(r + arc * 0.92)} ${num(r - arc * 0.39)}" ` +
    `fill="none" stroke="#fff" stroke-opacity=".25" stroke-width="${num(r * 0.1)}" stroke-linecap="round"/>${inner}`
  );
}

export interface PanelStyle {
  radius?: number;
  fill?: string;
  /** The opacity of the fill. */
  opacity?: number;
  /** The colour of the edge; a box without one has no edge. */
  line?: string;
  lineWidth?: number;
}

/** A rounded box of this size, with its upper left corner at 0, 0. */
export function panel(w: number, h: number, style: PanelStyle = {}): string {
  const { radius = 24, fill = palette.panel, opacity = 1, line, lineWidth = 3 } = style;
  const inset = line ? lineWidth / 2 : 0;
  return (
    `<rect x="${inset}" y="${inset}" width="${num(w - 2 * inset)}" height="${num(h - 2 * inset)}" rx="${radius}" ` +
    `fill="${fill}" fill-opacity="${opacity}"${line ? ` stroke="${line}" stroke-width="${lineWidth}"` : ''}/>`
  );
}

/** A chip seen from above. */
export function chip(x: number, y: number, r: number, colour: string): string {
  const mark = num(r * 0.44);
  return (
    `<circle cx="${x}" cy="${y}" r="${r}" fill="${colour}"/>` +
    `<circle cx="${x}" cy="${y}" r="${num(r * 0.84)}" fill="none" stroke="#fff" stroke-width="${num(r * 0.3)}" stroke-dasharray="${mark} ${mark}"/>` +
    `<circle cx="${x}" cy="${y}" r="${num(r * 0.62)}" fill="${colour}" stroke="#fff" stroke-opacity=".8" stroke-width="${num(r * 0.06)}"/>` +
    `<circle cx="${x}" cy="${y}" r="${num(r - 0.7)}" fill="none" stroke="#000" stroke-opacity=".45" stroke-width="1.4"/>`
  );
}

/** The labelled box that stands in for a picture without a drawing. */
export function placeholder(w: number, h: number, label: string): string {
  const size = Math.max(6, Math.min(h * 0.3, (w / Math.max(label.length, 4)) * 1.7, 60));
  return panel(w, h, { radius: Math.min(8, w / 8), fill: '#b08a2e', opacity: 0.6 }) + text(label, w / 2, h / 2, size);
}

/**
 * Draws the moments of an animation as cells, left to right and top to bottom. Their `t` runs from 0 to just below 1.
 */
export function cells(
  perRow: number,
  w: number,
  h: number,
  count: number,
  draw: (t: number, i: number) => string,
): string {
  let strip = '';
  for (let i = 0; i < count; i++)
    strip += nested((i % perRow) * w, Math.floor(i / perRow) * h, w, h, draw(i / count, i));
  return strip;
}

/** A picture inside a picture; what reaches over its edge is cut off. */
export function nested(x: number, y: number, w: number, h: number, inner: string): string {
  return `<svg x="${x}" y="${y}" width="${w}" height="${h}">${inner}</svg>`;
}

/** A whole SVG document, with all definitions in place, and `scale` pixels for each unit. */
export function picture(w: number, h: number, inner: string, scale = 1): string {
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${w * scale}" height="${h * scale}" ` +
    `viewBox="0 0 ${w} ${h}"><defs>${definitionsOf(inner)}</defs>${inner}</svg>`
  );
}

/** A number for a drawing, with no more than two decimals. */
export function num(value: number): string {
  return String(Math.round(value * 100) / 100);
}
