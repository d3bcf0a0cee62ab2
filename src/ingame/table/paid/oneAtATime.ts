import { DOUBLE_TAP_MS } from '../../../app/doubleTap';

/**
 * Sends a player's orders one at a time, for what costs chips or gems. While one waits for its answer, further taps do
 * nothing, but no longer than `patienceMs`. The second half of a double tap does nothing either, however quick the
 * answer was.
 */
export function oneAtATime(patienceMs = Number.POSITIVE_INFINITY) {
  let askedAt = Number.NEGATIVE_INFINITY;
  let isWaiting = false;
  return {
    get isWaiting(): boolean {
      return isWaiting;
    },
    /**
     * Sends an order, unless another waits for its answer or was sent a moment ago. `send` returns whether there is an
     * answer to wait for.
     */
    ask(send: () => boolean): void {
      if (Date.now() - askedAt < (isWaiting ? patienceMs : DOUBLE_TAP_MS)) return;
      askedAt = Date.now();
      // When an order can't be sent, an earlier one may still wait for its answer.
      isWaiting = send() || isWaiting;
    },
    /** Allows the next order: the answer is there, or can't come any more. */
    free(): void {
      isWaiting = false;
    },
  };
}
