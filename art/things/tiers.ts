/** How a hand is laid out at the arranging games: the levels, the weakest above. The same for every language. */
import { assets } from '../assets';
import type { Rank, Suit } from '../cards';
import { type Draw, type Images, palette, panel, radial, text, vertical } from '../kit';
import { at, card } from '../lobby/scene';

type Hand = [Rank, Suit][];
/** Reads a hand from words such as "9h 9s Kd". */
const hand = (words: string): Hand =>
  words.split(' ').map((word) => {
    const kind = { s: 'spade', h: 'heart', c: 'club', d: 'diamond' }[word.slice(-1)] as Suit;
    return [word.slice(0, -1) as Rank, kind];
  });

const games: Record<string, Hand[]> = {
  '8cards': [hand('9h 9s Kd'), hand('4c 5c 6c 7c 8c')],
  capsa: [hand('Js Jd 4c'), hand('5h 6c 7s 8d 9h'), hand('As Ad Ac Ks Kd')],
  skp: [hand('6h 3s'), hand('Kd 9c')],
};

const tiers =
  (levels: Hand[]): Draw =>
  (w, h) => {
    const step = (h - 40) / levels.length;
    const size = Math.min(1.15, (step - 18) / 140);
    const rows = levels.map((cards, level) => {
      const y = 20 + step * (level + 0.5);
      const faces = cards.map(([rank, kind], i) => at(230 + i * 112 * size + 50 * size, y, card(rank, kind), { size }));
      return (
        `<circle cx="100" cy="${y}" r="44" fill="${vertical(...palette.gold)}" stroke="#fff" stroke-width="4"/>` +
        text(String(level + 1), 100, y, 54, palette.ink, { weight: 700 }) +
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
