import type { PointData } from 'pixi.js';

/** How the seats travel when the table turns until the player is at the bottom. */

/**
 * The places that a seat passes, with the first and the last, when every seat moves on by `shift` of `count` places: the
 * shorter way round, and half way round backwards.
 */
export function placesPassed(place: number, shift: number, count: number): number[] {
  const steps = shift < count / 2 ? shift : shift - count;
  const passed = Array.from({ length: Math.abs(steps) + 1 }, (_, step) => place + step * Math.sign(steps));
  return passed.map((at) => (at + count) % count);
}

/** A smooth way along the points: where it is at `t`, 0 to 1. */
export function wayThrough(points: PointData[]): (t: number) => PointData {
  const [first, second, ...others] = points;
  const last = others.at(-1) ?? second ?? first;
  if (!first || !second || !last) return () => first ?? { x: 0, y: 0 };
  if (!others.length) return (t) => mix([first, last], [1 - t, t]);
  const beforeLast = others.at(-2) ?? second;
  return (t) => {
    const u = 1 - t;
    return mix([first, second, beforeLast, last], [u ** 3, 3 * u * u * t, 3 * u * t * t, t ** 3]);
  };
}

function mix(points: PointData[], weights: number[]): PointData {
  const along = (axis: 'x' | 'y') => points.reduce((sum, point, i) => sum + point[axis] * (weights[i] ?? 0), 0);
  return { x: along('x'), y: along('y') };
}
