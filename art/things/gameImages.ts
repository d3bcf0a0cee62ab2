/** Single pictures that tables and tournament pages use. */
import { actions, type Draw, define, type Images, icon, palette, panel, radial, text, vertical } from '../kit';

/** The dark woven ground where no table stands, calm enough for the logo and the button that adds a table. */
const ground: Draw = (w, h) => {
  const weave = define(
    '<pattern id="$" width="56" height="56" patternUnits="userSpaceOnUse" patternTransform="rotate(45)"><path d="M0 0H56M0 0V56" stroke="#fff" stroke-opacity=".05" stroke-width="3"/><circle cx="28" cy="28" r="3" fill="#fff" fill-opacity=".05"/></pattern>',
  );
  return (
    `<rect width="${w}" height="${h}" fill="${radial('#2a4560', '#162638', '#0a111b')}"/><rect width="${w}" height="${h}" fill="${weave}"/>` +
    `<rect x="24" y="24" width="${w - 48}" height="${h - 48}" rx="40" fill="none" stroke="${palette.goldEdge}" stroke-opacity=".35" stroke-width="4"/>`
  );
};

/** The button that adds a table. */
const plus: Draw = (w) => {
  const r = w / 2;
  return (
    `<circle cx="${r}" cy="${r}" r="${r - 4}" fill="${vertical('#2c3a4b', '#10161f')}" stroke="#6f8296" stroke-width="6"/>` +
    `<path d="M${r} ${r - 46}V${r + 46}M${r - 46} ${r}H${r + 46}" stroke="#e9f1f8" stroke-width="14" stroke-linecap="round"/>`
  );
};

/** The ticket for a tournament. */
const ticket: Draw = () =>
  `<path d="M4 8H60V18A6 6 0 0 0 60 30V40H4V30A6 6 0 0 0 4 18Z" fill="${vertical(...actions.allin)}" stroke="#7a4a00" stroke-width="2" stroke-linejoin="round"/>` +
  `<path d="M46 12V36" stroke="#7a4a00" stroke-width="2" stroke-dasharray="4 3"/>${icon('bullseye', 25, 24, 24, '#5a3500')}`;

/** Draws the label of a kind of tournament: its sign and its short name. */
const kindLabel =
  (sign: string, words: string, paint: readonly string[]): Draw =>
  (w, h) =>
    `${panel(w, h, { fill: vertical(...paint), line: '#ffffff', lineWidth: 3 })}${icon(sign, 74, h / 2, 104)}${text(words, 208, h / 2, 52, '#fff', { weight: 700 })}`;

/** The colours of the cards for tournaments with a drawn prize, from the lowest buy-in to the highest. */
const cardColours: (readonly string[])[] = [
  ['#2b9a5b', '#0b4526'],
  ['#2a83c9', '#0a3b69'],
  ['#7a4fc0', '#35196b'],
  ['#c98a1c', '#6e4300'],
];
/** The path of twelve rays around a point. */
const rays = (x: number, y: number, reach: number) =>
  Array.from({ length: 12 }, (_, i) => {
    const edge = (turn: number) => `${x + reach * Math.cos(turn)} ${y + reach * Math.sin(turn)}`;
    return `M${x} ${y}L${edge(((i + 0.25) * Math.PI) / 6)}L${edge(((i + 0.75) * Math.PI) / 6)}Z`;
  }).join('');
/** Draws the ground of a tournament's card, or of its drawn prize, with rays of light around a point. */
const prizeCard =
  (paint: readonly string[], x: number, y: number): Draw =>
  (w, h) =>
    `<rect width="${w}" height="${h}" rx="24" fill="${vertical(...paint)}"/><path d="${rays(x, y, 900)}" fill="#fff" fill-opacity=".08"/>` +
    `<rect x="2" y="2" width="${w - 4}" height="${h - 4}" rx="23" fill="none" stroke="#fff" stroke-opacity=".35" stroke-width="4"/>`;

const games = 'dist/images/game_images';
const tourney = 'dist/images/lobby_tourney';
/** The pictures of tournaments whose prize is drawn: "spng" to the server, "XPnG" or "XpNG" to players. */
const spng = 'dist/images/variation-img/spng';

export const images: Images = {
  [`${games}/textureBg.jpg`]: ground,
  [`${games}/addTableBtn.png`]: plus,
  [`${tourney}/target-ticket.png`]: ticket,
  [`${tourney}/tourney-sng.png`]: kindLabel('round-table', 'SNG', actions.call),
  [`${tourney}/tourney-mtt.png`]: kindLabel('trophy', 'MTT', actions.raise),
  [`${tourney}/tourney-spng.png`]: kindLabel('star-swirl', 'XpNG', actions.fold),
  ...Object.fromEntries(
    // The grounds of the card in the list, and of the prize ("p") in the pop-up that a tap on the card opens.
    cardColours.flatMap((paint, i) => [
      [`${spng}/${i}.png`, prizeCard(paint, 590, 120)],
      [`${spng}/p${i}.png`, prizeCard(paint, 350, 260)],
    ]),
  ),
};
