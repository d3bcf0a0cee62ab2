import { $app } from '../../../app/app';
import { showNotice } from '../../../app/dialogs/notices';
import type { PaidAnswer } from '../../../wire/betting';

export const TOO_FEW_GEMS = -13;

/** The answer to something that costs gems. Granted, the balance follows; refused, the player reads why. */
export function isPaid({ code, msg = '', gemLeft }: PaidAnswer): boolean {
  const refusal = Number(code) || 0;
  if (refusal === TOO_FEW_GEMS) showNotice({ msg: 'Insufficient Gems', class: 'error' });
  else if (refusal) showNotice({ msg });
  else if (gemLeft != null) $app.setMyGems(Number(gemLeft));
  return !refusal;
}
