/**
 * The things that players throw at each other. The first pose of an animation is the thing as it flies, turning, over
 * the table; the rest happens where it lands, on the other's photo. After 2.4 seconds nothing is left.
 * `rig.ts` tells what the numbers of a motion stand for, and `motions.ts` those of `fling`.
 */
import { type Files, glow, palette, picture, text, vertical } from '../kit';
import { emoji } from '../noto';
import { big, small } from './emoji';
import { copies, fling } from './motions';
import { type Figure, figures, type Motion } from './rig';
import { outline } from './words';

/** The length of every animation. */
const seconds = 2.4;
/**
 * Passed once to `figures`, so a single value holds for all sixteen things.
 */
const pixelsPerUnit = 0.6;

/** Something that appears where a thing has landed, such as smoke or feathers. */
interface Piece {
  /**
   * SVG elements without an `<svg>` around them, drawn about the origin, where the thing lands. A
   * `move` comes on top of the place in the drawing: the egg drawn at (40, 130) rests there once
   * its move is back at 0, 0.
   */
  draw: string;
  /**
   * Times count in seconds from the start of the whole animation, not from the moment the piece
   * appears.
   */
  motion: Motion;
  /** The point around which the piece turns and grows. */
  pivot?: readonly [x: number, y: number];
  /** True for a light, which shines behind the thing. */
  light?: boolean;
}

/** The figure of a thrown thing: the thing and its motion, and the pieces that come of it. */
function thrown(thing: string, motion: Motion, ...consequences: Piece[]): Figure {
  // The filters keep the order of the arguments within each group, so a light may be given last,
  // as `bomb` does, and still end up behind the thing.
  const behind = consequences.filter(({ light }) => light);
  // A piece that leaves `light` out counts as being in front.
  const inFront = consequences.filter(({ light }) => !light);
  // `parts` and `motions` must use the same name, count and index for a piece, since a motion
  // finds its part by that key. `rest: 0` comes after the spread and is set on the pieces alone,
  // not on the thing.
  const parts = (name: string, pieces: Piece[]) =>
    copies(name, pieces.length, (i) => ({ ...(pieces[i] as Piece), rest: 0 }));
  const motions = (name: string, pieces: Piece[]) => copies(name, pieces.length, (i) => (pieces[i] as Piece).motion);
  // The order of the keys is the order of drawing, from back to front: lights, thing, other
  // pieces. The key `thing` is also what `choices` reads at the end to draw the picture for the
  // profile.
  return {
    parts: { ...parts('light', behind), thing: { draw: thing }, ...parts('then', inFront) },
    animations: {
      ani: { seconds, parts: { thing: motion, ...motions('light', behind), ...motions('then', inFront) } },
    },
  };
}

/**
 * Calls `make` with 0 up to count - 1, so `many(3, (i) => i * 2)` gives 0, 2, 4. A count of 0
 * gives an empty list.
 */
const many = <T>(count: number, make: (i: number) => T) => Array.from({ length: count }, (_, i) => make(i));

// ---- What happens

/** One blow that squashes a thing, as widths and heights by time. */
const squash = (time: number): Motion['stretch'] => [
  [0, 1, 1, 'in'],
  [time, 1, 1, 'out'],
  [time + 0.08, 1.22, 0.72],
  [time + 0.22, 0.92, 1.1],
  [time + 0.34, 1, 1],
];
/** Something that is there at once, and gone at the end of its time. */
const stay = (from: number, until: number): Motion => ({
  fade: [...(from ? [[0, 0, 'hold'] as const] : []), [from, 1, 'hold'], [until - 0.2, 1, 'in'], [until, 0]],
});
/** A piece that pops up, stays and goes. */
const land = (from: number, until: number): Motion => ({
  ...stay(from, until),
  size: [
    [from, 0.4, 'over'],
    [from + 0.24, 1, 'hold'],
    [until - 0.2, 1, 'in'],
    [until, 0.7],
  ],
});
/**
 * Full until `time` and then gone at once, without fading. Whatever takes the thing's place should
 * be there by then: `beer` shows its two mugs at 0.2, the moment the single one goes.
 */
const vanish = (time: number): Motion => ({
  fade: [
    [0, 1, 'hold'],
    [time, 0],
  ],
});
/** A light that flares up at once and fades. */
const flash = (time: number, life = 0.5): Motion => ({
  size: [
    [time, 0.3, 'out'],
    [time + life, 1.25],
  ],
  fade: [
    [0, 0, 'hold'],
    [time, 1, 'in'],
    [time + life, 0],
  ],
});
/** A warm light that flares up behind the thing. */
const burst = (time: number): Piece => ({
  draw: `<circle r="210" fill="${glow('#fff3c4')}"/>`,
  motion: flash(time),
  light: true,
});
/** Clouds of smoke that drift apart on all sides. */
const puffs = (time: number, count = 7, colour = '#e8edf2'): Piece[] =>
  many(count, (i) => {
    // Takes the turn out of the flight, as a round cloud looks the same at any angle, and keeps
    // the rest. With 7 clouds the directions are 20, 71.4, 122.9 degrees and so on, and the reach
    // goes 130, 154, 178 and round again, so that the ring looks uneven.
    const { turn, ...flight } = fling(time, 0.9, (i * 360) / count + 20, 130 + (i % 3) * 24, -20);
    return {
      draw: `<circle r="62" fill="${glow(colour)}"/>`,
      motion: {
        ...flight,
        size: [
          [time, 0.5, 'out'],
          [time + 0.9, 1.5],
        ],
      },
    };
  });
/** Copies of an emoji that fly apart, and fall. */
const shards = (name: string, time: number, count: number, size: number, reach = 185): Piece[] =>
  many(count, (i) => ({
    ...small(name, 0, 0, size),
    motion: fling(time + (i % 2) * 0.06, 1.25, -90 + (i - (count - 1) / 2) * (300 / count), reach, 90),
  }));
/** Two quick blows or presses, as widths and heights by time. */
const twice = (first: number, second: number): Motion['stretch'] => {
  // Four keys over 0.36 seconds that begin and end at 1, 1, so that presses can follow each other
  // without a jump. `as const` keeps the easing names as literals, which the type of `stretch`
  // needs.
  const press = (time: number) =>
    [
      [time, 1, 1, 'out'],
      [time + 0.1, 1.2, 0.66],
      [time + 0.28, 0.94, 1.08],
      [time + 0.36, 1, 1],
    ] as const;
  // Keys must run forward in time, so `second` has to be at least 0.36 after `first`. For the duck
  // the first press runs from 0.25 to 0.61 and the second from 1.05 to 1.41.
  return [[0, 1, 1, 'hold'], ...press(first), ...press(second)];
};

/**
 * The feathers leave with the blow at 0.15. The rooster shakes, then hops up 62 from 0.8 to 1, and
 * the egg appears at 0.95, 90 above its resting place, so that it seems to drop out from under the
 * bird.
 */
const chicken = thrown(
  big('rooster'),
  {
    ...stay(0, 2.2),
    stretch: squash(0.15),
    turn: [
      [0.5, 0],
      [0.6, -8],
      [0.7, 8],
      [0.8, -6],
      [0.9, 0],
    ],
    move: [
      [0.8, 0, 0, 'out'],
      [1, 0, -62],
    ],
  },
  {
    ...small('egg', 40, 130, 120),
    motion: {
      ...stay(0.95, 2.4),
      move: [
        [0.95, 0, -90, 'in'],
        [1.2, 0, 0],
      ],
      turn: [
        [1.2, 0],
        [1.4, 16],
        [1.6, -10],
        [1.8, 0],
      ],
    },
  },
  ...shards('feather', 0.15, 7, 90),
);
/**
 * The light starts at 0.4, just before the bag goes at 0.42, and hides the change. Notes reach 200
 * and coins 150, which leaves the coins as an inner ring.
 */
const money = thrown(
  big('money-bag'),
  { stretch: squash(0.1), ...vanish(0.42) },
  burst(0.4),
  ...shards('dollar-banknote', 0.4, 9, 120, 200),
  ...shards('coin', 0.42, 6, 56, 150),
);
/**
 * The white flash is not marked as a light, so it covers the camera instead of shining behind it.
 * The print starts 70 above its place while the camera rises, and so seems to come out of it.
 */
const photo = thrown(
  big('camera'),
  {
    ...stay(0, 2.3),
    stretch: squash(0.5),
    move: [
      [0.9, 0, 0, 'out'],
      [1.1, 0, -60],
    ],
  },
  { draw: `<circle r="260" fill="${glow('#ffffff')}"/>`, motion: flash(0.45, 0.4) },
  {
    draw: `<rect x="-76" y="34" width="152" height="166" rx="8" fill="#fdfdfb" stroke="#8a94a0" stroke-width="3"/><rect x="-62" y="48" width="124" height="112" fill="${vertical('#7cc8ff', '#dff2ff')}"/>${emoji('grinning-face', 0, 112, 84)}`,
    pivot: [0, 110],
    motion: {
      ...stay(1.05, 2.4),
      move: [
        [1.05, 0, -70, 'out'],
        [1.5, 0, 0],
      ],
      turn: [
        [1.05, 0],
        [1.6, 8],
      ],
    },
  },
);
/**
 * The shape is repeated at 0.4 and 0.8 to keep it still until the slide begins at 0.8. The nine
 * splashes leave during the squash, fanned from -226 to 46 degrees, which spares the part straight
 * below.
 */
const poop = thrown(
  big('pile-of-poo'),
  {
    ...stay(0, 2.4),
    stretch: [
      [0, 1, 1, 'in'],
      [0.12, 1, 1, 'out'],
      [0.2, 1.35, 0.6],
      [0.4, 1.05, 0.95],
      [0.8, 1.05, 0.95, 'soft'],
      [2.2, 1.12, 1.18],
    ],
    move: [
      [0.8, 0, 0, 'in'],
      [2.3, 0, 70],
    ],
  },
  ...many(
    9,
    (i): Piece => ({
      draw: `<circle r="${12 + (i % 3) * 6}" fill="#6d4031"/>`,
      motion: fling(0.16, 0.9, -90 + (i - 4) * 34, 190, 70),
    }),
  ),
);
/**
 * Each swelling is larger than the one before: 1.06, 1.12, 1.35. The collision shows from 0.82 and
 * the bomb goes at 0.85, so there is no empty moment between them. The smoke is listed after the
 * collision and therefore drawn over it.
 */
const bomb = thrown(
  big('bomb'),
  {
    ...vanish(0.85),
    stretch: [
      [0, 1, 1],
      [0.2, 1.06, 1.06],
      [0.4, 0.98, 0.98],
      [0.6, 1.12, 1.12],
      [0.72, 1, 1, 'in'],
      [0.85, 1.35, 1.35],
    ],
  },
  {
    draw: big('collision'),
    motion: {
      size: [
        [0.82, 0.3, 'over'],
        [1.05, 1.3],
        [1.5, 1.4],
      ],
      fade: [
        [0, 0, 'hold'],
        [0.82, 1, 'hold'],
        [1.15, 1],
        [1.5, 0],
      ],
    },
  },
  ...puffs(0.95, 9, '#9aa4ae'),
  burst(0.82),
);
/**
 * Six hearts start a tenth of a second apart, from 0.25 to 0.75, so the last ends at 2.05. Their
 * directions run from -165 to -15 degrees, which is upward for all of them, as y grows downward.
 */
const kiss = thrown(
  big('kiss-mark'),
  {
    size: [
      [0, 1, 'in'],
      [0.14, 0.66, 'over'],
      [0.4, 0.86],
    ],
    ...stay(0, 2.4),
  },
  ...many(
    6,
    (i): Piece => ({
      ...small('red-heart', 0, 0, 60 + (i % 3) * 20),
      motion: fling(0.25 + i * 0.1, 1.3, -90 + (i - 2.5) * 30, 190, -30),
    }),
  ),
);
/**
 * The second mug is mirrored inside its drawing, so its pivot, moves and turns carry the opposite
 * sign of the first. Change both together, or they no longer meet at 0.6, when the foam starts.
 */
const beer = thrown(
  big('beer-mug'),
  vanish(0.2),
  {
    draw: emoji('beer-mug', -72, 10, 250),
    pivot: [-72, 100],
    motion: {
      ...stay(0.2, 2.4),
      move: [
        [0.2, -40, 0],
        [0.45, -70, 0, 'in'],
        [0.6, 12, 0, 'out'],
        [0.8, -10, 0],
      ],
      turn: [
        [0.45, -14, 'in'],
        [0.6, 14],
        [0.85, 8],
      ],
    },
  },
  {
    draw: `<g transform="scale(-1 1)">${emoji('beer-mug', -72, 10, 250)}</g>`,
    pivot: [72, 100],
    motion: {
      ...stay(0.2, 2.4),
      move: [
        [0.2, 40, 0],
        [0.45, 70, 0, 'in'],
        [0.6, -12, 0, 'out'],
        [0.8, 10, 0],
      ],
      turn: [
        [0.45, 14, 'in'],
        [0.6, -14],
        [0.85, -8],
      ],
    },
  },
  ...many(
    10,
    (i): Piece => ({
      draw: `<circle cy="-70" r="${10 + (i % 3) * 6}" fill="#fff8e0" stroke="#d8c48a" stroke-width="2"/>`,
      motion: fling(0.6, 1, -90 + (i - 4.5) * 17, 150, 150),
    }),
  ),
);
/**
 * The rotation by -18 degrees lowers the left end: the point (-122, 0) on the cigar's axis comes
 * to about (-116, 38), where the glow is drawn. A different angle needs a new centre and pivot for
 * the glow.
 */
const cigar = thrown(
  `<g transform="rotate(-18)"><rect x="-130" y="-27" width="262" height="54" rx="26" fill="${vertical('#a8683a', '#6b3a1a')}"/><rect x="30" y="-27" width="42" height="54" fill="${vertical(...palette.gold)}"/><path d="M-130 0A26 27 0 0 1 -104 -27V27A26 27 0 0 1 -130 0Z" fill="#b9bec4"/></g>`,
  {
    ...stay(0, 2.4),
    turn: [
      [0, 0],
      [0.3, 12],
      [0.6, 0],
    ],
  },
  {
    draw: `<circle cx="-116" cy="38" r="52" fill="${glow('#ff7a1a')}"/>`,
    pivot: [-116, 38],
    motion: {
      size: [
        [0.3, 0.4, 'out'],
        [0.5, 1.2],
        [0.9, 0.8],
        [1.3, 1.2],
        [1.7, 0.8],
        [2.3, 1],
      ],
      fade: [
        [0, 0, 'hold'],
        [0.3, 1, 'hold'],
        [2.2, 1],
        [2.4, 0],
      ],
    },
  },
  ...many(4, (i): Piece => {
    // The rings start at 0.5, 0.85, 1.2 and 1.55 and live 0.8 seconds, so the last ends at 2.35. A
    // fifth would run past the 2.4 seconds.
    const start = 0.5 + i * 0.35;
    return {
      draw: '<ellipse cx="-110" cy="0" rx="34" ry="20" fill="none" stroke="#eef3f7" stroke-width="13"/>',
      pivot: [-110, 0],
      motion: {
        move: [
          [start, 0, 0, 'out'],
          [start + 0.8, 40 + i * 24, -170],
        ],
        size: [
          [start, 0.3, 'out'],
          [start + 0.8, 1.5],
        ],
        fade: [
          [0, 0, 'hold'],
          [start, 0.95, 'hold'],
          [start + 0.35, 0.95],
          [start + 0.8, 0],
        ],
      },
    };
  }),
);
/**
 * The glove draws back to the right until 0.25 and strikes at 0.36. The collision starts slightly
 * earlier, at 0.34, to be visible at the blow.
 */
const punch = thrown(
  big('boxing-glove'),
  {
    ...stay(0, 1.5),
    move: [
      [0, 0, 0, 'out'],
      [0.25, 150, 30, 'in'],
      [0.36, -20, 0, 'out'],
      [0.6, 20, 0],
      [1.3, 40, 10],
    ],
    turn: [
      [0, 0, 'out'],
      [0.25, 26, 'in'],
      [0.36, -14, 'out'],
      [0.7, 0],
    ],
    size: [
      [0.25, 0.9, 'in'],
      [0.36, 1.15, 'out'],
      [0.6, 1],
    ],
  },
  {
    draw: big('collision'),
    motion: {
      size: [
        [0.34, 0.3, 'over'],
        [0.52, 1.15],
      ],
      fade: [
        [0, 0, 'hold'],
        [0.34, 1, 'hold'],
        [0.5, 1],
        [0.8, 0],
      ],
    },
  },
  ...many(5, (i): Piece => {
    // Nine keys from 0.8 to 2.2. At 4.5 radians a second each step is about 45 degrees and the
    // whole about one round, so straight lines between the keys pass for an ellipse. Fewer keys
    // would show corners.
    const times = many(9, (n) => 0.8 + n * 0.175);
    return {
      ...small('star', 0, -80, 70),
      motion: {
        // The five stars go round above the thing, a fifth of a circle (1.257) apart.
        move: times.map(
          (t) => [t, 125 * Math.cos(t * 4.5 + i * 1.257), 36 * Math.sin(t * 4.5 + i * 1.257), 'line'] as const,
        ),
        fade: [
          [0, 0, 'hold'],
          [0.8, 0],
          [0.95, 1, 'hold'],
          [2, 1],
          [2.3, 0],
        ],
      },
    };
  }),
);
/**
 * The pole jerks from 0.8 to 1.1 and is then pulled up until 1.3. Boot and drops both start at
 * 1.05, during that pull, the boot from 90 below its place.
 */
const fishing = thrown(
  big('fishing-pole'),
  {
    ...stay(0, 2.3),
    turn: [
      [0, 0],
      [0.4, 10],
      [0.8, -4],
      [0.9, 6],
      [1, -6],
      [1.1, 6],
      [1.3, -16, 'soft'],
      [2, -12],
    ],
    move: [
      [0.9, 0, 0],
      [1.3, -40, -20],
    ],
  },
  {
    ...small('hiking-boot', 60, 120, 150),
    motion: {
      ...stay(1.05, 2.4),
      move: [
        [1.05, 10, 90, 'out'],
        [1.4, 20, -40],
        [1.6, 20, -20],
      ],
      turn: [
        [1.05, 0],
        [1.4, 24],
        [1.6, -16],
        [1.85, 12],
        [2.1, 0],
      ],
    },
  },
  ...many(
    7,
    (i): Piece => ({ ...small('droplet', 70, 140, 44), motion: fling(1.05, 0.9, -90 + (i - 3) * 24, 130, 110) }),
  ),
);
/**
 * The sight wanders, settles in the middle at 0.6 and narrows by 0.7. Only then comes the shot at
 * 0.78, with light and hole together; the hole lies over the sight, which stays until 0.95.
 */
const sniper = thrown(
  `<g fill="none" stroke="#e53935" stroke-width="13"><circle r="112"/><circle r="46" stroke-width="8"/><path d="M0 -160V-74M0 74V160M-160 0H-74M74 0H160"/></g><circle r="9" fill="#e53935"/>`,
  {
    ...vanish(0.95),
    move: [
      [0, 0, 0],
      [0.2, 50, -30],
      [0.42, -36, 22],
      [0.6, 0, 0],
    ],
    size: [
      [0.4, 1, 'soft'],
      [0.7, 0.72, 'hold'],
      [0.95, 0.72],
    ],
  },
  burst(0.78),
  {
    draw: `<path d="M0 -64L13 -30L50 -48L34 -12L70 4L32 16L42 56L8 34L-14 68L-20 30L-60 36L-34 6L-66 -20L-28 -20L-30 -56Z" fill="#dfe6ec" fill-opacity=".85" stroke="#7c8791" stroke-width="3"/><circle r="26" fill="#0b0f14"/>`,
    motion: land(0.78, 2.4),
  },
  ...puffs(0.85, 5),
);
/**
 * The stone comes down at 0.45, when the dust starts: three clouds to the left at 180 to 208
 * degrees, three to the right at -21 to -35. Their pivot is their own centre, so they grow in
 * place instead of sliding down.
 */
const tomb = thrown(
  big('headstone'),
  {
    ...stay(0, 2.4),
    move: [
      [0, 0, 0, 'out'],
      [0.25, 0, -90, 'in'],
      [0.45, 0, 0],
    ],
    stretch: [
      [0.43, 1, 1, 'out'],
      [0.52, 1.12, 0.86],
      [0.7, 1, 1],
    ],
  },
  {
    draw: text('RIP', 0, -52, 92, '#3d454d', { weight: 700, more: outline(6, '#e6ebef') }),
    motion: {
      fade: [
        [0, 0, 'hold'],
        [0.7, 0, 'out'],
        [0.9, 1, 'hold'],
        [2.2, 1],
        [2.4, 0],
      ],
      size: [
        [0.7, 1.6, 'out'],
        [0.9, 1],
      ],
    },
  },
  ...many(
    6,
    (i): Piece => ({
      draw: `<circle cy="130" r="60" fill="${glow('#d9ccb4')}"/>`,
      pivot: [0, 130],
      motion: {
        ...fling(0.45, 0.8, i < 3 ? 180 + i * 14 : -i * 7, 150 + (i % 3) * 24, 0),
        turn: undefined,
        size: [
          [0.45, 0.5, 'out'],
          [1.25, 1.4],
        ],
      },
    }),
  ),
);
/**
 * The knife is lowest at 0.48, 0.68 and 0.88, the same times at which the fish is flattened to
 * 0.86; keep the two lists in step. The light at 1.08 covers the change from fish to sushi at 1.1.
 */
const sashimi = thrown(
  big('fish'),
  {
    ...vanish(1.1),
    stretch: [
      [0.4, 1, 1],
      [0.48, 1, 0.86],
      [0.6, 1, 1],
      [0.68, 1, 0.86],
      [0.8, 1, 1],
      [0.88, 1, 0.86],
      [1, 1, 1],
    ],
  },
  { ...small('sushi', 0, 20, 290), motion: land(1.1, 2.4) },
  {
    draw: emoji('kitchen-knife', 40, -90, 230),
    pivot: [110, -160],
    motion: {
      ...stay(0.2, 1.15),
      move: [
        [0.2, -60, -40],
        [0.4, -60, -30, 'in'],
        [0.48, -60, 36, 'out'],
        [0.6, -20, -30, 'in'],
        [0.68, -20, 36, 'out'],
        [0.8, 20, -30, 'in'],
        [0.88, 20, 36, 'out'],
        [1.05, 40, -60],
      ],
    },
  },
  burst(1.08),
);
/**
 * Each pair of sound arcs, left and right, starts 0.05 after a press: 0.3 after 0.25, and 1.1
 * after 1.05. Move the times of both together.
 */
const duck = thrown(
  // Without its feet, which are piece 0, the chick is a rubber duck.
  emoji('baby-chick', 0, 0, 330, [1, 2, 3, 4]),
  { ...stay(0, 2.4), stretch: twice(0.25, 1.05) },
  ...[0.3, 1.1].flatMap((time) =>
    [-1, 1].map(
      (side): Piece => ({
        draw: `<path transform="scale(${side} 1)" d="M130 -90A60 60 0 0 1 130 -10M160 -115A100 100 0 0 1 160 15" fill="none" stroke="#fff" stroke-width="13" stroke-linecap="round"/>`,
        motion: {
          size: [
            [time, 0.7, 'out'],
            [time + 0.4, 1.1],
          ],
          fade: [
            [0, 0, 'hold'],
            [time, 1],
            [time + 0.5, 0],
          ],
        },
      }),
    ),
  ),
);
/** The upper jaw of a shark (1) or the lower one (-1), whose teeth fit between those of the other. */
const teeth = (side: 1 | -1) => {
  // The height of the roots of the teeth. As y grows downward, it is -18 for the upper jaw and 18
  // for the lower.
  const gum = side * -18;
  // Seven teeth of 39 are 273 wide and six are 234, so starting at -136.5 and -117 centres both
  // rows on 0.
  const points = many(side > 0 ? 7 : 6, (i) => {
    // The rows are half a tooth, 19.5, apart. The first lower tip is at -97.5, exactly where the
    // first two upper teeth meet.
    const left = (side > 0 ? -136.5 : -117) + i * 39;
    // The tip passes the middle line by 20, so closed jaws overlap.
    return `M${left} ${gum}L${left + 19.5} ${side * 20}L${left + 39} ${gum}Z`;
  });
  const jaw = `M-150 ${gum}C-160 ${side * -130} -70 ${side * -185} 0 ${side * -185}C70 ${side * -185} 160 ${side * -130} 150 ${gum}Z`;
  const skin = side > 0 ? vertical('#8fa0ad', '#5f6f7c') : vertical('#e8eef2', '#b5c2cb');
  // The teeth come first, so that the jaw covers the outline along their roots.
  return `<path d="${points.join('')}" fill="#fff" stroke="#33404b" stroke-width="4" stroke-linejoin="round"/><path d="${jaw}" fill="${skin}" stroke="#33404b" stroke-width="5"/>`;
};
/** A jaw that snaps twice: the upper one for 1, the lower one for -1. */
const bite = (side: 1 | -1): Motion => ({
  ...stay(0.3, 2.3),
  move: [
    [0.3, 0, side * -120, 'hold'],
    [0.65, 0, side * -120, 'in'],
    [0.78, 0, 0, 'out'],
    [1, 0, side * -70, 'in'],
    [1.12, 0, 0, 'hold'],
    [1.9, 0, 0, 'in'],
    [2.3, 0, side * -140],
  ],
});
/**
 * The shark grows and fades until 0.35, while the jaws are there from 0.3, still 120 apart from
 * their closed place. The eyes belong to the drawing of the upper jaw, so they move with every
 * snap.
 */
const jaws = thrown(
  big('shark'),
  {
    fade: [
      [0, 1, 'hold'],
      [0.2, 1],
      [0.35, 0],
    ],
    size: [
      [0.1, 1, 'in'],
      [0.35, 1.4],
    ],
  },
  { draw: teeth(-1), motion: bite(-1) },
  {
    draw: `${teeth(1)}<circle cx="-72" cy="-120" r="13" fill="#10161d"/><circle cx="72" cy="-120" r="13" fill="#10161d"/>`,
    motion: bite(1),
  },
);
/** Sunglasses made of large squares: black for "#", white for "o". */
const squareGlasses = (() => {
  // Rows must be of equal length, 16 signs, for the centring by 8 columns and 2 rows to hold.
  // Squares of 21.5 on a grid of 21 overlap a little, so that no seams show between them.
  const rows = ['################', '.#oo####..#oo###', '.##oo###..##oo##', '..####.....####.'];
  return rows
    .flatMap((row, y) =>
      [...row].map((sign, x) =>
        sign === '.'
          ? ''
          : `<rect x="${(x - 8) * 21}" y="${(y - 2) * 21}" width="21.5" height="21.5" fill="${sign === 'o' ? '#ffffff' : '#0b0f14'}"/>`,
      ),
    )
    .join('');
})();
/**
 * The glasses rise to 170 above the middle and sink slowly to 16 above it by 1.05. The sparkles
 * wait for that and start at 1.1 and 1.3.
 */
const sunglasses = thrown(
  squareGlasses,
  {
    ...stay(0, 2.4),
    move: [
      [0, 0, 0, 'out'],
      [0.2, 0, -170, 'soft'],
      [1.05, 0, -16, 'hold'],
      [2.4, 0, -16],
    ],
    turn: [
      [0.2, 0],
      [0.6, -5],
      [1.05, 0],
    ],
  },
  { ...small('sparkles', 120, -70, 100), motion: land(1.1, 1.8) },
  { ...small('sparkles', -130, 20, 70), motion: land(1.3, 2) },
);

const folder = 'dist/images/variation-img/game_spine/throw_emoji';
/** The thrown things. A table asks for one by its place in this list. */
const things = [
  chicken,
  money,
  photo,
  poop,
  bomb,
  kiss,
  beer,
  cigar,
  punch,
  fishing,
  sniper,
  tomb,
  sashimi,
  duck,
  jaws,
  sunglasses,
];
/**
 * The index in `things` becomes part of the file name: the chicken is `spine_throwEmoji0.json`,
 * the sunglasses are 15. Inserting or reordering would give tables another thing than they ask
 * for, so add new ones at the end.
 */
const flying = figures(
  `${folder}/parts.json`,
  pixelsPerUnit,
  Object.fromEntries(things.map((figure, i) => [`${folder}/spine_throwEmoji${i}.json`, figure])),
);

/**
 * Comes from the same call to `figures` as the files below, so the two belong together.
 */
export const { atlases } = flying;

/** The things themselves, for the profile in which a player chooses one to throw. */
const choices = things.map(({ parts }, i) => [
  `dist/images/page/thrown/${i}.svg`,
  () => picture(360, 360, `<g transform="translate(180 180)">${parts.thing?.draw}</g>`),
]);
/**
 * The pictures use the same index as the skeletons, so a choice and its animation match. Their
 * paths lie in another folder, so the spread overwrites none of the files from `figures`.
 */
export const files: Files = { ...flying.files, ...Object.fromEntries(choices) };
