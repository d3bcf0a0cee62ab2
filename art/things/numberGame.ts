/** Ggniu, a game of numbers: its banker, the scratch card and its digits. Also the picture that measures a line. */
import { actions, type Draw, define, glow, type Images, icon, palette, panel, text, vertical } from '../kit';
import { emoji } from '../noto';

const folder = 'images/ggniu-img';

/** The colours of the digits. */
const digits = { blue: actions.call, red: actions.fold, green: actions.check };
/** A digit on the scratch card. */
const digit =
  (value: number, paint: readonly string[]): Draw =>
  (w, h) =>
    text(String(value), w / 2 - 10, h / 2, 170, vertical(...paint), {
      weight: 700,
      more: 'stroke="#fff" stroke-width="8" paint-order="stroke" stroke-linejoin="round"',
    });

/** The cover of the scratch card. */
const foil: Draw = (w, h) => {
  const grain = define(
    '<pattern id="$" width="14" height="14" patternUnits="userSpaceOnUse" patternTransform="rotate(35)"><path d="M0 7H14" stroke="#fff" stroke-opacity=".22" stroke-width="4"/></pattern>',
  );
  return `<rect width="${w}" height="${h}" fill="${vertical('#dfe5ea', '#9aa6b1', '#c7cfd6')}"/><rect width="${w}" height="${h}" fill="${grain}"/>${emoji('coin', w / 2, h / 2, 84)}`;
};

/** The picture that the client loads to measure how fast a line is. What it shows doesn't matter. */
const busy: Draw = (w, h) =>
  Array.from({ length: 64 }, (_, i) => {
    const size = w / 8;
    const colour = ((i * 2654435761) % 0xffffff).toString(16).padStart(6, '0');
    return `<rect x="${(i % 8) * size}" y="${Math.floor(i / 8) * (h / 8)}" width="${size}" height="${h / 8}" fill="#${colour}"/>`;
  }).join('');

export const images: Images = {
  [`${folder}/ggn-banker-img.png`]: (w) =>
    `<circle cx="${w / 2}" cy="${w / 2}" r="${w / 2}" fill="${vertical('#8a3346', '#4a1623')}"/><circle cx="${w / 2}" cy="${w / 2}" r="${w * 0.45}" fill="${glow('#ffd95a', 0.5)}"/>${emoji('crown', w / 2, w / 2, w * 0.62)}`,
  [`${folder}/ggn-scratch-card.png`]: foil,
  [`${folder}/ggn-scratch-card-base.png`]: (w, h) =>
    panel(w, h, { radius: 20, fill: vertical('#fffaf0', '#ece2c9') }) +
    // The stub at the left edge of the card. The digits stand to its right.
    `<path d="M68 4H24Q4 4 4 24V${h - 24}q0 20 20 20H68Z" fill="${vertical('#d3333f', '#8a1626')}"/>${icon('bull', 38, h / 2, 52, palette.gold[0])}` +
    panel(w, h, { radius: 18, opacity: 0, line: palette.goldEdge, lineWidth: 8 }),
  ...Object.fromEntries(
    Object.entries(digits).flatMap(([colour, paint]) =>
      Array.from({ length: 10 }, (_, value) => [`${folder}/num-${colour}-${value}.png`, digit(value, paint)]),
    ),
  ),
  'dist/images/speedTestImg.png': busy,
};
