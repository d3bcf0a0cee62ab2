import { ucFirst } from '../helpers';
import { translate } from '../texts/texts';
import { showNotice } from './notices';

const toast = (kind: 'error' | 'warn' | 'success') => (key: string, title?: string) =>
  showNotice({ msg: [ucFirst(title), translate(key)].filter(Boolean).join(': '), class: kind });

/** Shows the text of `key` as a notice, after a title if one is given. */
export const errorMsg = toast('error');
export const warningMsg = toast('warn');
export const successMsg = toast('success');
