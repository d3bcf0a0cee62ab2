import type { ApiReply } from '../wire/basics';
import type { Endpoint, ReplyOf, RequestOf } from '../wire/http';
import { $app } from './app';
import type { RequestOptions } from './contracts/libraries';
import { showNotice } from './notices';
import { withProgress } from './progress';
import { store } from './store';
import { translate } from './texts';

/** Asks the API host. Undefined: it failed, and the player has read why. */
export function ajaxJsonp<E extends Endpoint>(
  endpoint: E,
  fields: RequestOf<E>,
  options?: RequestOptions,
): Promise<ReplyOf<E> | undefined> {
  const session = { _sessid: $app.getSessid() ?? store.get('_sessid') ?? '', sid: store.get('sid') ?? '' };
  return ajaxJsonpNoSession(endpoint, { ...fields, ...session }, options);
}

/** The same without the session's ids. */
export async function ajaxJsonpNoSession<E extends Endpoint>(
  endpoint: E,
  fields: RequestOf<E>,
  options: RequestOptions = {},
): Promise<ReplyOf<E> | undefined> {
  const work = post(endpoint, fields);
  const reply = await (options.quiet ? work : withProgress(work));
  if (!reply) return undefined;
  const code = String(reply.errCode ?? '0');
  if (code !== '0' && code !== '') {
    if (!options.refused?.(code, reply)) showNotice({ msg: reply.errMsg ?? '', class: 'error' });
    return undefined;
  }
  return reply as ReplyOf<E>;
}

async function post(endpoint: Endpoint, fields: object): Promise<ApiReply | undefined> {
  const base = endpoint.startsWith('apis/') ? $app.gameApiServer : $app.gameApiUrl;
  try {
    const body = new URLSearchParams(Object.entries(fields).map(([key, value]) => [key, String(value ?? '')]));
    const reply = await fetch(base + endpoint, { method: 'POST', body, credentials: 'omit' });
    return (await reply.json()) as ApiReply;
  } catch {
    showNotice({ msg: `${translate('Network unstable')} [403]`, class: 'warn' });
    return undefined;
  }
}

/** Tells the player what an error number of the game server means, "m3002". Returns the text. */
export function showErrorMessage(code: string): string {
  showNotice({ msg: code, class: 'error' });
  return code;
}
