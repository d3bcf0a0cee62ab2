/** The video poker machine: its body, its lights, and the boxes in which wins are counted. */
import {
  type Atlases,
  actions,
  type Draw,
  glow,
  type Images,
  icon,
  num,
  palette,
  panel,
  radial,
  round,
  text,
  vertical,
} from '../kit';
import { emoji } from '../noto';
import { rays } from '../skeletons/seat';
import { goldLetters, outline, whiteLetters } from '../skeletons/words';

const folder = 'dist/images/game_videopoker';
const metal = vertical('#e8cf8a', '#a57740', '#6b4a1c');

// ---- Lights

/** A white light, which each use tints. */
const halo: Draw = (w) => `<circle cx="${w / 2}" cy="${w / 2}" r="${w / 2}" fill="${glow('#ffffff')}"/>`;

/** The dome and foot of the siren. */
const siren = () =>
  `<path d="M22 110V64A58 58 0 0 1 138 64V110Z" fill="${vertical('#ff7b6b', '#a3131f')}" stroke="#5a0a12" stroke-width="5"/>` +
  `<rect x="3" y="107" width="154" height="29" rx="10" fill="${metal}"/>`;
const sirenBeam: Draw = (w, h) => `<path d="M0 ${num(h * 0.61)}L${w} 0V${h}Z" fill="${glow('#ff6b5a')}"/>`;
const sirenGlint: Draw = (w, h) =>
  `<ellipse cx="${w / 2}" cy="${h / 2}" rx="${w / 2 - 1}" ry="${h / 2 - 1}" fill="#fff"/>`;

/** A bulb of the machine's arch. `shine` is the strength of its light, from 0 to 1. */
const bulb =
  (colour: string, shine: number): Draw =>
  (w) =>
    `<circle cx="${w / 2}" cy="${w / 2}" r="${w / 2}" fill="${glow('#ffd95a', shine)}"/><circle cx="${w / 2}" cy="${w / 2}" r="15" fill="${colour}"/>`;

const coin: Draw = (w) =>
  `<g transform="translate(${w / 2} ${w / 2}) scale(${w / 36})"><circle r="17" fill="${vertical('#ffe48f', '#e39a12')}" stroke="#7a4a00" stroke-width="2"/><circle r="11" fill="none" stroke="#b87708" stroke-width="2.5"/></g>`;

/** The sign of a win, which stands above the plate with the amount. */
const winSign =
  (sign: string): Draw =>
  (w, h) =>
    emoji(sign, w / 2, h / 2, 290);
const winPlate: Draw = (w, h) =>
  `<rect x="7" y="7" width="${w - 14}" height="${h - 14}" rx="40" fill="${vertical('#33230c', '#120b03')}" stroke="${metal}" stroke-width="12"/>`;

/** The ground behind the words that the machine calls out. */
const callGround: Draw = (w, h) =>
  panel(w, h, { radius: 18, fill: radial('#c62a44', '#7c1028', '#3c0714'), line: '#fac73d', lineWidth: 6 });

const winRays: Draw = (w) =>
  `<path transform="translate(${w / 2} ${w / 2})" d="${rays(14, 20, w / 2, 0.5)}" fill="${glow('#ffe48f')}"/>`;

/** The light around each of the five cards when their hand pays. */
const cardGlow = () =>
  '<rect x="9" y="9" width="187" height="271" rx="18" fill="none" stroke="#ffd95a" stroke-width="16" opacity=".35"/>' +
  '<rect x="12" y="12" width="181" height="265" rx="15" fill="none" stroke="#fff0b0" stroke-width="6"/>';

// ---- The machine

const background: Draw = (w, h) =>
  `<rect width="${w}" height="${h}" fill="${radial('#5a2a8c', '#2b1450', '#0e0620')}"/>`;

/**
 * The machine's body. From the top down it has room for the lights (to y = 530), the pay board (850), the message
 * (995), the cards (1348), the amounts (1492) and the buttons (1722).
 */
const machine: Draw = (w, h) => {
  /** An opening in the body. */
  const bay = (x: number, y: number, wide: number, high: number, fill: string, line = '#0b0611') =>
    `<rect x="${x}" y="${y}" width="${wide}" height="${high}" rx="22" fill="${fill}" stroke="${line}" stroke-width="5"/>`;
  const glass = vertical('#0a0508', '#24101a');
  const suits = ['spades', 'hearts', 'clubs', 'diamonds'].map((suit, i) =>
    icon(suit, w / 2 + (i - 1.5) * 76, 478, 52, i % 2 ? '#ff6b6b' : '#f7f1e1'),
  );
  return (
    `<path d="M20 ${h - 50}V560A520 456 0 0 1 ${w - 20} 560V${h - 50}q0 42-42 42H62q-42 0-42-42Z" fill="${vertical('#c62a44', '#7c1028', '#4a0a1a')}" stroke="${metal}" stroke-width="14"/>` +
    `<path d="M118 530A423 358 0 0 1 ${w - 118} 530Z" fill="${radial('#5a1428', '#2a0912', '#1a060c')}" stroke="${metal}" stroke-width="6" stroke-linejoin="round"/>` +
    text('VIDEO', w / 2, 292, 64, whiteLetters, { weight: 700, spacing: 14, more: outline(8, '#3a0710') }) +
    text('POKER', w / 2, 384, 136, goldLetters, { weight: 700, spacing: 6, more: outline(13, '#3a0710') }) +
    suits.join('') +
    bay(60, 1030, w - 120, 318, radial('#1f8a63', '#14532f', '#0a2f1a'), '#c59b3a') +
    // The three amounts: the left edge and the width of each box.
    [
      [60, 256],
      [328, 296],
      [636, 384],
    ]
      .map(([x = 0, wide = 0]) => bay(x, 1372, wide, 120, glass, '#7a5a26'))
      .join('') +
    bay(60, 1556, w - 120, 166, vertical('#120a0c', '#33201c'), '#7a5a26')
  );
};

/** The ground of the pay board and of messages. */
const screen: Draw = (w, h) =>
  panel(w, h, { radius: 18, fill: vertical('#14264a', '#0a1430'), line: '#c59b3a', lineWidth: 4 });
const button =
  (paint: readonly string[]): Draw =>
  (w, h) =>
    `<rect y="6" width="${w}" height="${h - 6}" rx="22" fill="#0b0611"/>${panel(w, h - 8, { radius: 22, fill: vertical(...paint), line: '#ffe9b0', lineWidth: 3 })}`;

export const atlases: Atlases = {
  [`${folder}/vp-sprites.json`]: {
    'misc-board.png': screen,
    'misc-text.png': screen,
    // The first of the three buttons deals, draws and collects, the second doubles a win, the third changes the bet.
    'misc-btn1.png': button(['#f0485a', '#96122a']),
    'misc-btn2.png': button(actions.check),
    'misc-btn3.png': button(actions.call),
    'misc-lock.png': (w) => round(w, palette.gold, icon('padlock', w / 2, w / 2, w * 0.62, palette.ink)),
    'callGround.png': callGround,
    'coin.png': [90, 90, coin],
    'rays.png': winRays,
    'halo.png': halo,
    'winPlate.png': winPlate,
    'win.png': winSign('coin'),
    'bigWin.png': winSign('money-bag'),
    'crazyWin.png': winSign('crown'),
    'siren.png': siren,
    'sirenBeam.png': sirenBeam,
    'sirenGlint.png': sirenGlint,
    'bulb.png': bulb('#9a7a34', 0.15),
    'bulbLit.png': bulb('#fff6cf', 0.85),
    'cardGlow.png': cardGlow,
  },
};

export const images: Images = {
  [`${folder}/vp-background.jpg`]: background,
  [`${folder}/vp-background-ipad.jpg`]: background,
  [`${folder}/vp-machine.png`]: machine,
};
