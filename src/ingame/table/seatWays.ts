import type { PointData } from 'pixi.js';

/**
 * The places that a seat passes when all seats move around the table, from its first place to its last. It moves on by
 * `shift` of the `count` places, or back by `count - shift` if that way is not longer.
 */
export function placesPassed(place: number, shift: number, count: number): number[] {
  const steps = shift < count / 2 ? shift : shift - count;
  const passed = Array.from({ length: Math.abs(steps) + 1 }, (_, step) => place + step * Math.sign(steps));
  return passed.map((index) => (index + count) % count);
}

/**
 * A curve from the first point to the last, bent towards the second and the last but one. The result gives its point at
 * `t`, 0 to 1.
 */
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

/** The sum of the points, each multiplied by its weight. */
function mix(points: PointData[], weights: number[]): PointData {
  const sumOf = (axis: 'x' | 'y') => points.reduce((sum, point, i) => sum + point[axis] * (weights[i] ?? 0), 0);
  return { x: sumOf('x'), y: sumOf('y') };
}
