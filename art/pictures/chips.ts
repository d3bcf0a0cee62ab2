/** Chips, single and in stacks, and other small things of value: the dealer's button, extra time, gems and tickets. */
import { type Atlases, chip, type Draw, icon, num, palette, shade, text, vertical } from '../kit';

const violet = '#7b4fc4';

/** The colours of the chips in the pots, by the names in their frames. */
const pots = {
  red: palette.red,
  blue: '#2b6fd6',
  green: '#219653',
  yellow: '#e0a81e',
  teal: '#159a9c',
  orange: '#e06a1e',
  pink: '#d6498f',
  purple: violet,
};

/** Four chips on one another, seen from the front and a little from above. */
const stack =
  (colour: string): Draw =>
  (w) => {
    const x = w / 2;
    let chips = `<ellipse cx="${x}" cy="33" rx="21" ry="6" fill="#000" opacity=".35"/>`;
    for (let i = 0; i < 4; i++) {
      const y = 31 - i * 6.2;
      const shift = [0, 1, -0.8, 0.4][i] ?? 0;
      const side = `M${x - 19 + shift} ${num(y - 5)}V${num(y)}A19 7.5 0 0 0 ${x + 19 + shift} ${num(y)}V${num(y - 5)}Z`;
      chips += `<path d="${side}" fill="${shade(colour, 0.72)}" stroke="#000" stroke-opacity=".4"/>`;
      for (const mark of [-13, -1, 11])
        chips += `<path d="M${num(x + mark + shift + (i % 2) * 3)} ${num(y + 1 + 5 * (1 - Math.abs(mark) / 16) - 4)}v5" stroke="#fff" stroke-width="5"/>`;
      chips += `<ellipse cx="${x + shift}" cy="${num(y - 5)}" rx="19" ry="7.5" fill="${colour}" stroke="#000" stroke-opacity=".35" stroke-width=".8"/>`;
    }
    return (
      `${chips}<ellipse cx="${x + 0.4}" cy="7.5" rx="15.6" ry="5.6" fill="none" stroke="#fff" stroke-width="4" stroke-dasharray="7 6.2"/>` +
      `<ellipse cx="${x + 0.4}" cy="7.5" rx="10.5" ry="3.6" fill="${shade(colour, 1.2)}"/>`
    );
  };

/**
 * The colours of the five chips with which players bet against a banker, the lowest value first. The table writes the
 * value on the face.
 */
const bankerBetChips: [face: string, mark: string][] = [
  ['#6d7b8a', '#ffffff'],
  ['#d3333f', '#ffffff'],
  ['#219653', '#ffffff'],
  ['#2b6fd6', '#ffffff'],
  ['#1b2430', '#e5b94f'],
];

/** A chip for bets against a banker, with its rim showing below the face. */
const bankerBetChip =
  ([face, mark]: [string, string]): Draw =>
  (w, h) => {
    const r = w / 2;
    const drop = h - w;
    const dash = num((2 * Math.PI * (r - 15)) / 16);
    return (
      `${outline(w, h, shade(face, 0.55))}` +
      // The marks run over the rim as well.
      `<circle cx="${r}" cy="${r + drop}" r="${r - 3}" fill="none" stroke="${mark}" stroke-opacity=".55" stroke-width="6" stroke-dasharray="${dash} ${dash}"/>` +
      `<circle cx="${r}" cy="${r}" r="${r - 2}" fill="${vertical(shade(face, 1.15), face)}"/>` +
      `<circle cx="${r}" cy="${r}" r="${r - 15}" fill="none" stroke="${mark}" stroke-width="24" stroke-dasharray="${dash} ${dash}"/>` +
      `<circle cx="${r}" cy="${r}" r="${r - 31}" fill="${vertical(shade(face, 1.12), shade(face, 0.88))}" stroke="${mark}" stroke-width="4"/>` +
      `<circle cx="${r}" cy="${r}" r="${r - 2}" fill="none" stroke="#000" stroke-opacity=".4" stroke-width="3"/>`
    );
  };

/** The shape of a chip that lies on the table: its face, and below it the rim. */
function outline(w: number, h: number, colour: string): string {
  const r = w / 2;
  return `<path d="M1 ${r}A${r - 1} ${r - 1} 0 0 1 ${w - 1} ${r}V${h - r}A${r - 1} ${r - 1} 0 0 1 1 ${h - r}Z" fill="${colour}"/>`;
}

/** The disc of extra time. Its letter says "time" in the player's script. */
const timeChip =
  (letter: string): Draw =>
  () =>
    `<circle cx="25" cy="25" r="24" fill="${vertical(...palette.gold)}"/><circle cx="25" cy="25" r="20.5" fill="none" stroke="#fff" stroke-width="4" stroke-dasharray="6.4 6.48"/>` +
    `<circle cx="25" cy="25" r="16.5" fill="#10161f"/>${letter}`;

/** A Chinese character on the disc of extra time, from its brush strokes. */
const written = (strokes: string) =>
  `<path transform="translate(14 14) scale(.22)" d="${strokes}" fill="none" stroke="#fff" stroke-width="11"/>`;

/** The dealer's button. */
const dealer: Draw = () =>
  `<circle cx="23" cy="24" r="22" fill="#000" opacity=".4"/><circle cx="23" cy="22.5" r="21" fill="${vertical('#ffffff', '#dfe6ec')}" stroke="#15202b" stroke-width="1.5"/>` +
  `<circle cx="23" cy="22.5" r="17" fill="none" stroke="${palette.main}" stroke-width="2.5"/>${text('D', 23.5, 22.5, 25, '#15202b', { weight: 700 })}`;

const gem: Draw = () =>
  `<path d="M11 7H33L42 19L22 40L2 19Z" fill="${vertical('#7fdcff', '#1595dc')}"/>` +
  `<path d="M11 7L15 19L22 7L29 19L33 7M2 19H42M15 19L22 40L29 19" fill="none" stroke="#eafaff" stroke-opacity=".9" stroke-width="1.8" stroke-linejoin="round"/>`;

/** The ticket with which a player can pay his stake on the jackpot. */
const ticket: Draw = () =>
  `<path d="M10 14H190V52A20 20 0 0 0 190 92V130H10V92A20 20 0 0 0 10 52Z" fill="${vertical(...palette.jackpot)}" stroke="#fff3c9" stroke-width="5" stroke-linejoin="round"/>` +
  `<path d="M146 24V122" stroke="#5a3b12" stroke-width="5" stroke-dasharray="9 8"/>${icon('queen-crown', 80, 70, 82, '#5a3b12')}`;

export const atlases: Atlases = {
  'dist/images/variation-img/sprite.json': {
    'misc-betChip.png': () => chip(22, 22, 21, palette.red),
    // The chip of a side bet.
    'misc-pkChip.png': () => chip(22, 22, 21, violet),
    ...Object.fromEntries(Object.entries(pots).map(([name, colour]) => [`misc-${name}ChipStack.png`, stack(colour)])),
    ...Object.fromEntries(
      bankerBetChips.map((colours, i) => [`misc-bankerBetChip${i + 1}.png`, bankerBetChip(colours)]),
    ),
    // A dark shape to lay over a chip. Nothing in this edition shows it.
    'misc-bankerBetChipDark.png': (w, h) => outline(w, h, '#000'),
    'misc-dealerBtn.png': dealer,
    'misc-timechips-eng.png': timeChip(text('T', 25, 25, 26, '#fff', { weight: 700 })),
    'misc-timechips-schi.png': timeChip(written('M8 16V84H36V16ZM8 50H36M46 34H96M78 8V80Q78 92 62 88M56 52L64 68')),
    'misc-timechips-tchi.png': timeChip(
      written('M8 16V84H36V16ZM8 50H36M71 4V38M50 20H92M46 38H98M46 56H98M80 46V84Q80 96 64 92M58 66L65 80'),
    ),
    'misc-gemIcon.png': gem,
    'misc-jp-tix.png': ticket,
  },
};
