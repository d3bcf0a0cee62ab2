import { $app } from './app';
import { wait } from './wait';

/** The longest time that an answer is held back for the service's clock. After it, the device's clock has to do. */
const PATIENCE_MS = 1000;

/** Whether the service's clock may still come soon. When it has not come in time once, no later answer waits for it. */
let isExpected = true;

/** Resolves when the service's clock is known, or won't be known soon. Answers that tell times wait for it. */
export async function clockTold(): Promise<void> {
  if (!isExpected) return;
  isExpected = await Promise.race([$app.timeKnown().then(() => true), wait(PATIENCE_MS).then(() => false)]);
}
