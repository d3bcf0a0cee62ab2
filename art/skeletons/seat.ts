/** What shows behind a player's photo: the winner's light, and the fire of an all-in. */
import { type Atlases, type Files, glow, num, palette, vertical } from '../kit';
import { copies, pulse } from './motions';
import { type Figure, figures, type Key, type Motion, type Part } from './rig';

/**
 * The path of a star around the origin: its rays reach from the radius `near` to `far`, every other one less far, and
 * their feet take the part `wide` of the circle.
 */
export function rays(count: number, near: number, far: number, wide = 0.5): string {
  const edge = (turn: number, r: number) => `${num(r * Math.cos(turn))} ${num(r * Math.sin(turn))}`;
  const step = (2 * Math.PI) / count;
  return Array.from(
    { length: count },
    (_, i) =>
      `M${edge(i * step - (step * wide) / 2, near)}L${edge(i * step, i % 2 ? far * 0.8 : far)}L${edge(i * step + (step * wide) / 2, near)}Z`,
  ).join('');
}

const gold = vertical('#ffe99a', ...palette.gold);
const spark = '<path d="M0 -15L3.5 -3.5L15 0L3.5 3.5L0 15L-3.5 3.5L-15 0L-3.5 -3.5Z" fill="#fff2b8"/>';

/** The winner's light, visible beyond the photo's frame, which has a radius of 66. A ring and soft rays stay. */
const winner: Figure = {
  parts: {
    light: { draw: `<circle r="146" fill="${glow('#ffb61f')}"/>` },
    rays: { draw: `<path d="${rays(16, 56, 146, 0.8)}" fill="#ffcf4a"/>` },
    wave: { draw: '<circle r="70" fill="none" stroke="#ffe99a" stroke-width="7"/>', light: true, rest: 0 },
    ring: {
      draw: `<circle r="70" fill="none" stroke="#5a3500" stroke-opacity=".6" stroke-width="13"/><circle r="70" fill="none" stroke="${gold}" stroke-width="9"/>`,
    },
    ...copies('spark', 8, () => ({ draw: spark, light: true, rest: 0 })),
  },
  animations: {
    ani: {
      seconds: 1.2,
      parts: {
        light: {
          size: [
            [0, 0.4, 'out'],
            [0.3, 1.05],
            [1.2, 0.92],
          ],
          fade: [
            [0, 0, 'out'],
            [0.15, 1],
            [1.2, 0.75],
          ],
        },
        rays: {
          size: [
            [0, 0.4, 'over'],
            [0.4, 1],
          ],
          turn: [
            [0, -50, 'out'],
            [1.2, 0],
          ],
          fade: [
            [0, 0, 'out'],
            [0.2, 1],
            [1.2, 0.7],
          ],
        },
        wave: {
          size: [
            [0.05, 0.9, 'out'],
            [0.6, 2],
          ],
          fade: [
            [0.05, 0.9, 'in'],
            [0.6, 0],
          ],
        },
        ring: {
          size: [
            [0, 0.5, 'over'],
            [0.35, 1],
          ],
          fade: [
            [0, 0],
            [0.08, 1],
          ],
        },
        ...copies('spark', 8, (i): Motion => {
          const turn = (i / 8) * 2 * Math.PI + 0.3;
          const at = (r: number) => [Math.cos(turn) * r, Math.sin(turn) * r] as const;
          return {
            move: [
              [0.1, ...at(60), 'out'],
              [0.9, ...at(118 + (i % 3) * 10)],
            ],
            size: [
              [0.1, 0.3, 'out'],
              [0.35, 1 + (i % 2) * 0.4, 'in'],
              [0.95, 0.2],
            ],
            fade: [
              [0, 0, 'hold'],
              [0.1, 1, 'hold'],
              [0.6, 1],
              [0.95, 0],
            ],
          };
        }),
      },
    },
  },
};

// ---- All-in: drawn larger than the table shows it, so the photo covers a disc of radius 174 in the middle.

/** The figure of an all-in: tongues around the photo lick upwards, each with a beat of its own, before a light. */
function fire(tongue: string, tongues: number, lightColour: string): Figure {
  const places = Array.from({ length: tongues }, (_, i) => {
    const turn = -90 + ((i - (tongues - 1) / 2) * 250) / (tongues - 1);
    const angle = (turn * Math.PI) / 180;
    return { turn: turn + 90, x: Math.cos(angle) * 168, y: Math.sin(angle) * 168 };
  });
  return {
    parts: {
      light: { draw: `<circle r="250" fill="${glow(lightColour, 0.9)}"/>`, light: true },
      // A tongue leans outwards half as much as its place would have it: flames rise.
      ...copies('tongue', tongues, (i): Part => {
        const { turn, x, y } = places[i] as (typeof places)[number];
        const size = 0.72 + 0.3 * Math.cos((turn * Math.PI) / 250) + (i % 2 ? 0.12 : 0);
        return {
          draw: `<g transform="translate(${num(x)} ${num(y)}) rotate(${num(turn * 0.55)}) scale(${num(size)})">${tongue}</g>`,
          pivot: [x, y],
        };
      }),
    },
    animations: {
      allin: {
        seconds: 1.2,
        parts: {
          light: { ...pulse(1.2, 1.08, 2) },
          ...copies('tongue', tongues, (i): Motion => {
            const height = (beat: number) => 1 + 0.2 * Math.sin(2 * Math.PI * (beat + i * 0.37));
            const beats = [0, 0.2, 0.4, 0.6, 0.8, 1];
            return {
              stretch: beats.map((t) => [t * 1.2, 1 - (height(t * 2) - 1) * 0.4, height(t * 2)] as const),
              turn: beats.map((t): Key => [t * 1.2, 5 * Math.sin(2 * Math.PI * (t + i * 0.61))]),
            };
          }),
        },
      },
    },
  };
}

/** A tongue of fire, whose foot stands around the origin. */
export const flame =
  `<path d="M-46 26C-62 -16 -34 -40 -34 -76C-16 -66 -10 -52 -8 -40C4 -66 2 -98 -8 -124C34 -100 62 -30 44 26C30 44 -32 44 -46 26Z" fill="${vertical('#ff8a1e', '#ff4b12', '#d81e0c')}"/>` +
  `<path d="M-24 26C-32 0 -14 -18 -12 -40C0 -32 4 -24 4 -16C12 -32 12 -50 8 -66C32 -40 34 0 24 26C14 38 -16 38 -24 26Z" fill="${vertical('#ffe46b', '#ffab1f')}"/>`;
const bolt = `<path d="M-6 26L10 -22L-16 -28L16 -112L4 -52L32 -46L8 26Z" fill="${vertical('#ffffff', '#9fe3ff', '#3aa2ff')}" stroke="#cdf1ff" stroke-width="4" stroke-linejoin="round"/>`;
const puff = glow('#8cc4ff');
const smoke = `<g fill="${puff}"><circle cy="0" r="66"/><circle cx="-10" cy="-44" r="50"/><circle cx="12" cy="-84" r="38"/><circle cx="-4" cy="-118" r="24"/></g>`;

const spine = 'dist/images/variation-img/game_spine';
/** The figures, grouped by the atlas that holds their pictures. */
const figureGroups = [
  figures(`${spine}/parts-seat.json`, 0.75, {
    [`${spine}/spine_headwin.json`]: winner,
    [`${spine}/spine_headAllIn-aa1.json`]: fire(flame, 11, '#ff7a1a'),
  }),
  // The other kinds of fire have an atlas of their own, which is loaded with the first seat that shows one.
  figures(`${spine}/parts-allin.json`, 0.6, {
    [`${spine}/spine_headAllIn-aa2.json`]: fire(bolt, 10, '#4db8ff'),
    [`${spine}/spine_headAllIn-aa3.json`]: fire(smoke, 11, '#2f7fd6'),
  }),
];
export const files: Files = Object.assign({}, ...figureGroups.map((group) => group.files));
export const atlases: Atlases = Object.assign({}, ...figureGroups.map((group) => group.atlases));
