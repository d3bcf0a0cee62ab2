/** The ludo table and its lobby. The tablet has the phone's frames, drawn finer. */
import { assets } from '../assets';
import {
  type Atlases,
  actions,
  chip,
  type Draw,
  define,
  glow,
  icon,
  num,
  palette,
  panel,
  radial,
  type Scales,
  text,
  vertical,
} from '../kit';
import { nobody } from '../lobby/avatars';
import { dieFace } from '../lobby/scene';
import { emoji } from '../noto';
import { tool, tools } from '../pictures/buttons';
import { outline } from '../skeletons/words';

/** The colours of a fill, mostly from top to foot. */
type Paint = readonly [light: string, dark: string];

/** The colours of the four players. */
const sides: Record<string, Paint> = {
  blue: ['#5aa3e6', '#3c83c1'],
  red: ['#f4717f', '#e64557'],
  green: ['#62d695', '#3dbc76'],
  yellow: ['#ffd072', '#fdb530'],
};
/** The colours of the arenas, from the lowest stake to the highest. */
const arenas: Paint[] = [
  ['#ffd668', '#d08a06'],
  ['#8fd336', '#3c7600'],
  ['#4fd0e6', '#0f6c7d'],
  ['#ffb27a', '#c4520c'],
  ['#e8415f', '#6f0017'],
];
const gold: Paint = ['#ffe9a0', '#d99206'];
const silver: Paint = ['#f3f7fb', '#8595a6'];

// ---- Plates and buttons

/** A rounded box that fills the frame. `radius` is a part of its shorter side. */
const plate =
  (fill: string, line?: string, radius = 0.22): Draw =>
  (w, h) =>
    panel(w, h, { radius: num1(Math.min(w, h) * radius), fill, line, lineWidth: Math.max(2, Math.min(w, h) * 0.035) });
const num1 = (value: number) => Math.round(value * 10) / 10;

/** A wide button with light above and a darker foot. */
const button =
  (paint: readonly string[]): Draw =>
  (w, h) => {
    const r = num1(h * 0.3);
    return (
      `<rect y="${num(h * 0.06)}" width="${w}" height="${num(h * 0.94)}" rx="${r}" fill="${paint[1]}"/><rect y="${num(h * 0.06)}" width="${w}" height="${num(h * 0.94)}" rx="${r}" fill="#000" fill-opacity=".35"/>` +
      `<rect x="2" y="2" width="${w - 4}" height="${num(h * 0.9)}" rx="${r}" fill="${vertical(...paint)}" stroke="#fff" stroke-opacity=".6" stroke-width="4"/>`
    );
  };

/** A round dark button, as at the card tables. */
const roundButton =
  (sign: string): Draw =>
  (w) =>
    `<g transform="scale(${num(w / 220)})">${tool(sign)(220, 220)}</g>`;
const flag = (size: number) =>
  `<path transform="scale(${num(size / 100)})" d="M-30 -46V48M-30 -40C-8 -56 8 -26 34 -40V4C8 18 -8 -12 -30 4Z" fill="#fff" stroke="#fff" stroke-width="8" stroke-linejoin="round" stroke-linecap="round"/>`;
/** A drawing in the middle of the frame, as large as it or a part of it. */
const middle =
  (draw: (size: number) => string, part = 1): Draw =>
  (w, h) =>
    `<g transform="translate(${w / 2} ${h / 2})">${draw(Math.min(w, h) * part)}</g>`;
const iconInMiddle = (name: string, colour = '#fff'): Draw => middle((size) => icon(name, 0, 0, size, colour));
const emojiInMiddle = (name: string): Draw => middle((size) => emoji(name, 0, 0, size));

// ---- The board

/** A cell of the track, with a sign or without. */
const cell =
  (fill: string, line: string, inner: (w: number) => string = () => ''): Draw =>
  (w, h) =>
    `<rect x="1.5" y="1.5" width="${w - 3}" height="${h - 3}" rx="${num1(w * 0.1)}" fill="${fill}" stroke="${line}" stroke-width="3"/>${inner(w)}`;
const arrowUp = (colour: string) => (w: number) =>
  `<path transform="scale(${w / 60})" d="M30 12L48 32H37V48H23V32H12Z" fill="${colour}"/>`;
const star = (w: number) =>
  `<path transform="scale(${w / 60})" d="M30 9L36 24L52 25L40 35L44 51L30 42L16 51L20 35L8 25L24 24Z" fill="#f2bd3d" stroke="#c98f12" stroke-width="2.5" stroke-linejoin="round"/>`;

/** The pictures that each player has in his own colour. */
const ofSide = ([side, [light, dark]]: [string, Paint]): Record<string, Draw> => ({
  // The corner in which the player's tokens wait.
  [`${side}-yard.png`]: (w, h) =>
    `${panel(w, h, { radius: 46, fill: vertical(light, dark) })}<rect x="32" y="32" width="${w - 64}" height="${h - 58}" rx="40" fill-opacity=".18"/><rect x="32" y="32" width="${w - 64}" height="${h - 64}" rx="40" fill="#fffdf7"/>`,
  // One of the four spots in that corner, each for one token.
  [`${side}-base.png`]: (w) =>
    `<ellipse cx="${w / 2}" cy="${w * 0.68}" rx="${w * 0.44}" ry="${w * 0.28}" fill="${vertical(dark, light)}" fill-opacity=".3" stroke="${dark}" stroke-opacity=".45" stroke-width="4"/>`,
  [`${side}-tile.png`]: cell(vertical(light, dark), dark),
  [`${side}-arrow-tile.png`]: cell('#fdfdfb', '#c9bd9f', arrowUp(dark)),
  // The triangle in which the player's lane ends.
  [`${side}-win-tile.png`]: (w, h) =>
    `<path d="M${w / 2} 1L${w - 2} ${h - 1}H2Z" fill="${vertical(light, dark)}" stroke="#fff" stroke-width="3" stroke-linejoin="round"/>`,
  [`profile-${side}-bg.png`]: (w, h) =>
    panel(w, h, { radius: num1(w * 0.26), fill: vertical(dark, '#18222f'), line: light, lineWidth: num1(w * 0.045) }),
  [`scoreboard-bot-${side}.png`]: plate(vertical(light, dark)),
});

/**
 * A layer of the board, `inset` from its edge. The lowest layer lies further down than the others, and shows how thick
 * the board is.
 */
const layer = (w: number, h: number, inset: number, fill: string, down = 0) =>
  `<rect x="${10 + inset}" y="${inset + down}" width="${w - 20 - 2 * inset}" height="${h - 20 - 2 * inset}" rx="${62 - inset}" fill="${fill}"/>`;
/** The board with its rim, without the track. */
const boardFrame: Draw = (w, h) =>
  layer(w, h, 0, '#2b1a10', 18) +
  layer(w, h, 0, '#a87248') +
  layer(w, h, 7, palette.goldEdge) +
  layer(w, h, 10, '#e3dac4');

/** A soft light around a rounded box; `inset` is the box's distance from the picture's edge. */
const halo =
  (inset: number, radius: number): Draw =>
  (w, h) => {
    const outline = `x="${inset}" y="${inset}" width="${w - 2 * inset}" height="${h - 2 * inset}" rx="${radius}" fill="none"`;
    const blur = define(
      `<filter id="$" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="${inset / 4}"/></filter>`,
    );
    return `<rect ${outline} stroke="#ffe27a" stroke-width="${inset * 0.8}" filter="${blur}"/><rect ${outline} stroke="#fff" stroke-width="9"/>`;
  };

/** The needle that turns in the middle of the board until it points to the player who begins. */
const needle: Draw = (w, h) =>
  `<path d="M${w / 2} 6L${num(w * 0.72)} ${num(h * 0.5)}H${num(w * 0.28)}Z" fill="${vertical('#ff8f7a', '#c8202c')}" stroke="#fff" stroke-width="5" stroke-linejoin="round"/>` +
  `<path d="M${num(w * 0.34)} ${num(h * 0.55)}H${num(w * 0.66)}L${w / 2} ${num(h * 0.86)}Z" fill="#8595a6" stroke="#fff" stroke-width="5" stroke-linejoin="round"/>` +
  `<circle cx="${w / 2}" cy="${num(h * 0.529)}" r="${num(w * 0.3)}" fill="${vertical(...gold)}" stroke="#fff" stroke-width="5"/>`;

// ---- Players

/** The frame around the photo of a player who has come first or second: a ring with laurels. */
const ring =
  ([light, dark]: Paint): Draw =>
  (w, h) =>
    `<g transform="translate(${w / 2} ${h / 2})">${icon('laurels', 0, 14, 212, dark)}<circle r="62" fill="none" stroke="#10151c" stroke-opacity=".5" stroke-width="15"/><circle r="62" fill="none" stroke="${vertical(light, dark)}" stroke-width="11"/></g>`;
/** A disc with a player's place in the table of results; one with a dash stands where there is no place. */
const medal =
  (words: string, [light, dark]: Paint): Draw =>
  (w) =>
    `<circle cx="${w / 2}" cy="${w / 2}" r="${w / 2 - 3}" fill="${vertical(light, dark)}" stroke="#fff" stroke-width="3"/>${text(words, w / 2, w / 2, w * 0.5, '#1b2430', { weight: 700 })}`;

/** A podium block seen from above its front edge. */
const podium =
  (place: string, [light, dark]: Paint): Draw =>
  (w, h) =>
    `<path d="M${w * 0.08} 2H${w * 0.92}L${w - 2} ${h * 0.24}H2Z" fill="${light}"/><path d="M2 ${h * 0.24}H${w - 2}V${h}H2Z" fill="${vertical(light, dark)}"/>${text(place, w / 2, (h + 42) / 2, (h - 42) * 0.8, '#fff', { weight: 700, more: outline(5, dark) })}`;

// ---- The lobby

/** A small token, some 100 high. */
const pawn = (colour: string) =>
  `<path d="M-26 44C-22 18 -12 8 -12 -12H12C12 8 22 18 26 44Z" fill="${colour}"/><circle cy="-26" r="22" fill="${colour}"/>`;
/** The picture of an arena: its colours, the four tokens and a die. */
const arena =
  (i: number): Draw =>
  (w, h) => {
    const [light, dark] = arenas[i] as Paint;
    const scale = h / 218;
    const shapes = Object.values(sides).map(
      ([, colour], n) =>
        `<g transform="translate(${num(w - (400 - n * 84) * scale)} ${num(h * (0.52 + (n % 2) * 0.12))}) scale(${num(scale * (1.15 + (i + n) * 0.04))})"><g opacity=".3" transform="translate(4 8)">${pawn('#000')}</g><g stroke="#fff" stroke-width="8" stroke-linejoin="round">${pawn('#fff')}</g>${pawn(colour)}</g>`,
    );
    return (
      `<rect width="${w}" height="${h}" rx="16" fill="${vertical(light, dark)}"/><circle cx="${num(w * 0.75)}" cy="${num(h * 0.4)}" r="${num(h * 1.3)}" fill="${glow('#ffffff', 0.4)}"/>${shapes.join('')}` +
      `<g transform="translate(${num(w - 490 * scale)} ${num(h * 0.32)}) rotate(-14) scale(${num(1.5 * scale)})">${dieFace(i + 1)}</g>`
    );
  };
/** The name of the game, each letter in the colour of a player. */
const logo: Draw = (w, h) => {
  const colours = Object.values(sides);
  const letters = [...'LUDO'].map((letter, i) => {
    const [light, dark] = colours[i] as Paint;
    return `<g transform="translate(${num(w * (0.15 + i * 0.233))} ${num(h * (i % 2 ? 0.47 : 0.54))}) rotate(${i % 2 ? 5 : -5})">${text(letter, 0, 0, h * 0.62, vertical(light, dark), { weight: 700, more: outline(h * 0.09, '#ffffff') })}</g>`;
  });
  return letters.join('');
};

/** The ground of the results: light behind the podium, dark behind the table below it. */
const scoreSheet: Draw = (w, h) =>
  panel(w, h, { radius: 36, fill: '#142333', line: palette.goldEdge, lineWidth: 8 }) +
  `<path d="M12 412V38Q12 12 38 12H${w - 38}Q${w - 12} 12 ${w - 12} 38V412Z" fill="${vertical('#fff6dc', '#f6cf7c')}"/>`;

const darkFill = vertical('#1c2a3a', '#0e1621');
const lineColour = '#51647a';

/** The drawings by the names of their frames, the same for phone and tablet. */
const drawings: Record<string, Draw> = {
  ...Object.assign({}, ...Object.entries(sides).map(ofSide)),
  'ludo-main-bg.png': (w, h) =>
    `<rect width="${w}" height="${h}" fill="${radial('#2f5f8f', '#173a5e', '#0a1b30')}"/><path d="M0 ${h * 0.86}L${w} ${h * 0.78}V${h}H0Z" fill="#fff" fill-opacity=".03"/>`,
  'white-tile.png': cell('#fdfdfb', '#c9bd9f'),
  'star-tile.png': cell('#fff3cf', '#c9bd9f', star),
  'board-frame.png': boardFrame,
  'board-overlay.png': (w, h) => `<g opacity=".72">${layer(w, h, 0, '#0a111b')}</g>`,
  'yard-light.png': halo(22, 46),
  'profile-glow.png': halo(28, 38),
  'board-spinner.png': needle,
  'board-spinner-rim.png': (w) =>
    `<g fill="none" transform="translate(${w / 2} ${w / 2})"><circle r="234" stroke="#5a3822" stroke-width="30"/><circle r="234" stroke="${vertical(...gold)}" stroke-width="20"/></g>`,

  'profile-overlay-bg.png': (w, h) => panel(w, h, { radius: num1(w * 0.26), fill: '#0a0e14', opacity: 0.6 }),
  'profile-avatar-photo.png': nobody,
  'profile-multiplayer-photo.png': (w) =>
    `<g transform="scale(.72)">${nobody(w)}</g><g transform="translate(${num(w * 0.28)} ${num(w * 0.28)}) scale(.72)"><circle cx="${w / 2}" cy="${w / 2}" r="${w / 2 + 4}" fill="#10202f"/>${nobody(w)}</g>`,
  'profile-avatar-1st.png': ring(gold),
  'profile-avatar-2nd.png': ring(silver),
  'profile-avatar-frame.png': (w) =>
    `<circle cx="${w / 2}" cy="${w / 2}" r="${num(w * 0.455)}" fill="none" stroke="#10151c" stroke-opacity=".5" stroke-width="${num(w * 0.085)}"/><circle cx="${w / 2}" cy="${w / 2}" r="${num(w * 0.455)}" fill="none" stroke="#fff" stroke-width="${num(w * 0.05)}"/>`,
  'profile-timer-bg.png': (w) =>
    `<circle cx="${w / 2}" cy="${w / 2}" r="${w / 2 - 2}" fill="#10161f" stroke="#ffd95a" stroke-width="3"/>`,
  'profile-name-bg.png': plate('#0a0e14', undefined, 0.16),
  'profile-dice-frame.png': plate(darkFill, palette.goldEdge, 0.2),
  'profile-surrendered.png': middle(flag, 0.85),

  'scoreboard-frame.png': scoreSheet,
  'scoreboard-top-icon.png': emojiInMiddle('trophy'),
  'scoreboard-top-gold.png': podium('1', gold),
  'scoreboard-top-silver.png': podium('2', silver),
  'scoreboard-top-gold-name.png': plate('#3a2500', gold[1], 0.4),
  'scoreboard-top-silver-name.png': plate('#27313f', silver[1], 0.4),
  'scoreboard-top-special-bar.png': plate('#fffdf7', '#d9a943', 0.3),
  // The awards for the most kills and for the most steps.
  'scoreboard-top-special-sk.png': middle((size) => icon('crossed-swords', 0, 0, size, '#115bb7'), 0.8),
  'scoreboard-top-special-ww.png': middle((size) => icon('footsteps', 0, 0, size, '#541580'), 0.8),
  'scoreboard-bot-gray.png': plate('#2c3a4b'),
  'scoreboard-bot-1st.png': medal('1', gold),
  'scoreboard-bot-2nd.png': medal('2', silver),
  'scoreboard-bot-3rd.png': medal('3', ['#f0b27a', '#a8642a']),
  'scoreboard-bot-4th.png': medal('4', ['#c5d0da', '#72808e']),
  'scoreboard-bot-none.png': medal('–', ['#8b97a5', '#5a6673']),

  'lobby-arena-frame-selected.png': plate('#16283a', '#ffd95a', 0.24),
  'lobby-arena-frame-unselected.png': plate('#101b28', lineColour, 0.24),
  'lobby-player-selected.png': button(actions.call),
  'lobby-player-unselected.png': button(actions.plain),
  'lobby-text-box.png': plate('#0b1119', lineColour, 0.3),
  ...Object.fromEntries(arenas.map((_, i) => [`lobby-arena-${i + 1}.png`, arena(i)])),
  'arena-player-count.png': plate('#0b1119', '#ffffff', 0.36),
  'arena-buyin-bar.png': plate('#0b1119', undefined, 0.3),
  'player-icon.png': middle((size) => `<g transform="scale(${num(size / 100)})">${pawn('#fff')}</g>`),
  'gold-trophy.png': iconInMiddle('trophy', vertical(...gold)),
  'silver-trophy.png': iconInMiddle('trophy', vertical(...silver)),
  'expand-pot.png': emojiInMiddle('money-bag'),
  'expand-wallet.png': iconInMiddle('wallet', '#ffd95a'),
  'expand-kill.png': iconInMiddle('crossed-swords', '#ff7b86'),
  'arena-tick.png': (w) =>
    `<circle cx="${w / 2}" cy="${w / 2}" r="${w * 0.41}" fill="${vertical(...actions.check)}" stroke="#fff" stroke-width="5"/><path transform="scale(${w / 64})" d="M20 33L29 42L45 23" fill="none" stroke="#fff" stroke-width="7" stroke-linecap="round" stroke-linejoin="round"/>`,

  'header-menu.png': roundButton(tools.menu),
  'header-exit.png': roundButton(tools.leaveRoom),
  'header-surrender.png': roundButton(`<g transform="translate(110 110)">${flag(96)}</g>`),
  'footer-emoji.png': roundButton(tools.emoji),
  'footer-minimize.png': roundButton(tools.minimize),
  'header-logo.png': logo,
  'header-nameframe.png': plate(darkFill, lineColour, 0.3),
  'header-pot-bg.png': (w, h) =>
    `${plate(darkFill, palette.goldEdge, 0.14)(w, h)}<rect x="14" y="${h / 2 + 37}" width="${w - 28}" height="36" rx="18" fill="${vertical('#ffe9a0', '#f2bd3d')}"/>`,
  'footer-maximize.png': roundButton(tools.maximize),
  'footer-cancel.png': button(actions.fold),
  'header-chip.png': (w) => chip(w / 2, w / 2, w / 2 - 1, '#d3333f'),
  'footer-btn.png': button(actions.check),
  'footer-long-btn.png': button(actions.call),
  'footer-reroll.png': button(actions.raise),
  'footer-skip.png': button(actions.plain),
  'gem-box.png': plate('#0b1119', undefined, 0.4),
  'gem-icon.png': emojiInMiddle('gem-stone'),
  'auto-bg.png': plate('#0b1119', lineColour, 0.5),
  'auto-slide-bg.png': plate('#1a2230', '#7f93a8', 0.5),
  'auto-slide-handle.png': plate(vertical('#ffffff', '#dde5ec'), undefined, 0.5),
};

/** The path of an atlas: sheet "lobby" has the pictures named "lobby-…", and sheet "0" all others. */
const atlasOf = (device: string, sheet: string) => `dist/images/game_sprites/ludoking-${device}-${sheet}.json`;

export const atlases: Atlases = {};
export const scales: Scales = {};

for (const sheet of ['0', 'lobby']) {
  const listed = assets.filter(({ file }) => file === atlasOf('mobile', sheet));
  for (const device of ['mobile', 'ipad'])
    atlases[atlasOf(device, sheet)] = Object.fromEntries(
      listed.map(({ name, w, h }) => [name, [w, h, drawings[name] as Draw]]),
    );
  scales[atlasOf('ipad', sheet)] = 1.5;
}
