/** A second tap within this time (ms) belongs to the first, however quick the answer was. */
const DOUBLE_TAP = 500;

/**
 * For a button that costs each time: one tap, one answer, and only then the next tap. An answer that takes longer than
 * `patience` (ms) is not waited for.
 */
export function oneAtATime(patience = Number.POSITIVE_INFINITY) {
  let askedAt = Number.NEGATIVE_INFINITY;
  let isWaiting = false;
  return {
    /** The answer is still to come. */
    get isWaiting(): boolean {
      return isWaiting;
    },
    /** `send` tells whether there is an answer to wait for. */
    ask(send: () => boolean): void {
      if (Date.now() - askedAt < (isWaiting ? patience : DOUBLE_TAP)) return;
      askedAt = Date.now();
      // One that finds no line leaves the last one unanswered.
      isWaiting = send() || isWaiting;
    },
    /** The answer is there, or can't come any more. */
    free(): void {
      isWaiting = false;
    },
  };
}
