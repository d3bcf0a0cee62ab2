import type { NoticeOptions } from '../../app/dialogs/notices';
import { translate } from '../../app/texts/texts';

/**
 * The whole part of an amount as typed; 0 for more than 12 digits, for no plain number, "1e9" or "-5", and for
 * "10.000", with which many players mean ten thousand.
 */
export function wholeAmount(typed: string): number {
  return Number(/^(\d{1,12})([.,](?!\d{3}$)\d*)?$/.exec(typed.trim())?.[1] ?? 0);
}

/** The notice that tells the player what became of his request, by the code of the service. */
export function outcome(kind: 'deposit' | 'withdrawal', errorcode: unknown): Required<Omit<NoticeOptions, 'duration'>> {
  const code = String(errorcode ?? '');
  if (code === '0') return { msg: `Your ${kind} request has been submitted`, class: 'success' };
  const refusals: Record<string, string> = {
    28: `Your ${kind} request is below the minimum limit`,
    29: `Your ${kind} request is exceeded the maximum limit`,
    30: 'Company account has reached max daily usage',
    31: 'You have a pending request',
  };
  return { msg: refusals[code] ?? `${translate(`Your ${kind} request has failed`)} [${code}]`, class: 'error' };
}
