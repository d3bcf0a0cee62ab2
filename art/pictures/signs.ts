/** Panels, plates and marks in and around the table. */
import { type Atlases, actions, type Draw, icon, palette, panel, text, vertical } from '../kit';
import { emoji } from '../noto';

/** A panel that the table stretches in the middle; its corners, 30 by 30, stay as they are. */
const stretched =
  (paint: readonly string[], line: string, opacity = 1): Draw =>
  (w, h) =>
    panel(w, h, { radius: 22, fill: vertical(...paint), opacity, line });

/** A dark box on which the table writes. */
const box: Draw = (w, h) => panel(w, h, { radius: 10, fill: '#000000', opacity: 0.8 });

/** A mark before a line of the table information. */
const mark =
  (name: string): Draw =>
  (w) =>
    icon(name, w / 2, w / 2, w - 2);

/** The number of a hint for laying the cards, on the bar that tells which of them is shown. */
const hintNumber =
  (number: number, isChosen: boolean): Draw =>
  () =>
    `<circle cx="50" cy="50" r="47" fill="${isChosen ? vertical(...actions.call) : vertical('#33465c', '#141d29')}" stroke="#fff" stroke-width="4"/>` +
    text(String(number), 50, 50, 58, '#fff', { weight: 700 });

/** An emoji on a tab of the emoji panel. */
const face =
  (name: string): Draw =>
  (w) =>
    emoji(name, w / 2, w / 2, w - 8);

/** The shield on buttons and marks for insurance; the table information has a mark of its own. */
const shield: Draw = () =>
  `<path d="M28 2L53 11V28C53 44 42 54 28 59C14 54 3 44 3 28V11Z" fill="${vertical(...actions.check)}" stroke="#eafff1" stroke-width="3" stroke-linejoin="round"/>` +
  '<path d="M16 30L25 39L41 20" fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round" stroke-linejoin="round"/>';

/** The lock on a set of emojis that the player has not bought. */
const padlock: Draw = () =>
  '<path d="M34 66V42A26 26 0 0 1 86 42V66" fill="none" stroke="#dfe6ec" stroke-width="14"/>' +
  `<rect x="12" y="62" width="96" height="74" rx="14" fill="${vertical(...palette.gold)}" stroke="#5a3b00" stroke-width="3"/>` +
  '<circle cx="60" cy="92" r="11" fill="#4a2d00"/><path d="M60 94V116" stroke="#4a2d00" stroke-width="9" stroke-linecap="round"/>';

/** The button with which a player pays to see the hands of the others. */
const showCards: Draw = () =>
  panel(100, 100, { radius: 20, fill: vertical('#33465c', '#141d29'), line: '#f5cf6a', lineWidth: 4 }) +
  '<g stroke="#1b2430" stroke-width="2"><rect x="22" y="24" width="32" height="46" rx="5" fill="#fff" transform="rotate(-9 38 47)"/><rect x="47" y="24" width="32" height="46" rx="5" fill="#fff" transform="rotate(9 63 47)"/></g>' +
  text('A', 37, 46, 27, '#d3212f', { weight: 700 }) +
  text('A', 64, 46, 27, '#1b2430', { weight: 700 }) +
  '<path d="M32 83H68M58 75L68 83L58 91" fill="none" stroke="#f5cf6a" stroke-width="5" stroke-linecap="round" stroke-linejoin="round"/>';

export const atlases: Atlases = {
  'dist/images/variation-img/sprite.json': {
    'misc-9sp-bg.png': stretched(['#1b2634', '#101720'], palette.panelLine, 0.97),
    'misc-9sp-waitbox.png': stretched(['#1b2634', '#101720'], palette.panelLine, 0.92),
    'misc-9sp-greenBtn.png': stretched(['#35b868', '#12823f'], '#a9f0c3'),
    'misc-9sp-blackBtn.png': stretched(['#2c3a4b', '#10161f'], '#6f8296'),
    'misc-9sp-redBtn.png': stretched(['#e0505b', '#a81a28'], '#ffb9b3'),
    'misc-settingsIcon.png': mark('cog'),
    'misc-insIcon.png': mark('checked-shield'),
    // At a table with the mark "IP/GPS", a buy-in asks where the player is.
    'misc-iplockIcon.png': mark('padlock'),
    // At a VIP table, players need a camera.
    'misc-vipIcon.png': mark('film-projector'),
    'misc-network.png': () =>
      '<g fill="none" stroke="#fff" stroke-width="9" stroke-linecap="round"><path d="M12 42Q50 8 88 42M26 58Q50 36 74 58"/></g><circle cx="50" cy="76" r="9" fill="#fff"/>',
    'misc-greenTick.png': () =>
      '<path d="M16 54L41 79L86 24" fill="none" stroke="#0b2a14" stroke-opacity=".5" stroke-width="22" stroke-linecap="round" stroke-linejoin="round"/>' +
      '<path d="M16 54L41 79L86 24" fill="none" stroke="#3ddc6a" stroke-width="16" stroke-linecap="round" stroke-linejoin="round"/>',
    'misc-lock-icon.png': padlock,
    'misc-selfEmoji-s1.png': face('grinning-face-with-smiling-eyes'),
    'misc-selfEmoji-s4.png': face('cat-face'),
    'misc-selfEmoji-s5.png': face('tropical-fish'),
    'misc-dealTimer-box.png': (w, h) => panel(w, h, { radius: 16, fill: '#0a0e14', line: '#c30006', lineWidth: 5 }),
    'misc-jackpot-blackBtn.png': (w, h) =>
      panel(w, h, { radius: 25, fill: vertical('#27313f', '#10161f'), line: palette.goldEdge }),
    'misc-jackpot-greenBtn.png': (w, h) =>
      panel(w, h, { radius: 25, fill: vertical('#35b868', '#12823f'), line: '#fff3c9', lineWidth: 4 }),
    'misc-jackpot-buyframe.png': (w, h) =>
      panel(w, h, { radius: 14, fill: vertical('#2b1f12', '#120c06'), line: '#ddc065', lineWidth: 3 }),
    'misc-insIconRGB.png': shield,
    'misc-circleFrame.png': () =>
      `<circle cx="55" cy="55" r="51" fill="${vertical('#27313f', '#0d131b')}" stroke="#f5cf6a" stroke-width="6"/>`,
    'misc-longFrame.png': (w, h) =>
      panel(w, h, { radius: 42, fill: vertical('#27313f', '#0d131b'), line: '#f5cf6a', lineWidth: 5 }),
    'compulsorySD-eng.png': showCards,
    // In spite of its name, this picture is 50 by 50.
    'misc-circle25x25.png': () => '<circle cx="25" cy="25" r="22.5" fill="#0d141d" stroke="#9fb0c2" stroke-width="4"/>',
    ...Object.fromEntries(
      [1, 2, 3].flatMap((number) => [
        [`misc-num${number}.png`, hintNumber(number, false)],
        [`misc-num${number}-active.png`, hintNumber(number, true)],
      ]),
    ),
    'misc-box150x35.png': box,
    'misc-box204x75.png': box,
  },
};
