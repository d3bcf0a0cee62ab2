import type { Scope } from './scope';

/** The polls whose last request failed. While there is one, the player knows: no further notice shows. */
const failing = new Set<object>();

/**
 * Asks now and every `ms`, one request at a time, until the scope ends. `ask` tells whether there was an answer; when
 * `silent`, it shows no notice of a failure.
 */
export function poll(scope: Scope, ms: number, ask: (silent: boolean) => Promise<boolean>): void {
  const thisPoll = {};
  let isWaiting = false;
  const run = async () => {
    if (isWaiting) return;
    isWaiting = true;
    try {
      const isAnswered = await ask(failing.size > 0);
      if (isAnswered || scope.isClosed) failing.delete(thisPoll);
      else failing.add(thisPoll);
    } finally {
      isWaiting = false;
    }
  };
  void run();
  scope.every(ms, run);
  scope.add(() => failing.delete(thisPoll));
}
