import { $app } from './app';
import { wait } from './wait';

/** The longest time that an answer is held back for the service's clock. After it, the device's clock has to do. */
const PATIENCE_MS = 1000;

/** False when the service's clock has not come in time: later answers don't wait for it then. */
let isExpected = true;

/** Resolves when the service's clock is known, or won't be known soon. Answers that tell times wait for it. */
export async function clockTold(): Promise<void> {
  if (!isExpected) return;
  isExpected = await Promise.race([$app.timeKnown().then(() => true), wait(PATIENCE_MS).then(() => false)]);
}
