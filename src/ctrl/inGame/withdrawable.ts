import { roundTo, wholeTimes } from '../../app/texts/numbers';
import type { Amount } from '../../wire/basics';
import type { WithdrawLimits } from '../../wire/http/inGame';

/** The most that may leave the table: whole units, and the reserve stays. */
export function withdrawable(
  { maxChips, minReserveCredit, units }: Pick<WithdrawLimits, 'maxChips' | 'minReserveCredit' | 'units'>,
  wallet: Amount | undefined,
): Amount {
  const free = wallet === undefined ? maxChips : Math.min(maxChips, wallet - minReserveCredit);
  return Math.max(0, units > 0 ? roundTo(wholeTimes(free, units) * units, 2) : free);
}
