import { showNotice } from '../../app/dialogs/notices';
import type { Scope } from '../../app/scope';

export type LightColour = 'green' | 'yellow' | 'red';

/** Round trips (ms) above which the line is slow, and as good as gone. */
const SLOW = 300;
const DEAD = 3000;

/** Silence (ms) after which it is the same. */
const SLOW_SILENCE = 15_000;
const DEAD_SILENCE = 20_000;

/** The light at the own seat. After trouble it takes two good answers to turn green. */
export function createNetworkLight(clock: Pick<Scope, 'after'>, show: (colour: LightColour) => void) {
  let isDoubtful = false;
  let timers: (() => void)[] = [];

  function trouble(colour: 'yellow' | 'red'): void {
    isDoubtful = true;
    show(colour);
  }

  function dead(): void {
    trouble('red');
    showNotice({ msg: 'LatencyErrorMsg', duration: 'slow', class: 'warn' });
  }

  function stop(): void {
    for (const cancel of timers) cancel();
    timers = [];
  }

  return {
    /** The server has answered, after so many ms. */
    answered(ms: number): void {
      if (ms > DEAD) dead();
      else if (ms > SLOW) trouble('yellow');
      else if (isDoubtful) isDoubtful = false;
      else show('green');
      stop();
      timers = [clock.after(SLOW_SILENCE, () => trouble('yellow')), clock.after(DEAD_SILENCE, dead)];
    },

    /** The line is gone. */
    lost(): void {
      trouble('red');
      stop();
    },

    /** Nobody is listening. */
    stop,
  };
}
