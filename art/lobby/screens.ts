/** Whole screens, emblems, and the pictures of the pages for maintenance and updates. */
import { suit } from '../cards';
import { actions, type Draw, type Images, icon, nested, palette, panel, radial, text, vertical } from '../kit';
import { at, card, chipColours, chips, cloths, domino, emblem, fan, table } from './scene';

/** What lies on the table: chips, two cards and two tiles. */
const things =
  at(160, 330, chips(chipColours.blue, 4), { size: 1.3 }) +
  at(222, 356, chips(chipColours.red, 6), { size: 1.3 }) +
  fan([card('A', 'spade'), card('K', 'heart')], { x: 350, y: 246, step: 96, turn: 14, size: 1.4 }) +
  at(512, 284, domino(6, 6), { turn: 20, size: 1.05 }) +
  at(566, 346, domino(3, 5), { turn: 72, size: 1.05 });

/** The lit table, which fades into the dark room below; drawn for a width of 720. */
const litTable = `${table(720, 520, cloths.green, 150, things)}<rect y="340" width="720" height="181" fill="${vertical('#0a111b/0', '#0a111b')}"/>`;

/** The client's name in white letters. */
const name = (x: number, y: number, size: number, anchor: 'start' | 'middle' = 'middle') =>
  text('Orvanta', x, y, size, '#fff', { weight: 700, anchor, spacing: size * 0.02 });

/** The loading screen: emblem and name above, the table at the foot, and room for the bar between them. */
const loading: Draw = (w, h) => {
  const scale = w / 720;
  const height = h / scale;
  return (
    `<rect width="${w}" height="${h}" fill="${radial('#233a52', '#0a111b')}"/><g transform="scale(${scale})">` +
    `<path d="M300 -30H420L660 ${height}H60Z" fill="${vertical('#ffffff/0.13', '#ffffff/0.02', '#ffffff/0')}"/>` +
    at(360, height * 0.3, emblem, { size: 1.75 }) +
    name(360, height * 0.3 + 176, 76) +
    `<g transform="translate(0 ${height - 400})">${tableEdge}</g></g>`
  );
};

/** The far part of a table with the things on it, without the room around. */
const tableEdge = (() => {
  const oval = (grow: number, fill: string) =>
    `<ellipse cx="360" cy="600" rx="${620 + grow}" ry="${500 + grow}" fill="${fill}"/>`;
  const light = vertical(cloths.green, '#0a4330', '#0a4330');
  return `${oval(21, '#15100d')}${oval(18, palette.rail[0])}${oval(3.5, palette.goldEdge)}${oval(0, light)}<g transform="translate(0 -62)">${things}</g>`;
})();

/** The emblem, and the name beside it. */
const logo: Draw = (w, h) => {
  const start = h * 1.06;
  return at(h / 2, h / 2, emblem, { size: h / 126 }) + name(start, h / 2, (w - start) / 4.2, 'start');
};

const middle =
  (content: string): Draw =>
  (w, h) =>
    at(w / 2, h / 2, content);

const phone = `${panel(170, 300, { radius: 26, fill: '#10202f', line: '#8fa0b3', lineWidth: 6 })}<path d="M65 22H105" stroke="#8fa0b3" stroke-width="6" stroke-linecap="round"/>`;
const arrow =
  '<path d="M0 -62V40M-38 6L0 46L38 6" fill="none" stroke="#fff" stroke-width="17" stroke-linecap="round" stroke-linejoin="round"/>';

/** The emblems from which a club may choose, by their numbers. */
const clubs: Record<number, [sign: string, paint: readonly string[]]> = {
  1: ['crown', actions.allin],
  2: ['spade', actions.call],
  4: ['lion', actions.raise],
  6: ['eagle-emblem', actions.fold],
  7: ['dragon-head', actions.check],
  9: ['horse-head', actions.plain],
  11: ['anchor', actions.call],
  13: ['sun', actions.raise],
  17: ['diamond-trophy', actions.checkOrFold],
  19: ['wolf-head', actions.plain],
  20: ['rose', actions.fold],
  24: ['ship-wheel', actions.check],
};
const clubLogo =
  ([sign, paint]: (typeof clubs)[number]): Draw =>
  (w) => {
    const r = w / 2;
    const inside = sign === 'spade' ? suit('spade', r - 45, r - 48, 90, '#fff') : icon(sign, r, r, w * 0.56);
    return (
      `<circle cx="${r}" cy="${r}" r="${r - 1}" fill="${vertical(...palette.gold)}"/>` +
      `<circle cx="${r}" cy="${r}" r="${r - 9}" fill="${vertical(...paint)}"/>${inside}`
    );
  };

const app = 'dist/images/variation-img/app_images';

export const images: Images = {
  [`${app}/loadingBG.png`]: loading,
  [`${app}/loadingBGIpad.png`]: loading,
  [`${app}/home-bg.jpg`]: (w, h) =>
    `<rect width="${w}" height="${h}" fill="#0a111b"/><g transform="scale(${w / 720})">${nested(0, 0, 720, 520, litTable)}</g>`,
  [`${app}/mainClubLogo.png`]: (w) => at(w / 2, w / 2, emblem, { size: w / 126 }),
  [`${app}/logo.png`]: logo,
  ...Object.fromEntries(
    ['eng', 'schi', 'tchi', 'id', 'vi', 'th'].map((language) => [`${app}/home-logo-${language}.png`, logo]),
  ),
  [`${app}/maintenance-logo.png`]: middle(
    icon('cog', -100, -90, 130, vertical(...actions.checkOrFold)) +
      icon('auto-repair', 26, 22, 250, vertical(...actions.allin)),
  ),
  [`${app}/app-update-img.png`]: middle(`${at(-85, -150, phone)}${at(0, 8, arrow)}`),
  [`${app}/tablelogo.png`]: () =>
    `<g opacity=".3"><circle cx="90" cy="80" r="73" fill="none" stroke="#fff" stroke-width="6"/>` +
    `<circle cx="90" cy="80" r="62" fill="none" stroke="#fff" stroke-width="2"/>${suit('spade', 50, 38, 80, '#fff')}</g>`,
  ...Object.fromEntries(
    Object.entries(clubs).map(([id, look]) => [`dist/images/lobby_clubLogos/${id}.png`, clubLogo(look)]),
  ),
};
