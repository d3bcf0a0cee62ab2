import { expect, test, vi } from 'vitest';
import { isDeviceBarred } from './barredDevice';

const notices = vi.hoisted(() => ({ showNotice: vi.fn() }));
vi.mock('../../app/dialogs/notices', () => notices);

// Each case: the device, its platform, the kinds that the club bars, and those that the notice offers instead;
// undefined where the device is welcome.
test.each([
  ['an iPhone where the club bars them', 'iPhone', { iOS: 1, android: 0, other: 0 } as const, 'android/other'],
  ['a computer where only phones are welcome', 'Win32', { iOS: 0, android: 0, other: 1 } as const, 'ios/android'],
  ['an iPhone where computers are barred', 'iPhone', { iOS: 0, android: 0, other: 1 } as const, undefined],
  ['an iPhone where the flags come as texts', 'iPhone', { iOS: '0', android: '1', other: '1' } as never, undefined],
])('a barred player reads which devices he may use: %s', (_, platform, barred, allowed) => {
  vi.stubGlobal('navigator', { platform, userAgent: '', language: 'en' });
  notices.showNotice.mockClear();
  expect(isDeviceBarred(barred)).toBe(allowed !== undefined);
  const msg = `Only [${allowed}]  devices allowed in this club.`;
  expect(notices.showNotice.mock.calls).toEqual(allowed ? [[{ msg, duration: 'slow', class: 'error' }]] : []);
});
