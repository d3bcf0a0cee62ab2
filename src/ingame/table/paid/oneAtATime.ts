/** A second tap within this time (ms) belongs to the first, however quick the answer was. */
const DOUBLE_TAP = 500;
/** An answer that takes longer (ms) is not waited for. */
const PATIENCE = 3000;

/** For a button that costs each time: one tap, one answer, and only then the next tap. */
export function oneAtATime() {
  let askedAt = Number.NEGATIVE_INFINITY;
  let isWaiting = false;
  return {
    /** `send` tells whether there is an answer to wait for. */
    ask(send: () => boolean): void {
      if (Date.now() - askedAt < (isWaiting ? PATIENCE : DOUBLE_TAP)) return;
      askedAt = Date.now();
      isWaiting = send();
    },
    answered(): void {
      isWaiting = false;
    },
  };
}
