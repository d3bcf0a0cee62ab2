import { displayNumber, roundTo } from '../../../app/texts/numbers';
import type { Amount } from '../../../wire/basics';
import type { BetCommand, BetLimit } from '../../../wire/betting';

/*
 * How high a raise is. Each amount is cut to the table's decimals here, once, so that the button, the slider and the
 * server have the same number. All are totals: what the seat will have bet in this round.
 */

/** What the server is told when the player raises to this amount. */
export function raiseCommand(amount: Amount, { max, canAllIn }: BetLimit, decimal: number): BetCommand {
  if (amount >= max && canAllIn) return { command: 'allIn' };
  return { command: 'raise', amount: displayNumber(Math.min(amount, max), decimal, decimal) };
}

/** The amounts that the slider runs through. */
export interface RaiseRange {
  min: Amount;
  max: Amount;
  /** What one of the first steps is worth. */
  unit: Amount;
  decimal: number;
}

/** How many units above the least raise each step is: small raises are chosen finely, large ones in strides. */
const UNITS = [0];
for (const [steps, stride] of [
  [15, 1],
  [17, 5],
  [10, 10],
  [4, 50],
  [1, 100],
  [1, 200],
] as const) {
  for (let i = 0; i < steps; i++) UNITS.push(UNITS.at(-1)! + stride);
}

/** The number of the last step, the maximum; the least raise is step 0. */
export function raiseSteps(range: RaiseRange): number {
  const units = (range.max - range.min) / unitOf(range);
  // The limits are those at which `UNITS` changes its stride, or ends.
  if (units > 700) return 49;
  if (units > 500) return 48;
  if (units > 200) return 42 + Math.round((units - 200) / 50);
  if (units > 100) return 32 + Math.round((units - 100) / 10);
  if (units > 15) return 15 + Math.round((units - 15) / 5);
  return Math.max(Math.round(units), 1);
}

/** The raise at this step of the slider. */
export function raiseAmount(range: RaiseRange, step: number): Amount {
  const units = UNITS[step];
  if (units === undefined || step >= raiseSteps(range)) return range.max;
  return Math.min(roundTo(range.min + units * unitOf(range), range.decimal), range.max);
}

/** The worth of a unit, which is never less than the smallest coin. */
const unitOf = ({ unit, decimal }: RaiseRange) => Math.max(unit || 0, 10 ** -decimal);
