import { make, write } from '../../app/pages/elements';
import { twoDigits } from '../../app/texts/dates';
import { upper } from '../../app/texts/texts';

/** The cards of the clock, each with the seconds of its unit. */
const UNITS = [
  ['weeks', 604_800],
  ['days', 86_400],
  ['hours', 3600],
  ['mins', 60],
  ['secs', 1],
] as const;

/**
 * A stretch of time on five cards, which turn over when they change. The cards before the first one that is not 0 are
 * dim.
 */
export function flipClock() {
  const faces = UNITS.map(() => make('b'));
  const boxes = UNITS.map(([name], at) => make('span', 'time', faces[at] as Node, make('small', '', upper(name))));
  const element = make('div', 'flip-clock', ...boxes);
  element.role = 'timer';
  const isCalm = matchMedia('(prefers-reduced-motion: reduce)').matches;

  function show(seconds: number): void {
    let secondsLeft = seconds;
    for (const [at, [, size]] of UNITS.entries()) {
      const [face, text] = [faces[at] as HTMLElement, twoDigits(Math.floor(secondsLeft / size))];
      secondsLeft %= size;
      boxes[at]?.classList.toggle('active', seconds >= size || size === 1);
      if (face.textContent && face.textContent !== text && !isCalm) {
        face.animate(
          { transform: ['perspective(120px) rotateX(90deg)', 'none'] },
          { duration: 250, easing: 'ease-out' },
        );
      }
      write(face, text);
    }
  }
  return { element, show };
}
