// @vitest-environment node
import sharp from 'sharp';
import { expect, test } from 'vitest';
import { renderAtlas } from './render';

/** The fields of a spritesheet that the test reads. */
interface Sheet {
  frames: Record<
    string,
    { frame: { x: number; y: number; w: number; h: number }; sourceSize: { w: number; h: number } }
  >;
  meta: { image: string; related_multi_packs?: string[] };
}

// A drawing that isn't cut to its frame would paint over the gap or a neighbour, so the test looks
// for clear pixels outside the frames as well as for the right colour inside.
test('each frame shows its own drawing on every page of an atlas, whatever reaches over an edge', async () => {
  const folder = 'dist/images/some/';
  // Drawn so large, not all frames fit on one page.
  const scale = 4;
  // The greens lie 80 apart, far more than the tolerance of 6 below, so a frame that shows
  // another's drawing fails.
  const greens = [40, 120, 200];
  // At scale 4 the frames are 1600 to 1608 pixels wide and 1800 high. Two fit above each other in
  // 4096, but no two side by side in 2048, so the third needs a second page.
  const frames = greens.map((green, i) => ({
    name: `frame${i}`,
    w: 400 + i,
    h: 450,
    svg: `<rect x="-50" y="-50" width="900" height="900" fill="rgb(10,${green},200)"/>`,
  }));
  const output = await renderAtlas(`${folder}sheet.json`, frames, scale);

  const first = JSON.parse(String(output[`${folder}sheet.json`])) as Sheet;
  const further = (first.meta.related_multi_packs ?? []).map(
    (page) => JSON.parse(String(output[folder + page])) as Sheet,
  );
  // Without a second page, the loop below would pass without testing the links between pages.
  expect(further.length).toBeGreaterThan(0);

  const shown: Record<string, { size: string; edges: number[]; green: number }> = {};
  for (const sheet of [first, ...further]) {
    const bytes = output[folder + sheet.meta.image] as Buffer;
    const { data, info } = await sharp(bytes).ensureAlpha().raw().toBuffer({ resolveWithObject: true });
    // An index past the end of the data gives -1, which matches none of the expected values.
    const pixel = (x: number, y: number, channel: number) => data[(y * info.width + x) * 4 + channel] ?? -1;
    for (const [name, { frame, sourceSize }] of Object.entries(sheet.frames)) {
      const { x, y, w, h } = frame;
      shown[name] = {
        size: `${sourceSize.w / scale} x ${sourceSize.h / scale}`,
        // Opacity at two corners, and just outside the second.
        edges: [pixel(x, y, 3), pixel(x + w - 1, y + h - 1, 3), pixel(x + w, y + h, 3)],
        green: pixel(x + (w >> 1), y + (h >> 1), 1),
      };
    }
  }
  for (const [i, green] of greens.entries()) {
    expect(shown[`frame${i}`]).toMatchObject({ size: `${400 + i} x 450`, edges: [255, 255, 0] });
    // Compression changes a colour by a few steps.
    expect(Math.abs((shown[`frame${i}`]?.green ?? 0) - green)).toBeLessThan(6);
  }
}, 60_000);
