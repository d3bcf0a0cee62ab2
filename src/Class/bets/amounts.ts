import { $app } from '../../app/app';
import { roundTo, wholeTimes } from '../../app/texts/numbers';
import type { Amount, Numeric } from '../../wire/basics';

/** What a player may stake against the banker. */
export interface BetLimits {
  /** The least bet, which is also the stake of a side bet. */
  min: Amount;
  max: Amount;
  wallet: Amount;
}

/** Reads the limits that the table's rules tell as "min/max"; without them any bet will do. */
export function tableLimits(forcedBet: Numeric | undefined): Pick<BetLimits, 'min' | 'max'> {
  const [min = 0, max = min] = String(forcedBet ?? '')
    .split('/')
    .map((part) => Number(part) || 0);
  return { min, max: max || Infinity };
}

/**
 * The values of the five chips with which a bet is made. They follow the lowest bet with the launch flag `betChipSet`,
 * and in an older family of editions (without `velkarmode`).
 */
export function chipValues(minBet: Amount): Amount[] {
  if ($app.velkarmode && !$app.lgParamSetting.betChipSet) return [1000, 5000, 10_000, 50_000, 100_000];
  return [1, 2, 3, 4, 5].map((times) => roundTo(times * (minBet || 1), 2));
}

/** The bet with one chip more, brought within the limits; where it can't grow, the key of a text that says why. */
export function withChip(bet: Amount, chip: Amount, { min, max, wallet }: BetLimits): Amount | string {
  if (bet >= max) return 'Amount exceeded the maximum table stakes!';
  if (bet >= wallet) return 'Amount exceeded your remaining credit!';
  return Math.min(Math.max(roundTo(bet + chip, 2), min), wallet, max);
}

/**
 * The number of others whom the player can challenge, each for the least bet. `reserve`: chips that the bet with the
 * banker may still cost.
 */
export function mostChallenges({ min, wallet }: Pick<BetLimits, 'min' | 'wallet'>, reserve: Amount): number {
  return wholeTimes(wallet - reserve, min);
}
