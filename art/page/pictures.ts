/**
 * The style sheet for the pictures that pages show by class name. Flags and the results of mini-games are drawn here;
 * cards, tiles and felts come from `art/pictures/`.
 */
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { ranks, suits } from '../cards';
import { type Files, icon, picture, text, vertical } from '../kit';
import { dieFace } from '../lobby/scene';
import { emoji } from '../noto';

const folder = 'dist/images/page';

// ---- Flags. Pages ask for a currency's flag by a country code, which for some currencies is not its own.

/** The codes that show the flag of another code, and that other code. */
const otherFlags: Record<string, string> = { va: 'eu', ui: 'ag', tv: 'au', gl: 'dk', wl: 'gb', wf: 'pf', e2: 'cw' };

const { icons } = JSON.parse(
  readFileSync(createRequire(import.meta.url).resolve('@iconify-json/circle-flags/icons.json'), 'utf8'),
) as { icons: Record<string, { body: string }> };
/** The codes of all flags. */
const countries = [...Object.keys(icons).filter((code) => /^[a-z]{2}$/.test(code)), 'ui', 'wl', 'e2'];
const flag = (code: string) => picture(512, 512, icons[otherFlags[code] ?? code]?.body ?? '');

// ---- Mini-games

/** A ball with a sign on it, or with none. `colour` has two colours, for top and foot. */
const ball = (colour: string, sign: string, ink = '#fff') =>
  `<circle cx="24" cy="24" r="22" fill="${vertical(...colour.split(' '))}"/><path d="M10 15A17 17 0 0 1 38 15" fill="none" stroke="#fff" stroke-opacity=".4" stroke-width="3" stroke-linecap="round"/>` +
  text(sign, 24, 24, 24, ink, { weight: 700 });
const red = '#f4717f #b81f2e';
const black = '#5b6b80 #151c26';
const yellow = '#ffe08a #e39a12';

/** A goal with the ball in one of its thirds, or with gloves there when the shot was saved. */
const goal = (third: number, isSaved: boolean) =>
  `<path d="M4 42V8H44V42" fill="none" stroke="#fff" stroke-width="4"/><path d="M4 19H44M4 30H44M14 8V42M24 8V42M34 8V42" stroke="#fff" stroke-opacity=".45" stroke-width="1.5"/>` +
  (isSaved ? emoji('gloves', 13 + third * 11, 25, 24) : emoji('soccer-ball', 13 + third * 11, 25, 18));

/** The pictures of all results, by the end of their class name. */
const miniGames: Record<string, string> = {};
for (let i = 1; i <= 6; i++) {
  miniGames[`balls_${i}`] = ball(i <= 3 ? '#4db8ff #0d5fa8' : red, String(i));
  miniGames[`dice_${i}`] = `<g transform="translate(24 24) scale(.86)">${dieFace(i)}</g>`;
}
// The game of odd and even shows its ball as four binary digits: a blue pawn for each 0, a white one for each 1.
for (const [digit, colour] of ['#06abeb', '#e9f1f8'].entries())
  miniGames[`chess_${digit}`] = icon('chess-pawn', 24, 24, 46, colour);
// Rock, paper and scissors: each hand beats the one before it, and rock beats scissors.
for (const [i, hand] of ['raised-fist', 'raised-hand', 'victory-hand'].entries())
  miniGames[`rps_${i}`] = emoji(hand, 24, 24, 44);
// The ball has a star ("l") when the lucky number was drawn.
for (const [colour, paint] of Object.entries({ yellow, red, black })) {
  miniGames[`lucky_${colour}`] = ball(paint, '');
  miniGames[`lucky_l${colour}`] = `${ball(paint, '')}${emoji('star', 24, 24, 26)}`;
}
// A shot at the goal is in ("g") or saved ("s").
for (const [i, third] of ['left', 'mid', 'right'].entries()) {
  miniGames[`goal-g${third}`] = goal(i, false);
  miniGames[`goal-s${third}`] = goal(i, true);
}

// ---- The style sheet

/** A style rule that shows one cell of a sheet, at the size that the page gives the element. */
function cell(selector: string, column: number, row: number, columns: number, rows: number): string {
  const percent = (place: number, count: number) => `${Math.round((place / (count - 1)) * 1e4) / 100}%`;
  return `${selector}{background-position:${percent(column, columns)} ${percent(row, rows)}}`;
}

function styleSheet(): string {
  const rules = [
    '.card[class*="cardv"]{display:inline-block;width:2.125rem;aspect-ratio:68/95;border:0;background:none 0 0/1300% 500%}',
    '.domino{display:inline-block;width:1.25rem;aspect-ratio:1/2;background:none 0 0/700% 700%}',
    '[class*="v1-mg-"]{display:inline-block;width:1.5rem;height:1.5rem;background:center/contain no-repeat}',
    '[class*="table-style-"]{background:center/cover no-repeat}',
  ];
  for (let style = 1; style <= 7; style++) {
    rules.push(`.card.cardv${style}{background-image:url(cards-v${style}.png)}`);
    rules.push(`.card.crackcardv${style}{background-image:url(cards-v${style}-crack.png)}`);
  }
  // The sheets of cracked cards end with the last suit.
  rules.push('.card[class*="crackcardv"]{background-size:1300% 400%}');
  for (const [row] of suits.entries())
    for (const [column] of ranks.entries()) {
      // The class ends with the card's alias, as servers tell it: 1 is the ace of spades, 113 the king of hearts.
      const name = `cd${row * 100 + column + 1}`;
      rules.push(cell(`.card.${name}`, column, row, 13, 5), cell(`[class*="crackcardv"].${name}`, column, row, 13, 4));
    }
  // The last row has the two jokers and the back.
  for (const column of [0, 1, 2]) rules.push(cell(`.card.cd${401 + column}`, column, 4, 13, 5));

  for (let style = 1; style <= 6; style++) {
    rules.push(`.domino[class*="v${style}-t"]{background-image:url(tiles-v${style}.png)}`);
    for (let top = 0; top <= 6; top++)
      for (let foot = top; foot <= 6; foot++) rules.push(cell(`.v${style}-t${top}b${foot}`, foot, top, 7, 7));
    // The back of a tile ("tb") has a cell of its own: a tile's smaller number is on top, so no tile is at this place.
    rules.push(cell(`.v${style}-tb`, 0, 6, 7, 7));
  }
  for (let felt = 1; felt <= 20; felt++) rules.push(`.table-style-${felt}{background-image:url(felt${felt}.jpg)}`);
  for (const code of countries) rules.push(`.fflag-${code.toUpperCase()}{background-image:url(flags/${code}.svg)}`);
  for (const name of Object.keys(miniGames)) rules.push(`.v1-mg-${name}{background-image:url(mini/${name}.svg)}`);
  return rules.join('\n');
}

export const files: Files = {
  [`${folder}/pictures.css`]: styleSheet,
  ...Object.fromEntries(countries.map((code) => [`${folder}/flags/${code}.svg`, () => flag(code)])),
  ...Object.fromEntries(
    Object.entries(miniGames).map(([name, svg]) => [`${folder}/mini/${name}.svg`, () => picture(48, 48, svg)]),
  ),
};
