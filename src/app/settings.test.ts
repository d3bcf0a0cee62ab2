import { expect, test, vi } from 'vitest';
import { lgParamSetting } from './start/launchFlags';

vi.stubGlobal('BUILD_SETTINGS', {});
const { isTablet } = await import('./settings');

/** Features that the set 4 of launch flags switches off. It also switches `betChipSet` on, which is usually off. */
const OFF_AT_4 = [
  'showDownload',
  'showCashier',
  'showStatementDW',
  'showAOF',
  'showTutorialApp',
  'showStoreEventsNews',
];

// One digit names a set of flags. Several are a flag each, in the order of the fourteen features: 0 and anything but a
// digit switch it off. A flag without a digit is as usual, with the first two off; further digits mean nothing.
test.each<[string, string[]]>([
  ['0', ['betChipSet', 'topupRound']],
  ['4', ['topupRound', ...OFF_AT_4]],
  ['', ['betChipSet', 'topupRound']],
  ['10', ['topupRound']],
  ['00x1', ['betChipSet', 'topupRound', 'showLeaderboard']],
  ['11111111111110999', ['showXErates']],
])('launched with lg=%s, these features are off', (lg, off) => {
  const flags = Object.entries(lgParamSetting(lg));
  expect(flags.filter(([, flag]) => !flag).map(([name]) => name)).toEqual(off);
  expect(flags).toHaveLength(14);
});

test.each([
  ['MacIntel', 'Mozilla/5.0 (Macintosh)', true],
  ['Linux armv8l', 'Mozilla/5.0 (Linux; Android 14) Mobile', false],
  ['iPhone', 'Mozilla/5.0 (iPhone)', false],
  ['iPad', 'Mozilla/5.0 (iPad)', true],
])('%s, %s: the canvas of a tablet? %s', (platform, userAgent, expected) => {
  expect(isTablet({ platform, userAgent } as Navigator)).toBe(expected);
});
