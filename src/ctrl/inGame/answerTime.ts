import type { Stop } from '../../app/contracts/table';

/** The seconds left for an answer stand in place of the dialog's cross. The last one is for the way to the server. */
export function showAnswerTime(dialog: HTMLElement, seconds: number, end: () => void): Stop {
  const cross = dialog.querySelector('.icon-cross');
  const endsAt = Date.now() + seconds * 1000;
  const tick = () => {
    const left = Math.round((endsAt - Date.now()) / 1000);
    if (left > 1) cross?.replaceChildren(`${left}s`);
    else end();
  };
  cross?.classList.add('no-background');
  tick();
  const timer = setInterval(tick, 1000);
  return () => {
    clearInterval(timer);
    cross?.classList.remove('no-background');
    cross?.replaceChildren();
  };
}
