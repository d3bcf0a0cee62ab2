import { expect, test, vi } from 'vitest';
import { isDeviceBarred } from './barredDevice';

const notices = vi.hoisted(() => ({ showNotice: vi.fn() }));
vi.mock('../../app/dialogs/notices', () => notices);

test.each([
  ['a phone that the club bars', 'iPhone', { iOS: 1, android: 0, other: 0 } as const, 'android/other'],
  ['a computer where only phones are welcome', 'Win32', { iOS: 0, android: 0, other: 1 } as const, 'ios/android'],
  ['a phone where computers are barred', 'iPhone', { iOS: 0, android: 0, other: 1 } as const, undefined],
  ['flags that come as texts', 'iPhone', { iOS: '0', android: '1', other: '1' } as never, undefined],
])('%s', (_, platform, barred, allowed) => {
  vi.stubGlobal('navigator', { platform, userAgent: '', language: 'en' });
  notices.showNotice.mockClear();
  expect(isDeviceBarred(barred)).toBe(allowed !== undefined);
  const msg = `Only [${allowed}]  devices allowed in this club.`;
  expect(notices.showNotice.mock.calls).toEqual(allowed ? [[{ msg, duration: 'slow', class: 'error' }]] : []);
});
