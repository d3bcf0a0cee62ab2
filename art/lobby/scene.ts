/**
 * What lies on the tables of the lobby's pictures, and the tables themselves: one lit cloth in a dark room. Things
 * are drawn around their middle, chips around the foot of their stack; `at` puts them into the picture.
 */
import { cardFace, type Rank, type Suit, suit } from '../cards';
import { actions, define, icon, num, palette, radial, text, vertical } from '../kit';
import { tileFace } from '../tiles';

export const cloths = {
  green: '#1f8a63',
  blue: '#2b6f9e',
  wine: '#8a3346',
  violet: '#5a4590',
  teal: '#1c7f86',
  ochre: '#8c6a2f',
  night: '#27406b',
};
export const chipColours = { red: '#d3333f', blue: '#2b6fd6', green: '#219653', gold: '#e0a81e', violet: '#7b4fc4' };

export interface Placing {
  /** The turn in degrees, with the clock. */
  turn?: number;
  /** The factor by which the thing is enlarged, or made smaller if it is below 1. */
  size?: number;
}

/** Puts a shape around a point of the picture. */
export function at(x: number, y: number, shape: string, { turn = 0, size = 1 }: Placing = {}): string {
  return `<g transform="translate(${num(x)} ${num(y)}) rotate(${num(turn)}) scale(${num(size)})">${shape}</g>`;
}

/** The shadow that a thing throws downwards. */
const shadow = (w: number, h: number, r: number) =>
  `<rect x="${-w / 2 - 2}" y="${-h / 2 + 4}" width="${w + 4}" height="${h + 3}" rx="${r}" opacity=".32"/>`;

/** A playing card, 100 x 140. */
export function card(rank: Rank, cardSuit: Suit): string {
  return `${shadow(100, 140, 9)}<g transform="translate(-50 -70) scale(.7353 .7368)">${cardFace(cardSuit, rank)}</g>`;
}

/** A domino tile, 70 x 140. */
export function domino(top: number, foot: number): string {
  return `${shadow(70, 140, 10)}<g transform="translate(-35 -70)">${tileFace(top, foot, 70)}</g>`;
}

/** The places of a die's pips, by its value. The nine places are counted row by row, from 0. */
const pips = [[], [4], [0, 8], [0, 4, 8], [0, 2, 6, 8], [0, 2, 4, 6, 8], [0, 2, 3, 5, 6, 8]];

/** One side of a die, 52 wide. */
export function dieFace(value: number): string {
  const dots = (pips[value] ?? []).map(
    (cell) =>
      `<circle cx="${((cell % 3) - 1) * 14}" cy="${(Math.floor(cell / 3) - 1) * 14}" r="5.5" fill="${palette.ink}"/>`,
  );
  return `<rect x="-26" y="-26" width="52" height="52" rx="11" fill="${vertical('#ffffff', '#dfe6ec')}"/>${dots.join('')}`;
}

/** A die with its shadow, 52 wide. */
export const die = (value: number) => shadow(52, 52, 11) + dieFace(value);

/** A stack of chips seen from the front, 60 wide, with the middle of its foot at 0, 0. */
export function chips(colour: string, count: number): string {
  const side = (y: number) =>
    `<path d="M-30 ${y - 9}V${y}A30 11 0 0 0 30 ${y}V${y - 9}" fill="${colour}" stroke="#000" stroke-opacity=".4"/>` +
    `<path d="M-16 ${y + 1}v8M16 ${y + 1}v8" stroke="#fff" stroke-width="9"/>` +
    `<ellipse cy="${y - 9}" rx="30" ry="11" fill="${colour}" stroke="#000" stroke-opacity=".4"/>`;
  const top = -10 * (count - 1) - 9;
  return (
    `<ellipse cy="6" rx="36" ry="12" opacity=".35"/>${Array.from({ length: count }, (_, i) => side(-10 * i)).join('')}` +
    `<ellipse cy="${top}" rx="24" ry="8" fill="none" stroke="#fff" stroke-width="5" stroke-dasharray="11 9"/>` +
    `<ellipse cy="${top}" rx="15" ry="5" fill="#fff" opacity=".85"/>`
  );
}

/** A round sign, as the buttons at the tables, 78 wide. */
export function sign(paint: readonly string[], content: string): string {
  return `<circle cy="4" r="41" opacity=".4"/><circle r="39" fill="${vertical(...paint)}" stroke="#fff" stroke-opacity=".75" stroke-width="3"/>${content}`;
}

const dark = '#3a2500';
const crownShape = (colour = dark) =>
  `<path d="M-20 16L-25 -11L-11 0L0 -19L11 0L25 -11L20 16Z" fill="${colour}" stroke="${colour}" stroke-width="4" stroke-linejoin="round"/>`;
const word = (words: string, y: number, size: number) => text(words, 0, y, size, '#fff', { weight: 700 });

/** The sign of a game with a banker. */
export const crown = sign(actions.allin, crownShape());
/** The sign of a game in which the players take turns as banker: a crown in a circle of arrows. */
export const crownTurn = sign(
  actions.allin,
  `${at(0, 0, crownShape(), { size: 0.6 })}<path d="M-25 -11A27 27 0 0 1 20 -19M25 11A27 27 0 0 1 -20 19" fill="none" stroke="${dark}" stroke-width="5"/>` +
    `<path d="M12 -24L27 -23L21 -9ZM-12 24L-27 23L-21 9Z" fill="${dark}"/>`,
);
/** The sign of all in or fold. */
export const allIn = sign(actions.fold, word('ALL', -12, 25) + word('IN', 12, 25));
/** The sign of 6+, which is played with a short deck. */
export const sixPlus = sign(actions.call, word('6+', 0, 42));

/** The sign of a tournament, 104 wide. */
export function trophy(paint: readonly string[] = actions.allin): string {
  return `<ellipse cy="47" rx="34" ry="8" opacity=".35"/>${icon('trophy', 0, 0, 104, vertical(...paint))}`;
}

/** The sign of the tournaments that draw their prize: a wheel of fortune. */
export const wheel = (() => {
  const point = (turns: number) =>
    `${num(36 * Math.sin(turns * 2 * Math.PI))} ${num(-36 * Math.cos(turns * 2 * Math.PI))}`;
  const fields = ['#d3333f', '#ffd95a', '#2b6fd6', '#fff', '#219653', '#ffd95a', '#7b4fc4', '#fff'];
  const slices = fields.map(
    (fill, i) => `<path d="M0 0L${point(i / 8)}A36 36 0 0 1 ${point((i + 1) / 8)}Z" fill="${fill}"/>`,
  );
  return sign(
    actions.allin,
    `${slices.join('')}<circle r="9" fill="${palette.ink}"/><path d="M-9 -47H9L0 -29Z" fill="#fff" stroke="${palette.ink}" stroke-width="2"/>`,
  );
})();

/** The client's own emblem, 124 wide. */
export const emblem =
  `<circle r="62" fill="${vertical(...actions.allin)}"/><circle r="55" fill="#10202f"/>` +
  `<circle r="47" fill="none" stroke="${palette.goldEdge}" stroke-width="2"/>${suit('spade', -31, -33, 62, '#fff')}`;

interface Fan extends Placing {
  /** The middle of the row. */
  x: number;
  y?: number;
  /** The distance from one thing to the next. */
  step: number;
  /** The angle between neighbours, in degrees. Where they are turned, the outer ones lie lower. */
  turn?: number;
}

/** Things side by side, in a row or spread like a hand of cards. */
export function fan(things: string[], { x, y = 142, step, turn = 0, size = 1 }: Fan): string {
  return things
    .map((thing, i) => {
      const offset = i - (things.length - 1) / 2;
      return at(x + offset * step, y + offset * offset * turn * 0.5, thing, { turn: offset * turn, size });
    })
    .join('');
}

/** The room with the far edge of a table, whose top stands at `edge`, and things upon it. */
export function table(w: number, h: number, cloth: string, edge: number, things: string): string {
  const soft = define('<filter id="$" x="-30%" width="160%"><feGaussianBlur stdDeviation="14"/></filter>');
  const room = radial('#2b4763', '#0a111b');
  const oval = (grow: number, fill: string) =>
    `<ellipse cx="${w / 2}" cy="${edge + h}" rx="${num(w * 0.8 + grow)}" ry="${h + grow}" fill="${fill}"/>`;
  const light = define(
    `<radialGradient id="$" cx=".5" cy=".1" r=".75"><stop offset="0" stop-color="${cloth}"/><stop offset="1" stop-color="${cloth}" stop-opacity=".45"/></radialGradient>`,
  );
  return (
    `<rect width="${w}" height="${h}" fill="${room}"/>` +
    `${oval(19, '#15100d')}${oval(16, palette.rail[0])}${oval(3.5, palette.goldEdge)}${oval(0, '#0b1a22')}${oval(0, light)}` +
    `<path d="M${w * 0.42} -30H${w * 0.58}L${w * 0.9} ${h}H${w * 0.1}Z" fill="${vertical('#ffffff/0.24', '#ffffff/0')}" filter="${soft}"/>${things}`
  );
}
