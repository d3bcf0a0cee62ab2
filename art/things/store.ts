/** Borders for photos and plates for names, which players can buy. Also coins, and the gold digits of drawn prizes. */
import { type Atlases, actions, type Draw, num, palette, text, vertical } from '../kit';

/** The colours of a fill, from top to foot. */
type Paint = readonly [light: string, dark: string];

/** The ornaments of a border, each as it stands at the top of a ring of radius 60 around 0, 0. */
const ornaments = {
  pearl: (paint: Paint) =>
    `<circle cy="-66" r="6.5" fill="${vertical(...paint)}" stroke="#10151c" stroke-opacity=".5" stroke-width="1.5"/>`,
  spike: (paint: Paint) =>
    `<path d="M-8 -62L0 -82L8 -62Z" fill="${vertical(...paint)}" stroke="#10151c" stroke-opacity=".5" stroke-width="1.5"/>`,
  leaf: (paint: Paint) =>
    `<path d="M-3 -61C-20 -66 -20 -80 -16 -85C-4 -82 2 -74 -3 -61Z" fill="${vertical(...paint)}" stroke="#10151c" stroke-opacity=".4" stroke-width="1.5"/>`,
  flame: (paint: Paint) =>
    `<path d="M-10 -60C-14 -72 -4 -74 -3 -86C6 -80 14 -72 9 -60Z" fill="${vertical(...paint)}"/>`,
  gem: (paint: Paint) =>
    `<path d="M0 -81L9 -70L0 -59L-9 -70Z" fill="${vertical(...paint)}" stroke="#fff" stroke-opacity=".8" stroke-width="2"/>`,
  star: (paint: Paint) =>
    `<path d="M0 -87L4.3 -77.1L15 -76L7 -68.8L9.3 -58.3L0 -63.7L-9.3 -58.3L-7 -68.8L-15 -76L-4.3 -77.1Z" fill="${vertical(...paint)}" stroke="#10151c" stroke-opacity=".5" stroke-width="1.5"/>`,
  crown: (paint: Paint) =>
    `<path d="M-24 -57L-28 -79L-13 -70L0 -86L13 -70L28 -79L24 -57Z" fill="${vertical(...paint)}" stroke="#10151c" stroke-opacity=".6" stroke-width="2" stroke-linejoin="round"/>`,
};

/** The colours of rings, ornaments and edges. */
const metals: Record<string, Paint> = {
  gold: palette.gold,
  silver: ['#f3f7fb', '#7f93a8'],
  bronze: ['#f0b27a', '#9c5a22'],
  ruby: actions.fold,
  emerald: actions.check,
  sapphire: actions.call,
  amber: actions.raise,
  amethyst: ['#c79bff', '#6a38b8'],
  night: ['#5b6b80', '#1b2430'],
  ice: ['#e8fbff', '#58b9dc'],
  rose: ['#ffc1d6', '#d6498f'],
};

/** The look of a border: its ring, and how many ornaments of which kind and colour stand around it. */
type Border = [ring: keyof typeof metals, ornament: keyof typeof ornaments, paint: keyof typeof metals, count: number];

/** The borders by their ids in the store. */
const borders: Record<string, Border> = {
  af1: ['gold', 'crown', 'gold', 1],
  af2: ['silver', 'pearl', 'sapphire', 8],
  af3: ['gold', 'leaf', 'emerald', 9],
  af4: ['ruby', 'flame', 'amber', 10],
  af5: ['sapphire', 'gem', 'ice', 4],
  af6: ['night', 'spike', 'silver', 12],
  af7: ['rose', 'pearl', 'rose', 16],
  af8: ['emerald', 'star', 'gold', 5],
  af9: ['amethyst', 'gem', 'amethyst', 6],
  af10: ['bronze', 'spike', 'bronze', 8],
  af11: ['ice', 'spike', 'ice', 16],
  af12: ['gold', 'star', 'ruby', 3],
  af13: ['silver', 'crown', 'silver', 1],
  af14: ['amber', 'flame', 'ruby', 14],
  af15: ['emerald', 'leaf', 'gold', 12],
  af16: ['sapphire', 'star', 'silver', 8],
  af17: ['night', 'gem', 'ruby', 8],
  af18: ['rose', 'crown', 'rose', 1],
  af19: ['gold', 'pearl', 'ruby', 12],
  af20: ['amethyst', 'flame', 'amethyst', 12],
  af21: ['ruby', 'crown', 'gold', 1],
  af100: ['gold', 'gem', 'sapphire', 12],
};

/** A border: a ring with a hole for the photo, 112 px wide. */
const border =
  ([ring, ornament, paint, count]: Border): Draw =>
  (w, h) => {
    const shape = ornaments[ornament](metals[paint] as Paint);
    const around = Array.from(
      { length: count },
      (_, i) => `<g transform="rotate(${num((i * 360) / count)})">${shape}</g>`,
    );
    return (
      `<g transform="translate(${w / 2} ${h / 2})">${around.join('')}` +
      `<circle r="61" fill="none" stroke="#0c1118" stroke-opacity=".55" stroke-width="10"/>` +
      `<circle r="60" fill="none" stroke="${vertical(...(metals[ring] as Paint))}" stroke-width="7.5"/>` +
      `<path d="M-46 -37A59 59 0 0 1 46 -37" fill="none" stroke="#fff" stroke-opacity=".55" stroke-width="2.5" stroke-linecap="round"/></g>`
    );
  };

/**
 * The plates on which a player's name and chips stand, by their ids in the store: dark enough for white letters, and
 * bright at the edge. The letters need all the room between the jewels at both ends.
 */
const plates: Record<string, [edge: keyof typeof metals, ground: Paint]> = {
  nf1: ['gold', ['#3a2a10', '#120c04']],
  nf2: ['silver', ['#2b3747', '#10161f']],
  nf3: ['ruby', ['#4a1219', '#18060a']],
  nf4: ['emerald', ['#0f3d22', '#06160d']],
  nf5: ['sapphire', ['#0f355c', '#061423']],
  nf6: ['amethyst', ['#351c5c', '#120922']],
  nf7: ['rose', ['#4f1733', '#1c0813']],
  nf8: ['ice', ['#143c4c', '#07161d']],
};
const plate =
  ([edge, ground]: (typeof plates)[string]): Draw =>
  (w, h) => {
    const bright = vertical(...(metals[edge] as Paint));
    const jewel = (x: number) =>
      `<path d="M${x - 5} ${h / 2}L${x} ${h / 2 - 9}L${x + 5} ${h / 2}L${x} ${h / 2 + 9}Z" fill="${bright}"/>`;
    return (
      `<rect x="1.5" y="1.5" width="${w - 3}" height="${h - 3}" rx="10" fill="${vertical(...ground)}" fill-opacity=".94" stroke="${bright}" stroke-width="3"/>` +
      `${jewel(5)}${jewel(w - 5)}`
    );
  };

/** A gold coin that has turned by a part of half a circle: 0 shows its face, 0.5 its edge. */
const coin =
  (turn: number): Draw =>
  () => {
    const width = Math.cos(turn * Math.PI);
    const narrow = Math.max(0.1, Math.abs(width));
    const side = 5 * Math.sin(turn * Math.PI) * Math.sign(width || 1);
    const disc = (x: number, fill: string) =>
      `<ellipse cx="${num(40 + x)}" cy="40" rx="${num(36 * narrow)}" ry="36" fill="${fill}" stroke="#7a4a00" stroke-width="2"/>`;
    return (
      `${disc(side, '#a86a08')}${disc(0, vertical('#ffe48f', '#e39a12'))}<g transform="translate(40 40) scale(${num(narrow)} 1)">` +
      `<circle r="27" fill="none" stroke="#b87708" stroke-width="3"/><path d="M-16 13L-20 -10L-9 -1L0 -17L9 -1L20 -10L16 13Z" fill="#b87708"/></g>`
    );
  };

/** A gold digit of a tournament's drawn prize, or the mark between its thousands. */
const digit =
  (sign: string): Draw =>
  (w) =>
    text(sign, w / 2, 55, 112, vertical('#ffe99a', ...palette.gold), {
      weight: 700,
      more: 'stroke="#5a3500" stroke-width="5" paint-order="stroke" stroke-linejoin="round"',
    });

export const atlases: Atlases = {
  'dist/images/variation-img/store-sprite.json': {
    ...Object.fromEntries(Object.entries(borders).map(([id, look]) => [`misc-avatarFrame-${id}.png`, border(look)])),
    ...Object.fromEntries(Object.entries(plates).map(([id, look]) => [`misc-nickFrame-${id}.png`, plate(look)])),
  },
  'dist/images/game_sprites/sprite-coin.json': Object.fromEntries(
    [1, 2, 3, 4, 5, 6, 7].map((phase) => [`coin_0${phase}.png`, coin((phase - 1) / 7)]),
  ),
  'dist/images/variation-img/spng/spritesheet.json': {
    ...Object.fromEntries([...'0123456789'].map((sign) => [`${sign}.png`, digit(sign)])),
    // The mark between thousands.
    'dot.png': digit(','),
  },
};
