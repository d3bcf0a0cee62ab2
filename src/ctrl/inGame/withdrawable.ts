import type { TableWithSeats } from '../../app/contracts/table';
import { plainly } from '../../app/plainly';
import { ajaxJsonp } from '../../app/requests';
import { roundTo, wholeTimes } from '../../app/texts/numbers';
import type { Amount, SeatId } from '../../wire/basics';
import type { WithdrawLimits } from '../../wire/http/inGame';

export async function askWithdrawLimits(
  { tableId: tid, token }: TableWithSeats,
  seat: SeatId,
  options?: Parameters<typeof ajaxJsonp>[2],
): Promise<WithdrawLimits | undefined> {
  // The service wants the player's pass percent-encoded.
  const fields = { tid, seat, token: encodeURIComponent(token.token ?? '') };
  return plainly(await ajaxJsonp('getWithDrawRangeChips.php', fields, options));
}

/**
 * The most that may leave the table: a multiple of `units`, without the chips that have to stay there. While the
 * `wallet` is unknown, only the server's limit counts.
 */
export function withdrawable(
  { maxChips, minReserveCredit = 0, units }: Pick<WithdrawLimits, 'maxChips' | 'units'> & Partial<WithdrawLimits>,
  wallet: Amount | undefined,
): Amount {
  const free = wallet === undefined ? maxChips : Math.min(maxChips, wallet - minReserveCredit);
  return Math.max(0, units > 0 ? roundTo(wholeTimes(free, units) * units, 2) : free);
}
