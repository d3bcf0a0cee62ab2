import { getOS } from './helpers/device';

/** The absence after which the player has left his tables, or his tambola room. */
export const LONG_ABSENCE_MS = 420_000;

/**
 * Calls `pause` when the player looks at something else, and `resume` when he comes back. The app on a phone tells
 * of it by events of its own; elsewhere the browser does.
 */
export function whenAway(pause: () => void, resume: () => void): void {
  if (globalThis.nativeShell && ['iOS', 'Android'].includes(getOS() ?? '')) {
    document.addEventListener('pause', pause);
    document.addEventListener('resume', resume);
  } else document.addEventListener('visibilitychange', () => (document.hidden ? pause() : resume()));
}
