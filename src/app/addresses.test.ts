import { expect, test, vi } from 'vitest';
import { openOutside, parseAddress } from './addresses';

test('another site opens in a window without access to the client; where no window opens, it takes its place', () => {
  const opened = { opener: window as Window | null };
  const open = vi.spyOn(window, 'open').mockReturnValueOnce(opened as never);
  openOutside('https://x/a.apk');
  expect(open).toHaveBeenCalledWith('https://x/a.apk', '_blank');
  expect(opened.opener).toBeNull();

  // The page of a test can't be left, so this address only leads to another place on it.
  open.mockReturnValueOnce(null);
  openOutside('#there');
  expect(location.hash).toBe('#there');
});

test('an address is read without what only new browsers have', () => {
  vi.spyOn(URL, 'canParse').mockImplementation(() => {
    throw new TypeError('URL.canParse is not a function');
  });
  expect([parseAddress('a', 'https://x/')?.href, parseAddress('a')]).toEqual(['https://x/a', undefined]);
});
