import { displayNumber, roundTo } from '../../../app/texts/numbers';
import type { Amount } from '../../../wire/basics';
import type { BetCommand, BetLimit } from '../../../wire/betting';

/*
 * All amounts of raises are totals: what the seat will have bet in this betting round. They get the table's decimals
 * here, so that the button, the slider and the server have the same number.
 */

export function raiseCommand(amount: Amount, { max, canAllIn }: BetLimit, decimal: number): BetCommand {
  if (amount >= max && canAllIn) return { command: 'allIn' };
  return { command: 'raise', amount: displayNumber(Math.min(amount, max), decimal, decimal) };
}

/** The range of amounts that the slider offers. */
export interface RaiseRange {
  min: Amount;
  max: Amount;
  /** The amount by which one of the first steps raises. */
  unit: Amount;
  decimal: number;
}

/** For each step, its distance from the least raise in units. The steps grow, from 1 unit to 200. */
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

/** The number of the step that is the highest raise. The least raise is step 0. */
export function raiseSteps(range: RaiseRange): number {
  const units = (range.max - range.min) / unitOf(range);
  // Up to 400 units, each line counts the steps of one size in `UNITS`. The last step is always the highest raise; with
  // nearly 500 units, so is the one before it.
  if (units > 700) return 49;
  if (units > 500) return 48;
  if (units > 200) return 42 + Math.round((units - 200) / 50);
  if (units > 100) return 32 + Math.round((units - 100) / 10);
  if (units > 15) return 15 + Math.round((units - 15) / 5);
  return Math.max(Math.round(units), 1);
}

/** The raise at this step, from 0 to `raiseSteps`. */
export function raiseAmount(range: RaiseRange, step: number): Amount {
  const units = UNITS[step];
  if (units === undefined || step >= raiseSteps(range)) return range.max;
  return Math.min(roundTo(range.min + units * unitOf(range), range.decimal), range.max);
}

/**
 * The amount of a unit, which is never less than the smallest amount with the table's decimals. `unit` is no
 * number when a server tells the forced bet of a tournament without its amounts.
 */
const unitOf = ({ unit, decimal }: RaiseRange) => Math.max(unit || 0, 10 ** -decimal);
