import type { Numeric } from '../wire/basics';

/** A table's forced bets, or those of a tournament level. */
export interface Stakes {
  smallAmount?: Numeric;
  bigAmount?: Numeric;
  ante?: Numeric;
  postAnte?: Numeric;
}

/** A slider over the premiums that an insurance may cost; position 0 is none. */
export interface PremiumScale {
  /** The largest premium, in the scale's smallest units. */
  max: number;
  totalSteps: number;
  valueToPremium(position: number): number;
  premiumToValue(premium: number): number;
}

export function getPokerModeStakes(
  _mode: Numeric,
  _record: Stakes,
  _noLocal = false,
): { stakes: string; localStakes: string } {
  return { stakes: '', localStakes: '' };
}

export function getTournamentMode(levels: { current?: Stakes; next?: Stakes }, which: Numeric, mode: Numeric): string {
  const level = Number(which) === 0 ? levels.current : levels.next;
  return level ? getPokerModeStakes(mode, level, true).stakes : '';
}

export function getPokerCardRanks(key: string): string {
  return key;
}

export function getSliderSteps(_min: number, _max: number, _unit: number): number {
  return 100;
}

export function getMappingValue(_step: number, _unit: number, min: number, _max: number): string {
  return min.toFixed(2);
}

export function getInsMinValueByStake(_smallBlind: number): number {
  return 1;
}

export function insCalculateSteps(_min: number, max: number, _decimals = 0): PremiumScale {
  return { max, totalSteps: max, valueToPremium: (position) => position, premiumToValue: (premium) => premium };
}
