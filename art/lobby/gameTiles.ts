/** The pictures with which the lobby offers a game, its all-in-or-fold tables or its tournaments. */

import { assets } from '../assets';
import type { Rank, Suit } from '../cards';
import { suits } from '../cards';
import type { Images } from '../kit';
import {
  allIn,
  at,
  card,
  chipColours,
  chips,
  cloths,
  crown,
  crownTurn,
  die,
  domino,
  fan,
  sixPlus,
  table,
  trophy,
  wheel,
} from './scene';

const cards = (...faces: [Rank, Suit][]) => faces.map(([rank, cardSuit]) => card(rank, cardSuit));
const tiles = (...values: [number, number][]) => values.map(([top, bottom]) => domino(top, bottom));

const aceKing = cards(['A', 'spade'], ['K', 'heart']);
const pair = fan(aceKing, { x: 180, step: 74, turn: 14 });
const sixAce = cards(['A', 'diamond'], ['6', 'club']);
const twoTiles = fan(tiles([4, 5], [3, 6]), { x: 176, step: 72, turn: 14 });
/** A round sign at the foot of the picture. */
const badge = (x: number, sign: string) => at(x, 176, sign, { size: 1.05 });

/** A hand of thirteen cards in its three rows, the weakest above. */
function thirteen(): string {
  const rows: Rank[][] = [
    ['3', '3', '3'],
    ['6', '7', '8', '9', '10'],
    ['A', 'A', 'K', 'K', 'K'],
  ];
  return rows
    .map((row, r) => {
      // The suits follow one another, so that cards of one rank differ. For variety, the last row begins with a club.
      const faces = row.map((rank, i) => card(rank, suits[(i + (r === 2 ? 2 : 0)) % 4] as Suit));
      return fan(faces, { x: 200, y: 86 + r * 50, step: 52, size: 0.66 });
    })
    .join('');
}

/** A ludo board, with a token and a die beside it. */
function ludo(): string {
  const colours = ['#3dbc76', '#fdb530', '#e64557', '#3c83c1'];
  const home = (i: number) => {
    const x = i % 2 ? 18 : -72;
    const y = i > 1 ? 18 : -72;
    return `<rect x="${x}" y="${y}" width="54" height="54" rx="6" fill="${colours[i]}"/><circle cx="${x + 27}" cy="${y + 27}" r="16" fill="#fff"/>`;
  };
  /** An arrow from an edge to the middle, in the colour of the home that follows it clockwise. */
  const arrow = (i: number) =>
    `<path transform="rotate(${i * 90})" d="M-6 -56H6V-18H18L0 0L-18 -18H-6Z" fill="${colours[[1, 3, 2, 0][i] as number]}"/>`;
  const board = `<rect x="-78" y="-72" width="156" height="155" rx="14" opacity=".32"/><rect x="-76" y="-76" width="152" height="152" rx="12" fill="#fdfdfb"/>${[0, 1, 2, 3].map((i) => home(i) + arrow(i)).join('')}`;
  const token = (fill: string) =>
    `<ellipse cy="30" rx="21" ry="7" opacity=".4"/><path d="M-18 28C-16 14 -8 8 -8 -6H8C8 8 16 14 18 28Z" fill="${fill}" stroke="#fff" stroke-width="2.5"/>` +
    `<circle cy="-16" r="14" fill="${fill}" stroke="#fff" stroke-width="2.5"/>`;
  return (
    at(200, 138, board, { turn: -8 }) +
    at(92, 176, token('#e64557'), { size: 1.25 }) +
    at(310, 182, die(5), { turn: 12, size: 1.1 })
  );
}

/**
 * The cloth of each game's picture and the things upon it, by the name in the picture's path: the number of the game, a
 * 1 for all in or fold, and the kind of tournament (2 begins at its time, 3 draws its prize).
 */
const games: Record<string, [cloth: keyof typeof cloths, things: string]> = {
  // Hold'em
  '1-0-0': ['green', at(318, 206, chips(chipColours.red, 5)) + pair],
  '1-1-0': ['green', pair + badge(306, allIn)],
  '1-0-2': ['green', fan(aceKing, { x: 162, step: 70, turn: 14 }) + at(300, 158, trophy(), { size: 1.1 })],
  '1-0-3': ['green', pair + badge(306, wheel)],
  // Omaha
  '3-0-0': [
    'violet',
    fan([...aceKing, ...cards(['Q', 'club'], ['J', 'diamond'])], { x: 200, step: 62, turn: 9, size: 0.95 }),
  ],
  // 6+
  '6-0-0': ['teal', fan(sixAce, { x: 180, step: 74, turn: 14 }) + badge(306, sixPlus)],
  '6-1-0': ['teal', fan(sixAce, { x: 200, step: 74, turn: 14 }) + badge(76, sixPlus) + badge(324, allIn)],
  // 13 cards
  '11-0-0': ['ochre', thirteen()],
  // Ceme: for one pot, with the bank in turn, and with a fixed banker
  '12-0-0': ['night', at(312, 206, chips(chipColours.gold, 5)) + twoTiles],
  '13-0-0': ['violet', twoTiles + badge(300, crownTurn)],
  '14-0-0': ['wine', twoTiles + badge(300, crown)],
  // Domino qq
  '15-0-0': ['blue', fan(tiles([1, 5], [6, 6], [2, 4], [3, 5]), { x: 200, step: 66, turn: 8 })],
  '15-0-2': [
    'blue',
    fan(tiles([6, 6], [2, 4]), { x: 150, step: 66, turn: 14 }) + at(288, 158, trophy(), { size: 1.1 }),
  ],
  '15-0-3': ['blue', fan(tiles([6, 6], [2, 4]), { x: 176, step: 72, turn: 14 }) + badge(300, wheel)],
  // Banker poker
  '16-0-0': [
    'wine',
    fan(cards(['10', 'spade'], ['J', 'heart'], ['Q', 'club']), { x: 176, step: 64, turn: 10 }) + badge(320, crown),
  ],
  // Poker pot
  '20-0-0': [
    'teal',
    at(76, 206, chips(chipColours.blue, 4)) +
      at(324, 206, chips(chipColours.gold, 6)) +
      fan(cards(['9', 'diamond'], ['9', 'club']), { x: 200, step: 74, turn: 14 }),
  ],
  // Ludo
  '51-0-0': ['night', ludo()],
};

/** The pictures by path. The Indonesian ones ("id_") are the same as those for all other languages ("intl_"). */
export const images: Images = Object.fromEntries(
  assets.flatMap(({ file }) => {
    const [cloth, things] = games[file.match(/lobby_gameIcons\/\w+_g([\d-]+)\.png$/)?.[1] ?? ''] ?? [];
    return cloth && things ? [[file, (w: number, h: number) => table(w, h, cloths[cloth], 96, things)]] : [];
  }),
);
