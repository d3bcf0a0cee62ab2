/** Gets something ready that nobody waits for yet. A failure shows when it is asked for later. */
export function whenIdle(prepare: () => Promise<unknown>): void {
  const run = () => void prepare().catch(() => {});
  // Not every browser has a word for its idle moments.
  if (typeof requestIdleCallback === 'function') requestIdleCallback(run, { timeout: 2000 });
  else setTimeout(run, 1000);
}
