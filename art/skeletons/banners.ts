/** Words over a table: a won pot, an all-in, more time, the last seconds before a tournament. */
import { suit } from '../cards';
import { type Atlases, type Files, glow, icon, num, palette, panel, text, vertical } from '../kit';
import { copies, fling, pop, pulse, show, spin } from './motions';
import { type Figure, figures, type Key, type Motion, type Part, type Scene } from './rig';
import { flame, rays } from './seat';
import { chinese, goldLetters, type Letter, letters, outline, whiteLetters } from './words';

// ---- You win

const coin = (r: number) =>
  `<circle r="${r}" fill="${vertical('#ffe48f', '#e39a12')}" stroke="#7a4a00" stroke-width="${num(r / 10)}"/>` +
  `<circle r="${num(r * 0.72)}" fill="none" stroke="#b87708" stroke-width="${num(r / 9)}"/>${suit('spade', -r * 0.42, -r * 0.42, r * 0.84, '#b87708')}`;

/**
 * The words for a won pot: their letters fall in one after another. A player who has just come back sees only what
 * follows second 3.
 */
function youWin(): Figure {
  const english = letters('YOU WIN', 0, 0, 172);
  // The signs stand at x -205, 0 and 205. The y of 70 isn't where they are drawn, which is 0:
  // lettersOf makes it the pivot, so the squash on landing works from low in the sign.
  const chineseWords: Letter[] = (['你', '赢', '了'] as const).map((sign, i) => ({
    draw: chinese(sign, (i - 1) * 205, 0, 200),
    x: (i - 1) * 205,
    y: 70,
  }));
  // The keys are also the beginnings of part names, such as "cn0", and must equal the names given
  // to lettersOf below.
  const words = { en: english, cn: chineseWords };
  const coins = 14;
  // A scene moves the letters of its own language only; those of the other stay at their rest of
  // 0. Light, rays and coins serve both.
  const scene = (name: keyof typeof words): Scene => ({
    seconds: 4.5,
    parts: {
      light: {
        ...show(0, 4.5, 1, 0.3),
        size: [
          [0, 0.5, 'out'],
          [0.7, 1],
          [3, 1],
          [3.3, 1.2],
          [4.5, 1],
        ],
      },
      rays: {
        ...show(0, 4.5, 0.8, 0.3),
        ...spin(4.5, 90),
        size: [
          [0, 0.3, 'out'],
          [0.8, 1],
        ],
      },
      ...Object.fromEntries(
        words[name].map((_, i): [string, Motion] => {
          // The starts spread over 0.6 seconds, however many letters there are: three signs start
          // at 0.1, 0.3 and 0.5. The last one thus settles before second 3, when the letters swell
          // again.
          const start = 0.1 + (i * 0.6) / words[name].length;
          // A letter falls 190 units and lands at start + 0.22. The squash begins just before
          // that, is flattest at start + 0.28, springs slightly too high and then rests. From
          // second 3 the letters swell, each 0.02 seconds later than the one before, which makes a
          // wave. They leave upwards while they fade, from 4.2 to the end of the scene at 4.5.
          return [
            `${name}${i}`,
            {
              move: [
                [start, 0, -190, 'in'],
                [start + 0.22, 0, 0, 'hold'],
                [4.2, 0, 0, 'in'],
                [4.5, 0, -40],
              ],
              stretch: [
                [start + 0.2, 1, 1, 'out'],
                [start + 0.28, 1.16, 0.8],
                [start + 0.42, 0.96, 1.06],
                [start + 0.52, 1, 1],
                [3, 1, 1, 'out'],
                [3.14 + i * 0.02, 1.14, 1.14],
                [3.4 + i * 0.02, 1, 1],
              ],
              fade: [
                [0, 0, 'hold'],
                [start, 0, 'out'],
                [start + 0.1, 1, 'hold'],
                [4.2, 1],
                [4.5, 0],
              ],
            },
          ];
        }),
      ),
      ...copies('coin', coins, (i) => {
        // The 14 angles lie evenly about -90, from -164.75 to -15.25, so the coins fan out
        // upwards.
        const angle = -90 + (i - (coins - 1) / 2) * 11.5;
        // The turn that fling gives is left out, since coinTurns shows the turning by width
        // instead. The remainders by 4 and by 3 vary the start and the fourth argument, so a pair
        // of values comes back only after 12 coins. The large coins below, those with i divisible
        // by 3, get the smallest fourth argument, 330.
        const { turn, ...flight } = fling(0.75 + (i % 4) * 0.06, 1.5, angle, 330 + (i % 3) * 60, 330);
        return { ...flight, stretch: coinTurns(0.75, 2.4, i) };
      }),
    },
  });
  return {
    parts: {
      light: { draw: `<ellipse rx="440" ry="240" fill="${glow('#ffc93d', 0.8)}"/>`, rest: 0 },
      rays: { draw: `<path d="${rays(20, 40, 240, 0.6)}" fill="#ffd76a" fill-opacity=".55"/>`, rest: 0 },
      ...copies('coin', coins, (i): Part => ({ draw: coin(i % 3 ? 30 : 38), rest: 0 })),
      ...lettersOf('en', english),
      ...lettersOf('cn', chineseWords),
    },
    animations: { ani_en: scene('en'), ani_cn: scene('cn') },
  };
}

/** Words as parts of a figure, a part for each letter. */
const lettersOf = (name: string, words: Letter[]) =>
  copies(name, words.length, (i): Part => {
    // The pivot is the letter's own place; otherwise the stretching would also push the letter
    // away from the middle of the figure.
    const { draw, x, y } = words[i] as Letter;
    return { draw, pivot: [x, y], rest: 0 };
  });

/** The widths of a coin that turns in the air, and shows its edge again and again. */
function coinTurns(from: number, until: number, i: number): Motion['stretch'] {
  // Eight steps need nine keys. From 0.75 to 2.4 they lie some 0.206 seconds apart, and the width
  // changes between 1 and 0.12 while the height stays 1. Coins with an odd i begin on their edge,
  // so neighbours don't turn alike.
  const steps = 8;
  return Array.from({ length: steps + 1 }, (_, n) => [from + ((until - from) * n) / steps, (n + i) % 2 ? 0.12 : 1, 1]);
}

// ---- All in

/** The words "ALL IN", with flames behind them. */
function allIn(): Figure {
  const flames = 11;
  // The flames stand 50 apart, from -250 to 250, with the sixth in the middle.
  const flameX = (i: number) => (i - (flames - 1) / 2) * 50;
  return {
    parts: {
      light: { draw: `<ellipse rx="300" ry="100" fill="${glow('#ff7a1a', 0.9)}"/>`, light: true },
      ...copies('flame', flames, (i): Part => {
        // Flames get smaller outwards: 1.02 in the middle, about 0.62 at the ends. Each has its
        // pivot at its own x and low down, at y 76, so that flickering changes its height without
        // moving it sideways.
        const size = 1.02 - Math.abs(flameX(i)) / 620;
        return {
          draw: `<g transform="translate(${flameX(i)} 52) scale(${num(size)})">${flame}</g>`,
          pivot: [flameX(i), 76],
        };
      }),
      words: {
        draw: text('ALL IN', 0, 6, 118, whiteLetters, { weight: 700, spacing: 4, more: outline(13, '#6d1206') }),
      },
    },
    animations: {
      ani: {
        seconds: 1,
        parts: {
          light: pulse(1, 1.1, 2),
          words: pulse(1, 1.07),
          ...copies('flame', flames, (i): Motion => {
            // The height swings between 0.84 and 1.16, in two waves a second. The number of waves
            // must be whole, so that the values at 0 and 1 agree and the animation repeats without
            // a jump. Each flame is 0.37 of a wave ahead of the one before: at 0, the first has
            // height 1 and the second about 1.12.
            const height = (t: number) => 1 + 0.16 * Math.sin(2 * Math.PI * (2 * t + i * 0.37));
            return {
              stretch: [0, 0.125, 0.25, 0.375, 0.5, 0.625, 0.75, 0.875, 1].map((t) => [t, 1, height(t)] as const),
            };
          }),
        },
      },
    },
  };
}

// ---- More time: shown at less than half its size, hence the large letters

const plate = `<g transform="translate(-296 -92)">${panel(592, 184, { radius: 92, fill: '#0b1119', opacity: 0.9, line: palette.goldEdge, lineWidth: 8 })}</g>`;
/**
 * The clock's centre, x -204, is also that of the plate's round left end: -296 plus the radius of
 * 92.
 */
const clock =
  `<circle cx="-204" r="66" fill="${vertical('#ffe08a', '#e39a12')}" stroke="#7a4a00" stroke-width="4"/><circle cx="-204" r="48" fill="#fdfdfb"/>` +
  `<path d="M-204 0V-32M-204 0L-182 12" stroke="${palette.ink}" stroke-width="11" stroke-linecap="round"/>`;
/**
 * This is both the length of the scenes and the span given to pop, so that the two stay in step.
 */
const SIGN_SECONDS = 1.8;

/**
 * The sign of more time, with an animation for each number of seconds, and one for a player who has lost his connection
 * ("dc"). `write` draws the words for the seconds.
 */
function moreTime(write: (seconds: number) => string): Figure {
  // Each number names a part, such as "words15", and an animation, such as "15sec". A number that
  // isn't listed has neither.
  const extraSeconds = [5, 10, 15, 20, 25, 30, 45, 60];
  const arrive = pop(0, SIGN_SECONDS);
  // The size goes to "sign", on which all the drawn parts hang, so they grow as one; the fade goes
  // to the plate and the named parts one by one. Words that aren't named stay at their rest of 0.
  const scene = (...words: string[]): Scene => ({
    seconds: SIGN_SECONDS,
    parts: {
      sign: { size: arrive.size },
      ...Object.fromEntries(['plate', ...words].map((name) => [name, { fade: arrive.fade }])),
    },
  });
  // "sign" draws nothing and only carries the others. In "dc", the plug takes the place of the
  // words.
  return {
    parts: {
      sign: {},
      plate: { draw: plate, on: 'sign', rest: 0 },
      clock: { draw: clock, on: 'sign', rest: 0 },
      plug: { draw: icon('unplugged', 70, 0, 170, '#ff6b6b'), on: 'sign', rest: 0 },
      ...Object.fromEntries(
        extraSeconds.map((n): [string, Part] => [`words${n}`, { draw: write(n), on: 'sign', rest: 0 }]),
      ),
    },
    animations: {
      ...Object.fromEntries(extraSeconds.map((n) => [`${n}sec`, scene('clock', `words${n}`)])),
      dc: scene('clock', 'plug'),
    },
  };
}
/**
 * The words stand right of the plate's middle, because the clock reaches to x -138.
 */
const englishTime = (n: number) => text(`+${n} SEC`, 64, 0, 92, '#fff', { weight: 700 });
const chineseTime = (n: number) =>
  text(`+${n}`, 30, 0, 116, '#fff', { weight: 700 }) + chinese('秒', 190, 0, 108, '#ffffff');

// ---- The start of a tournament

/**
 * The last ten seconds before a tournament whose prize is drawn. The client writes the prize on the plate. A player who
 * comes late sees them from any whole second on.
 */
function countdown(): Figure {
  // Parts count up while the numbers count down: "number0" shows 10 and "number9" shows 1.
  const numbers = copies('number', 10, (i): Part => {
    const draw = text(String(10 - i), 0, -200, 250, goldLetters, { weight: 700, more: outline(18) });
    return { draw, pivot: [0, -200], rest: 0 };
  });
  // Number i belongs to the second from i to i + 1. With i = 3, the 7 shrinks from 1.5 to 0.94
  // between 3 and 3.22, settles at 3.34, begins to fade at 3.86 and is gone at 4, when the 6
  // appears.
  const showNumber = (i: number): Motion => {
    // The last number leaves from 9.8 to 10, together with the plate, so its only key here is the
    // end.
    const leave: Key[] =
      i === 9
        ? [[10, 0]]
        : [
            [i + 0.86, 1, 'in'],
            [i + 1, 0],
          ];
    // The key at 0 keeps a later number hidden until its second. The first number has none, as its
    // own fade already begins at 0 and two keys would share that time.
    return {
      size: [
        [i, 1.5, 'out'],
        [i + 0.22, 0.94],
        [i + 0.34, 1],
      ],
      fade: [
        ...(i ? [[0, 0, 'hold'] as const] : []),
        [i, 0.2, 'out'],
        [i + 0.12, 1, 'hold'],
        ...(i === 9 ? [[9.8, 1] as const] : []),
        ...leave,
      ],
    };
  };
  // Light, ring and numbers share the pivot at y -200, so they grow about one centre; the plate's
  // pivot, y -20, is its own middle. The ring grows anew each second, but has faded out at i +
  // 0.7, so its jump back from 1.2 to 0.55 isn't seen. The plate stays hidden until second 8 and
  // comes with the number 2.
  return {
    parts: {
      light: {
        draw: `<circle cy="-200" r="230" fill="${glow('#ffc93d', 0.7)}"/>`,
        pivot: [0, -200],
        rest: 0,
      },
      ring: {
        draw: '<circle cy="-200" r="190" fill="none" stroke="#ffe99a" stroke-width="8"/>',
        pivot: [0, -200],
        light: true,
        rest: 0,
      },
      ...numbers,
      plate: {
        draw: `<g transform="translate(-410 -95)">${panel(820, 150, { radius: 24, fill: '#0b1119', opacity: 0.88, line: palette.goldEdge, lineWidth: 4 })}</g>`,
        pivot: [0, -20],
        rest: 0,
      },
    },
    animations: {
      animation: {
        seconds: 10,
        parts: {
          light: {
            fade: [
              [0, 0.7, 'hold'],
              [9.7, 0.7],
              [10, 0],
            ],
            ...pulse(10, 1.12, 10),
          },
          ring: {
            size: Array.from({ length: 10 }, (_, i): Key[] => [
              [i, 0.55, 'out'],
              [i + 0.95, 1.2, 'hold'],
            ]).flat(),
            fade: Array.from({ length: 10 }, (_, i): Key[] => [
              [i, 0.9, 'in'],
              [i + 0.7, 0, 'hold'],
            ]).flat(),
          },
          ...copies('number', 10, showNumber),
          plate: {
            fade: [
              [0, 0, 'hold'],
              [8, 0, 'out'],
              [8.2, 1, 'hold'],
              [9.8, 1],
              [10, 0],
            ],
            size: [
              [8, 0.8, 'over'],
              [8.3, 1],
            ],
          },
        },
      },
    },
  };
}

/**
 * The figures for more time lie in another folder, so their paths are written out.
 */
const spine = 'dist/images/variation-img/game_spine';
/** The figures by the atlas that holds their pictures. The number is that of the pixels for each unit of a drawing. */
const figureGroups = [
  figures(`${spine}/parts-words.json`, 1, {
    [`${spine}/spine_win.json`]: youWin(),
    [`${spine}/spine_allin.json`]: allIn(),
  }),
  figures('dist/images/game_spine/parts-time.json', 0.5, {
    'dist/images/game_spine/spine_addTime_en.json': moreTime(englishTime),
    'dist/images/game_spine/spine_addTime_cn.json': moreTime(chineseTime),
  }),
  figures(`${spine}/parts-countdown.json`, 1, { [`${spine}/animation.json`]: countdown() }),
];
/**
 * Of two groups with the same path, the later would replace the earlier, so paths must differ
 * between groups.
 */
export const files: Files = Object.assign({}, ...figureGroups.map((group) => group.files));
export const atlases: Atlases = Object.assign({}, ...figureGroups.map((group) => group.atlases));
