import type { Scope, Stop } from './scope';

/**
 * Tells the seconds left, now and every second. It does not end at 0, but goes on below it until it is stopped. The
 * seconds are read from the device's clock, since its timers stand still while it sleeps.
 */
export function countDown(clock: Pick<Scope, 'every'>, seconds: number, tell: (left: number) => void): Stop {
  const endsAt = Date.now() + seconds * 1000;
  const tick = () => tell(Math.round((endsAt - Date.now()) / 1000));
  const stop = clock.every(1000, tick);
  tick();
  return stop;
}
