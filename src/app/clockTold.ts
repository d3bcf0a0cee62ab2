import { $app } from './app';
import { wait } from './wait';

/**
 * The time to wait for the service's clock: after a reload an answer may come before it, and later the device's has to
 * do.
 */
const PATIENCE_MS = 1000;

/** Whether the clock may still come soon. Once it didn't, no later answer is held up for it. */
let isExpected = true;

/** Resolves when the service's clock is known, or won't be known soon. */
export async function clockTold(): Promise<void> {
  if (!isExpected) return;
  isExpected = await Promise.race([$app.timeKnown().then(() => true), wait(PATIENCE_MS).then(() => false)]);
}
