import { expect, it } from 'vitest';
import { viewOn } from './view';

const canvas = { width: 1080, height: 1920 };

// Each case: the screen's width and height, the heights of its camera above and its bar below, and the view in units of
// the canvas, with the px of one unit as its "scale". The canvas stands in the middle between camera and bar.
it.each([
  ['as tall as the canvas', [360, 640], [0, 0], { top: 0, clearTop: 0, bottom: 1920, scale: 1 / 3 }],
  ['that is taller than the canvas', [360, 740], [0, 0], { top: -150, clearTop: -150, bottom: 2070, scale: 1 / 3 }],
  [
    'with a camera above and a bar below',
    [360, 780],
    [50, 30],
    { top: -240, clearTop: -90, bottom: 2100, scale: 1 / 3 },
  ],
  ['on its side', [800, 320], [0, 0], { top: 0, clearTop: 0, bottom: 1920, scale: 1 / 6 }],
])('a phone %s shows all of the canvas', (_, [width = 0, height = 0], [top = 0, bottom = 0], view) => {
  const seen = viewOn({ width, height }, { top, bottom }, canvas);
  for (const [key, value] of Object.entries(view)) expect(seen[key as keyof typeof seen]).toBeCloseTo(value);
});
