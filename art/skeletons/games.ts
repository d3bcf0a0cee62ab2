/**
 * Moving figures of ludo and tambola: banners, the die, tokens, prizes. Each row of a motion is a time in seconds, the
 * values at that time, and how they get to the next row (`Motion` in rig.ts). A part moves along with the one that it
 * is `on`.
 */
import { type Atlases, actions, type Files, glow, icon, num, panel, text, vertical } from '../kit';
import { dieFace } from '../lobby/scene';
import { emoji } from '../noto';
import { bob, copies, fling, pop, pulse, show, spin, sway } from './motions';
import { type Figure, figures, type Motion, type Part, type Scene } from './rig';
import { rays } from './seat';
import { goldLetters, outline } from './words';

// ---- Banners: a ribbon with words drops in, holds and leaves

/** A ribbon for words, with its two ends behind it. */
const ribbon = (w: number, h: number, paint: readonly string[]) =>
  `<path d="M${-w / 2 - 46} ${-h * 0.22}H${-w / 2 + 30}V${h * 0.72}H${-w / 2 - 46}L${-w / 2 - 18} ${h * 0.25}Z" fill="${paint[1]}"/>` +
  `<path d="M${w / 2 + 46} ${-h * 0.22}H${w / 2 - 30}V${h * 0.72}H${w / 2 + 46}L${w / 2 + 18} ${h * 0.25}Z" fill="${paint[1]}"/>` +
  `<g transform="translate(${-w / 2} ${-h / 2})">${panel(w, h, { radius: 22, fill: vertical(...paint), line: '#ffffff', lineWidth: 4 })}</g>`;

/** A ribbon with words. `paint` has its colours for top and foot. */
interface Banner {
  words: string;
  paint: readonly string[];
}

/** Several banners in one figure, one for each animation. */
function banners(seconds: number, all: Record<string, Banner>): Figure {
  const names = Object.keys(all);
  const arrive = pop(0, seconds);
  return {
    parts: {
      all: {},
      light: { draw: `<ellipse rx="430" ry="190" fill="${glow('#ffffff', 0.5)}"/>`, on: 'all', light: true, rest: 0 },
      ...Object.fromEntries(
        Object.entries(all).map(([name, { words, paint }]): [string, Part] => {
          const size = Math.min(104, 980 / words.length);
          const draw = `${ribbon(760, 150, paint)}${text(words, 0, 0, size, '#fff', { weight: 700, spacing: 2, more: outline(9, paint[1]) })}`;
          return [name, { draw, on: 'all', rest: 0 }];
        }),
      ),
    },
    animations: Object.fromEntries(
      names.map((name): [string, Scene] => [
        name,
        {
          seconds,
          parts: {
            all: {
              size: arrive.size,
              move: [
                [0, 0, -130, 'over'],
                [0.35, 0, 0],
              ],
            },
            light: show(0.1, seconds - 0.1, 1, 0.25),
            [name]: { fade: arrive.fade },
          },
        },
      ]),
    ),
  };
}
/** A figure with one banner, which shows for two seconds. */
const singleBanner = (banner: Banner): Figure => banners(2, { ani: banner });

// ---- Dice

const faces = [1, 2, 3, 4, 5, 6];
/** The die: for each result an animation in which all faces show for a moment, and the result stays. */
const dice: Figure = {
  parts: {
    shadow: { draw: '<ellipse cy="104" rx="96" ry="20" opacity=".35"/>', pivot: [0, 104] },
    die: {},
    ...Object.fromEntries(
      faces.map((n): [string, Part] => [
        `face${n}`,
        { draw: `<g transform="scale(3.5)">${dieFace(n)}</g>`, on: 'die', rest: n === 1 ? 1 : 0 },
      ]),
    ),
  },
  animations: {
    idle: { seconds: 0.1, parts: {} },
    ...Object.fromEntries(
      faces.map((result): [string, Scene] => {
        const order = [3, 5, 2, 6, 4, 1].filter((n) => n !== result).concat(result);
        return [
          `ani${result}`,
          {
            seconds: 0.8,
            parts: {
              die: {
                move: [
                  [0, 0, 0, 'out'],
                  [0.26, 0, -62, 'in'],
                  [0.52, 0, 0, 'out'],
                  [0.62, 0, -14, 'in'],
                  [0.72, 0, 0],
                ],
                turn: [
                  [0, 0, 'out'],
                  [0.62, 720],
                ],
                stretch: [
                  [0.5, 1, 1, 'out'],
                  [0.55, 1.08, 0.92],
                  [0.66, 1, 1],
                ],
              },
              shadow: {
                size: [
                  [0, 1, 'out'],
                  [0.26, 0.7, 'in'],
                  [0.52, 1],
                ],
              },
              ...Object.fromEntries(
                faces.map((n): [string, Motion] => {
                  const from = order.indexOf(n) * 0.09;
                  return [
                    `face${n}`,
                    {
                      fade: [
                        ...(from ? [[0, 0, 'hold'] as const] : []),
                        [from, 1, 'hold'],
                        n === result ? [0.8, 1] : [from + 0.09, 0],
                      ],
                    },
                  ];
                }),
              ),
            },
          },
        ];
      }),
    ),
  },
};

// ---- Tokens: about 130 x 190, with the foot a little below the origin

/** The outline of a token. */
const PAWN =
  'M-58 40C-58 22 -36 18 -28 0C-23 -12 -20 -24 -19 -36A43 43 0 1 1 19 -36C20 -24 23 -12 28 0C36 18 58 22 58 40C58 70 -58 70 -58 40Z';

/**
 * A token: it can be moved ("active"), has reached the end of its way ("home"), takes another token ("kill") or is
 * taken itself ("killed").
 */
const token = (light: string, dark: string): Figure => ({
  parts: {
    ring: {
      draw: `<ellipse cy="36" rx="96" ry="62" fill="#1b2430" fill-opacity=".8" stroke="#1b2430" stroke-width="24"/><ellipse cy="36" rx="96" ry="62" fill="none" stroke="#ffd95a" stroke-width="15"/>`,
      pivot: [0, 36],
      rest: 0,
    },
    shadow: { draw: '<ellipse cy="50" rx="66" ry="26" opacity=".35"/>', pivot: [0, 50] },
    token: {
      // A token has a light and a dark edge, so that it stands out on its own colour as on white.
      draw:
        `<g stroke-linejoin="round"><path d="${PAWN}" stroke="#1b2430" stroke-width="17"/><path d="${PAWN}" fill="${vertical(light, dark)}" stroke="#fff" stroke-width="8"/></g>` +
        `<ellipse cy="-31" rx="27" ry="9" fill="${dark}" stroke="#fff" stroke-width="4"/>` +
        '<ellipse cx="-14" cy="-90" rx="15" ry="10" transform="rotate(-30 -14 -90)" fill="#fff" fill-opacity=".65"/>' +
        '<path d="M-40 36Q-24 24 -15 4" fill="none" stroke="#fff" stroke-opacity=".45" stroke-width="8" stroke-linecap="round"/>',
      pivot: [0, 60],
    },
    crown: { draw: emoji('crown', 0, -140, 84), pivot: [0, -112], rest: 0 },
    hit: { draw: emoji('collision', 66, 6, 120), pivot: [66, 6], rest: 0 },
    ...copies('star', 5, () => ({ draw: emoji('star', 0, -70, 44), pivot: [0, -70] as const, rest: 0 })),
  },
  animations: {
    idle: { seconds: 0.1, parts: {} },
    active: {
      seconds: 0.8,
      parts: {
        token: {
          ...bob(0.8, 34),
          stretch: [
            [0, 1.08, 0.9, 'out'],
            [0.15, 0.96, 1.06],
            [0.4, 1, 1],
            [0.65, 0.96, 1.06, 'in'],
            [0.8, 1.08, 0.9],
          ],
        },
        shadow: {
          size: [
            [0, 1],
            [0.4, 0.7],
            [0.8, 1],
          ],
        },
        ring: {
          size: [
            [0, 0.92],
            [0.4, 1.06],
            [0.8, 0.92],
          ],
          fade: [
            [0, 1],
            [0.4, 0.8],
            [0.8, 1],
          ],
        },
      },
    },
    home: {
      seconds: 1,
      parts: {
        token: {
          move: [
            [0, 0, 0, 'out'],
            [0.2, 0, -40, 'in'],
            [0.4, 0, 0],
          ],
          turn: [
            [0, 0],
            [0.2, 8],
            [0.4, 0],
          ],
        },
        crown: {
          move: [
            [0.25, 0, -60, 'over'],
            [0.5, 0, 0],
          ],
          fade: [
            [0, 0, 'hold'],
            [0.25, 0],
            [0.35, 1, 'hold'],
            [0.85, 1],
            [1, 0],
          ],
        },
        ...copies('star', 5, (i) => fling(0.3, 0.7, -90 + (i - 2) * 38, 130, 30)),
      },
    },
    kill: {
      seconds: 1,
      parts: {
        token: {
          turn: [
            [0, 0, 'out'],
            [0.2, -26, 'in'],
            [0.32, 34, 'out'],
            [0.6, -4],
            [0.75, 0],
          ],
          move: [
            [0, 0, 0, 'out'],
            [0.2, -16, 0, 'in'],
            [0.32, 22, 0, 'out'],
            [0.65, 0, 0],
          ],
        },
        hit: {
          size: [
            [0.3, 0.3, 'over'],
            [0.48, 1.1],
          ],
          fade: [
            [0, 0, 'hold'],
            [0.3, 1, 'hold'],
            [0.6, 1],
            [0.85, 0],
          ],
        },
      },
    },
    killed: {
      seconds: 0.6,
      parts: {
        token: {
          turn: [
            [0, 0, 'out'],
            [0.1, 24],
            [0.22, -18],
            [0.36, 10],
            [0.48, -4],
            [0.6, 0],
          ],
        },
        ...copies(
          'star',
          5,
          (i): Motion => ({
            // The five stars go round the token's head, a fifth of a circle (1.257) apart.
            move: [0, 0.1, 0.2, 0.3, 0.4, 0.5, 0.6].map(
              (t) => [t, 56 * Math.cos(t * 9 + i * 1.257), 16 * Math.sin(t * 9 + i * 1.257), 'line'] as const,
            ),
            fade: [
              [0, 1, 'hold'],
              [0.42, 1],
              [0.6, 0],
            ],
          }),
        ),
      },
    },
  },
});

/** The arrow beside the player whose turn it is. */
const arrow: Figure = {
  parts: {
    arrow: {
      draw: `<path d="M0 -46L38 2H16V46H-16V2H-38Z" fill="${vertical(...actions.allin)}" stroke="#fff" stroke-width="6" stroke-linejoin="round"/>`,
    },
  },
  animations: { ani: { seconds: 0.8, parts: { arrow: bob(0.8, 10) } } },
};

/** The sign that a player has paid for another throw. */
const reroll: Figure = {
  parts: {
    all: {},
    die: { draw: `<g transform="scale(2.2)">${dieFace(6)}</g>`, on: 'all', rest: 0 },
    arrow: { draw: icon('clockwise-rotation', 0, 0, 236, '#ffd95a'), on: 'all', rest: 0 },
  },
  animations: {
    ani: {
      seconds: 1.2,
      parts: {
        all: { size: pop(0, 1.2).size },
        die: { fade: pop(0, 1.2).fade },
        arrow: { fade: pop(0, 1.2).fade, ...spin(1.2) },
      },
    },
  },
};
/** The sign of a throw in the death match, which counts three steps more. */
const threeSteps: Figure = {
  parts: { words: { draw: text('+3', 0, 0, 190, goldLetters, { weight: 700, more: outline(16) }), rest: 0 } },
  animations: { ani: { seconds: 1.2, parts: { words: pop(0, 1.2) } } },
};

/** The colours of ludo's four players. */
const sides = {
  blue: ['#5aa3e6', '#2d6fae'],
  red: ['#f4717f', '#c02c3f'],
  yellow: ['#ffd072', '#e08e0a'],
  green: ['#62d695', '#229255'],
} as const;
/** The wheel that turns while a table is sought for the player. */
const loading: Figure = {
  parts: {
    wheel: {},
    ...Object.fromEntries(
      Object.entries(sides).map(([name, paint], i): [string, Part] => {
        const turn = (i * Math.PI) / 2;
        const x = 112 * Math.cos(turn);
        const y = 112 * Math.sin(turn);
        return [
          name,
          {
            draw: `<circle cx="${num(x)}" cy="${num(y)}" r="54" fill="${vertical(...paint)}" stroke="#fff" stroke-width="8"/><circle cx="${num(x)}" cy="${num(y)}" r="20" fill="#fff"/>`,
            pivot: [x, y],
            on: 'wheel',
          },
        ];
      }),
    ),
  },
  animations: {
    ani: {
      seconds: 1.2,
      parts: { wheel: spin(1.2), ...Object.fromEntries(Object.keys(sides).map((name) => [name, pulse(1.2, 0.8, 2)])) },
    },
  },
};

/** The bar that leads back to a running match, with a gleam running over it. */
const rejoin: Figure = {
  parts: {
    ribbon: { draw: `<g transform="scale(.5)">${ribbon(740, 200, ['#3c83c1', '#1f4f7c'])}</g>` },
    glint: { draw: '<path d="M-14 -46H16L-2 46H-32Z" fill="#fff" fill-opacity=".4"/>', light: true, rest: 0 },
  },
  animations: {
    ani: {
      seconds: 2,
      parts: {
        glint: {
          move: [
            [0.4, -150, 0, 'line'],
            [1.1, 166, 0],
          ],
          fade: [
            [0, 0, 'hold'],
            [0.4, 0],
            [0.55, 1, 'hold'],
            [0.95, 1],
            [1.1, 0],
          ],
        },
      },
    },
  },
};

// ---- Tambola

/**
 * The winning patterns by the names of their animations: their words, and whether they need the number at a place of
 * the ticket, counted row by row from 0 to 14. Any five numbers make an early five: these are an example.
 */
export const patterns = {
  TopLine: ['TOP LINE', (i: number) => i < 5],
  Corners: ['FOUR CORNERS', (i: number) => [0, 4, 10, 14].includes(i)],
  MiddleLine: ['MIDDLE LINE', (i: number) => i > 4 && i < 10],
  Early5: ['EARLY FIVE', (i: number) => [1, 5, 8, 11, 14].includes(i)],
  BottomLine: ['BOTTOM LINE', (i: number) => i > 9],
  FullHouse: ['HOUSIE!', () => true],
} as const;

/** A paper ticket with its fifteen numbers. `isStamped` tells whether the number at a place is stamped. */
export function ticket(isStamped: (i: number) => boolean, w: number, h: number): string {
  const [cellWidth, cellHeight] = [w / 5, h / 3];
  const numbers = [4, 23, 41, 62, 80, 11, 35, 55, 68, 84, 7, 29, 48, 73, 90];
  const cells = numbers.map((number, i) => {
    const [x, y] = [(i % 5) * cellWidth, Math.floor(i / 5) * cellHeight];
    const [cx, cy, r] = [x + cellWidth / 2, y + cellHeight / 2, Math.min(cellWidth, cellHeight) * 0.43];
    return (
      `<rect x="${num(x + 1.5)}" y="${num(y + 1.5)}" width="${num(cellWidth - 3)}" height="${num(cellHeight - 3)}" rx="5" fill="#fff7e3"/>` +
      (isStamped(i) ? `<circle cx="${num(cx)}" cy="${num(cy)}" r="${num(r)}" fill="#c9135f"/>` : '') +
      text(String(number), cx, cy, r * 1.15, isStamped(i) ? '#fff' : '#8a6a8f', { weight: 700 })
    );
  });
  return `<rect x="-8" y="-8" width="${w + 16}" height="${h + 16}" rx="14" fill="#f2b441"/>${cells.join('')}`;
}

/** The prizes of tambola: each has an animation with its words below a ticket that shows its pattern. */
const prizes: Figure = {
  parts: {
    all: {},
    rays: { draw: `<path d="${rays(20, 40, 250, 0.6)}" fill="#ffd76a" fill-opacity=".5"/>`, light: true, rest: 0 },
    ...Object.fromEntries(
      Object.entries(patterns).map(([name, [words, isNeeded]]): [string, Part] => [
        name,
        {
          draw: `<g transform="translate(-180 -190)">${ticket(isNeeded, 360, 170)}</g>${text(words, 0, 60, 96, goldLetters, { weight: 700, more: outline(11) })}`,
          on: 'all',
          rest: 0,
        },
      ]),
    ),
  },
  animations: Object.fromEntries(
    Object.keys(patterns).map((name): [string, Scene] => [
      name,
      {
        seconds: 5,
        parts: {
          all: { size: pop(0, 5).size },
          rays: { ...show(0, 4.8, 0.8, 0.3), ...spin(5, 80) },
          [name]: { fade: pop(0, 5).fade },
        },
      },
    ]),
  ),
};

const secondChance: Figure = {
  parts: {
    banner: {
      draw: `${ribbon(760, 150, ['#f0479a', '#a30d52'])}${text('SECOND CHANCE', 0, 0, 84, '#fff', { weight: 700, more: outline(9, '#a30d52') })}`,
      pivot: [0, -200],
    },
  },
  animations: { SecondChance: { seconds: 2, parts: { banner: sway(2, 4) } } },
};

const coinRain: Figure = {
  parts: copies('coin', 18, (i): Part => ({ draw: emoji('coin', 0, 0, 62 + (i % 3) * 18), rest: 0 })),
  animations: {
    Coin: {
      seconds: 2,
      // Each coin begins somewhere on its way, and starts again at the top when it has left below.
      parts: copies('coin', 18, (i): Motion => {
        // Steps of the golden ratio spread the coins evenly, in no order that the eye sees.
        const x = ((i * 0.618) % 1) * 900 - 450;
        const begin = (((i * 5) % 18) / 18) * 1080 - 540;
        const leaves = ((540 - begin) / 1080) * 2;
        return {
          move: [
            [0, x, begin, 'line'],
            [leaves, x, 540, 'hold'],
            [leaves, x, -540, 'line'],
            [2, x, begin],
          ],
          stretch: Array.from({ length: 13 }, (_, n) => [n / 6, (n + i) % 2 ? 0.15 : 1, 1] as const),
          fade: [
            [0, 1, 'hold'],
            [2, 1],
          ],
        };
      }),
    },
  },
};

const folder = 'dist/images/game_spine';
/** The colours of the tables' buttons, which the banners share. */
const { fold, check, call, raise, plain } = actions;
/** The figures, grouped by the atlas that holds their pictures, with its pixels for each unit of a drawing. */
const figureGroups = [
  figures(`${folder}/parts-ludo.json`, 0.8, {
    [`${folder}/spine_ludoDice.json`]: dice,
    [`${folder}/spine_ludo-arrow.json`]: arrow,
    ...Object.fromEntries(
      Object.entries(sides).map(([name, paint]) => [
        `${folder}/spine_ludo-${name}Chess.json`,
        token(paint[0], paint[1]),
      ]),
    ),
    [`${folder}/spine_ludo-roundStart.json`]: singleBanner({ words: 'ROUND START', paint: check }),
    [`${folder}/spine_ludo-deathMatch.json`]: singleBanner({ words: 'DEATH MATCH', paint: fold }),
    [`${folder}/spine_ludo-timesUp.json`]: singleBanner({ words: 'TIME’S UP', paint: raise }),
    [`${folder}/spine_ludo-finish.json`]: singleBanner({ words: 'FINISH', paint: call }),
    [`${folder}/spine_ludo-loseturn.json`]: singleBanner({ words: 'TURN LOST', paint: plain }),
    [`${folder}/spine_ludo-getready.json`]: singleBanner({ words: 'GET READY', paint: raise }),
    [`${folder}/spine_ludo-reroll.json`]: reroll,
    [`${folder}/spine_ludo-threeSteps.json`]: threeSteps,
    [`${folder}/spine_ludo-loading.json`]: loading,
    [`${folder}/spine_ludo-rejoinBar.json`]: rejoin,
  }),
  figures(`${folder}/parts-tambola.json`, 1, {
    [`${folder}/spine_housiePrizes.json`]: prizes,
    [`${folder}/spine_housie_win_fail_rs.json`]: banners(2.5, {
      RoundStart: { words: 'ROUND START', paint: raise },
      Win: { words: 'WIN', paint: check },
      Fail: { words: 'NOT THIS TIME', paint: plain },
    }),
    [`${folder}/housie_secondchance.json`]: secondChance,
    [`${folder}/housie_coins.json`]: coinRain,
  }),
];
export const files: Files = Object.assign({}, ...figureGroups.map((group) => group.files));
export const atlases: Atlases = Object.assign({}, ...figureGroups.map((group) => group.atlases));
