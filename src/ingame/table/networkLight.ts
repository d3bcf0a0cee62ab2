import { showNotice } from '../../app/dialogs/notices';
import type { Scope } from '../../app/scope';

/** The colours of the network light: green for a quick line, yellow for a slow one, red for one that is lost. */
export type LightColour = 'green' | 'yellow' | 'red';

/** The answer time above which the line counts as slow. */
const SLOW_MS = 300;
/** The answer time above which the line is as good as gone. */
const DEAD_MS = 3000;

const SLOW_SILENCE_MS = 15_000;
const DEAD_SILENCE_MS = 20_000;

/**
 * Chooses the colour of the network light at the player's own seat by the server's answers, and calls `show` with it.
 * The first good answer after trouble does not change the colour yet.
 */
export function createNetworkLight(scope: Pick<Scope, 'after'>, show: (colour: LightColour) => void) {
  /** True after trouble, until one good answer has come. */
  let isDoubtful = false;
  let timers: (() => void)[] = [];

  function showTrouble(colour: 'yellow' | 'red'): void {
    isDoubtful = true;
    show(colour);
  }

  function showLost(): void {
    showTrouble('red');
    showNotice({ msg: 'LatencyErrorMsg', duration: 'slow', class: 'warn' });
  }

  function stop(): void {
    for (const cancel of timers) cancel();
    timers = [];
  }

  return {
    /** Takes the time that the server needed for its last answer. */
    answered(ms: number): void {
      if (ms > DEAD_MS) showLost();
      else if (ms > SLOW_MS) showTrouble('yellow');
      else if (isDoubtful) isDoubtful = false;
      else show('green');
      stop();
      timers = [scope.after(SLOW_SILENCE_MS, () => showTrouble('yellow')), scope.after(DEAD_SILENCE_MS, showLost)];
    },

    lost(): void {
      showTrouble('red');
      stop();
    },

    /** Stops the wait for answers when the connection closes. */
    stop,
  };
}
