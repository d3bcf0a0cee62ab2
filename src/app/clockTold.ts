import { $app } from './app';
import { wait } from './wait';

/**
 * The time to wait for the service's clock: after a reload an answer may come before it, and later the device's has to
 * do.
 */
const PATIENCE_MS = 1000;

/** Resolves when the service's clock is known, or won't be known soon. */
export const clockTold = () => Promise.race([$app.timeKnown(), wait(PATIENCE_MS)]);
