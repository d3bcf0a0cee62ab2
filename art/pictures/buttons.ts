/** The round buttons at a table, and the raise slider. */
import { type Atlases, actions, type Draw, icon, palette, radial, round, text, vertical } from '../kit';

/** The colour of signs on gold, where white is hard to read. */
const dark = '#3d2500';

const tick = (colour = '#fff', width = 13) => stroke('M38 68L57 87L95 46', colour, width);

/** The signs of the actions, in a square of 132. Some carry their word, as the table writes none below them. */
const signs = {
  fold: () => icon('card-discard', 66, 68, 74),
  check: tick,
  call: (colour = '#fff') =>
    `<circle cx="66" cy="66" r="29" fill="none" stroke="${colour}" stroke-width="11" stroke-dasharray="17.6 12.77" stroke-dashoffset="8"/>` +
    `<circle cx="66" cy="66" r="34" fill="none" stroke="${colour}" stroke-width="3.5"/><circle cx="66" cy="66" r="19" fill="${colour}"/>`,
  raise: () => stroke('M47 51L66 32L85 51', '#fff', 10) + text('RAISE', 66, 77, 30, '#fff', { weight: 700 }),
  allin: () => icon('flame', 66, 37, 46, dark) + text('ALL IN', 66, 80, 29, dark, { weight: 700 }),
  checkOrFold: (colour = '#fff') =>
    stroke('M40 38H72A6 6 0 0 1 78 44V52M72 96H40A6 6 0 0 1 34 90V44A6 6 0 0 1 40 38', colour, 8) +
    stroke('M56 72L70 86L100 56', colour, 11),
  chair: () => icon('wooden-chair', 66, 66, 78),
  eye: () => `${stroke('M28 66Q66 24 104 66Q66 108 28 66Z', '#fff', 8)}<circle cx="66" cy="66" r="13" fill="#fff"/>`,
  wand: () => icon('fairy-wand', 66, 66, 76, dark),
  next: () => stroke('M42 42L66 66L42 90M70 42L94 66L70 90', dark, 12),
  medal: () => icon('medal', 66, 66, 78, dark),
  reset: () => icon('anticlockwise-rotation', 66, 66, 78),
  arrange: () => icon('card-exchange', 66, 66, 80),
  byRank: () => text('A K Q', 66, 54, 30, '#fff', { weight: 700 }) + stroke('M34 86H94M82 75L94 86L82 97', '#fff', 7),
  bySuit: () => icon('suits', 66, 66, 78),
  switch: () =>
    '<rect x="50" y="44" width="32" height="44" rx="5" fill="#fff"/>' +
    stroke('M34 84C18 58 30 30 60 28M50 18L62 28L52 40M98 48C114 74 102 102 72 104M82 92L70 104L80 114', '#fff', 7),
};

type Sign = keyof typeof signs;

/** A line along a path, with round ends and corners. */
function stroke(path: string, colour: string, width: number): string {
  return `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;
}

/** A filled disc with a sign: a button that the player can use now. */
const button =
  (paint: readonly string[], sign: Sign): Draw =>
  (w) =>
    round(w, paint, signs[sign]());

/** A disc with a coloured ring: an action that the player may choose before his turn. */
const offered =
  (paint: readonly string[], sign: 'fold' | 'check' | 'call' | 'checkOrFold'): Draw =>
  () =>
    `<circle cx="66" cy="66" r="64" fill="#0b0f16" opacity=".6"/>` +
    `<circle cx="66" cy="66" r="59" fill="${vertical('#27313f', '#10161f')}" stroke="${paint[0]}" stroke-width="6"/>${
      sign === 'fold' ? icon('card-discard', 66, 68, 70, paint[0]) : signs[sign](paint[0])
    }`;

/** A filled disc with a tick at its edge: an action that the player has chosen before his turn. */
const armed =
  (paint: readonly string[], sign: Sign): Draw =>
  (w) =>
    `${round(w, paint, signs[sign]())}<circle cx="108" cy="24" r="21" fill="#fff" stroke="#0b0f16" stroke-opacity=".5" stroke-width="2"/>` +
    `<g transform="translate(108 24) scale(.42) translate(-66 -66)">${tick('#12823f', 17)}</g>`;

/** The disc of a quick bet, on which the table writes its name, such as "1/2 POT". */
const quickBet: Draw = (w) =>
  `<circle cx="${w / 2}" cy="${w / 2}" r="${w / 2 - 3}" fill="${vertical('#33465c', '#141d29')}" stroke="${palette.main}" stroke-width="4"/>`;

/** The signs on the buttons around a table, in a square of 220. */
export const tools = {
  menu: line('M68 78H152M68 110H152M68 142H152', 13),
  handHistory:
    line('M84 150H74A8 8 0 0 1 66 142V70A8 8 0 0 1 74 62H110A8 8 0 0 1 118 70V78', 10) +
    line('M96 60L98 54A8 8 0 0 1 108 49L142 58A8 8 0 0 1 148 68L144 84', 10) +
    '<circle cx="130" cy="128" r="32" fill="none" stroke="#e9f1f8" stroke-width="10"/>' +
    line('M130 110V129L143 136', 9),
  emoji:
    '<circle cx="110" cy="110" r="54" fill="none" stroke="#e9f1f8" stroke-width="11"/>' +
    '<circle cx="91" cy="96" r="8.5" fill="#e9f1f8"/><circle cx="129" cy="96" r="8.5" fill="#e9f1f8"/>' +
    line('M83 122Q110 152 137 122', 10),
  minimize: [62, 118]
    .flatMap((x) => [62, 118].map((y) => `<rect x="${x}" y="${y}" width="40" height="40" rx="14" fill="#e9f1f8"/>`))
    .join(''),
  maximize: line(
    'M126 64H156V94M156 126V156H126M94 156H64V126M64 94V64H94M154 66L128 92M66 66L92 92M66 154L92 128M154 154L128 128',
    11,
  ),
  standUp: line('M66 66V152M66 122H110V152', 12) + line('M148 152V76M122 100L148 74L174 100', 12),
  leaveRoom:
    line('M122 62H76A8 8 0 0 0 68 70V150A8 8 0 0 0 76 158H122', 12) + line('M104 110H164M140 84L166 110L140 136', 12),
  liveScore:
    '<g fill="#e9f1f8"><rect x="60" y="108" width="30" height="46" rx="4"/><rect x="95" y="84" width="30" height="70" rx="4"/><rect x="130" y="122" width="30" height="32" rx="4"/>' +
    '<path d="M110 46L115 58L128 59L118 67L121 79L110 72L99 79L102 67L92 59L105 58Z"/></g>',
  mic: `<rect x="91" y="52" width="38" height="76" rx="19" fill="#e9f1f8"/>${line('M72 106A38 38 0 0 0 148 106M110 146V166M90 166H130', 10)}`,
  network: `${line('M56 98Q110 54 164 98M78 122Q110 97 142 122', 12)}<circle cx="110" cy="147" r="11" fill="#e9f1f8"/>`,
  info: `<circle cx="110" cy="68" r="10" fill="#e9f1f8"/>${line('M94 98H112V152M90 152H134', 13)}`,
};

/** A line of a sign on the buttons around the table. */
function line(path: string, width: number): string {
  return stroke(path, '#e9f1f8', width);
}

/** A button around the table: a dark disc with a sign on it, such as one of the `tools`. */
export const tool =
  (sign: string): Draw =>
  (w) =>
    `<circle cx="${w / 2}" cy="${w / 2}" r="${w / 2 - 4}" fill="${vertical('#2f3f52', '#10161f')}" fill-opacity=".94" stroke="#6f8296" stroke-opacity=".85" stroke-width="6"/>${sign}`;

const trackLine = '#51647a';
/** The pictures of the raise slider. The table stretches the upright bars, all but 7 pixels at each edge. */
const slider: Record<string, Draw> = {
  'slider-base.png': (w, h) =>
    `<rect x="1" y="1" width="${w - 2}" height="${h - 2}" rx="6" fill="#0d141d" fill-opacity=".95" stroke="${trackLine}" stroke-width="2"/>`,
  'slider-fill.png': (w, h) => `<rect width="${w}" height="${h}" rx="6" fill="${palette.main}"/>`,
  'slider-frame.png': (w, h) =>
    `<rect x="1.5" y="1.5" width="${w - 3}" height="${h - 3}" rx="5.5" fill="none" stroke="#fff" stroke-width="3"/>`,
  // The knob is grey, because the table tints it.
  'slider-btn.png': () =>
    `<circle cx="75" cy="76" r="73" fill="#000" opacity=".4"/><circle cx="75" cy="74" r="69" fill="${radial('#ffffff', '#f4f4f4', '#c4c4c4')}" stroke="#8c8c8c" stroke-width="3"/>` +
    stroke('M52 58L75 36L98 58M52 92L75 114L98 92', '#5c5c5c', 10),
  // The ground at the slider's lower end, which is shown when there is no confirm button.
  'slider-round-fill.png': () =>
    `<circle cx="75" cy="75" r="73" fill="#0d141d" fill-opacity=".95" stroke="${trackLine}" stroke-width="3"/>`,
};

export const atlases: Atlases = {
  'dist/images/variation-img/sprite.json': {
    'fold-normal.png': button(actions.fold, 'fold'),
    // No table shows this one: before his turn, a player can only choose to fold if he may not check.
    'fold-clear.png': offered(actions.fold, 'fold'),
    'check-normal.png': button(actions.check, 'check'),
    'check-clear.png': offered(actions.check, 'check'),
    'check-marked.png': armed(actions.check, 'check'),
    'call-normal.png': button(actions.call, 'call'),
    'call-clear.png': offered(actions.call, 'call'),
    'call-marked.png': armed(actions.call, 'call'),
    'fc-clear.png': offered(actions.checkOrFold, 'checkOrFold'),
    'fc-marked.png': armed(actions.checkOrFold, 'checkOrFold'),
    'raise-normal.png': button(actions.raise, 'raise'),
    'allin-normal.png': button(actions.allin, 'allin'),
    // The first of the two confirms a raise, the second what a player does with his cards.
    'confirm-normal.png': button(actions.raise, 'check'),
    'confirm2-normal.png': button(actions.check, 'check'),
    'sitin-normal.png': button(actions.check, 'chair'),
    'reveal-normal.png': button(actions.call, 'eye'),
    'hint-normal.png': button(actions.allin, 'wand'),
    'next-normal.png': button(actions.allin, 'next'),
    'claim-normal.png': button(palette.jackpot, 'medal'),
    'reset-normal.png': button(actions.plain, 'reset'),
    'arrange-normal.png': button(actions.call, 'arrange'),
    'sort-num-normal.png': button(actions.plain, 'byRank'),
    'sort-shape-normal.png': button(actions.plain, 'bySuit'),
    'switch-normal.png': button(actions.raise, 'switch'),
    'raisepot-normal.png': quickBet,
    ...Object.fromEntries(Object.entries(tools).map(([name, sign]) => [`btns-${name}.png`, tool(sign)])),
    ...slider,
  },
};
