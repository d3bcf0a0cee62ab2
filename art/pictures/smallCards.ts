/** The small cards and tiles that another player holds face down. */
import { type CardStyle, cardBack, cardStyles } from '../cards';
import { type Atlases, type Draw, num } from '../kit';
import { type TileStyle, tileBack, tileStyles } from '../tiles';

/** The side to which a hand leans. */
type Side = 'left' | 'right';

const frames: Record<string, Draw> = {};
export const atlases: Atlases = { 'dist/images/variation-img/sprite.json': frames };

for (const side of ['left', 'right'] as const) {
  for (const [number, style] of Object.entries(cardStyles))
    for (const count of [2, 3, 4, 6, 8, 13])
      frames[`misc-v${number}-${count}cards-${side}.png`] = fan(count, side, style);
  for (const [number, style] of Object.entries(tileStyles))
    for (const count of [2, 3, 4]) frames[`misc-v${number}-${count}tiles-${side}.png`] = row(count, side, style);
}
// The fourth tile of domino qq, as it flies to its player.
for (const [number, style] of Object.entries(tileStyles)) frames[`misc-v${number}-1tile.png`] = row(1, 'right', style);

/** Cards held like a hand, leaning to one side. */
export function fan(count: number, side: Side, style: CardStyle): Draw {
  return (w, h) => {
    const cardW = Math.min(h * 0.6, w * 0.56) * (count > 4 ? 0.92 : 1);
    const cardH = cardW * 1.4;
    const spread = Math.min(46, 12 + count * 4);
    const lean = side === 'left' ? -6 : 6;
    let cards = '';
    for (let i = 0; i < count; i++) {
      // From -0.5 for the first card to 0.5 for the last.
      const offset = count > 1 ? i / (count - 1) - 0.5 : 0;
      const x = w / 2 + offset * (w - cardW * 1.35);
      const y = h * 0.52 + offset * offset * h * 0.24;
      cards += `<g transform="translate(${num(x)} ${num(y)}) rotate(${num(offset * spread + lean)}) translate(${num(-cardW / 2)} ${num(-cardH / 2)})">${cardBack(style, cardW, cardH)}</g>`;
    }
    return cards;
  };
}

/** Tiles standing side by side, leaning to one side. */
function row(count: number, side: Side, style: TileStyle): Draw {
  return (w, h) => {
    const tileW = 22;
    const pitch = count > 3 ? 16 : count > 2 ? 19 : 24;
    const lean = side === 'left' ? -7 : 7;
    const x = (w - tileW - pitch * (count - 1)) / 2;
    let tiles = '';
    for (let i = 0; i < count; i++)
      tiles += `<g transform="translate(${num(x + i * pitch)} ${num((h - tileW * 2) / 2)}) rotate(${lean} ${tileW / 2} ${tileW})">${tileBack(tileW, style)}</g>`;
    return tiles;
  };
}
