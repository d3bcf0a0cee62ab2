/** What belongs to a seat: photo borders, action bubbles, marks and lights. */
import { type Atlases, type Draw, define, icon, palette, panel, radial, text, vertical } from '../kit';

/** A round lamp, which tells how good a player's connection is. */
const lamp =
  (bright: string, dark: string): Draw =>
  () =>
    `<circle cx="22" cy="22" r="20" fill="#0b0f16"/><circle cx="22" cy="22" r="15.5" fill="${radial(bright, dark)}"/>` +
    '<ellipse cx="18" cy="15" rx="6" ry="4" fill="#fff" opacity=".6"/>';

/** The border of a photo. It leaves a hole of 112 for a photo of 120. */
const photoBorder: Draw = (w) =>
  `<circle cx="${w / 2}" cy="${w / 2 + 1}" r="61" fill="none" stroke="#060a0f" stroke-opacity=".55" stroke-width="9"/>` +
  `<circle cx="${w / 2}" cy="${w / 2}" r="59" fill="none" stroke="${vertical('#f3f7fb', '#9fb1c3', '#7f93a8')}" stroke-width="6"/>`;

const emptySeat: Draw = () =>
  `<circle cx="60" cy="60" r="57" fill="${vertical('#27313f', '#121a24')}" fill-opacity=".8" stroke="#b4c4d4" stroke-width="4" stroke-dasharray="13.5 8.9" stroke-linecap="round"/>`;

/** The bubble for what a player did last; the table writes the word in white. */
const bubble =
  (top: string, foot: string): Draw =>
  (w, h) =>
    `<rect x="1.5" y="1.5" width="${w - 3}" height="${h - 3}" rx="${h / 2 - 1.5}" fill="${vertical(top, foot)}" stroke="#fff" stroke-opacity=".9" stroke-width="2.5"/>`;

/** A gold plate with words on it. */
const label =
  (words: string): Draw =>
  (w, h) =>
    `<rect x="1" y="1" width="${w - 2}" height="${h - 2}" rx="${h / 2 - 1}" fill="${vertical(...palette.gold)}" stroke="#fff4d0" stroke-width="2"/>${words}`;

/** Chinese for "banker" (simplified, traditional), drawn with the brush strokes that make up the sign. */
const banker = {
  cn: 'M48 2L56 14M12 24H94M22 24C22 60 18 80 4 96M34 54H88M60 34V88M26 90H96',
  tw: 'M6 14H94M34 2V26M66 2V26M38 34V98M18 36V56M10 58H38M20 60Q20 82 6 96M50 56H98M74 34V90M54 92H94',
};
/** Chinese brush strokes in the middle of a plate. */
const sign = (strokes: string) =>
  `<path transform="translate(83 5) scale(.24)" d="${strokes}" fill="none" stroke="#4a2d00" stroke-width="11"/>`;
/** The plate at the seat of an opponent in a side bet. */
const versus: Draw = (w, h) => label(text('VS', w / 2, h / 2, 30, '#4a2d00', { weight: 700 }))(w, h);

const camera: Draw = () =>
  `<g fill="#fff" stroke="#0b0f16" stroke-width="2.5" stroke-linejoin="round"><rect x="2" y="9" width="31" height="26" rx="6"/><path d="M35 20L47 12V32L35 24Z"/></g>` +
  '<circle cx="12" cy="19" r="4.5" fill="#ff3b3b"/>';

/** The frame around the photo of a player who can be challenged to a side bet. */
const sideBetFrame =
  (line: string, fill: string): Draw =>
  (w, h) =>
    `<rect x="2.5" y="2.5" width="${w - 5}" height="${h - 5}" rx="14" fill="${fill}" stroke="${line}" stroke-width="5"/>`;

/** The mark on a card that the player lets the others see. */
const eye: Draw = () =>
  `<path d="M4 31Q48 -15 92 31Q48 77 4 31Z" fill="#0b1017" fill-opacity=".9" stroke="#fff" stroke-width="5" stroke-linejoin="round"/>` +
  `<circle cx="48" cy="31" r="14" fill="${palette.main}"/><circle cx="43" cy="26" r="4.5" fill="#fff"/>`;

/** The sign of a player's bullets: the stacks of chips that he may still take in a tournament. */
const bullet: Draw = () =>
  `<path d="M4 20C4 8 9 3 12 1C15 3 20 8 20 20Z" fill="${vertical('#ffcf8a', '#b8692a')}"/>` +
  `<path d="M4 21H20V34H4Z" fill="${vertical('#ffe08a', '#c88a14')}"/><rect x="2.5" y="35" width="19" height="4.5" rx="1.5" fill="#e0a81e"/>`;

/** Light that comes out of the dark at the top middle. It lies over cards and names, so it stays faint. */
function spotlight(): string {
  const beam = vertical(...[0, 0.2, 0.13, 0.07, 0.02, 0.01, 0].map((opacity) => `#ffffff/${opacity}`));
  const soft = define('<filter id="$" x="-20%" width="140%"><feGaussianBlur stdDeviation="2.5"/></filter>');
  return `<path d="M86 2H114L178 176A80 20 0 0 1 22 176Z" fill="${beam}" filter="${soft}"/>`;
}

export const atlases: Atlases = {
  'dist/images/variation-img/sprite.json': {
    'misc-spotlight.png': spotlight,
    'misc-dust.png': () => '<circle cx="6" cy="6" r="5" fill="#fff"/>',
    'misc-greenLight.png': lamp('#7dffa0', '#18a844'),
    'misc-yellowLight.png': lamp('#ffe98a', '#f0a500'),
    'misc-redLight.png': lamp('#ff9a8a', '#e01f1f'),
    'misc-headFrame0.png': photoBorder,
    'misc-headFrameGray.png': emptySeat,
    // It lies behind the photo of a player who has folded.
    'misc-headFrame-overlay.png': () => '<circle cx="60" cy="60" r="59.5" fill="#0a0e14"/>',
    'misc-sitOutBar.png': (w, h) => panel(w, h, { radius: 8, fill: vertical('#ffffff', '#d5dee6'), opacity: 0.95 }),
    'misc-videoIcon.png': camera,
    'misc-voiceBg.png': (w, h) =>
      panel(w, h, { radius: 14, fill: '#0d141d', opacity: 0.9, line: palette.main, lineWidth: 3 }),
    'dialog-red.png': bubble('#e8505a', '#b81f2e'),
    'dialog-green.png': bubble('#2fb563', '#12823f'),
    'dialog-blue.png': bubble('#2f9be6', '#0d5fa8'),
    'dialog-orange.png': bubble('#f2953a', '#cf5f0c'),
    'dialog-gray.png': bubble('#8795a4', '#5b6876'),
    'dialog-darkgray.png': bubble('#4c5a69', '#28323d'),
    'misc-banker-label-en.png': (w, h) =>
      label(text('BANKER', w / 2, h / 2, 26, '#4a2d00', { weight: 700, spacing: 3 }))(w, h),
    'misc-banker-label-cn.png': label(sign(banker.cn)),
    'misc-banker-label-tw.png': label(sign(banker.tw)),
    'misc-vs-label-en.png': versus,
    'misc-vs-label-cn.png': versus,
    'misc-vs-label-tw.png': versus,
    'misc-eyeIcon.png': eye,
    'misc-pk-frame.png': sideBetFrame('#51647a', '#131b26'),
    'misc-pk-frame-marked.png': sideBetFrame(palette.main, '#0d3a56'),
    // The sign of a challenge to a side bet is red at a rival who has challenged the player.
    'misc-pk-icon-white.png': () => icon('crossed-swords', 60, 60, 116),
    'misc-pk-icon-red.png': () => icon('crossed-swords', 60, 60, 116, '#ff4a4a'),
    'misc-bulletframe.png': (w, h) => panel(w, h, { radius: 23, fill: '#10161f', opacity: 0.92, line: '#f5cf6a' }),
    'misc-bulleticon.png': bullet,
    // The name of the hand is written on it, over the foot of the cards.
    'handrank-label-bar.png': (w, h) => panel(w, h, { radius: 10, fill: '#000000' }),
  },
};
