/** Domino tiles in six styles, upright, with their upper left corner at 0, 0. */
import { num, vertical } from './kit';

/** The colours of one style of tiles. */
export interface TileStyle {
  /** The face, from top to foot. */
  body: readonly string[];
  /** The side of the tile that shows below its face. */
  edge: string;
  /** A line around a dark face, which would be lost on a dark felt. */
  rim?: string;
  /** The line between the two halves. */
  line: string;
  pip: string;
  /** The colour of one and four, which stand out on a Chinese-style tile. */
  redPip: string;
  /** The back, from top to foot. */
  back: readonly string[];
  /** The lines and the sign on the back. */
  backLine: string;
}

/** The styles by the number under which a player chooses them. */
export const tileStyles: Record<number, TileStyle> = {
  1: {
    body: ['#fffaf0', '#f3ead2'],
    edge: '#a08f63',
    line: '#b09f78',
    pip: '#1c2430',
    redPip: '#c8202c',
    back: ['#1668b4', '#0a3f74'],
    backLine: '#8fd0ff',
  },
  2: {
    body: ['#ffffff', '#e8eef3'],
    edge: '#7d93a6',
    line: '#9db2c3',
    pip: '#1560c8',
    redPip: '#d3212f',
    back: ['#c8303c', '#841522'],
    backLine: '#ffc4c0',
  },
  3: {
    body: ['#34404f', '#18202b'],
    edge: '#05080c',
    rim: '#b4c2d1',
    line: '#8e9fb2',
    pip: '#f2f5f8',
    redPip: '#ff8f8a',
    back: ['#2b3442', '#0f141c'],
    backLine: '#e0b252',
  },
  4: {
    body: ['#dff3e4', '#b4dcc0'],
    edge: '#3f8159',
    line: '#7fb594',
    pip: '#0f4a2b',
    redPip: '#c0242f',
    back: ['#2c8a5a', '#10512f'],
    backLine: '#f3dc9a',
  },
  5: {
    body: ['#b8313c', '#7d1420'],
    edge: '#3d060c',
    line: '#e88d7f',
    pip: '#ffffff',
    redPip: '#ffd95a',
    back: ['#7a52c4', '#462a85'],
    backLine: '#dcc8ff',
  },
  6: {
    body: ['#e0b57a', '#b98346'],
    edge: '#5e3b18',
    line: '#8a5c2a',
    pip: '#2c1a0c',
    redPip: '#a51b16',
    back: ['#7a4e28', '#44270f'],
    backLine: '#f0cf9a',
  },
};

/** The places of the pips on one half of a tile, by the number of pips: "20" stands in column 2 and row 0. */
const places = ['', '11', '00 22', '00 11 22', '00 20 02 22', '00 20 11 02 22', '00 20 01 21 02 22'];

/** A tile with `top` pips in its upper half and `foot` in its lower. Half as wide as high. */
export function tileFace(top: number, foot: number, w: number, style = tileStyles[1] as TileStyle): string {
  return (
    body(w, style.body, style.edge, style.rim, style.rim ? 0.03 : undefined) +
    `<path d="M${num(w * 0.14)} ${num(w * 0.99)}H${num(w * 0.86)}" stroke="${style.line}" stroke-width="${num(w * 0.03)}" stroke-linecap="round"/>` +
    half(top, w, 0, style) +
    half(foot, w, w * 0.96, style)
  );
}

/** The pips of one half of a tile, whose upper edge stands at `y`. */
function half(count: number, w: number, y: number, style: TileStyle): string {
  const radius = w * (count === 1 ? 0.115 : 0.092);
  const fill = count === 1 || count === 4 ? style.redPip : style.pip;
  return (places[count] ?? '')
    .split(' ')
    .filter(Boolean)
    .map((place) => {
      const [column, row] = [Number(place[0]), Number(place[1])];
      return `<circle cx="${num(w * (0.26 + 0.24 * column))}" cy="${num(y + w * (0.27 + 0.24 * row))}" r="${num(radius)}" fill="${fill}"/>`;
    })
    .join('');
}

/** A tile face down. A small one has a broader rim, and no fine line inside it. */
export function tileBack(w: number, style = tileStyles[1] as TileStyle): string {
  const isSmall = w < 60;
  const inset = w * 0.13;
  const line = `fill="none" stroke="${style.backLine}" stroke-opacity=".65" stroke-width="${num(w * 0.022)}"`;
  const diamond = `M${num(w / 2)} ${num(w * 0.67)}L${num(w * 0.72)} ${num(w * 0.98)}L${num(w / 2)} ${num(w * 1.29)}L${num(w * 0.28)} ${num(w * 0.98)}Z`;
  return (
    body(w, style.back, '#06121c', style.backLine, isSmall ? 0.06 : 0.015) +
    (isSmall
      ? ''
      : `<rect x="${num(inset)}" y="${num(inset)}" width="${num(w - 2 * inset)}" height="${num(w * 1.96 - 2 * inset)}" rx="${num(w * 0.06)}" ${line}/>`) +
    `<path d="${diamond}" fill="${style.backLine}" fill-opacity="${isSmall ? 0.6 : 0.3}"/>`
  );
}

/** A tile with nothing on it. `rim` is the colour of the line around its face, `rimWidth` that line's share of `w`. */
function body(w: number, fill: readonly string[], edge: string, rim = '#ffffff', rimWidth = 0.015): string {
  const inset = w * 0.025;
  const width = num(w - 2 * inset);
  const radius = num(w * 0.11);
  return (
    `<rect x="${num(inset)}" y="${num(inset * 2)}" width="${width}" height="${num(w * 2 - inset * 3)}" rx="${radius}" fill="${edge}"/>` +
    `<rect x="${num(inset)}" y="${num(inset)}" width="${width}" height="${num(w * 1.96 - inset * 2)}" rx="${radius}" fill="${vertical(...fill)}" ` +
    `stroke="${rim}" stroke-opacity="${rimWidth > 0.02 ? 0.9 : 0.35}" stroke-width="${num(w * rimWidth)}"/>`
  );
}

/** The outline of an empty place for a tile. */
export function tilePlace(w: number): string {
  const dash = `stroke-dasharray="${num(w * 0.09)} ${num(w * 0.06)}"`;
  return `<rect x="${num(w * 0.04)}" y="${num(w * 0.04)}" width="${num(w * 0.92)}" height="${num(w * 1.92)}" rx="${num(w * 0.11)}" fill="#000" fill-opacity=".25" stroke="#fff" stroke-opacity=".7" stroke-width="${num(w * 0.022)}" ${dash}/>`;
}
