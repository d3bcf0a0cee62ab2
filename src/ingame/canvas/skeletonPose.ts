import type { Animation, Bone, Curve, EventKey, Region, SkeletonData } from './skeletonData';

/**
 * A picture of the figure in its place. The matrix moves its middle from the origin; y points down, as on the canvas.
 */
export interface Picture {
  slot: string;
  /** The picture's frame in the atlas. */
  frame: string;
  /** The size in which the picture is drawn; that of the frame when missing. */
  width?: number;
  height?: number;
  matrix: Matrix;
  color: Color;
  blend: 'normal' | 'additive' | 'multiply' | 'screen';
}

/** The place, rotation and scale of a thing: x' = a x + c y + tx and y' = b x + d y + ty. */
export type Matrix = [a: number, b: number, c: number, d: number, tx: number, ty: number];
/** A colour, in parts from 0 to 1. */
export type Color = [red: number, green: number, blue: number, alpha: number];

/**
 * The pictures that an animation shows at a time, from the back to the front. Without an animation, the figure is at
 * rest.
 */
export function poseAt(data: SkeletonData, animation?: Animation, time = 0, skin = 'default'): Picture[] {
  const bones = new Map<string, Matrix>();
  for (const bone of data.bones) {
    const boneInParent = boneMatrix(bone, animation, time);
    const parent = bone.parent === undefined ? undefined : bones.get(bone.parent);
    bones.set(bone.name, parent ? multiply(parent, boneInParent) : boneInParent);
  }
  const pictures: Picture[] = [];
  for (const slot of drawOrder(data, animation, time)) {
    const timelines = animation?.slots?.[slot.name];
    const shown = lastKey(timelines?.attachment, time);
    const attachment = shown ? shown.name : slot.attachment;
    const bone = bones.get(slot.bone);
    const region = attachment ? findRegion(data, skin, slot.name, attachment) : undefined;
    if (!attachment || !region || !bone) continue;
    const color = readColor(slot.color);
    // Older files say `color` for `rgba`.
    const rgba = sample(timelines?.rgba ?? timelines?.color, time, (key) => readColor(key.color));
    const rgb = sample(timelines?.rgb, time, (key) => readColor(key.color).slice(0, 3));
    const alpha = sample(timelines?.alpha, time, (key) => [key.value ?? 0]);
    for (const [i, value] of [...(rgba ?? []).entries(), ...(rgb ?? []).entries()]) color[i] = value;
    if (alpha) color[3] = alpha[0]!;
    const tint = readColor(region.color);
    pictures.push({
      slot: slot.name,
      frame: region.path ?? region.name ?? attachment,
      width: region.width,
      height: region.height,
      matrix: upsideDown(multiply(bone, placeMatrix(region))),
      color: color.map((part, i) => clamp(part * tint[i]!)) as Color,
      blend: slot.blend ?? 'normal',
    });
  }
  return pictures;
}

/** The seconds until the last key of an animation. */
export function duration(animation: Animation): number {
  const timelines = [
    ...Object.values(animation.bones ?? {}).flatMap((lines) => Object.values(lines)),
    ...Object.values(animation.slots ?? {}).flatMap((lines) => Object.values(lines)),
    animation.drawOrder ?? [],
    animation.events ?? [],
  ] as { time?: number }[][];
  return Math.max(0, ...timelines.flat().map((key) => key.time ?? 0));
}

/** The events after `from` up to and including `to`, in their order, with the values that they carry. */
export function eventsBetween(data: SkeletonData, animation: Animation, from: number, to: number): EventKey[] {
  return (animation.events ?? [])
    .filter(({ time = 0 }) => time <= to && time > from)
    .map((key) => ({ ...data.events?.[key.name], ...key }));
}

/** The values of a timeline at a time: those of the first key before it begins, of the last one after its end. */
function sample<K extends { time?: number; curve?: Curve }>(
  keys: K[] | undefined,
  time: number,
  read: (key: K) => number[],
): number[] | undefined {
  if (!keys?.length) return undefined;
  const next = keys.findIndex((key) => (key.time ?? 0) > time);
  if (next === 0) return read(keys[0]!);
  const from = keys.at(next === -1 ? -1 : next - 1)!;
  const values = read(from);
  if (next === -1 || from.curve === 'stepped') return values;
  const to = keys[next]!;
  const targets = read(to);
  const start = from.time ?? 0;
  const end = to.time ?? 0;
  const { curve } = from;
  return values.map((value, i) => {
    const target = targets[i]!;
    // A curve has four numbers for each value; without them the way is straight.
    const bend = curve?.slice(i * 4, i * 4 + 4);
    if (bend?.length !== 4) return value + ((target - value) * (time - start)) / (end - start);
    const [cx1, cy1, cx2, cy2] = bend as [number, number, number, number];
    const progress = progressAt(time, start, cx1, cx2, end);
    return cubic(progress, value, cy1, cy2, target);
  });
}

/** The value of a cubic bezier curve at `t`, 0 to 1. */
const cubic = (t: number, p0: number, p1: number, p2: number, p3: number) => {
  const remaining = 1 - t;
  return remaining * remaining * (remaining * p0 + 3 * t * p1) + t * t * (3 * remaining * p2 + t * p3);
};

/**
 * The progress on a bezier curve, 0 to 1, at which its x is `time`. It is found by halving the interval, since x only
 * grows along the curve.
 */
function progressAt(time: number, start: number, cx1: number, cx2: number, end: number): number {
  let low = 0;
  let high = 1;
  for (let i = 0; i < 14; i++) {
    const middle = (low + high) / 2;
    if (cubic(middle, start, cx1, cx2, end) < time) low = middle;
    else high = middle;
  }
  return low;
}

/** The key of a timeline that holds at a time; undefined before the first one. */
function lastKey<K extends { time?: number }>(keys: K[] | undefined, time: number): K | undefined {
  return keys?.findLast((key) => (key.time ?? 0) <= time);
}

/** The place, rotation and scale of a bone within its parent at a time. */
function boneMatrix(bone: Bone, animation: Animation | undefined, time: number): Matrix {
  const timelines = animation?.bones?.[bone.name];
  const turn = sample(timelines?.rotate, time, (key) => [key.value ?? key.angle ?? 0]);
  const move = sample(timelines?.translate, time, (key) => [key.x ?? 0, key.y ?? 0]);
  const grow = sample(timelines?.scale, time, (key) => [key.x ?? 1, key.y ?? 1]);
  const lean = sample(timelines?.shear, time, (key) => [key.x ?? 0, key.y ?? 0]);
  return placeMatrix({
    x: (bone.x ?? 0) + (move?.[0] ?? 0),
    y: (bone.y ?? 0) + (move?.[1] ?? 0),
    rotation: (bone.rotation ?? 0) + (turn?.[0] ?? 0),
    scaleX: (bone.scaleX ?? 1) * (grow?.[0] ?? 1),
    scaleY: (bone.scaleY ?? 1) * (grow?.[1] ?? 1),
    shearX: (bone.shearX ?? 0) + (lean?.[0] ?? 0),
    shearY: (bone.shearY ?? 0) + (lean?.[1] ?? 0),
  });
}

function placeMatrix(place: Omit<Bone, 'name' | 'parent' | 'length'>): Matrix {
  const { x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1, shearX = 0, shearY = 0 } = place;
  const alongX = ((rotation + shearX) * Math.PI) / 180;
  const alongY = ((rotation + 90 + shearY) * Math.PI) / 180;
  return [
    Math.cos(alongX) * scaleX,
    Math.sin(alongX) * scaleX,
    Math.cos(alongY) * scaleY,
    Math.sin(alongY) * scaleY,
    x,
    y,
  ];
}

/** The matrix that does what `m` does, and then what the first one does. */
const multiply = ([a, b, c, d, tx, ty]: Matrix, m: Matrix): Matrix => [
  a * m[0] + c * m[1],
  b * m[0] + d * m[1],
  a * m[2] + c * m[3],
  b * m[2] + d * m[3],
  a * m[4] + c * m[5] + tx,
  b * m[4] + d * m[5] + ty,
];

/** Converts a matrix of the data, where y points up, for the canvas, where y points down. */
const upsideDown = ([a, b, c, d, tx, ty]: Matrix): Matrix => [a, -b, -c, d, tx, -ty];

/** The picture of an attachment in this skin, or in the default one. */
function findRegion(data: SkeletonData, skin: string, slot: string, attachment: string): Region | undefined {
  const regionIn = (name: string) =>
    data.skins?.find((entry) => entry.name === name)?.attachments?.[slot]?.[attachment];
  return regionIn(skin) ?? regionIn('default');
}

/** The slots from the back to the front, as the animation has them at a time. */
function drawOrder(data: SkeletonData, animation: Animation | undefined, time: number) {
  const slots = data.slots ?? [];
  const offsets = lastKey(animation?.drawOrder, time)?.offsets;
  if (!offsets?.length) return slots;
  // Slots with an offset take their places first; the others fill the gaps in the order at rest.
  const moved = new Map(
    offsets.map(({ slot, offset }) => {
      const place = slots.findIndex(({ name }) => name === slot);
      return [place + offset, slots[place]];
    }),
  );
  const others = slots.filter(({ name }) => !offsets.some(({ slot }) => slot === name));
  return slots.flatMap((_, place) => (moved.has(place) ? moved.get(place) : others.shift()) ?? []);
}

const clamp = (value: number) => Math.min(1, Math.max(0, value));

/** Reads "RRGGBB" or "RRGGBBAA" as four numbers from 0 to 1. */
function readColor(hex = 'ffffffff'): Color {
  const number = Number.parseInt(hex.padEnd(8, 'f'), 16);
  return [(number >>> 24) / 255, ((number >>> 16) & 255) / 255, ((number >>> 8) & 255) / 255, (number & 255) / 255];
}
