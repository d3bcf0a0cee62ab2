/**
 * Builds animated figures. Each part is a drawing in its place around the figure's origin, as on paper: y points down,
 * a positive turn goes with the clock. The rig cuts it out, hangs it on a bone of its own and writes the animation
 * data, in which y points up.
 */
import { Resvg } from '@resvg/resvg-js';
import type {
  Animation,
  BoneTimelines,
  Curve,
  Region,
  SkeletonData,
  SlotTimelines,
} from '../../src/ingame/canvas/skeletonData';
import { type Atlases, type Files, num, picture } from '../kit';
import { fonts } from '../render';

/** An animated figure as it is drawn. */
export interface Figure {
  /** The parts by name, from the back to the front. */
  parts: Record<string, Part>;
  /** The scenes by the names under which the client plays them. */
  animations: Record<string, Scene>;
}

/** A part of a figure, which moves as a whole. */
export interface Part {
  /** What the part looks like; a part that only carries others has none. */
  draw?: string;
  /** The point around which the part turns and grows. */
  pivot?: readonly [x: number, y: number];
  /** The part that carries this one along, and stands before it in the list. */
  on?: string;
  /** True for a light, which brightens what is beneath it. */
  light?: boolean;
  /** The part's opacity unless an animation fades it; 1 when left out. */
  rest?: number;
}

/** One animation of a figure. */
export interface Scene {
  seconds: number;
  /** What each part does; parts without an entry stay at rest. */
  parts: Record<string, Motion>;
}

/**
 * How a value gets to its next key: slowly at both ends ("soft", unless told), slowing down ("out"), speeding up
 * ("in"), evenly ("line"), a little too far and back ("over"), or with a jump at the end ("hold").
 */
export type Ease = 'soft' | 'out' | 'in' | 'line' | 'over' | 'hold';

/** What a part does in a scene: its values by time, in seconds. */
export interface Motion {
  /** How far the part is from its place. */
  move?: readonly (readonly [time: number, x: number, y: number, ease?: Ease])[];
  /** The part's turn in degrees, with the clock. */
  turn?: readonly Key[];
  /** One factor for both width and height. */
  size?: readonly Key[];
  /** A factor for the width and one for the height. */
  stretch?: readonly (readonly [time: number, wide: number, high: number, ease?: Ease])[];
  /** The part's opacity, from 0 to 1. */
  fade?: readonly Key[];
}
/** A value of a part at a time, and how it gets to its next value. */
export type Key = readonly [time: number, value: number, ease?: Ease];

/** The two handles of the curve between two keys: time and value of each, as parts of the way from key to key. */
const handles: Record<Exclude<Ease, 'line' | 'hold'>, readonly [number, number, number, number]> = {
  soft: [0.4, 0, 0.6, 1],
  out: [0.2, 0.7, 0.4, 1],
  in: [0.6, 0, 0.8, 0.4],
  over: [0.34, 1.56, 0.64, 1],
};

/**
 * The files of some figures, with one atlas for the pictures of all. `density` is the number of pixels for each unit
 * of a drawing.
 */
export function figures(
  atlas: string,
  density: number,
  all: Record<string, Figure>,
): { files: Files; atlases: Atlases } {
  const frames: Atlases[string] = {};
  const names = new Map<string, string>();
  const files = Object.entries(all).map(([path, figure]) => {
    const title = path.replace(/.*\/|\.json$/g, '');
    const cut = (part: string, draw: string): Region => {
      const box = boundsOf(draw);
      const w = Math.ceil(box.w * density);
      const h = Math.ceil(box.h * density);
      // Figures may share a picture.
      const name = names.get(draw) ?? `${title}/${part}`;
      names.set(draw, name);
      frames[name] = [
        w,
        h,
        () => `<g transform="scale(${density}) translate(${num(-box.x)} ${num(-box.y)})">${draw}</g>`,
      ];
      return {
        path: name,
        x: box.x + w / density / 2,
        y: box.y + h / density / 2,
        width: w / density,
        height: h / density,
      };
    };
    return [path, () => JSON.stringify(build(figure, atlas, cut), (_, value) => shorten(value))] as const;
  });
  // Building a figure puts its pictures into `frames`, which must be complete before the atlas is packed.
  for (const [, make] of files) make();
  return { files: Object.fromEntries(files), atlases: { [atlas]: frames } };
}

/** Rounds numbers to three decimals, which keeps the files short. */
const shorten = (value: unknown) => (typeof value === 'number' ? Math.round(value * 1000) / 1000 : value);

/** The animation data of a figure. `cut` adds the drawing of a part to the atlas and tells its place. */
function build(figure: Figure, atlas: string, cut: (part: string, draw: string) => Region): SkeletonData {
  const parts = Object.entries(figure.parts);
  const drawn = parts.flatMap(([name, part]) => (part.draw ? [[name, part, part.draw] as const] : []));
  const pivotOf = (name?: string) => (name ? figure.parts[name]?.pivot : undefined) ?? [0, 0];
  return {
    skeleton: { images: atlas },
    bones: [
      { name: 'root' },
      ...parts.map(([name, { on }]) => {
        const [x, y] = pivotOf(name);
        const [parentX, parentY] = pivotOf(on);
        return { name, parent: on ?? 'root', x: x - parentX, y: parentY - y };
      }),
    ],
    slots: drawn.map(([name, { light, rest = 1 }]) => ({
      name,
      bone: name,
      attachment: name,
      ...(rest < 1 ? { color: white(rest) } : {}),
      ...(light ? { blend: 'additive' as const } : {}),
    })),
    skins: [
      {
        name: 'default',
        attachments: Object.fromEntries(
          drawn.map(([name, , draw]) => {
            const region = cut(name, draw);
            const [x, y] = pivotOf(name);
            return [name, { [name]: { ...region, x: (region.x ?? 0) - x, y: y - (region.y ?? 0) } }];
          }),
        ),
      },
    ],
    animations: Object.fromEntries(
      Object.entries(figure.animations).map(([name, scene]) => [name, timelines(scene, figure)]),
    ),
  };
}

function timelines({ seconds, parts }: Scene, figure: Figure): Animation {
  // The root stands still; its last key gives the animation its length.
  const bones: Record<string, BoneTimelines> = { root: { rotate: [{}, { time: seconds }] } };
  const slots: Record<string, SlotTimelines> = {};
  for (const [name, { move, turn, size, stretch, fade }] of Object.entries(parts)) {
    if (!figure.parts[name]) throw new Error(`No part is called ${name}`);
    const grow = stretch ?? size?.map(([time, value, ease]) => [time, value, value, ease] as const);
    bones[name] = {
      ...(move && { translate: keys(move, ([x = 0, y = 0]) => [x, -y]).map(point) }),
      ...(turn && {
        rotate: keys(turn, ([angle = 0]) => [-angle]).map(({ values: [value], ...key }) => ({ ...key, value })),
      }),
      ...(grow && { scale: keys(grow, (factors) => factors).map(point) }),
    };
    if (fade)
      slots[name] = {
        alpha: keys(fade, (opacity) => opacity).map(({ values: [value], ...key }) => ({ ...key, value })),
      };
  }
  return { bones, slots };
}

const point = ({ values: [x, y], ...key }: { time: number; values: number[]; curve?: Curve }) => ({ ...key, x, y });

/**
 * Keys with the curves that lead to the next ones. `read` turns the values as they are drawn into those of the data.
 */
function keys(list: readonly (readonly (number | Ease | undefined)[])[], read: (values: number[]) => number[]) {
  const plain = list.map((key) => ({
    time: key[0] as number,
    values: read(key.slice(1).filter((value) => typeof value === 'number')),
    ease: (key.findLast((value) => typeof value === 'string') ?? 'soft') as Ease,
  }));
  return plain.map(({ time, values, ease }, i) => {
    const next = plain[i + 1];
    if (!next || ease === 'line') return { time, values };
    if (ease === 'hold') return { time, values, curve: 'stepped' as const };
    const [t1, v1, t2, v2] = handles[ease];
    const span = next.time - time;
    const curve = values.flatMap((value, axis) => {
      const change = (next.values[axis] ?? 0) - value;
      return [time + span * t1, value + change * v1, time + span * t2, value + change * v2];
    });
    return { time, values, curve };
  });
}

/** White with an opacity, as `rrggbbaa`. */
const white = (alpha: number) =>
  `ffffff${Math.round(alpha * 255)
    .toString(16)
    .padStart(2, '0')}`;

/** The box that a drawing fills, with a little air. */
function boundsOf(draw: string): { x: number; y: number; w: number; h: number } {
  // No drawing reaches farther than this from the figure's origin.
  const half = 1000;
  const svg = picture(2 * half, 2 * half, `<g transform="translate(${half} ${half})">${draw}</g>`);
  const box = new Resvg(svg, { font: fonts }).getBBox();
  if (!box) throw new Error(`An empty drawing: ${draw.slice(0, 80)}`);
  const air = 3;
  return { x: box.x - half - air, y: box.y - half - air, w: box.width + 2 * air, h: box.height + 2 * air };
}
