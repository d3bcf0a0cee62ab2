/** Tambola: marks, cities and winning patterns of the rooms, and the pictures of the tutorial. */
import { actions, chip, type Draw, glow, type Images, icon, palette, panel, radial, text, vertical } from '../kit';
import { emoji } from '../noto';
import { patterns, ticket } from '../skeletons/games';

const folder = 'dist/images/game_tambola';

/** The picture of a winning pattern: a ticket with the numbers stamped that it needs. */
const patternPicture =
  (isNeeded: (i: number) => boolean): Draw =>
  (w, h) =>
    `<g transform="translate(12 12)">${ticket(isNeeded, w - 24, h - 24)}</g>`;

/** A small round mark beside a room. */
const mark =
  (sign: string, paint: readonly string[]): Draw =>
  (w) =>
    `<circle cx="${w / 2}" cy="${w / 2}" r="${w / 2 - 2}" fill="${vertical(...paint)}"/>${icon(sign, w / 2, w / 2, w * 0.66)}`;

const ball = (x: number, y: number, r: number, number: number, paint: readonly string[]) =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${vertical(...paint)}"/><circle cx="${x}" cy="${y}" r="${r * 0.58}" fill="#fff"/>` +
  text(String(number), x, y, r * 0.66, palette.ink, { weight: 700 });
const ballColours = [actions.fold, actions.call, actions.check, actions.allin];

/** A page of the tutorial: one scene in the middle of a lit sheet. */
const page =
  (scene: string): Draw =>
  (w, h) =>
    `${panel(w, h, { radius: 36, fill: radial('#7a2490', '#35105c'), line: '#ffb627', lineWidth: 4 })}<g transform="translate(${w / 2} ${h / 2})">${scene}</g>`;
const at = (x: number, y: number, shape: string, size = 1) =>
  `<g transform="translate(${x} ${y}) scale(${size})">${shape}</g>`;
/** A ticket with its middle at (x, y). */
const ticketAt = (isStamped: (i: number) => boolean, x: number, y: number, w = 460, h = 230) =>
  at(x - w / 2, y - h / 2, ticket(isStamped, w, h));
const arrow = at(
  0,
  0,
  '<path d="M0 -34V30M-28 4L0 34L28 4" fill="none" stroke="#ffd95a" stroke-width="14" stroke-linecap="round" stroke-linejoin="round"/>',
);
const noStamps = () => false;

/** The scenes of the tutorial, page by page. */
const pages = [
  // Buy tickets
  ticketAt(noStamps, -30, -130) +
    ticketAt(noStamps, 30, 40) +
    at(0, 290, emoji('coin', -70, 0, 120) + emoji('coin', 0, 10, 120) + emoji('coin', 70, 0, 120)),
  // Balls are drawn, and their numbers are stamped on the ticket
  ballColours
    .map((paint, i) => ball(-210 + i * 140, i % 2 ? -170 : -230, 84, [7, 23, 48, 90][i] as number, paint))
    .join('') +
    at(0, 0, arrow) +
    ticketAt((i) => [1, 10, 12, 14].includes(i), 0, 210),
  // Patterns win
  Object.values(patterns)
    .map(([, isNeeded], i) => ticketAt(isNeeded, i % 2 ? 160 : -160, -270 + Math.floor(i / 2) * 260, 270, 170))
    .join(''),
  // A full ticket wins, and ends the round
  ticketAt(() => true, 0, -200) + at(0, 20, arrow) + emoji('trophy', 0, 220, 290),
  // Several winners share a prize
  emoji('trophy', 0, -180, 260) +
    at(0, 10, arrow) +
    emoji('money-bag', -170, 220, 200) +
    emoji('money-bag', 0, 240, 200) +
    emoji('money-bag', 170, 220, 200),
  // Second chance: one more ball, 55, would fill the ticket
  ticketAt((i) => i !== 7, 0, -200) + at(0, 20, arrow) + ball(0, 220, 130, 55, actions.allin),
];

/** The signs of the five price groups, which are named after cities. */
const cities = ['classical-building', 'statue-of-liberty', 'hindu-temple', 'camel', 'croissant'];

export const images: Images = {
  ...Object.fromEntries(
    Object.entries(patterns).map(([name, [, isNeeded]]) => [
      `${folder}/pattern_${name.charAt(0).toLowerCase()}${name.slice(1)}.png`,
      patternPicture(isNeeded),
    ]),
  ),
  ...Object.fromEntries(
    cities.map((sign, i): [string, Draw] => [`${folder}/city_${i + 1}.png`, (w) => emoji(sign, w / 2, w / 2, w)]),
  ),
  ...Object.fromEntries(pages.map((scene, i) => [`${folder}/tutorial_${i + 1}.png`, page(scene)])),
  [`${folder}/tutorial_lobby.png`]: page(
    `${[0, 1, 2].map((i) => at(-270, -330 + i * 220, `${panel(540, 190, { fill: '#fff7e3', line: '#f2b441' })}${icon(['ticket', 'alarm-clock', 'trophy'][i] as string, 95, 95, 120, '#c9135f')}<path d="M190 70H470M190 122H380" stroke="#c9aed6" stroke-width="20" stroke-linecap="round"/>`)).join('')}`,
  ),
  // The gold ring around a winner's photo leaves a hole of 250.
  [`${folder}/tbl-headframe.png`]: (w) =>
    `<circle cx="${w / 2}" cy="${w / 2}" r="134" fill="none" stroke="#0c1118" stroke-opacity=".5" stroke-width="20"/><circle cx="${w / 2}" cy="${w / 2}" r="132" fill="none" stroke="${vertical('#ffe99a', ...palette.gold)}" stroke-width="14"/>`,
  [`${folder}/icon_chip.png`]: (w) => chip(w / 2, w / 2, w / 2 - 1, '#d3333f'),
  [`${folder}/icon_active_room.png`]: mark('play-button', actions.check),
  [`${folder}/icon_ticket_joined.png`]: mark('ticket', actions.call),
  [`${folder}/icon_ticket_auto.png`]: mark('clockwise-rotation', actions.raise),
  [`${folder}/icon_trophy.png`]: (w) => icon('trophy', w / 2, w / 2, w, '#ffc94a'),
  [`${folder}/icon_multiwinner.png`]: (w) =>
    `<circle cx="${w / 2}" cy="${w / 2}" r="${w / 2}" fill="${glow('#ffd95a', 0.8)}"/>${icon('three-friends', w / 2, w / 2, w * 0.92, '#ffd95a')}`,
};
