import { make } from '../../app/pages/elements';

/** The colour of a ball by its number: 1 for those up to ten, 9 for those from 81. */
export const getBallColour = (num: number) => Math.ceil(num / 10);

/** A ball with its number, or with another text. It is as large as its font says, and a little tilted. */
export function makeBall(num: number, text = String(num)): HTMLElement {
  const ball = make('span', `tbl-ball colour${getBallColour(num)}`, make('b', '', text));
  const tilt = (1 + Math.floor(15 * Math.random())) * (Math.random() < 0.5 ? -1 : 1);
  ball.style.setProperty('--tilt', `${tilt}deg`);
  return ball;
}
