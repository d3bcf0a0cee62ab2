/** Pictures of hands that are laid into tiers. They are the same in every language. */
import { assets } from '../assets';
import type { Rank, Suit } from '../cards';
import { type Draw, type Images, palette, panel, radial, text, vertical } from '../kit';
import { at, card } from '../lobby/scene';

type Tier = [Rank, Suit][];
/** Reads the cards of a tier from words such as "9h 9s Kd". */
const tier = (words: string): Tier =>
  words.split(' ').map((word) => {
    const cardSuit = { s: 'spade', h: 'heart', c: 'club', d: 'diamond' }[word.slice(-1)] as Suit;
    return [word.slice(0, -1) as Rank, cardSuit];
  });

/** A laid out hand for each game, by the name in the picture's path. */
const games: Record<string, Tier[]> = {
  '8cards': [tier('Kd 4h'), tier('9h 9s 2d'), tier('6c 7c 8c')],
  // 13 cards
  capsa: [tier('Js Jd 4c'), tier('5h 6c 7s 8d 9h'), tier('As Ad Ac Ks Kd')],
  // 4 treasures and banker 4KP
  skp: [tier('6h 3s'), tier('Kd 9c')],
};

/** The picture of a laid out hand, its tiers numbered. */
const laidOut =
  (tiers: Tier[]): Draw =>
  (w, h) => {
    const step = (h - 40) / tiers.length;
    const size = Math.min(1.15, (step - 18) / 140);
    const rows = tiers.map((cards, i) => {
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
    const tiers = games[file.match(/game_tutorials\/(\w+)-tiers-/)?.[1] ?? ''];
    return tiers ? [[file, laidOut(tiers)]] : [];
  }),
);
