/**
 * How a hand is laid out at the arranging games: its levels, the weakest above. Every language has the same pictures.
 */
import { assets } from '../assets';
import type { Rank, Suit } from '../cards';
import { type Draw, type Images, palette, panel, radial, text, vertical } from '../kit';
import { at, card } from '../lobby/scene';

/** The cards of one level. */
type Level = [Rank, Suit][];
/** Reads the cards of a level from words such as "9h 9s Kd". */
const level = (words: string): Level =>
  words.split(' ').map((word) => {
    const cardSuit = { s: 'spade', h: 'heart', c: 'club', d: 'diamond' }[word.slice(-1)] as Suit;
    return [word.slice(0, -1) as Rank, cardSuit];
  });

/** A laid out hand for each game, by the name in the picture's path. */
const games: Record<string, Level[]> = {
  '8cards': [level('9h 9s Kd'), level('4c 5c 6c 7c 8c')],
  capsa: [level('Js Jd 4c'), level('5h 6c 7s 8d 9h'), level('As Ad Ac Ks Kd')],
  skp: [level('6h 3s'), level('Kd 9c')],
};

/** The picture of a laid out hand, its levels numbered. */
const tiers =
  (levels: Level[]): Draw =>
  (w, h) => {
    const step = (h - 40) / levels.length;
    const size = Math.min(1.15, (step - 18) / 140);
    const rows = levels.map((cards, i) => {
      const y = 20 + step * (i + 0.5);
      const faces = cards.map(([rank, cardSuit], column) =>
        at(230 + column * 112 * size + 50 * size, y, card(rank, cardSuit), { size }),
      );
      return (
        `<circle cx="100" cy="${y}" r="44" fill="${vertical(...palette.gold)}" stroke="#fff" stroke-width="4"/>` +
        text(String(i + 1), 100, y, 54, palette.ink, { weight: 700 }) +
        faces.join('')
      );
    });
    return `${panel(w, h, { radius: 28, fill: radial('#1f8a63', '#0a4330'), line: palette.goldEdge, lineWidth: 5 })}${rows.join('')}`;
  };

export const images: Images = Object.fromEntries(
  assets.flatMap(({ file }) => {
    const levels = games[file.match(/game_tutorials\/(\w+)-tiers-/)?.[1] ?? ''];
    return levels ? [[file, tiers(levels)]] : [];
  }),
);
