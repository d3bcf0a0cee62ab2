/**
 * Prepares something that nobody waits for yet: when the browser is idle, after two seconds at the latest. A failure is
 * ignored: it shows when the thing is needed.
 */
export function whenIdle(prepare: () => Promise<unknown>): void {
  const run = () => void prepare().catch(() => {});
  // Some browsers have no `requestIdleCallback`.
  if (typeof requestIdleCallback === 'function') requestIdleCallback(run, { timeout: 2000 });
  else setTimeout(run, 1000);
}
