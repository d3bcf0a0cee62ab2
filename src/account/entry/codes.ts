import type { RequestOptions } from '../../app/contracts/libraries';
import { successFailModal } from '../../app/dialogs/dialogs';
import { write } from '../../app/pages/elements';
import { translate } from '../../app/texts/texts';
import type { AuthAddress } from '../../wire/http/account';
import type { Check } from '../parts/form';

/** The addresses to which codes were sent, for the pages on which the player enters them. */
export const textedTo: { registration?: AuthAddress | undefined; reset?: AuthAddress | undefined } = {};

export function showNumber(root: HTMLElement, { countryCode, phone }: AuthAddress): void {
  write(root.querySelector('mobile-number'), `+${countryCode} ${phone}`);
}

export const codeChecks = (code: HTMLInputElement): Check[] => [
  [code.value, code, 'Please enter the 6-digit verification code.'],
  [code.value.length === 6, code, 'You have entered an invalid verification code.'],
];

const TOO_MANY_CODES =
  'You have exceeded the maximum number of requests, you will not be able to access your account from an unrecognized device. You may request for the verification code after 24 hours to be resent to your mobile device.';

/**
 * Options of a request for a code: a player who has asked for too many reads so under `title`, and is led to the login
 * page.
 */
export function withLimit(title: string, otherwise: Required<Pick<RequestOptions, 'refused'>>): RequestOptions {
  return {
    refused(code, reply) {
      if (code !== '1101' && code !== '1102') return otherwise.refused(code, reply);
      successFailModal('fail', title, TOO_MANY_CODES, 'ok', '#/home');
      return true;
    },
  };
}

/** Tells that all is done, and leads on to the login page. */
export function succeed(title: string, ...lines: string[]): void {
  successFailModal('success', title, lines.map((line) => translate(line)).join('\n'), 'ok', '#/home');
}
