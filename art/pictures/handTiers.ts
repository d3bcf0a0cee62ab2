/** How a hand is split into rows where cards are arranged: the strongest row lies at the foot. */
import { cardFace, cardWidth, type Rank, suits } from '../cards';
import { type Images, num, palette, panel, text } from '../kit';

export const images: Images = {};

/** Cards by the first letter of their suit. The pictures carry no words, so one serves all languages. */
const hands: Record<string, { rows: string[]; languages: string[] }> = {
  skp: { rows: ['s9 h5', 'cK dK'], languages: ['eng', 'schi', 'tchi', 'vi'] },
  '8cards': { rows: ['sA d9', 'c7 d7 hQ', 'h4 h5 h6'], languages: ['eng', 'schi', 'tchi'] },
  capsa: { rows: ['s9 d9 hK', 'c4 d5 h6 s7 c8', 'hQ sQ dQ c2 d2'], languages: ['eng', 'schi', 'tchi'] },
};

for (const [game, { rows, languages }] of Object.entries(hands))
  for (const language of languages)
    images[`dist/images/game_tutorials/${game}-tiers-${language}.png`] = (w, h) => diagram(w, h, rows);

function diagram(w: number, h: number, rows: string[]): string {
  const rowHeight = (h - 40) / rows.length;
  const scale = Math.min(0.95, (rowHeight - 14) / 190);
  const drawn = rows.map((row, i) => {
    const y = 20 + i * rowHeight;
    const cards = row.split(' ');
    const pitch = (cardWidth + 8) * scale;
    const left = w * 0.5 - (cards.length * pitch) / 2;
    const faces = cards.map((card, j) => {
      const kind = suits.find((name) => name.startsWith(card.charAt(0))) ?? 'spade';
      const place = `translate(${num(left + j * pitch)} ${num(y + 7)}) scale(${num(scale)})`;
      return `<g transform="${place}">${cardFace(kind, card.slice(1) as Rank)}</g>`;
    });
    // Longer bars to the right: this row must beat the one above.
    const bars = Array.from({ length: i + 1 }, (_, n) => {
      const height = 34 + n * 22;
      return `<rect x="${w - 130 + n * 30}" y="${num(y + rowHeight / 2 + 40 - height)}" width="22" height="${height}" rx="5" fill="${palette.gold[0]}"/>`;
    });
    const middle = num(y + rowHeight / 2);
    const number = `<circle cx="72" cy="${middle}" r="34" fill="${palette.main}"/>${text(String(i + 1), 72, Number(middle), 40, '#fff', { weight: 700 })}`;
    return faces.join('') + bars.join('') + number;
  });
  return panel(w, h, { radius: 24, line: palette.panelLine }) + drawn.join('');
}
