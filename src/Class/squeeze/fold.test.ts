import { expect, test } from 'vitest';
import { foldAt, foldedOver, type Hold, isFarEnough, type Point, peeled, pullOf, type Sheet, turnedFace } from './fold';

const card: Sheet = { width: 200, height: 279, corner: 10, reach: { across: 160, other: 225 } };
const longCard: Sheet = { width: 160, height: 320, corner: 20, reach: { across: 120, other: 240 } };

type Pair = [x: number, y: number];

// A finger goes in the direction `way` until `pullOf` is 100. The fold then goes through two points of the card's rim:
// 100 away from a side at which it was taken; from a corner, 144 across and 192 down or up.
// `faceEnd` is the corner of the face that is turned up furthest, as a share of its size; 0.5 stands for a whole side.
test.each<[Hold, way: Pair, foldStart: Pair, foldEnd: Pair, faceEnd: Pair]>([
  ['topLeft', [0.8, 0.6], [144, 0], [0, 192], [1, 0]],
  ['top', [0, 1], [0, 100], [200, 100], [0.5, 1]],
  ['topRight', [-0.8, 0.6], [56, 0], [200, 192], [0, 0]],
  ['right', [-1, 0], [100, 0], [100, 279], [0, 0.5]],
  ['bottomRight', [-0.8, -0.6], [56, 279], [200, 87], [1, 0]],
  ['bottom', [0, -1], [0, 179], [200, 179], [0.5, 0]],
  ['bottomLeft', [0.8, -0.6], [144, 279], [0, 87], [0, 0]],
  ['left', [1, 0], [100, 0], [100, 279], [1, 0.5]],
])(
  'from the %s the fold goes with the finger, and turns up an upper corner or a side of the upright face',
  (hold, way, foldStart, foldEnd, faceEnd) => {
    const [x, y] = way;
    const distance = 100 / pullOf(hold, { x, y });
    const fold = foldAt(card, hold, { x: x * distance, y: y * distance });
    if (!fold) throw new Error('It lies flat');
    for (const [px, py] of [foldStart, foldEnd]) expect(fold.way.x * px + fold.way.y * py).toBeCloseTo(fold.at, 0);

    const { flap } = peeled(card, fold);
    const [first] = flap.flat().sort((a, b) => b.away - a.away);
    const face = first?.face ?? { x: 0, y: 0 };
    for (const [place, end] of [
      [face.x, faceEnd[0]],
      [face.y, faceEnd[1]],
    ] as const) {
      // The corners are rounded: the furthest point of one lies a little beside `end`.
      if (end !== 0.5) expect(Math.abs(place - end)).toBeLessThan(0.06);
    }
  },
);

test.each<[Hold, finger: Pair, opens: boolean]>([
  ['top', [0, 225], false],
  ['top', [0, 226], true],
  ['top', [300, 100], false],
  ['top', [0, -300], false],
  ['left', [160, 0], false],
  ['left', [161, 0], true],
  ['topLeft', [181, 137], true],
  ['topRight', [-226, 0], true],
  ['bottomLeft', [226, 0], true],
  ['bottomRight', [-170, -120], false],
])('from the %s, a finger that went %j opens the card: %s', (hold, [x, y], opens) => {
  expect(isFarEnough(card, hold, { x, y })).toBe(opens);
});

test('a card that has turned over shows its whole face, neither mirrored nor stretched, wherever it was taken', () => {
  const ways: [Hold, Point][] = [
    ['topLeft', { x: 180, y: 90 }],
    ['top', { x: -60, y: 200 }],
    ['right', { x: -150, y: 0 }],
    ['bottomRight', { x: -150, y: -150 }],
    ['bottomLeft', { x: 220, y: -40 }],
  ];
  for (const sheet of [card, longCard]) {
    for (const [hold, finger] of ways) {
      const fold = foldAt(sheet, hold, finger);
      if (!fold) throw new Error('It lies flat');
      const over = foldedOver(sheet, fold);
      const { back, flap } = peeled(sheet, over);
      const { x, y, rotation } = turnedFace(sheet, over);
      expect(back).toEqual([]);
      for (const point of flap.flat()) {
        const right = (point.face.x - 0.5) * sheet.width;
        const down = (point.face.y - 0.5) * sheet.height;
        expect(point.x).toBeCloseTo(x + right * Math.cos(rotation) - down * Math.sin(rotation));
        expect(point.y).toBeCloseTo(y + right * Math.sin(rotation) + down * Math.cos(rotation));
      }
    }
  }
});
