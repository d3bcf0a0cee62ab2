import { DOUBLE_TAP_MS } from '../../../app/doubleTap';

/**
 * The orders of a button that costs each time: one tap, one answer, and only then the next tap. An answer that takes
 * longer than `patienceMs` is not waited for. The second tap of a double tap belongs to the first, however quick the
 * answer was.
 */
export function oneAtATime(patienceMs = Number.POSITIVE_INFINITY) {
  let askedAt = Number.NEGATIVE_INFINITY;
  let isWaiting = false;
  return {
    /** True while the answer is still to come. */
    get isWaiting(): boolean {
      return isWaiting;
    },
    /** Sends an order, unless one waits for its answer. `send` returns whether there is an answer to wait for. */
    ask(send: () => boolean): void {
      if (Date.now() - askedAt < (isWaiting ? patienceMs : DOUBLE_TAP_MS)) return;
      askedAt = Date.now();
      // An order that finds no line leaves the last one unanswered.
      isWaiting = send() || isWaiting;
    },
    /** Allows the next order: the answer is there, or can't come any more. */
    free(): void {
      isWaiting = false;
    },
  };
}
