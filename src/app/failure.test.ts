/*
 * Checks which errors `tellFailure` blames on the player's line: those whose text says that code
 * could not be loaded, in the words of several browsers and of Vite.
 */
import { expect, test, vi } from 'vitest';
import { showNotice } from './dialogs/notices';
import { tellFailure } from './failure';

// Without a factory, Vitest replaces the exports by mocks, so `showNotice` only records its calls.
vi.mock('./dialogs/notices');

const BLAMES_LINE = 'Network unstable';
const BLAMES_CLIENT = 'An unexpected error has occurred. Please contact our support.';

test.each([
  [new TypeError('Failed to fetch dynamically imported module: https://x/a.js'), BLAMES_LINE],
  [new TypeError('error loading dynamically imported module: https://x/a.js'), BLAMES_LINE],
  [new TypeError('Importing a module script failed.'), BLAMES_LINE],
  [new TypeError("'text/html' is not a valid JavaScript MIME type."), BLAMES_LINE],
  [new Error('Unable to preload CSS for /assets/a.css'), BLAMES_LINE],
  [new Error('This browser does not support WebGL.'), BLAMES_CLIENT],
  [new SyntaxError('Invalid regular expression: invalid group specifier name'), BLAMES_CLIENT],
])('%s: "%s"', (error, expected) => {
  // The last two errors are also logged, which would clutter the output of the tests.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  tellFailure(error);
  expect(showNotice).toHaveBeenLastCalledWith(expect.objectContaining({ msg: expected }));
});
