import { showNotice } from './dialogs/notices';

/**
 * Whether an error says that code could not be fetched, which may work the next time. Each browser has its own words
 * for it, and so has the loader that Vite adds to the build.
 */
export const isNetworkFailure = (error: unknown) =>
  /dynamically imported module|Importing a module|JavaScript MIME type|Unable to preload/i.test(String(error));

/** Tells the player that something has failed. Only a failure of the network is blamed on his line. */
export function tellFailure(error: unknown): undefined {
  if (isNetworkFailure(error)) {
    showNotice({ msg: 'Network unstable', class: 'warn' });
    return;
  }
  console.error(error);
  showNotice({ msg: 'An unexpected error has occurred. Please contact our support.', class: 'error' });
}
