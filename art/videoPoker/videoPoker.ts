/** The video poker machine: its body, its lights, and the words that it calls out. */
import {
  type Atlases,
  actions,
  cells,
  type Draw,
  glow,
  type Images,
  icon,
  num,
  palette,
  panel,
  radial,
  text,
  vertical,
} from '../kit';
import { emoji } from '../noto';
import { rays } from '../skeletons/seat';
import { goldLetters, outline } from '../skeletons/words';

const folder = 'dist/images/game_videopoker';
const metal = vertical('#e8cf8a', '#a57740', '#6b4a1c');

/** Cells of a strip that may be spread over several files: `from` counts on where the last one ended. */
const strip =
  (perRow: number, w: number, h: number, count: number, draw: (t: number) => string, from = 0, all = count): Draw =>
  () =>
    cells(perRow, w, h, count, (_, i) => draw((from + i) / all));
const ease = (t: number, from: number, to: number) => 1 - (1 - Math.min(1, Math.max(0, (t - from) / (to - from)))) ** 3;

// ---- Words: they jump in, shine and go

const call = (lines: string[], paint = goldLetters, edge = '#3a1d00') => {
  const longest = Math.max(...lines.map((line) => line.length));
  const size = Math.min(46, 232 / longest);
  const words = lines
    .map((line, i) =>
      text(line, 0, (i - (lines.length - 1) / 2) * size * 1.12, size, paint, {
        weight: 700,
        more: outline(size * 0.14, edge),
      }),
    )
    .join('');
  return (t: number) => {
    const grown = ease(t, 0, 0.14) * (1 + 0.18 * Math.sin(Math.PI * Math.min(1, t / 0.24)));
    const shown = 1 - ease(t, 0.88, 0.99);
    const beat = Math.max(0.02, grown * (1 + 0.04 * Math.sin(t * 38)));
    return `<g transform="translate(100 100) scale(${num(beat)})" opacity="${num(shown)}">${words}</g>`;
  };
};
const calls: Record<string, string[]> = {
  royalFlush: ['ROYAL', 'FLUSH'],
  straightFlush: ['STRAIGHT', 'FLUSH'],
  fourOfAKind: ['FOUR OF', 'A KIND'],
  fullHouse: ['FULL', 'HOUSE'],
  flush: ['FLUSH'],
  straight: ['STRAIGHT'],
  threeOfAKind: ['THREE OF', 'A KIND'],
  twoPair: ['TWO', 'PAIR'],
  jacksOrBetter: ['JACKS OR', 'BETTER'],
  handOver: ['HAND', 'OVER'],
  success: ['SUCCESS'],
  fail: ['FAIL'],
  tie: ['TIE'],
};

// ---- Lights

/** A lamp that turns: a bright side passes by. At the first cell it is dark. */
const siren = (t: number) => {
  const on = Math.min(1, t * 12) * Math.min(1, (1 - t) * 12);
  const turn = Math.cos(t * 16 * Math.PI);
  const beam = `<path d="M270 120L${num(270 + turn * 270)} 30V178Z" fill="${glow('#ff6b5a')}" opacity="${num(on * Math.abs(turn))}"/>`;
  return (
    `${beam}<circle cx="270" cy="110" r="90" fill="${glow('#ff5a4a')}" opacity="${num(on * (0.6 + 0.4 * turn))}"/>` +
    `<path d="M222 150V112A48 48 0 0 1 318 112V150Z" fill="${vertical('#ff7b6b', '#a3131f')}" stroke="#5a0a12" stroke-width="4"/>` +
    `<ellipse cx="${num(270 + turn * 26)}" cy="112" rx="13" ry="26" fill="#fff" opacity="${num(0.2 + 0.7 * on)}"/><rect x="206" y="148" width="128" height="24" rx="8" fill="${metal}"/>`
  );
};

/** Bulbs on an arch that chase one another. */
const arch = (t: number) => {
  const bulbs = 22;
  return Array.from({ length: bulbs }, (_, i) => {
    const turn = Math.PI * (1 + (i + 0.5) / bulbs);
    const x = num(270 + 248 * Math.cos(turn));
    const y = num(238 + 214 * Math.sin(turn));
    const phase = (i / 4 + t * 12) % 1;
    const lit = t === 0 ? 0.15 : phase < 0.5 ? 1 : 0.2;
    return `<circle cx="${x}" cy="${y}" r="19" fill="${glow('#ffd95a')}" opacity="${lit}"/><circle cx="${x}" cy="${y}" r="8" fill="${lit === 1 ? '#fff6cf' : '#9a7a34'}"/>`;
  }).join('');
};

const coins = Array.from({ length: 26 }, (_, i) => ({
  start: (i * 0.618) % 1,
  side: ((i * 7) % 26) / 13 - 1,
  high: 250 + ((i * 5) % 7) * 16,
}));
const coin = `<circle r="17" fill="${vertical('#ffe48f', '#e39a12')}" stroke="#7a4a00" stroke-width="2"/><circle r="11" fill="none" stroke="#b87708" stroke-width="2.5"/>`;
/** Coins shoot up and fall; each begins again three times in a round. */
const fountain = (t: number) =>
  coins
    .map(({ start, side, high }) => {
      const way = (start + t * 3) % 1;
      const x = 200 + side * 180 * way;
      const y = 392 - 4 * high * way * (1 - way) + 30 * way;
      return `<g transform="translate(${num(x)} ${num(y)}) scale(${num(Math.max(0.15, Math.abs(Math.cos(way * 14 + start * 9))))} 1)">${coin}</g>`;
    })
    .join('');

const winBox = (colour: string, sign: string) => (t: number) => {
  const beat = 1 + 0.05 * Math.sin(t * 4 * Math.PI);
  return (
    `<g transform="translate(100 100)"><circle r="98" fill="${glow(colour)}"/>` +
    `<g transform="translate(0 -44) scale(${num(beat)})">${emoji(sign, 0, 0, 74)}</g>` +
    `<rect x="-86" y="4" width="172" height="56" rx="14" fill="#1a1206" stroke="${metal}" stroke-width="5"/></g>`
  );
};

const cardGlow = (t: number) => {
  const beat = 0.65 + 0.35 * Math.sin(t * 2 * Math.PI);
  return (
    `<rect x="9" y="9" width="187" height="271" rx="18" fill="none" stroke="#ffd95a" stroke-width="16" opacity="${num(beat * 0.35)}"/>` +
    `<rect x="12" y="12" width="181" height="265" rx="15" fill="none" stroke="#fff0b0" stroke-width="6" opacity="${num(0.4 + beat * 0.6)}"/>`
  );
};

// ---- The machine

const background: Draw = (w, h) =>
  `<rect width="${w}" height="${h}" fill="${radial('#5a2a8c', '#2b1450', '#0e0620')}"/><path transform="translate(${w / 2} ${h * 0.3})" d="${rays(24, 60, h, 0.5)}" fill="#fff" fill-opacity=".03"/>`;

/** Clear bands: lights to 570, pay board to 850, cards to 1320, amounts to 1450, buttons to 1710. */
const machine: Draw = (w, h) => {
  const bay = (y: number, high: number, fill: string) =>
    `<rect x="56" y="${y}" width="${w - 112}" height="${high}" rx="26" fill="${fill}" stroke="#0b0611" stroke-width="6"/>`;
  return (
    `<path d="M16 ${h}V420C16 200 260 60 ${w / 2} 60C${w - 260} 60 ${w - 16} 200 ${w - 16} 420V${h}Z" fill="${vertical('#c62a44', '#7c1028', '#3c0714')}" stroke="${metal}" stroke-width="16"/>` +
    `<path d="M96 520C96 290 320 170 ${w / 2} 170C${w - 320} 170 ${w - 96} 290 ${w - 96} 520Z" fill="${vertical('#3a0f1e', '#1a060c')}"/>` +
    text('VIDEO POKER', w / 2, 400, 112, goldLetters, { weight: 700, more: outline(13, '#3a0710') }) +
    `${bay(536, 330, '#150910')}${bay(890, 132, '#150910')}${bay(1040, 300, vertical('#14532f', '#0a2f1a'))}${bay(1370, 110, '#150910')}${bay(1560, 180, vertical('#4a3a2a', '#1d150d'))}`
  );
};

const screen: Draw = (w, h) =>
  panel(w, h, { radius: 18, fill: vertical('#14264a', '#0a1430'), line: '#c59b3a', lineWidth: 4 });
const button =
  (paint: readonly string[]): Draw =>
  (w, h) =>
    `<rect y="6" width="${w}" height="${h - 6}" rx="22" fill="#0b0611"/>${panel(w, h - 8, { radius: 22, fill: vertical(...paint), line: '#ffffff', lineWidth: 3 })}`;

export const atlases: Atlases = {
  [`${folder}/vp-sprites.json`]: {
    'misc-board.png': screen,
    'misc-text.png': screen,
    'misc-btn1.png': button(['#7a1f2b', '#3a0c14']),
    'misc-btn2.png': button(actions.allin),
    'misc-btn3.png': button(actions.either),
    'misc-lock.png': (w) => icon('padlock', w / 2, w / 2, w, palette.gold[0]),
  },
};

export const images: Images = {
  [`${folder}/vp-background.jpg`]: background,
  [`${folder}/vp-background-ipad.jpg`]: background,
  [`${folder}/vp-machine.png`]: machine,
  ...Object.fromEntries(
    Object.entries(calls).map(([name, lines]) => {
      const lost = name === 'fail';
      return [
        `${folder}/vp-${name}.png`,
        strip(10, 200, 200, 60, lost ? call(lines, vertical('#ff9a9a', '#d3333f'), '#3a060a') : call(lines)),
      ];
    }),
  ),
  [`${folder}/vp-winBox.png`]: strip(10, 200, 200, 60, winBox('#ffc93d', 'coin')),
  [`${folder}/vp-bigWinBox.png`]: strip(10, 200, 200, 60, winBox('#ff8a1e', 'money-bag')),
  [`${folder}/vp-crazyWinBox.png`]: strip(10, 200, 200, 60, winBox('#e0439a', 'crown')),
  [`${folder}/vp-siren1.png`]: strip(3, 540, 180, 30, siren, 0, 60),
  [`${folder}/vp-siren2.png`]: strip(3, 540, 180, 30, siren, 30, 60),
  [`${folder}/vp-lights1.png`]: strip(3, 540, 250, 24, arch, 0, 60),
  [`${folder}/vp-lights2.png`]: strip(3, 540, 250, 24, arch, 24, 60),
  [`${folder}/vp-lights3.png`]: strip(3, 540, 250, 12, arch, 48, 60),
  [`${folder}/vp-coinsFountain1.png`]: strip(5, 400, 400, 25, fountain, 0, 60),
  [`${folder}/vp-coinsFountain2.png`]: strip(5, 400, 400, 25, fountain, 25, 60),
  [`${folder}/vp-coinsFountain3.png`]: strip(5, 400, 400, 10, fountain, 50, 60),
  [`${folder}/vp-cardGlow.png`]: strip(9, 205, 289, 50, cardGlow),
};
