import { expect, test, vi } from 'vitest';
import { openOutside, parseAddress } from './addresses';

test('another site opens beside the client and cannot steer it; a browser that opens no window goes there itself', () => {
  const beside = { opener: window as Window | null };
  const open = vi.spyOn(window, 'open').mockReturnValueOnce(beside as never);
  openOutside('https://x/a.apk');
  expect(open).toHaveBeenCalledWith('https://x/a.apk', '_blank');
  expect(beside.opener).toBeNull();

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
