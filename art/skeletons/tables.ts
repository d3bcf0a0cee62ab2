/**
 * Figures that stand on a table: the rabbit in its hat, the jackpot, and the hints how to peel a card and uncover a
 * tile. Each row of a motion is a time in seconds, the values at that time, and how they get to the next row (`Motion`
 * in rig.ts). A part moves along with the one that it is `on`.
 */
import { type Atlases, define, type Files, glow, num, palette, panel, text, vertical } from '../kit';
import { emoji } from '../noto';
import { tileBack, tileFace } from '../tiles';
import { copies, pulse } from './motions';
import { type Figure, figures, type Key, type Motion, type Part } from './rig';
import { goldLetters, outline } from './words';

// ---- The rabbit in its hat

const rabbit: Figure = {
  parts: {
    mouth: { draw: '<ellipse cy="58" rx="100" ry="26" fill="#0b0f14" stroke="#47515c" stroke-width="9"/>' },
    rabbit: { draw: emoji('rabbit-face', 0, -34, 236), pivot: [0, 70], rest: 0 },
    hat: {
      draw:
        `<path d="M-100 58A100 26 0 0 0 100 58L82 162A82 18 0 0 1 -82 162Z" fill="${vertical('#3d4753', '#151b22')}" stroke="#0b0f14" stroke-width="3"/>` +
        `<path d="M-98 72A99 26 0 0 0 98 72L93 100A94 24 0 0 1 -93 100Z" fill="${vertical('#e2434e', '#8d1420')}"/>` +
        '<path d="M-100 58A100 26 0 0 0 100 58" fill="none" stroke="#5d6976" stroke-width="9" stroke-linecap="round"/>',
      pivot: [0, 168],
    },
  },
  animations: {
    in: {
      seconds: 0.5,
      parts: {
        rabbit: {
          move: [
            [0, 0, 96, 'over'],
            [0.42, 0, 0],
          ],
          stretch: [
            [0, 0.55, 0.4, 'out'],
            [0.2, 0.9, 1.12],
            [0.42, 1, 1],
          ],
          fade: [
            [0, 1, 'hold'],
            [0.5, 1],
          ],
        },
        hat: {
          stretch: [
            [0, 1, 1, 'out'],
            [0.1, 1.1, 0.86],
            [0.3, 0.97, 1.04],
            [0.45, 1, 1],
          ],
        },
      },
    },
    idle: {
      seconds: 2,
      parts: {
        rabbit: {
          turn: [
            [0, 0],
            [0.35, -9],
            [0.8, -9],
            [1.15, 9],
            [1.6, 9],
            [2, 0],
          ],
          stretch: [
            [0, 1, 1],
            [0.5, 1, 1.04],
            [1, 1, 1],
            [1.5, 1, 1.04],
            [2, 1, 1],
          ],
          fade: [
            [0, 1, 'hold'],
            [2, 1],
          ],
        },
      },
    },
    out: {
      seconds: 0.4,
      parts: {
        rabbit: {
          move: [
            [0, 0, 0, 'out'],
            [0.12, 0, -18, 'in'],
            [0.36, 0, 96],
          ],
          stretch: [
            [0, 1, 1, 'in'],
            [0.36, 0.55, 0.4],
          ],
          fade: [
            [0, 1, 'hold'],
            [0.36, 0],
          ],
        },
        hat: {
          stretch: [
            [0.26, 1, 1, 'out'],
            [0.34, 1.06, 0.93],
            [0.4, 1, 1],
          ],
        },
      },
    },
  },
};

// ---- The jackpot: its origin lies 20 below the middle of the sign. It plays "win" when somebody wins, "buy" while the
// player takes part, and else "dark"

/** Draws one of the two sets of bulbs around the sign, which take turns: the first, third … for 0, the others for 1. */
const bulbs = (() => {
  // The bulbs sit on a rectangle of 560 by 220 around the middle of the sign. With the shift by 20
  // further down it spans x from -280 to 280 and y from -130 to 90. That is 18 inside the edge of
  // the board's panel and 18 outside its dark window, so a new size for one of the three calls for
  // new sizes of the others.
  const w = 560;
  const h = 220;
  // 560 / 14 puts the bulbs of a row 40 apart, and 220 / 5 those of a column 44 apart, so the
  // spacing looks nearly even all round. Both counts are used for two sides, which makes 2 × (14 +
  // 5) = 38 bulbs. That sum is even whatever the counts are, so the last bulb and the first one
  // belong to different sets.
  const inRow = 14;
  const inColumn = 5;
  // A side of -1 is the top and 1 the bottom, as y points down. The half step keeps bulbs out of
  // the corners, where a row and a column would otherwise both put one: the top row runs from x =
  // -260 to 260, not from -280 to 280.
  const row = (n: number, side: number) => [-w / 2 + (w * (n + 0.5)) / inRow, (side * h) / 2] as const;
  // Here -1 is the left side and 1 the right one. With the same half step, y runs from -88 to 88
  // before the shift.
  const column = (n: number, side: number) => [(side * w) / 2, -h / 2 + (h * (n + 0.5)) / inColumn] as const;
  // The order matters, since a bulb's index decides its set. The list goes round with the clock
  // from the top left: 0–13 along the top, 14–18 down the right, 19–32 back along the bottom,
  // 33–37 up the left. That is why the last two sides count backwards. If they didn't, bulbs 18
  // and 32 would meet at the lower right corner, both in the first set, and would light up
  // together.
  const all = [
    ...Array.from({ length: inRow }, (_, n) => row(n, -1)),
    ...Array.from({ length: inColumn }, (_, n) => column(n, 1)),
    ...Array.from({ length: inRow }, (_, n) => row(inRow - 1 - n, 1)),
    ...Array.from({ length: inColumn }, (_, n) => column(inColumn - 1 - n, -1)),
  ];
  // The places are worked out once and shared by all calls, so a lit bulb lies exactly on the dull
  // one that the board shows. Each set has 19 of the 38 bulbs, and a `set` other than 0 or 1 draws
  // nothing. Subtracting 20 moves the rectangle's middle from the figure's origin to that of the
  // sign.
  return (set: number, fill: string, r: number) =>
    all
      .map(([x, y], i) => (i % 2 === set ? `<circle cx="${num(x)}" cy="${num(y - 20)}" r="${r}" fill="${fill}"/>` : ''))
      .join('');
})();
/**
 * The halo filled with this has a radius of 24. It reaches over the gap towards the next bulb, 40
 * away in a row, but that one is in the other set. Bulbs of the same set are more than 60 apart
 * even round a corner, so their halos don't touch.
 */
const lamp = glow('#ffe48f');
/** The light of one of the two sets of bulbs. */
const shine = (set: number) => bulbs(set, lamp, 24) + bulbs(set, '#fff6cf', 8);

/**
 * "sign" draws nothing and only carries the rest: scaling it in "win" makes the whole jackpot beat
 * around (0, -20), so it must stay first in the list. "lit" covers "words" with the same text in
 * the same place, and fading it switches the lettering on or off. In "win" the light peaks at
 * 0.25, 0.75 and 1.25 s, just when the sign is largest, and the 13th lamp key, at 12 × 0.125 = 1.5
 * s, repeats the first. In "buy" the glint travels from x = -256 to 254 at its outermost, which
 * keeps it inside the dark window.
 */
const jackpot: Figure = {
  parts: {
    sign: { pivot: [0, -20] },
    light: {
      draw: `<ellipse cy="-20" rx="320" ry="170" fill="${glow('#ffb020', 0.8)}"/>`,
      pivot: [0, -20],
      on: 'sign',
      light: true,
      rest: 0,
    },
    board: {
      draw:
        `<g transform="translate(-298 -148)">${panel(596, 256, { radius: 44, fill: vertical('#d8333f', '#7c0f1a'), line: vertical(...palette.jackpot), lineWidth: 12 })}</g>` +
        `<rect x="-262" y="-112" width="524" height="184" rx="22" fill="#2a060b" fill-opacity=".65"/>${bulbs(0, '#7a5a24', 8)}${bulbs(1, '#7a5a24', 8)}`,
      on: 'sign',
    },
    words: {
      draw: text('JACKPOT', 0, -20, 108, vertical('#e8cf8a', '#a57740'), { weight: 700, more: outline(12, '#2a0a04') }),
      pivot: [0, -20],
      on: 'sign',
    },
    lit: {
      draw: text('JACKPOT', 0, -20, 108, goldLetters, { weight: 700, more: outline(12, '#4a1804') }),
      pivot: [0, -20],
      on: 'sign',
      rest: 0,
    },
    lamps0: { draw: shine(0), on: 'sign', light: true, rest: 0 },
    lamps1: { draw: shine(1), on: 'sign', light: true, rest: 0 },
    glint: {
      draw: `<path d="M-30 -112H34L-2 72H-66Z" fill="#fff" fill-opacity=".3"/>`,
      on: 'sign',
      light: true,
      rest: 0,
    },
  },
  animations: {
    dark: {
      seconds: 0.2,
      parts: {
        lit: {
          fade: [
            [0, 0.5, 'out'],
            [0.2, 0],
          ],
        },
      },
    },
    buy: {
      seconds: 2,
      parts: {
        light: {
          fade: [
            [0, 0.45],
            [1, 0.7],
            [2, 0.45],
          ],
        },
        lit: {
          fade: [
            [0, 1, 'hold'],
            [2, 1],
          ],
        },
        lamps0: {
          fade: [
            [0, 1, 'hold'],
            [0.5, 0.25, 'hold'],
            [1, 1, 'hold'],
            [1.5, 0.25, 'hold'],
            [2, 1],
          ],
        },
        lamps1: {
          fade: [
            [0, 0.25, 'hold'],
            [0.5, 1, 'hold'],
            [1, 0.25, 'hold'],
            [1.5, 1, 'hold'],
            [2, 0.25],
          ],
        },
        glint: {
          move: [
            [0.3, -190, 0, 'line'],
            [1, 220, 0],
          ],
          fade: [
            [0, 0, 'hold'],
            [0.3, 0],
            [0.45, 1, 'hold'],
            [0.85, 1],
            [1, 0],
          ],
        },
      },
    },
    win: {
      seconds: 1.5,
      parts: {
        sign: pulse(1.5, 1.09, 3),
        light: {
          fade: [
            [0, 0.7],
            [0.25, 1],
            [0.5, 0.7],
            [0.75, 1],
            [1, 0.7],
            [1.25, 1],
            [1.5, 0.7],
          ],
        },
        lit: {
          fade: [
            [0, 1, 'hold'],
            [1.5, 1],
          ],
        },
        ...copies(
          'lamps',
          2,
          (set): Motion => ({
            fade: Array.from({ length: 13 }, (_, i): Key => [i * 0.125, (i + set) % 2 ? 0.1 : 1, 'hold']),
          }),
        ),
      },
    },
  },
};

/** A filter that takes light and colour from a picture. */
const grey = define(
  '<filter id="$"><feColorMatrix type="saturate" values=".25"/><feComponentTransfer><feFuncR type="linear" slope=".55"/><feFuncG type="linear" slope=".55"/><feFuncB type="linear" slope=".6"/></feComponentTransfer></filter>',
);

/** The small emblem that opens the jackpot's menu. It is "idle" while the player takes part, else "dark". */
const jackpotSign: Figure = {
  parts: {
    light: { draw: `<circle r="168" fill="${glow('#ffb020', 0.9)}"/>`, light: true, rest: 0 },
    machine: { draw: emoji('slot-machine', -8, 4, 270), rest: 0 },
    dim: { draw: `<g filter="${grey}">${emoji('slot-machine', -8, 4, 270)}</g>` },
    coin: { draw: emoji('coin', 96, -82, 104), pivot: [96, -82], rest: 0 },
  },
  animations: {
    dark: { seconds: 2, parts: {} },
    idle: {
      seconds: 2,
      parts: {
        light: {
          fade: [
            [0, 0.6],
            [1, 1],
            [2, 0.6],
          ],
        },
        dim: {
          fade: [
            [0, 0, 'hold'],
            [2, 0],
          ],
        },
        machine: {
          fade: [
            [0, 1, 'hold'],
            [2, 1],
          ],
        },
        coin: {
          fade: [
            [0, 1, 'hold'],
            [2, 1],
          ],
          stretch: [
            [0, 1, 1, 'in'],
            [0.25, 0.08, 1, 'out'],
            [0.5, 1, 1, 'in'],
            [0.75, 0.08, 1, 'out'],
            [1, 1, 1],
            [2, 1, 1],
          ],
        },
      },
    },
  },
};

// ---- How to peel a card and how to uncover a tile

const finger = (x: number, y: number): Part => ({ draw: emoji('backhand-index-pointing-up', x, y, 78), pivot: [x, y] });
/**
 * The path is stroked twice, so that 3 units of the dark line, (15 - 9) / 2, show on either side
 * of the yellow one. It holds the shaft and, after a second M, the open head, which `fill="none"`
 * keeps from being filled. Its coordinates count from the figure's origin, so a part that should
 * grow out of the arrow's tail needs the path's first point as its pivot, as the one for the card
 * has with 22, 34.
 */
const arrow = (path: string) =>
  `<path d="${path}" fill="none" stroke="#0b1119" stroke-opacity=".6" stroke-width="15" stroke-linecap="round" stroke-linejoin="round"/><path d="${path}" fill="none" stroke="#ffd95a" stroke-width="9" stroke-linecap="round" stroke-linejoin="round"/>`;

/**
 * The hint how to peel a card: a finger and an arrow. The card itself lies below and lifts its corner with the finger.
 */
const peelCard: Figure = {
  parts: {
    arrow: { draw: arrow('M22 34L-22 -18M-24 6V-20H2'), pivot: [22, 34], rest: 0 },
    finger: finger(52, 82),
  },
  animations: {
    bipaiCard: {
      seconds: 2,
      parts: {
        arrow: {
          fade: [
            [0, 0, 'hold'],
            [0.3, 0],
            [0.6, 1, 'hold'],
            [1.2, 1],
            [1.5, 0],
          ],
          size: [
            [0.3, 0.5, 'out'],
            [1, 1],
          ],
        },
        finger: {
          move: [
            [0, 0, 0, 'hold'],
            [0.3, 0, 0],
            [1.2, -26, -20, 'hold'],
            [1.5, -26, -20],
            [2, 0, 0],
          ],
          size: [
            [0, 1.12],
            [0.3, 1, 'hold'],
            [1.5, 1],
            [2, 1.12],
          ],
        },
      },
    },
  },
};

/** The hint how to uncover a tile: a finger slides the cover off it. */
const slideTile: Figure = {
  parts: {
    face: { draw: `<g transform="translate(-36 -72)">${tileFace(6, 3, 72)}</g>` },
    back: { draw: `<g transform="translate(-36 -72)">${tileBack(72)}</g>` },
    arrow: { draw: arrow('M-20 -4H64M44 -24L66 -4L44 16'), pivot: [0, 0], rest: 0 },
    finger: finger(6, 44),
  },
  animations: {
    bipaiDomino: {
      seconds: 2,
      parts: {
        back: {
          move: [
            [0, 0, 0, 'hold'],
            [0.3, 0, 0],
            [1.2, 62, 0, 'hold'],
            [1.5, 62, 0],
            [2, 0, 0],
          ],
        },
        arrow: {
          fade: [
            [0, 0, 'hold'],
            [0.3, 0],
            [0.6, 1, 'hold'],
            [1.2, 1],
            [1.5, 0],
          ],
        },
        finger: {
          move: [
            [0, 0, 0, 'hold'],
            [0.3, 0, 0],
            [1.2, 62, 0, 'hold'],
            [1.5, 62, 0],
            [2, 0, 0],
          ],
          size: [
            [0, 1.12],
            [0.3, 1, 'hold'],
            [1.5, 1],
            [2, 1.12],
          ],
        },
      },
    },
  },
};

/**
 * This folder is part of the atlas path too, which `build` writes into each skeleton as `images`.
 * It also belongs to the text that loops.test.ts searches: a folder with "win" or "idle" in its
 * name would make the test take the rabbit's "in" and "out" for loops, and they don't end as they
 * begin.
 */
const variation = 'dist/images/variation-img/game_spine';
/**
 * marks.ts puts its figures and its atlas into the same folder, so names here must differ from
 * those there.
 */
const common = 'dist/images/game_spine';
/** The figures, by the atlas that holds their pictures, with the number of pixels for each unit of the drawing. */
const figureGroups = [
  figures(`${variation}/parts-rabbit.json`, 0.5, { [`${variation}/spine_rabbit.json`]: rabbit }),
  figures(`${variation}/parts-jackpot.json`, 0.8, {
    [`${variation}/spine_jackpot.json`]: jackpot,
    [`${variation}/spine_jackpoticon.json`]: jackpotSign,
  }),
  figures(`${common}/parts-hints.json`, 2, {
    [`${common}/spine_bipaiCard.json`]: peelCard,
    [`${common}/spine_bipaiDomino.json`]: slideTile,
  }),
];
/**
 * The values are functions that build the JSON anew on each call. `figures` has already called
 * each of them once, so importing this module measures all the drawings. On equal paths the later
 * group would win.
 */
export const files: Files = Object.assign({}, ...figureGroups.map((group) => group.files));
/**
 * The merge goes only one level deep: if two groups named the same atlas, the frames of the first
 * would be lost, not joined with the others. Figures that should share an atlas therefore go into
 * one call of `figures`, and so share its density too.
 */
export const atlases: Atlases = Object.assign({}, ...figureGroups.map((group) => group.atlases));
