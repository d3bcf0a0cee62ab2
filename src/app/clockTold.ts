import { $app } from './app';
import { wait } from './wait';

/** After a reload, an answer may come before the service's clock; without that clock, the device's has to do (ms). */
const PATIENCE_MS = 1000;

/** Resolves when the service's clock is known, or won't be known soon. */
export const clockTold = () => Promise.race([$app.timeKnown(), wait(PATIENCE_MS)]);
