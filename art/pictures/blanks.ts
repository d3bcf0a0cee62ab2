/** Pictures that are asked for and never looked at. */
import type { Images } from '../kit';

const clear = () => '';

export const images: Images = {
  'dist/images/blank.png': clear,
  'dist/images/transparent.png': clear,
  'dist/images/game_images/redDot.png': (w) => `<circle cx="${w / 2}" cy="${w / 2}" r="${w / 2}" fill="#ff3b3b"/>`,
  // Its loading is timed. A few colours make it weigh a little more than nothing.
  'dist/images/speedTestImg.png': (w, h) =>
    `<rect width="${w}" height="${h}" fill="#06abeb"/><circle cx="${w / 2}" cy="${h / 2}" r="${w / 3}" fill="#fff"/>`,
};
