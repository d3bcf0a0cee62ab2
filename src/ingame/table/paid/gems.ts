import { $app } from '../../../app/app';
import { showNotice } from '../../../app/dialogs/notices';
import { isRefusal } from '../../../app/flags';
import type { PaidAnswer } from '../../../wire/betting';

export const TOO_FEW_GEMS = -13;

/**
 * Takes the answer to a purchase: stores how many gems the player has left, or shows him why the server has refused.
 * Returns whether it was granted.
 */
export function settlePurchase({ code, msg = '', gemLeft }: PaidAnswer): boolean {
  const isRefused = isRefusal(code);
  if (Number(code) === TOO_FEW_GEMS) showNotice({ msg: 'Insufficient Gems', class: 'error' });
  else if (isRefused) showNotice({ msg });
  else if (gemLeft != null) $app.setMyGems(Number(gemLeft));
  return !isRefused;
}
