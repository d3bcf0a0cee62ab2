/**
 * The emoji that players show at their seats: ten moods each as faces, cats and sea animals. Each lasts two seconds and
 * ends as it begins.
 */

import { type Atlases, type Files, text } from '../kit';
import { emoji } from '../noto';
import { bob, copies, fling, pulse, sway } from './motions';
import { type Figure, figures, type Motion } from './rig';
import { outline } from './words';

/** The length of every animation. */
const seconds = 2;

interface Piece {
  draw: string;
  /** The motion of the piece by itself; a piece without one only moves with the whole. */
  motion?: Motion;
  /** The point around which the piece turns and grows. */
  pivot?: readonly [x: number, y: number];
  /** The piece's opacity unless an animation fades it; 1 when left out. */
  rest?: number;
}

/** The figure of one mood: its pieces, and the motion of the whole, which turns about its foot. */
function mood(whole: Motion, ...pieces: (string | Piece)[]): Figure {
  const all = pieces.map((piece) => (typeof piece === 'string' ? { draw: piece } : piece));
  return {
    parts: {
      all: { pivot: [0, 150] },
      ...copies('piece', all.length, (i) => {
        const { draw, pivot, rest } = all[i] as Piece;
        return { draw, pivot, rest, on: 'all' };
      }),
    },
    animations: {
      ani: {
        seconds,
        parts: { all: whole, ...copies('piece', all.length, (i): Motion => all[i]?.motion ?? {}) },
      },
    },
  };
}

const range = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => from + i);
/** An emoji that fills the figure, or some of its pieces, numbered from the back to the front. */
export const big = (name: string, pieces?: number[]) => emoji(name, 0, 0, 330, pieces);
/** An emoji anywhere in the figure, which turns and grows around its own middle. */
export const small = (name: string, x: number, y: number, size = 110): Pick<Piece, 'draw' | 'pivot'> => ({
  draw: emoji(name, x, y, size),
  pivot: [x, y],
});

// ---- What the pieces do
// Each entry has a time in seconds, the values at that time, and how they get to the next ones (`Ease` in rig.ts).

/** A piece that comes up out of nothing, rises and fades. */
const rise = (start: number, x: number, y: number, life = 0.95): Motion => ({
  move: [
    [start, 0, 0, 'out'],
    [start + life, x, y],
  ],
  size: [
    [start, 0.3, 'over'],
    [start + 0.3, 1, 'hold'],
    [start + life, 1],
  ],
  fade: [
    [0, 0, 'hold'],
    [start, 0, 'out'],
    [start + 0.12, 1, 'hold'],
    [start + life * 0.7, 1],
    [start + life, 0],
  ],
});
/** A piece that pops up, stays a while and goes. */
const peek = (start: number, end: number): Motion => ({
  size: [
    [start, 0.2, 'over'],
    [start + 0.25, 1, 'hold'],
    [end - 0.15, 1],
    [end, 0.4],
  ],
  fade: [
    [0, 0, 'hold'],
    [start, 0, 'out'],
    [start + 0.08, 1, 'hold'],
    [end - 0.15, 1],
    [end, 0],
  ],
});
/** A tear that swells and falls. */
const drip = (start: number, fall: number): Motion => ({
  move: [
    [start, 0, 0, 'in'],
    [start + 0.9, 0, fall],
  ],
  size: [
    [start, 0.3, 'out'],
    [start + 0.35, 1],
  ],
  fade: [
    [0, 0, 'hold'],
    [start, 0],
    [start + 0.15, 1, 'hold'],
    [start + 0.7, 1],
    [start + 0.9, 0],
  ],
});
/** Tears that squirt sideways again and again: to the right for 1, to the left for -1. */
const squirt = (side: number): Motion => ({
  move: range(0, 8).map((i) => (i % 2 ? [i / 4, side * 16, -8] : [i / 4, 0, 0, 'out'])),
  size: range(0, 8).map((i) => [i / 4, i % 2 ? 1.18 : 1]),
});
/** A whole figure that trembles with rage. */
const shiver: Motion = {
  move: [...range(0, 19).map((i) => [0.1 * i, i % 2 ? 7 : -7, 0] as const), [2, -7, 0]],
};
/** Glasses that are raised for a moment. */
const lift = (height: number, turn = 0): Motion => ({
  move: [
    [0, 0, 0, 'hold'],
    [0.5, 0, 0, 'out'],
    [0.75, 0, -height, 'hold'],
    [1.25, 0, -height, 'in'],
    [1.45, 0, 0],
  ],
  turn: [
    [0.5, 0, 'out'],
    [0.75, turn, 'hold'],
    [1.25, turn, 'in'],
    [1.45, 0],
  ],
});
/** A whole figure that jumps with fright and comes to rest. */
const startled: Motion = {
  stretch: [
    [0, 1, 1, 'hold'],
    [0.25, 1, 1, 'out'],
    [0.35, 1.1, 0.86, 'out'],
    [0.5, 0.9, 1.14],
    [0.7, 1.02, 0.98],
    [0.85, 1, 1],
  ],
  move: [
    [0.35, 0, 0, 'out'],
    [0.52, 0, -34, 'in'],
    [0.7, 0, 0],
  ],
};
/** A hand that taps twice and rests. */
const tap: Motion = {
  turn: [
    [0, 0],
    [0.25, -9],
    [0.5, 0],
    [0.75, -9],
    [1, 0],
    [1.5, 0],
  ],
};
const breathe: Motion = {
  stretch: [
    [0, 1, 1],
    [1, 1.04, 1.07],
    [2, 1, 1],
  ],
};
/** One motion made of several, each of which changes something else: the place, the angle or the size. */
const combined = (...motions: Motion[]): Motion => Object.assign({}, ...motions);

// ---- What several figures share

const laughing = combined(bob(seconds, 16, 8), sway(seconds, 7, 2));
/** Three letters Z that rise from a sleeper. */
const sleepy = [0.1, 0.55, 1].map((from, i): Piece => {
  const x = 84 + i * 10;
  const draw = text('Z', x, -96, 62 + i * 16, '#a9dcff', { weight: 700, more: outline(7, '#17406e') });
  return { draw, pivot: [x, -96], motion: rise(from, 50 + i * 14, -66 - i * 8), rest: 0 };
});
const anger: Piece = { ...small('anger-symbol', 128, -128, 104), motion: peek(0.2, 1.8), rest: 0 };
const hearts = (x: number, y: number) =>
  [0.1, 0.55, 1].map(
    (from, i): Piece => ({
      ...small('red-heart', x, y, 78 + i * 12),
      motion: rise(from, 60 - i * 25, -110 - i * 20),
      rest: 0,
    }),
  );
const question: Piece = { ...small('red-question-mark', 138, -120, 100), motion: peek(0.4, 1.8), rest: 0 };
const alarm: Piece = { ...small('exclamation-mark', 150, -110, 120), motion: peek(0.35, 1.7), rest: 0 };
const tear = (x: number, y: number) =>
  `<path d="M${x} ${y - 34}C${x + 8} ${y - 14} ${x + 20} ${y} ${x + 20} ${y + 14}A20 20 0 0 1 ${x - 20} ${y + 14}C${x - 20} ${y} ${x - 8} ${y - 14} ${x} ${y - 34}Z" fill="#d3f1ff" stroke="#29a3e0" stroke-width="6"/>`;
const tears = (x: number, y: number) =>
  [0, 0.45, 0.9].map((from): Piece => ({ draw: tear(x, y), pivot: [x, y], motion: drip(from, 110), rest: 0 }));
const glasses = (x: number, y: number, size: number): Piece => ({
  ...small('sunglasses', x, y, size),
  motion: lift(46, -8),
});
const confetti = ['#f0438f', '#29b6f6', '#ffc107', '#66bb6a', '#7e57c2'];
/** Confetti that bursts over the figure. */
const shower = range(0, 11).map((i): Piece => {
  const colour = confetti[i % confetti.length];
  return {
    draw: `<rect x="-8" y="-14" width="16" height="28" rx="3" fill="${colour}"/>`,
    motion: fling(0.15 + (i % 3) * 0.25, 1.15, -90 + (i - 5.5) * 19, 205, 90),
    rest: 0,
  };
});

/**
 * The moods as faces, in the order in which a table numbers them: laughing, crying, angry, cool, asleep, approving,
 * startled, in love, thinking, celebrating.
 */
const faces = [
  mood(
    laughing,
    big('face-with-tears-of-joy', [0, 1, 2, 7, 8, 9, 10]),
    { draw: big('face-with-tears-of-joy', [3, 4]), motion: squirt(1), pivot: [110, 20] },
    { draw: big('face-with-tears-of-joy', [5, 6]), motion: squirt(-1), pivot: [-110, 20] },
  ),
  mood(combined(bob(seconds, 8, 4), sway(seconds, 3, 2)), big('loudly-crying-face', [0, 1, 5, 6]), {
    draw: big('loudly-crying-face', [2, 3, 4]),
    motion: { stretch: range(0, 8).map((i) => [i / 4, i % 2 ? 1.06 : 1, i % 2 ? 1.12 : 1] as const) },
    pivot: [0, -10],
  }),
  mood(
    shiver,
    { draw: big('pouting-face', [0]), motion: pulse(seconds, 1.04, 4) },
    { draw: big('pouting-face', [1, 2]), motion: pulse(seconds, 1.08, 4) },
    anger,
  ),
  mood(sway(seconds, 4), big('smiling-face-with-sunglasses', [0, 1]), {
    draw: big('smiling-face-with-sunglasses', [2]),
    motion: lift(50, -9),
    pivot: [0, -40],
  }),
  mood(
    breathe,
    big('sleeping-face', [0, 1]),
    { draw: big('sleeping-face', [3]), motion: pulse(seconds, 1.35), pivot: [0, 58] },
    ...sleepy,
  ),
  mood(
    {
      turn: [
        [0, 0, 'out'],
        [0.25, 16, 'over'],
        [0.6, -8],
        [0.85, 0],
      ],
      move: [
        [0, 0, 0, 'out'],
        [0.25, 0, 14, 'out'],
        [0.5, 0, -36, 'in'],
        [0.75, 0, 0],
      ],
    },
    big('thumbs-up'),
    { ...small('sparkles', 130, -110, 120), motion: peek(0.5, 1.6), rest: 0 },
  ),
  mood(
    startled,
    big('astonished-face', [0, 1, 2]),
    {
      draw: big('astonished-face', [3]),
      motion: {
        size: [
          [0.3, 1, 'over'],
          [0.55, 1.35, 'hold'],
          [1.5, 1.35],
          [1.7, 1],
        ],
      },
      pivot: [0, 60],
    },
    alarm,
  ),
  mood(
    sway(seconds, 5),
    big('face-blowing-a-kiss', [0, 1, 2, 3]),
    { draw: big('face-blowing-a-kiss', [5]), motion: pulse(seconds, 1.25, 2), pivot: [8, 60] },
    ...hearts(66, 52),
  ),
  mood(
    sway(seconds, 4),
    big('thinking-face', [0, 2, 3, 4]),
    { draw: big('thinking-face', [5]), motion: bob(seconds, 12, 2) },
    { draw: big('thinking-face', [6]), motion: tap, pivot: [-70, 150] },
    question,
  ),
  mood(
    combined(bob(seconds, 18, 4), sway(seconds, 8, 2)),
    big('partying-face', [...range(0, 3), ...range(13, 19)]),
    ...shower,
  ),
];

/** The moods as cats, in the order of `faces`. */
const cats = [
  mood(
    laughing,
    big('cat-with-tears-of-joy', [...range(0, 4), ...range(11, 15)]),
    { draw: big('cat-with-tears-of-joy', range(5, 7)), motion: squirt(1), pivot: [120, 30] },
    { draw: big('cat-with-tears-of-joy', range(8, 10)), motion: squirt(-1), pivot: [-120, 30] },
  ),
  mood(
    combined(bob(seconds, 6, 4), sway(seconds, 3)),
    big('crying-cat', [...range(0, 4), ...range(8, 11)]),
    ...tears(-66, 30),
  ),
  mood(shiver, big('pouting-cat'), anger),
  mood(sway(seconds, 4), big('grinning-cat'), glasses(0, 2, 250)),
  mood(breathe, big('kissing-cat', [0, 1, 2, 3, 4, 8]), ...sleepy),
  mood(bob(seconds, 10, 2), emoji('grinning-cat-with-smiling-eyes', -36, -6, 290), {
    ...small('thumbs-up', 132, 66, 176),
    motion: {
      turn: [
        [0, 0],
        [0.3, 18],
        [0.6, -8],
        [0.9, 0],
      ],
      size: [
        [0, 1],
        [0.3, 1.2],
        [0.7, 1],
      ],
    },
  }),
  mood(startled, big('weary-cat'), alarm),
  mood(sway(seconds, 5), big('kissing-cat'), ...hearts(56, 58)),
  mood(sway(seconds, 5), big('cat-with-wry-smile'), question),
  mood(
    combined(bob(seconds, 18, 4), sway(seconds, 8, 2)),
    big('grinning-cat'),
    { ...small('party-popper', -128, 104, 120), motion: pulse(seconds, 1.15, 4) },
    ...shower,
  ),
];

const swim: Motion = combined(sway(seconds, 6), bob(seconds, 14));
const bubbles = (x: number, y: number) =>
  [0, 0.35, 0.7, 1].map(
    (from, i): Piece => ({
      ...small('bubbles', x, y, 52 + (i % 2) * 26),
      motion: rise(from, i % 2 ? 26 : -18, -130),
      rest: 0,
    }),
  );
/** The moods as sea animals, in the order of `faces`. */
const sea = [
  mood(swim, big('tropical-fish'), ...bubbles(-140, -20)),
  mood(combined(bob(seconds, 6, 4), sway(seconds, 3)), big('fish'), ...tears(-96, 16)),
  mood(shiver, { draw: big('crab'), motion: pulse(seconds, 1.05, 4) }, anger),
  mood(swim, big('dolphin'), glasses(-62, -76, 118)),
  mood(breathe, big('whale'), ...sleepy),
  mood(
    bob(seconds, 12),
    big('spouting-whale'),
    ...range(0, 7).map(
      (i): Piece => ({
        ...small('droplet', -26, -112, 46),
        motion: fling(0.1 + (i % 4) * 0.2, 1.1, -90 + (i - 3.5) * 17, 90, 120),
        rest: 0,
      }),
    ),
  ),
  mood(
    {
      size: [
        [0, 0.72, 'hold'],
        [0.3, 0.72, 'over'],
        [0.6, 1.06, 'hold'],
        [1.5, 1.06],
        [1.8, 0.72],
      ],
      turn: [
        [0.6, 0],
        [0.75, 6],
        [0.9, -6],
        [1.05, 0],
      ],
    },
    big('blowfish'),
    alarm,
  ),
  mood(swim, big('octopus'), ...hearts(-30, -64)),
  mood(
    {
      move: [
        [0, 0, 0, 'in'],
        [0.35, -40, 0, 'out'],
        [0.6, 0, 0],
        [1.2, 0, 0, 'in'],
        [1.5, -40, 0, 'out'],
        [1.8, 0, 0],
      ],
      turn: [
        [0, 0],
        [0.35, -9],
        [0.7, 0],
        [1.2, 0],
        [1.5, -9],
        [1.9, 0],
      ],
    },
    big('shark'),
    { ...small('sparkles', -122, -20, 84), motion: peek(0.6, 1.3), rest: 0 },
  ),
  mood(
    swim,
    big('tropical-fish'),
    { ...small('crown', -64, -118, 120), motion: sway(seconds, 6) },
    { ...small('sparkles', 118, -104, 100), motion: peek(0.4, 1.5), rest: 0 },
  ),
];

const folder = 'dist/images/variation-img/game_spine/self_emoji';
/** The sets by the number under which a table asks for them. */
const sets = { 1: faces, 4: cats, 5: sea };
/** The pixels for each unit of the drawings. */
const density = 0.42;
/** The figures, grouped by the atlas that holds their pictures. */
const figureGroups = Object.entries(sets).map(([set, moods]) =>
  figures(
    `${folder}/Set${set}/parts.json`,
    density,
    Object.fromEntries(
      moods.map((figure, i) => {
        const name = `spine_selfEmoji-s${set}e${i}`;
        return [`${folder}/Set${set}/${name}/${name}.json`, figure];
      }),
    ),
  ),
);
export const files: Files = Object.assign({}, ...figureGroups.map((group) => group.files));
export const atlases: Atlases = Object.assign({}, ...figureGroups.map((group) => group.atlases));
