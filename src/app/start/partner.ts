import type { ApiReply } from '../../wire/basics';
import type { PartnerLogin } from '../../wire/http/session';
import type { LaunchParams } from '../../wire/settings';
import { $app } from '../app';
import { isSet } from '../flags';
import { formOf, refusalOf } from '../requests';
import { keepSessionIds } from '../session/sessionIds';
import { getDefaultLanguage, setDefaultLanguage } from '../texts/texts';

/** The switch of the mini-game. It is "0" for the partner "xrv", and for any other who doesn't ask for it with `mg`. */
export function miniGameSwitch({ vendor, mg = '0' }: LaunchParams): string {
  if (!vendor) return '1';
  return vendor === 'xrv' ? '0' : mg;
}

const FAILED = 'Please contact customer service';

/**
 * Logs a partner's player in, by the token in the address. Resolves with the reason of a refusal, empty when the player
 * is in; rejects when no answer comes.
 */
export async function askPartner(params: LaunchParams): Promise<string> {
  setDefaultLanguage(params.language ?? 'en');
  const lang = getDefaultLanguage();
  const { loginUrl, clientVersion, forceUpdateVersion } = BUILD_SETTINGS;
  const vendor = params.vendor ?? '';
  const url = Object.hasOwn(loginUrl, vendor) && loginUrl[vendor];
  if (!url) return FAILED;

  const request: PartnerLogin['request'] = {
    token: params.key ?? '',
    lang,
    vs: clientVersion,
    fuv: forceUpdateVersion,
  };
  const reply = await post<PartnerLogin['reply']>(url, request);
  if (isSet(reply.isUm)) {
    location.href = `error.html?lang=${lang}`;
    // The start goes no further, since the page is left.
    return new Promise(() => {});
  }
  if (refusalOf(reply)) return reply.errMsg || FAILED;
  if (isSet(reply.duplicateUser)) {
    // The account is in use on another device, whose session ends now. No line is chosen yet, so the host that knows
    // the session is asked.
    const { href } = new URL('/mem/kickAndLogin.php', new URL(url, location.href));
    const kicked = await post(href, { sid: reply.sid, _sessid: reply._sessid });
    if (refusalOf(kicked)) return kicked.errMsg || FAILED;
  }

  $app.partnerLaunch = { reply, gid: params.gid, aof: params.aof };
  keepSessionIds(reply);
  return '';
}

async function post<Reply>(url: string, fields: object): Promise<Reply & ApiReply> {
  const signal = AbortSignal.timeout(15_000);
  const reply = await fetch(url, { method: 'POST', body: formOf(fields), credentials: 'omit', signal });
  return reply.json();
}
