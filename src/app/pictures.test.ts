/*
 * Checks that `loadPicture` refuses pictures with too many pixels before they are unpacked.
 */
import { expect, test, vi } from 'vitest';
import { loadPicture } from './pictures';

test.each([
  ['a photo', 4000, 3000, true],
  ['a few bytes that would fill the memory', 16_000, 16_000, false],
])('%s: %i × %i', async (_, naturalWidth, naturalHeight, expected) => {
  const decode = vi.fn(async () => {});
  const image = { naturalWidth, naturalHeight, decode, onload() {} };
  const shown = loadPicture(image as never, 'x');
  image.onload();
  expect(await shown).toBe(expected);
  // 12 million pixels are decoded once; 256 million exceed the limit of 25 million, so never.
  expect(decode).toHaveBeenCalledTimes(Number(expected));
});
