/**
 * Movements that many figures share. Times are in seconds of the scene, distances in units of the drawing. A seamless
 * one ends as it begins, so that it can be repeated.
 */
import type { Key, Motion } from './rig';

/** Appears at `from` with a small overshoot and, if `until` is given, shrinks and fades in the 0.2 s before it. */
export function pop(from: number, until?: number): Motion {
  const arrival = 0.28;
  const leave: Key[] = until === undefined ? [] : [[until - 0.2, 1, 'in']];
  return {
    size: [[from, 0.3, 'over'], [from + arrival, 1], ...leave, ...(until === undefined ? [] : [[until, 0.5] as const])],
    fade: [
      ...(from ? [[0, 0, 'hold'] as const] : []),
      [from, 0, 'out'],
      [from + 0.1, 1],
      ...leave,
      ...(until === undefined ? [] : [[until, 0] as const]),
    ],
  };
}

/** Fades in to the opacity `strength` and out again where it is, each within `fadeSeconds`. */
export function show(from: number, until: number, strength = 1, fadeSeconds = 0.15): Motion {
  return {
    fade: [
      ...(from ? [[0, 0, 'hold'] as const] : []),
      [from, 0, 'out'],
      [from + fadeSeconds, strength],
      [until - fadeSeconds, strength, 'in'],
      [until, 0],
    ],
  };
}

/** The keys of all repetitions, one after the other. */
const counted = <T>(count: number, make: (i: number) => T[]): T[] =>
  Array.from({ length: count }, (_, i) => make(i)).flat();

/** Grows or shrinks by a factor and back, as often as `times` says; seamless. */
export function pulse(seconds: number, factor = 1.08, times = 1): Motion {
  const beat = seconds / times;
  const beats = counted<Key>(times, (i) => [
    [i * beat, 1],
    [i * beat + beat / 2, factor],
  ]);
  return { size: [...beats, [seconds, 1]] };
}

/** Leans to and fro by some degrees, as often as `times` says; seamless. */
export function sway(seconds: number, degrees: number, times = 1): Motion {
  const swing = seconds / times;
  const turns = counted<Key>(times, (i) => [
    [i * swing + swing / 4, degrees],
    [i * swing + (swing * 3) / 4, -degrees, i === times - 1 ? 'in' : 'soft'],
  ]);
  return { turn: [[0, 0, 'out'], ...turns, [seconds, 0]] };
}

/** Bobs up and down, as often as `times` says; seamless. */
export function bob(seconds: number, height: number, times = 1): Motion {
  const hop = seconds / times;
  const hops = counted<readonly [number, number, number]>(times, (i) => [
    [i * hop, 0, 0],
    [i * hop + hop / 2, 0, -height],
  ]);
  return { move: [...hops, [seconds, 0, 0]] };
}

/** Turns evenly: once round, which is seamless, or by other degrees. */
export const spin = (seconds: number, degrees = 360): Motion => ({
  turn: [
    [0, 0, 'line'],
    [seconds, degrees],
  ],
});

/**
 * Flies off as from an explosion and fades. The angle is in degrees: 0 is to the right, -90 up. On its way it also
 * sinks by `fall`, or rises if that is negative.
 */
export function fling(from: number, seconds: number, angle: number, distance: number, fall = 60): Motion {
  const x = Math.cos((angle * Math.PI) / 180) * distance;
  const y = Math.sin((angle * Math.PI) / 180) * distance;
  return {
    move: [
      [from, 0, 0, 'out'],
      [from + seconds * 0.6, x * 0.9, y * 0.9, 'in'],
      [from + seconds, x, y + fall],
    ],
    turn: [
      [from, 0, 'line'],
      [from + seconds, angle > 90 || angle < -90 ? -200 : 200],
    ],
    fade: [
      ...(from ? [[0, 0, 'hold'] as const] : []),
      [from, 0, 'hold'],
      [from + 0.02, 1, 'hold'],
      [from + seconds * 0.6, 1],
      [from + seconds, 0],
    ],
  };
}

/** Several entries of one kind, parts or motions, by the names `name0`, `name1` … */
export function copies<T>(name: string, count: number, make: (i: number) => T): Record<string, T> {
  return Object.fromEntries(Array.from({ length: count }, (_, i) => [`${name}${i}`, make(i)]));
}
