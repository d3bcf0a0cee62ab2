import type { Scope, Stop } from './scope';

/**
 * Tells the seconds left, now and every second, until it is stopped. They are read from the device's clock, since its
 * timers stand still while it sleeps.
 */
export function countDown(clock: Pick<Scope, 'every'>, seconds: number, tell: (left: number) => void): Stop {
  const endsAt = Date.now() + seconds * 1000;
  const tick = () => tell(Math.round((endsAt - Date.now()) / 1000));
  const stop = clock.every(1000, tick);
  tick();
  return stop;
}
