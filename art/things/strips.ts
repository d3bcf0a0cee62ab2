/** Pictures that move cell by cell. After the last cell the cards and the waves begin anew; a footprint goes. */
import { cardBack } from '../cards';
import { cells, type Draw, type Images, icon, num } from '../kit';

/** A loudspeaker from which none to three waves come. */
const loudspeaker = (waveCount: number) => {
  const waves = ['M24 14A9 9 0 0 1 24 26', 'M28 9A16 16 0 0 1 28 31', 'M32 4A23 23 0 0 1 32 36'].slice(0, waveCount);
  return (
    `<path d="M3 15H9L19 7V33L9 25H3Z" fill="#fff" stroke="#fff" stroke-width="2" stroke-linejoin="round"/>` +
    `<path d="${waves.join('')}" fill="none" stroke="#fff" stroke-width="3.4" stroke-linecap="round"/>`
  );
};

/** Four cards in a circle, which go on by a quarter of it while `t` runs from 0 to 1. */
const circlingCards = (t: number) => {
  const card = `<g transform="translate(0 -29) rotate(14) translate(-12 -16.5)">${cardBack(undefined, 24, 33)}</g>`;
  return [0, 90, 180, 270]
    .map((turn) => `<g transform="translate(50 50) rotate(${num(turn + t * 90)})">${card}</g>`)
    .join('');
};

/** A footprint that fades while `t` runs from 0 to 1. */
const footprint = (colour: string) => (t: number) =>
  `<g opacity="${num(1 - t)}">${icon('footsteps', 27, 27, 46, colour)}</g>`;

/** A strip of `count` cells, `perRow` of them side by side. */
const strip =
  (perRow: number, size: [w: number, h: number], count: number, draw: (t: number, i: number) => string): Draw =>
  () =>
    cells(perRow, ...size, count, draw);

const sprites = 'dist/images/game_sprites';
export const images: Images = {
  [`${sprites}/sprite-audio.png`]: strip(4, [40, 40], 4, (_, i) => loudspeaker(i)),
  [`${sprites}/sprite-waitanimation.png`]: strip(13, [100, 100], 13, circlingCards),
  [`${sprites}/sprite_ludo-blue.png`]: strip(10, [54, 54], 10, footprint('#3c83c1')),
  [`${sprites}/sprite_ludo-red.png`]: strip(10, [54, 54], 10, footprint('#e64557')),
  [`${sprites}/sprite_ludo-green.png`]: strip(10, [54, 54], 10, footprint('#3dbc76')),
  [`${sprites}/sprite_ludo-yellow.png`]: strip(10, [54, 54], 10, footprint('#fdb530')),
};
