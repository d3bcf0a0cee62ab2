import { countDown } from '../../app/countDown';
import { createScope, type Stop } from '../../app/scope';

/**
 * Shows the seconds left for an answer in place of the dialog's cross. `end` is called one second early, so that no
 * answer comes too late, and every second from then on until the clock is stopped. Returns the function that stops it.
 */
export function showAnswerTime(dialog: HTMLElement, seconds: number, end: () => void): Stop {
  const cross = dialog.querySelector('.icon-cross');
  const scope = createScope();
  scope.add(() => {
    cross?.classList.remove('no-background');
    cross?.replaceChildren();
  });
  cross?.classList.add('no-background');
  countDown(scope, seconds, (left) => {
    if (left > 1) cross?.replaceChildren(`${left}s`);
    else end();
  });
  return scope.close;
}
