import type { RequestOptions } from '../../app/contracts/libraries';
import { successFailModal } from '../../app/dialogs/dialogs';
import { write } from '../../app/pages/elements';
import { translate } from '../../app/texts/texts';
import type { AuthAddress } from '../../wire/http/account';
import type { Check } from '../parts/form';

/** The mobile numbers to which codes are texted, for the pages on which the player enters the codes. */
export const textedTo: { registration?: AuthAddress | undefined; reset?: AuthAddress | undefined } = {};

/** Shows on the page to which mobile number the code goes. */
export function showNumber(root: HTMLElement, { countryCode, phone }: AuthAddress): void {
  write(root.querySelector('mobile-number'), `+${countryCode} ${phone}`);
}

export const codeChecks = (code: HTMLInputElement): Check[] => [
  [code.value, code, 'Please enter the 6-digit verification code.'],
  [code.value.length === 6, code, 'You have entered an invalid verification code.'],
];

/** The errors that say that the player has asked for too many verification codes, or has tried too many. */
const TOO_MANY = ['1101', '1102'];
const TOO_MANY_TEXT =
  'You have exceeded the maximum number of requests, you will not be able to access your account from an unrecognized device. You may request for the verification code after 24 hours to be resent to your mobile device.';

/**
 * The options for a request about a verification code. A player who has asked for too many codes, or has tried too
 * many, reads so under `title`, and is led to the login page; `others` deals with all other refusals.
 */
export function codeRequestOptions(title: string, others: Required<Pick<RequestOptions, 'refused'>>): RequestOptions {
  return {
    refused(code, reply) {
      if (!TOO_MANY.includes(code)) return others.refused(code, reply);
      successFailModal('fail', title, TOO_MANY_TEXT, 'ok', '#/home');
      return true;
    },
  };
}

/** Tells the player in a dialog what he has achieved, and leads on to the login page. */
export function succeed(title: string, ...lines: string[]): void {
  successFailModal('success', title, lines.map((line) => translate(line)).join('\n'), 'ok', '#/home');
}
