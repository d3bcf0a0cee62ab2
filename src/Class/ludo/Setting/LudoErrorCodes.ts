import { translate } from '../../../app/texts/texts';
import type { LudoRefusal } from '../../../wire/ludo';

const CONTACT_US = 'GM_03096';

/** The codes of the server's refusals, by the key of the text that the player reads. */
const CODES: Record<string, string[]> = {
  GM_03098: ['00-01'],
  GM_03097: ['00-02'],
  GM_03094: ['00-04'],
  GM_03095: ['01-01', '01-02', '01-03', '01-04', '01-07', '02-01', '02-02'],
  GM_03088: ['01-05', '02-07'],
  GM_03093: ['02-03'],
  GM_03092: ['02-04', '02-06', '02-09'],
  GM_03091: ['02-05'],
  GM_03089: ['02-08'],
  GM_03090: ['02-10'],
  GM_03099: ['03-03'],
  GM_03086: ['05-04'],
  [CONTACT_US]: ['00-03', '00-05', '00-06', '00-07', '03-01', '03-02', '05-01', '05-02', '05-03', '05-05'],
};

const ludoError = new Map(Object.entries(CODES).flatMap(([key, codes]) => codes.map((code) => [code, key])));

/** Whether no match can be had: the table that asked for one closes. */
export const isUnavailable = ({ type, code }: LudoRefusal) => type === 'joinRes' && ['00-06', '00-10'].includes(code);

/** Whether a refusal can answer a button: a throw, or a re-roll or pass. What is wrong with a token answers neither. */
export const isAnswerTo = (asked: 'roll' | 'select', { code }: LudoRefusal) =>
  String(code).startsWith(asked === 'roll' ? '01-' : '02-') &&
  !['GM_03091', 'GM_03092'].includes(ludoError.get(code) ?? '');

/** Whether a refusal tells that the server plays for the player, which it may not have said before. */
export const isOnAutoPlay = ({ code }: LudoRefusal) => ludoError.get(code) === 'GM_03088';

export function refusalText({ type, code, errCode, errMsg }: LudoRefusal): string {
  const isJoin = type === 'joinRes';
  const known = isJoin && !String(code).startsWith('00-') ? undefined : ludoError.get(code);
  // The service behind the server knows best why a seat was refused.
  const text = (isJoin && known && errCode && errMsg) || known || CONTACT_US;
  return translate(text) + (errCode ? ` [${errCode}]` : '');
}
