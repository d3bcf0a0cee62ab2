/*
 * Checks the poses and the playing of animated figures on one coin, whose curve, skins and events
 * are small enough to work out by hand. The pose tests call `poseAt` directly; the others build a
 * `Skeleton` and move its time themselves through `broadcast` or `update`. Files are entries of a
 * shared `resources` object that the tests fill, so they decide which one is missing. A late file
 * must be stored first and then announced with `arrive`.
 */
import { Texture } from 'pixi.js';
import { expect, test, vi } from 'vitest';
import { UpdateListener } from '../UpdateListener';
import { resources } from './resources';
import { Skeleton } from './Skeleton';
import type { SkeletonData } from './skeletonData';
import { poseAt } from './skeletonPose';

/** A coin that flies up by 100 within a second, turns over, and shows silver or gold. */
const coin: SkeletonData = {
  skeleton: { images: 'parts.json' },
  bones: [{ name: 'root' }, { name: 'coin', parent: 'root', y: 20 }],
  slots: [{ name: 'face', bone: 'coin', attachment: 'face' }],
  skins: [
    { name: 'default', attachments: { face: { face: { path: 'silver' }, back: { path: 'back' } } } },
    { name: 'gold', attachments: { face: { face: { path: 'gold' } } } },
  ],
  events: { land: { string: 'thud', int: 1 } },
  animations: {
    fly: {
      bones: {
        // The curve is slow at both ends. It has four numbers for x and four for y: time and value of its two handles.
        coin: { translate: [{ curve: [0.5, 0, 0.5, 0, 0.5, 0, 0.5, 100] }, { time: 1, y: 100 }] },
      },
      slots: { face: { attachment: [{ time: 0.5, name: 'back' }] } },
      events: [{ name: 'start' }, { time: 0.8, name: 'land', int: 3 }, { time: 1, name: 'end' }],
    },
  },
};

/** Lets a late file arrive: one for which `load` has stopped waiting. */
let arrive = () => {};
vi.mock('./resources', () => ({
  resources: {},
  // Resolves without storing anything, as when the wait ends before the file is there: `open` then
  // goes on without it and asks `loadOne`.
  load: async () => {},
  loadOne: () =>
    new Promise<void>((resolve) => {
      // Each request replaces the resolver, so `arrive` settles only the latest one.
      arrive = resolve;
    }),
}));
// With both files stored, `open` meets no `await`, so `play` right after the constructor begins at
// once.
resources['coin.json'] = { data: coin };
resources['parts.json'] = { textures: { silver: Texture.WHITE } };

// Each case: the time and the place (y) at the beginning, at 1/4, 1/2 and 3/4 of the curve, and at its end.
test.each([
  [0, -20],
  [0.296875, -35.625],
  [0.5, -70],
  [0.703125, -104.375],
  [1, -120],
])('a curve is slow at both ends: after %d s the coin is drawn at %d', (time, y) => {
  // A quarter along the curve, the time is 0.296875 and the rise 15.625. With the bone's own 20
  // that is 35.625, negative because y points down on the canvas.
  const [picture] = poseAt(coin, coin.animations?.fly, time);
  expect(picture?.matrix[5]).toBeCloseTo(y, 1);
});

test('a skin has pictures of its own, and those it lacks come from the default skin', () => {
  const frames = ['default', 'gold'].map((skin) =>
    [0, 0.6].map((time) => poseAt(coin, coin.animations?.fly, time, skin)[0]?.frame),
  );
  expect(frames).toEqual([
    ['silver', 'back'],
    ['gold', 'back'],
  ]);
});

test('the events and the end of each loop are told once and in order, even when several fall into one frame', () => {
  const skeleton = new Skeleton('coin.json');
  const told: string[] = [];
  skeleton.onEvent = ({ name, int = 0, string = '' }) => told.push(`${name} ${int} ${string}`.trim());
  skeleton.onComplete = (name) => {
    told.push(name);
    // The figure stops at the end of its third loop.
    if (told.length > 8) skeleton.clear();
  };
  skeleton.play('fly', true);
  // The fourth step takes the time from 0.8 to 1.2, so one frame tells `end`, the loop's end and
  // the next `start`.
  for (const dt of [0, 0.4, 0.4, 0.4, 1, 1]) UpdateListener.instance.broadcast(dt);
  // `land` has its 3 from the key in the animation, which overrides the 1 of its definition, and
  // "thud" from that definition.
  const loop = ['start 0', 'land 3 thud', 'end 0', 'fly'];
  expect(told).toEqual([...loop, ...loop, ...loop]);
  skeleton.destroy();
});

test.each(['coin.json', 'missing.json'])(
  'an animation that %s lacks ends once, after play has returned',
  async (file) => {
    const skeleton = new Skeleton(file);
    const ends: string[] = [];
    skeleton.onComplete = (name) => ends.push(name);
    skeleton.play('gone', true);
    expect(ends).toEqual([]);
    // The end is told in a microtask, and a timeout runs only after those are done.
    await new Promise((resolve) => setTimeout(resolve));
    UpdateListener.instance.broadcast(1);
    expect(ends).toEqual(['gone']);
  },
);

test('an animation that plays when the pictures of its figure come late goes on to its end', async () => {
  resources['slow.json'] = { data: { ...coin, skeleton: { images: 'slowParts.json' } } };
  const skeleton = new Skeleton('slow.json');
  const ended = vi.fn();
  skeleton.onComplete = ended;
  skeleton.play('fly');
  await new Promise((done) => setTimeout(done));
  UpdateListener.instance.broadcast(0.5);
  resources['slowParts.json'] = { textures: { silver: Texture.WHITE } };
  arrive();
  await new Promise((done) => setTimeout(done));
  // 0.5 and 0.6 pass the length of 1 only together, so the time from before the pictures came must
  // still count.
  UpdateListener.instance.broadcast(0.6);
  expect(ended).toHaveBeenCalledOnce();
});

test('a figure whose file comes late appears then, and plays its loop', async () => {
  const skeleton = new Skeleton('late.json');
  const ended = vi.fn();
  skeleton.onComplete = ended;
  skeleton.play('fly', true);
  // By now `arrive` belongs to this figure: `open` calls `loadOne` before the queued end is told.
  await vi.waitFor(() => expect(ended).toHaveBeenCalledOnce());
  expect(skeleton.children).toHaveLength(0);
  resources['late.json'] = { data: coin };
  arrive();
  await vi.waitFor(() => expect(skeleton.children).toHaveLength(1));
  skeleton.update(1);
  expect(ended).toHaveBeenCalledTimes(2);
});
