/** The lobby's greetings for Halloween. */
import { type Draw, type Images, radial, text } from '../kit';
import { emoji } from '../noto';
import { at, card, chipColours, chips, cloths, fan, table } from './scene';

/**
 * Binds the words first and leaves a drawing that takes the frame's size. Only `table` receives
 * that size: the things on it stand at fixed coordinates. Later strings paint over earlier ones,
 * so the bats must follow the moon, whose edge at x = 410 the larger one crosses.
 */
const greeting =
  (words: string): Draw =>
  (w, h) =>
    table(
      w,
      h,
      cloths.violet,
      430,
      `<circle cx="300" cy="180" r="110" fill="${radial('#fff6d8', '#f2c75c')}"/>` +
        emoji('bat', 398, 128, 100) +
        emoji('bat', 186, 218, 62) +
        text(words, 300, 358, 60, '#ffd95a', { weight: 700 }) +
        fan([card('A', 'spade'), card('K', 'spade')], { x: 300, y: 530, step: 104, turn: 14, size: 1.4 }) +
        emoji('jack-o-lantern', 150, 594, 190) +
        at(446, 668, chips(chipColours.gold, 5), { size: 1.4 }) +
        at(518, 688, chips(chipColours.red, 3), { size: 1.4 }),
    );

/**
 * Both entries share one scene and differ only in their words, so a change in `greeting` alters
 * both pictures.
 */
export const images: Images = {
  'dist/images/variation-img/halloween-en.jpg': greeting('Happy Halloween'),
  'dist/images/variation-img/halloween-id.jpg': greeting('Selamat Halloween'),
};
