import { showNotice } from '../../app/dialogs/notices';
import type { Scope } from '../../app/scope';

export type LightColour = 'green' | 'yellow' | 'red';

/** The round trip above which the line is slow; above `DEAD_MS` it is as good as gone. */
const SLOW_MS = 300;
const DEAD_MS = 3000;

/** The silence after which the line counts as slow; after `DEAD_SILENCE_MS` it is as good as gone. */
const SLOW_SILENCE_MS = 15_000;
const DEAD_SILENCE_MS = 20_000;

/** Gives the light at the own seat its colour. After trouble it takes two good answers to turn green. */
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
    /** Takes in that the server has answered, after so many ms. */
    answered(ms: number): void {
      if (ms > DEAD_MS) dead();
      else if (ms > SLOW_MS) trouble('yellow');
      else if (isDoubtful) isDoubtful = false;
      else show('green');
      stop();
      timers = [clock.after(SLOW_SILENCE_MS, () => trouble('yellow')), clock.after(DEAD_SILENCE_MS, dead)];
    },

    /** Turns the light red when the line is gone. */
    lost(): void {
      trouble('red');
      stop();
    },

    /** Stops waiting for answers when nobody is listening. */
    stop,
  };
}
