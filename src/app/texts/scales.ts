import { roundDownFixed, roundTo } from './numbers';

/* Sliders for amounts: small steps first, larger ones as the amount grows. */

/**
 * The units that a step of the buy-in slider adds, up to which step. The step after the last is the maximum. The amount
 * of one unit differs by table.
 */
const BUY_IN_STEPS = [
  { upTo: 20, units: 1 },
  { upTo: 40, units: 5 },
  { upTo: 60, units: 10 },
  { upTo: 80, units: 20 },
  { upTo: 99, units: 50 },
];

/** The number of steps that the buy-in slider has between two amounts, at most 100. */
export function getSliderSteps(min: number, max: number, unit: number): number {
  let units = Math.max(0, roundTo((max - min) / unit, 6));
  let step = 0;
  for (const band of BUY_IN_STEPS) {
    const length = (band.upTo - step) * band.units;
    if (units <= length) return Math.ceil(step + units / band.units);
    units -= length;
    step = band.upTo;
  }
  return 100;
}

/** The number of steps of the buy-in slider that an amount is worth; less than a unit is worth none. */
export const getStepBlockCount = (unit: number, amount: number) =>
  amount < unit ? 0 : getSliderSteps(0, amount, unit);

/** The amount at a step of the buy-in slider, with two decimals. */
export function getMappingValue(step: number, unit: number, min: number, max: number): string {
  let units = 0;
  let from = 0;
  for (const band of BUY_IN_STEPS) {
    units += Math.max(0, Math.min(step, band.upTo) - from) * band.units;
    from = band.upTo;
  }
  return roundDownFixed(step > from ? max : Math.min(max, min + units * unit), 2);
}

/** The smallest premium that an insurance takes at a table with this small blind. */
export function getInsMinValueByStake(smallBlind: number): number {
  if (smallBlind < 0.1) return 0.01;
  if (smallBlind < 1) return 0.1;
  return ([100, 1000, 10_000, 100_000].find((below) => smallBlind < below) ?? 1_000_000) / 100;
}

/** A slider over the premiums that an insurance may cost. */
export interface PremiumScale {
  /** The largest premium, in the table's smallest unit. */
  max: number;
  /** The last position of the slider; position 0 is no premium. */
  totalSteps: number;
  valueToPremium(position: number): number;
  /** The first position that covers the premium; the last one if none does. */
  premiumToValue(premium: number): number;
}

/** The steps between premiums, each up to an amount, in the table's smallest unit. */
const PREMIUM_STEPS = [
  { upTo: 50, step: 1 },
  { upTo: 100, step: 5 },
  { upTo: 500, step: 10 },
  { upTo: 2000, step: 50 },
  { upTo: 10_000, step: 100 },
  { upTo: 50_000, step: 500 },
  { upTo: 100_000, step: 1000 },
  { upTo: 1_000_000, step: 10_000 },
  { upTo: 2_000_000, step: 50_000 },
  { upTo: 10_000_000, step: 100_000 },
  { upTo: 20_000_000, step: 500_000 },
  { upTo: Number.POSITIVE_INFINITY, step: 1_000_000 },
];

/**
 * Makes the slider for premiums from the smallest to the largest one allowed. It leaves out those of `PREMIUM_STEPS`
 * that are finer than the smallest premium.
 */
export function insCalculateSteps(minPremium: number, maxPremium: number, decimals = 0): PremiumScale {
  const places = Math.min(decimals, 2);
  const inUnits = (premium: number) => roundTo(premium * 10 ** places, 0);
  const min = Math.max(1, inUnits(minPremium));
  const max = Math.max(0, inUnits(maxPremium));

  const premiums = [0];
  if (min < max) premiums.push(min);
  for (const { upTo, step } of PREMIUM_STEPS) {
    if (step < min) continue;
    const last = premiums.at(-1) ?? 0;
    for (let next = (Math.floor(last / step) + 1) * step; next <= upTo && next < max; next += step) premiums.push(next);
  }
  if (max > 0) premiums.push(max);

  const totalSteps = premiums.length - 1;
  return {
    max,
    totalSteps,
    valueToPremium: (position) => roundTo((premiums[Math.min(position, totalSteps)] ?? 0) / 10 ** places, places),
    premiumToValue(premium) {
      const position = premiums.findIndex((value) => value >= inUnits(premium));
      return position < 0 ? totalSteps : position;
    },
  };
}
