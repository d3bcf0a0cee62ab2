import { translate } from '../../../app/texts/texts';
import type { LudoRefusal } from '../../../wire/ludo';
import { TEXTS } from '../texts';

/** What the player reads when the token that he has chosen can't move. */
const WRONG_TOKEN: string[] = [TEXTS.needsSix, TEXTS.selectValidToken];

/**
 * The codes of the server's refusals, by the key of the text that the player reads. Any other code reads as
 * `contactService` too, unless it `isUnavailable`. Only with a code of this list can a refused "join" show the server's
 * `errMsg` instead.
 */
const CODES: Record<string, string[]> = {
  [TEXTS.hasStarted]: ['00-01'],
  [TEXTS.noSeat]: ['00-02'],
  [TEXTS.insufficientFunds]: ['00-04'],
  [TEXTS.waitForTurn]: ['01-01', '01-02', '01-03', '01-04', '01-07', '02-01', '02-02'],
  [TEXTS.turnOffAutoPlay]: ['01-05', '02-07'],
  [TEXTS.rollFirst]: ['02-03'],
  [TEXTS.selectValidToken]: ['02-04', '02-06', '02-09'],
  [TEXTS.needsSix]: ['02-05'],
  [TEXTS.cannotReroll]: ['02-08'],
  [TEXTS.noGemsForReroll]: ['02-10'],
  [TEXTS.cannotSurrender]: ['03-03'],
  [TEXTS.noGemsForEmoji]: ['05-04'],
  [TEXTS.contactService]: ['00-03', '00-05', '00-07'],
};

/** The key of the text for each code. */
const ludoError = new Map(Object.entries(CODES).flatMap(([key, codes]) => codes.map((code) => [code, key])));

/**
 * Whether a refusal says that ludo is unavailable. The table that asked for a match tells the player so then, in place
 * of `refusalText`, and closes.
 */
export const isUnavailable = ({ type, code }: LudoRefusal) => type === 'joinRes' && ['00-06', '00-10'].includes(code);

/**
 * Whether a refusal can answer the button that was pressed: "roll" for a throw, "select" for a re-roll or a pass. A
 * refusal that says that a token can't move answers neither.
 */
export const isAnswerTo = (asked: 'roll' | 'select', { code }: LudoRefusal) =>
  String(code).startsWith(asked === 'roll' ? '01-' : '02-') && !WRONG_TOKEN.includes(ludoError.get(code) ?? '');

/** Whether a refusal tells that the server plays for the player, which it may not have said before. */
export const isOnAutoPlay = ({ code }: LudoRefusal) => ludoError.get(code) === TEXTS.turnOffAutoPlay;

export function refusalText({ type, code, errCode, errMsg }: LudoRefusal): string {
  const isJoin = type === 'joinRes';
  // A "join" is refused with codes that begin with "00-". With any other, the player reads `contactService`.
  const known = isJoin && !String(code).startsWith('00-') ? undefined : ludoError.get(code);
  // With an `errCode`, the server says in its own words why it has refused a "join".
  const text = (isJoin && known && errCode && errMsg) || known || TEXTS.contactService;
  return translate(text) + (errCode ? ` [${errCode}]` : '');
}
