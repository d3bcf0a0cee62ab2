/** The room with its lit table, for phones and tablets, in twenty cloths. */
import { define, type Images, num, palette, radial, shade, vertical } from '../kit';

export const images: Images = {};

/** The colours of the cloths in the middle, where the light falls. */
const cloths = ['#1f8a63', '#2b6f9e', '#8a3346', '#5a4590', '#1c7f86', '#4a5563', '#8c6a2f', '#27406b'];

/** The patterns woven into the cloths from the ninth on. */
const weaves = [
  '<path d="M0 30L30 0L60 30L30 60Z"/>',
  '<path d="M30 8C40 22 52 26 52 38A10 10 0 0 1 33 41L36 52H24L27 41A10 10 0 0 1 8 38C8 26 20 22 30 8Z"/>',
  '<path d="M0 15C15 15 15 45 30 45S45 15 60 15M0 45C15 45 15 75 30 75M30 -15C45 -15 45 45 60 45"/>',
];

for (let i = 0; i < 20; i++) {
  const cloth = cloths[i % cloths.length] as string;
  const weave = i < cloths.length ? '' : (weaves[i % weaves.length] as string);
  const path = `dist/images/variation-img/game_gametables/table${i + 1}`;
  images[`${path}.jpg`] = (w, h) => felt(w, h, cloth, weave, { left: 92, right: 988, top: 250, foot: 1560 });
  images[`${path}-ipad.jpg`] = (w, h) => felt(w, h, cloth, weave, { left: 150, right: 1898, top: 330, foot: 2210 });
  // Pages show a cut from the phone's picture, 240 wide.
  images[`dist/images/page/felt${i + 1}.jpg`] = () =>
    `<g transform="scale(${num(240 / 1080)}) translate(0 -240)">${felt(1080, 1920, cloth, weave, { left: 92, right: 988, top: 250, foot: 1560 })}</g>`;
}

/** The edges of the cloth in the picture, in pixels. */
interface Edges {
  left: number;
  right: number;
  top: number;
  foot: number;
}

/** The room with a table whose cloth fills the given edges. An empty `weave` leaves the cloth plain. */
function felt(w: number, h: number, cloth: string, weave: string, edges: Edges): string {
  // The lengths below are for a picture as wide as the phone's.
  const unit = w / 1080;
  const width = edges.right - edges.left;
  const height = edges.foot - edges.top;
  /** The outline of the cloth, moved outwards by some units. */
  const oval = (by: number, paint: string) =>
    `<rect x="${num(edges.left - by * unit)}" y="${num(edges.top - by * unit)}" width="${num(width + 2 * by * unit)}" ` +
    `height="${num(height + 2 * by * unit)}" rx="${num(width * 0.4 + by * unit)}" ${paint}/>`;
  const line = (by: number, colour: string, opacity: number, thickness: number) =>
    oval(by, `fill="none" stroke="${colour}" stroke-opacity="${opacity}" stroke-width="${num(thickness * unit)}"`);
  const room = (paint: string, opacity = 1) =>
    `<rect width="${w}" height="${h}" fill="${paint}" opacity="${opacity}"/>`;
  /** A line that fades out to both sides. */
  const soft = (by: number, colour: string, opacity: number, thickness: number) =>
    [2, 1.6, 1.2, 0.8, 0.4].map((part) => line(by, colour, opacity / 5, thickness * part)).join('');

  return [
    room(radial(...palette.room)),
    room(lampLight),
    room(grain, 0.5),
    `<g transform="translate(0 ${num(30 * unit)})">${soft(22, '#000000', 0.6, 56)}</g>`,
    oval(34, `fill="${vertical('#5a463a', '#2b1f1a', '#3b2b24')}"`),
    // The rail is a cushion, whose ridge catches the light.
    soft(20, '#a98467', 0.45, 8),
    line(33, '#0d0806', 0.7, 2),
    oval(0, `fill="${radial(...[1.03, 0.97, 0.82, 0.64, 0.48].map((light) => shade(cloth, light)))}"`),
    weave && oval(0, `fill="${weaving(weave, unit)}"`),
    oval(0, `fill="${grain}"`),
    soft(0, '#000000', 0.6, 14),
    oval(2, `fill="none" stroke="${vertical('#e3bf66', palette.goldEdge, '#8f6a22')}" stroke-width="${num(4 * unit)}"`),
    line(-34, '#ffffff', 0.14, 3),
  ].join('');
}

/** The light of a lamp that hangs above the upper edge. */
const lampLight = define(
  '<radialGradient id="$" cx=".5" cy="-.05" r=".75"><stop offset="0" stop-color="#5b8ab5" stop-opacity=".5"/><stop offset=".5" stop-color="#3d6a94" stop-opacity=".18"/><stop offset="1" stop-color="#3d6a94" stop-opacity="0"/></radialGradient>',
);

/** The paint of a woven pattern. */
function weaving(shape: string, unit: number): string {
  return define(
    `<pattern id="$" width="60" height="60" patternUnits="userSpaceOnUse" patternTransform="scale(${num(unit)})">` +
      `<g fill="none" stroke="#fff" stroke-opacity=".07" stroke-width="2">${shape}</g></pattern>`,
  );
}

/** The paint of the cloth's nap, fine specks which also keep the fading light from showing steps. */
const grain = napOfCloth(128);

/** A square of light and dark specks, `size` pixels wide, that are the same in every run. */
function napOfCloth(size: number): string {
  const specks = { light: '', dark: '' };
  let seed = 7;
  for (let i = 0; i < size * size; i++) {
    // Each number of this random sequence is made from the last one.
    seed = (seed * 48271) % 2147483647;
    const chance = seed % 5;
    if (chance < 2) specks[chance ? 'light' : 'dark'] += `M${i % size} ${Math.floor(i / size)}h1`;
  }
  return define(
    `<pattern id="$" width="${size}" height="${size}" patternUnits="userSpaceOnUse"><g transform="translate(0 .5)">` +
      `<path d="${specks.light}" stroke="#fff" stroke-opacity=".035"/><path d="${specks.dark}" stroke="#000" stroke-opacity=".06"/></g></pattern>`,
  );
}
