import type { LgParamSetting } from '../../wire/settings';

/**
 * The launch flags in the order of their digits. Each has its usual value, and the sets that reverse it: "23" stands
 * for the sets 2 and 3.
 */
const LG_FLAGS: [name: keyof LgParamSetting, usual: 0 | 1, reversedBy: string][] = [
  ['betChipSet', 0, '456'],
  ['topupRound', 0, '23'],
  ['showLeaderboard', 1, '23'],
  ['showDownload', 1, '23456'],
  ['showCashier', 1, '23456'],
  ['showStatementDW', 1, '23456'],
  ['showAOF', 1, '23456'],
  ['showTableTopup', 1, '236'],
  ['showJackpot', 1, '23'],
  ['showTutorialApp', 1, '456'],
  ['showStoreGems', 1, '23'],
  ['showStoreEventsNews', 1, '23456'],
  ['showTourney', 1, '26'],
  ['showXErates', 1, '26'],
];

/** The features by the `lg` of the address: one digit names a set, several are a flag each. */
export function lgParamSetting(lg: string): LgParamSetting {
  const flag = (place: number, usual: 0 | 1, reversedBy: string) => {
    if (lg.length === 1) return reversedBy.includes(lg) ? 1 - usual : usual;
    const digit = lg[place];
    if (digit === undefined) return usual;
    // Anything but a digit is off.
    return /\d/.test(digit) ? Number(digit) : 0;
  };
  return Object.fromEntries(
    LG_FLAGS.map(([name, usual, reversedBy], place) => [name, flag(place, usual, reversedBy)]),
  ) as unknown as LgParamSetting;
}
