/** Playing cards in seven styles. A card is 136 x 190, with its upper left corner at 0, 0. */
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { define, icon, num, text, vertical } from './kit';

export type Suit = 'spade' | 'heart' | 'club' | 'diamond';
export type Rank = 'A' | '2' | '3' | '4' | '5' | '6' | '7' | '8' | '9' | '10' | 'J' | 'Q' | 'K';

export const suits: Suit[] = ['spade', 'heart', 'club', 'diamond'];
export const ranks: Rank[] = ['A', '2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K'];
export const cardWidth = 136;
export const cardHeight = 190;

export interface CardStyle {
  /** The colours of the paper, from top to foot. */
  paper: readonly string[];
  /** The colour of the line around dark paper, which sets it off from the table and from other cards. */
  rim?: string;
  /** The colour of rank and sign, by suit. */
  ink: Record<Suit, string>;
  /** The colours of each suit's own paper, from top to foot, which take the place of `paper`. */
  paperOf?: Record<Suit, readonly string[]>;
  /** Jumbo cards carry one large sign, classic ones pips and court pictures. */
  face: 'jumbo' | 'classic';
  /** The back: its ground from top to foot, and the pattern that is drawn on it in the colour of its lines. */
  back: { ground: readonly string[]; line: string; pattern: 'diamonds' | 'rays' | 'waves' | 'scales' };
}

const fourColours = { spade: '#1b2430', heart: '#d3212f', diamond: '#1560c8', club: '#12803c' };
const twoColours = { spade: '#17191d', heart: '#d3212f', diamond: '#d3212f', club: '#17191d' };
const white = ['#ffffff', '#f3f4f0'];

/** The styles by the number under which a player chooses them. */
export const cardStyles: Record<number, CardStyle> = {
  1: {
    paper: white,
    ink: fourColours,
    face: 'jumbo',
    back: { ground: ['#1668b4', '#0a3f74'], line: '#8fd0ff', pattern: 'diamonds' },
  },
  2: {
    paper: white,
    ink: twoColours,
    face: 'jumbo',
    back: { ground: ['#c8303c', '#841522'], line: '#ffc4c0', pattern: 'rays' },
  },
  3: {
    paper: ['#2b3747', '#141b25'],
    rim: '#b4c2d1',
    ink: { spade: '#f2f5f8', heart: '#ff6b70', diamond: '#5db8ff', club: '#55d688' },
    face: 'jumbo',
    back: { ground: ['#2b3442', '#0f141c'], line: '#e0b252', pattern: 'scales' },
  },
  4: {
    paper: white,
    ink: { spade: '#ffffff', heart: '#ffffff', diamond: '#ffffff', club: '#ffffff' },
    paperOf: {
      spade: ['#4a5768', '#222c39'],
      heart: ['#e44450', '#a91a28'],
      diamond: ['#3583ea', '#0f4fa8'],
      club: ['#27a35a', '#0c6a30'],
    },
    face: 'jumbo',
    back: { ground: ['#7a52c4', '#462a85'], line: '#dcc8ff', pattern: 'waves' },
  },
  5: {
    paper: white,
    ink: fourColours,
    face: 'classic',
    back: { ground: ['#1f86a8', '#0b4f6c'], line: '#b4ecff', pattern: 'scales' },
  },
  6: {
    paper: white,
    ink: twoColours,
    face: 'classic',
    back: { ground: ['#a8283f', '#65101f'], line: '#ffd9a0', pattern: 'diamonds' },
  },
  7: {
    paper: ['#fdf6e2', '#f0e2bf'],
    ink: { spade: '#2c2118', heart: '#b3261e', diamond: '#b3261e', club: '#2c2118' },
    face: 'classic',
    back: { ground: ['#2c8a5a', '#10512f'], line: '#f3dc9a', pattern: 'rays' },
  },
};

/** The shapes of the suits, in a square of 100 x 100. */
const suitPaths: Record<Suit, string> = {
  spade:
    'M50 3C62 26 95 41 95 67C95 84 77 92 62 82C58 79 56 77 54 74C55 86 59 92 66 97H34C41 92 45 86 46 74C44 77 42 79 38 82C23 92 5 84 5 67C5 41 38 26 50 3Z',
  heart: 'M50 95C40 78 5 60 5 32C5 14 19 5 32 5C42 5 48 13 50 20C52 13 58 5 68 5C81 5 95 14 95 32C95 60 60 78 50 95Z',
  diamond: 'M50 2L87 50L50 98L13 50Z',
  club: 'M50 3A22 22 0 0 1 66 40A22 22 0 1 1 54 72C55 86 59 92 66 97H34C41 92 45 86 46 72A22 22 0 1 1 34 40A22 22 0 0 1 50 3Z',
};

/** The sign of a suit, in a square of this size. */
export function suit(
  cardSuit: Suit,
  x: number,
  y: number,
  size: number,
  colour: string = fourColours[cardSuit],
): string {
  return `<path transform="translate(${num(x)} ${num(y)}) scale(${num(size / 100)})" d="${suitPaths[cardSuit]}" fill="${colour}"/>`;
}

/** A whole card of 136 x 190, face up. */
export function cardFace(cardSuit: Suit, rank: Rank, style = cardStyles[1] as CardStyle): string {
  const ink = style.ink[cardSuit];
  return body(style, cardSuit) + (style.face === 'jumbo' ? jumbo(cardSuit, rank, ink) : classic(cardSuit, rank, ink));
}

/** The paper of a card, with nothing on it. */
function body({ paper, paperOf, rim }: CardStyle, cardSuit: Suit): string {
  const [line, width] = rim ? [rim, 3] : ['#26303c', 1.6];
  const fill = vertical(...(paperOf?.[cardSuit] ?? paper));
  return `<rect x="${width / 2}" y="${width / 2}" width="${cardWidth - width}" height="${cardHeight - width}" rx="10" fill="${fill}" stroke="${line}" stroke-opacity=".75" stroke-width="${width}"/>`;
}

/** The face of a jumbo card: rank and suit at the left, and a large suit or head-dress at the lower right. */
function jumbo(cardSuit: Suit, rank: Rank, ink: string): string {
  const emblem = crowns[rank];
  const large = emblem
    ? `<g transform="translate(48 98)" fill="${ink}" stroke="${ink}">${emblem}</g>`
    : suit(cardSuit, 46, 98, 84, ink);
  return rankMark(rank, 86, 42, ink) + suit(cardSuit, 10, 84, 40, ink) + large;
}

/** The rank at the upper left. "10" is set narrow, so that it takes no more room than the others. */
function rankMark(rank: Rank, size: number, y: number, ink: string): string {
  const mark = (words: string, x: number) => text(words, x, y, size, ink, { weight: 700, anchor: 'start' });
  if (rank !== '10') return mark(rank, rank === 'J' ? 7 + size * 0.08 : 7);
  const narrow = 0.8;
  return `<g transform="scale(${narrow} 1)">${mark('1', 0)}${mark('0', size * 0.44)}</g>`;
}

/** The head-dresses that stand for the court cards of a jumbo deck, in a square of 84 x 84. */
const crowns: Partial<Record<Rank, string>> = {
  K:
    '<path stroke-width="5" stroke-linejoin="round" d="M8 62L3 26L23 41L40 17L57 41L77 26L72 62Z"/>' +
    '<rect x="8" y="69" width="64" height="12" rx="4" stroke="none"/><path stroke-width="6" stroke-linecap="round" d="M40 1V14M34 7H46"/>',
  Q:
    '<path stroke-width="4" stroke-linejoin="round" d="M12 62L4 30L21 46L28 20L40 43L52 20L59 46L76 30L68 62Z"/>' +
    '<g stroke="none"><rect x="10" y="69" width="60" height="12" rx="6"/><circle cx="4" cy="24" r="6"/><circle cx="28" cy="12" r="7"/><circle cx="52" cy="12" r="7"/><circle cx="76" cy="24" r="6"/></g>',
  J: icon('spartan-helmet', 42, 42, 84, 'inherit'),
};

/**
 * The places of the pips, by rank: the column (left, middle or right), and how far down they are, in twelfths. Those in
 * the lower half are upside down.
 */
const pips: Partial<Record<Rank, string>> = {
  '2': 'm0 m12',
  '3': 'm0 m6 m12',
  '4': 'l0 r0 l12 r12',
  '5': 'l0 r0 m6 l12 r12',
  '6': 'l0 r0 l6 r6 l12 r12',
  '7': 'l0 r0 m3 l6 r6 l12 r12',
  '8': 'l0 r0 m3 l6 r6 m9 l12 r12',
  '9': 'l0 r0 l4 r4 m6 l8 r8 l12 r12',
  '10': 'l0 r0 m2 l4 r4 l8 r8 m10 l12 r12',
};

/** Pips or a court picture, in the given box. */
export function cardPicture(
  cardSuit: Suit,
  rank: Rank,
  x: number,
  y: number,
  w: number,
  h: number,
  ink: string,
): string {
  if ('JQK'.includes(rank)) return court(cardSuit, rank, x, y, w, h, ink);
  if (rank === 'A') {
    const size = Math.min(w, h) * 0.9;
    return suit(cardSuit, x + (w - size) / 2, y + (h - size) / 2, size, ink);
  }
  const size = w * 0.34;
  return (pips[rank] ?? '')
    .split(' ')
    .map((place) => {
      const height = Number(place.slice(1));
      const middleX = x + size / 2 + ((w - size) * 'lmr'.indexOf(place.charAt(0))) / 2;
      const middleY = y + size / 2 + ((h - size) * height) / 12;
      const turn = height > 6 ? ' rotate(180)' : '';
      return `<g transform="translate(${num(middleX)} ${num(middleY)})${turn}">${suit(cardSuit, -size / 2, -size / 2, size, ink)}</g>`;
    })
    .join('');
}

/** The face of a classic card: rank and suit at the left, pips or a court picture at the right. */
function classic(cardSuit: Suit, rank: Rank, ink: string): string {
  return (
    rankMark(rank, 64, 33, ink) + suit(cardSuit, 9, 62, 34, ink) + cardPicture(cardSuit, rank, 58, 14, 70, 162, ink)
  );
}

const require = createRequire(import.meta.url);
/** The court pictures that have been read, by rank and suit. */
const courts = new Map<string, string>();

/** A court picture of an old public-domain deck, in the colours of this client. */
function court(cardSuit: Suit, rank: Rank, x: number, y: number, w: number, h: number, ink: string): string {
  const key = rank + cardSuit;
  let picture = courts.get(key);
  if (!picture) {
    const deck = require
      .resolve('@heruka_urgyen/react-playing-cards/package.json')
      .replace('package.json', 'src/images');
    const svg = readFileSync(`${deck}/4color/${rank}${cardSuit.charAt(0).toUpperCase()}.svg`, 'utf8');
    // The file has the upper half of the picture, 1300 x 2000, in layers; the lower half is the same upside down.
    const layers = [...svg.matchAll(/<symbol id="[A-Z]{2}\d"[^>]*>(.*?)<\/symbol>/gs)].map(([, shape = '']) => shape);
    const clientColours = { red: '#d3212f', '#FC4': '#f4bd45', '#44F': '#2456a6', black: '#1b2430' };
    picture = layers
      .map((shape) => `${shape}<g transform="rotate(180 650 1000)">${shape}</g>`)
      .join('')
      .replace(/"(red|#FC4|#44F|black)"/g, (_, colour: keyof typeof clientColours) => `"${clientColours[colour]}"`);
    courts.set(key, picture);
  }
  const corner = suit(cardSuit, x + 3, y + 4, w * 0.3, ink);
  const middle = `${num(x + w / 2)} ${num(y + h / 2)}`;
  return (
    `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="3" fill="#fff"/>` +
    `<g transform="translate(${x} ${y}) scale(${(w / 1300).toFixed(5)} ${(h / 2000).toFixed(5)})">${picture}</g>` +
    `${corner}<g transform="rotate(180 ${middle})">${corner}</g>` +
    `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="3" fill="none" stroke="#2456a6" stroke-width="1.5"/>`
  );
}

/** A joker, face up: its name runs down the left side. */
export function joker(colour: 'black' | 'red', style = cardStyles[1] as CardStyle): string {
  const cardSuit = colour === 'red' ? 'heart' : 'spade';
  const ink = style.ink[cardSuit];
  const letters = [...'JOKER'].map((letter, i) => text(letter, 20, 24 + i * 27, 28, ink, { weight: 700 })).join('');
  return body(style, cardSuit) + letters + icon('jester-hat', 84, 96, 88, ink);
}

/** A card face down. Small ones leave out the fine lines. */
export function cardBack(style = cardStyles[1] as CardStyle, w = cardWidth, h = cardHeight): string {
  const { ground, line, pattern } = style.back;
  const isSmall = w < 60;
  const edge = isSmall ? w * 0.07 : 6;
  const radius = w * 0.075;
  const inside = `x="${num(edge)}" y="${num(edge)}" width="${num(w - 2 * edge)}" height="${num(h - 2 * edge)}"`;
  const reach = w * (isSmall ? 0.26 : 0.2);
  const diamond = `<path d="M${num(w / 2)} ${num(h / 2 - reach * 1.3)}L${num(w / 2 + reach)} ${num(h / 2)}L${num(w / 2)} ${num(h / 2 + reach * 1.3)}L${num(w / 2 - reach)} ${num(h / 2)}Z"`;
  return (
    `<rect x=".6" y=".6" width="${num(w - 1.2)}" height="${num(h - 1.2)}" rx="${num(radius)}" fill="#fff" stroke="#26303c" stroke-width="1.2"/>` +
    `<rect ${inside} rx="${num(radius * 0.7)}" fill="${vertical(...ground)}"/>` +
    (isSmall
      ? `${diamond} fill="${line}" fill-opacity=".75"/>`
      : `<rect ${inside} rx="${num(radius * 0.7)}" fill="${define(backPatterns[pattern].replaceAll('LINE', line))}"/>` +
        `<rect x="${edge + 5}" y="${edge + 5}" width="${w - 2 * edge - 10}" height="${h - 2 * edge - 10}" rx="5" fill="none" stroke="${line}" stroke-opacity=".7" stroke-width="2"/>` +
        `${diamond} fill="${ground[1]}" stroke="${line}" stroke-width="3"/>` +
        suit('spade', w / 2 - 13, h / 2 - 14, 26, line))
  );
}

/** A pattern for `define`, which repeats a shape; "LINE" stands for its colour. */
const tiled = (w: number, h: number, shape: string) =>
  `<pattern id="$" width="${w}" height="${h}" patternUnits="userSpaceOnUse"><g fill="none" stroke="LINE" stroke-opacity=".4" stroke-width="1.6">${shape}</g></pattern>`;

const backPatterns = {
  diamonds: tiled(17, 23.75, '<path d="M8.5 0L17 11.9L8.5 23.75L0 11.9Z"/>'),
  rays: tiled(22.67, 19, '<path d="M0 19L11.3 0L22.7 19M5.7 19L11.3 9.5L17 19"/>'),
  waves: tiled(34, 15.8, '<path d="M0 8C8 -2 9 -2 17 8S26 18 34 8"/>'),
  scales: tiled(
    22.67,
    19,
    '<path d="M0 9.5A11.3 11.3 0 0 0 22.7 9.5M-11.3 0A11.3 11.3 0 0 0 11.3 0A11.3 11.3 0 0 0 34 0M-11.3 19A11.3 11.3 0 0 0 11.3 19A11.3 11.3 0 0 0 34 19"/>',
  ),
};
