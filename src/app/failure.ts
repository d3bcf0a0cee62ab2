import { showNotice } from './dialogs/notices';

/** Whether code did not come over the line, in the words of the browsers and of our own loader. It may the next time. */
export const isNetworkFailure = (error: unknown) =>
  /dynamically imported module|Importing a module|JavaScript MIME type|Unable to preload/i.test(String(error));

/** Why something can't be shown. What the browser itself can't do is not blamed on the player's line. */
export function tellFailure(error: unknown): undefined {
  if (isNetworkFailure(error)) {
    showNotice({ msg: 'Network unstable', class: 'warn' });
    return;
  }
  console.error(error);
  showNotice({ msg: 'An unexpected error has occurred. Please contact our support.', class: 'error' });
}
