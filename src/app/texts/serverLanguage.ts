import { ajaxJsonp, ajaxJsonpNoSession } from '../requests';
import { getSessid, keepSessionIds } from '../session/sessionIds';

/**
 * Tells the server in which language to answer. With `noSession` the request needs no login, and a client that has no
 * session id yet gets one.
 */
export async function setServerLanguage(code: string, noSession = false): Promise<void> {
  if (!noSession) {
    await ajaxJsonp('setLang.php', { lang: code }, { hidesProgress: true });
    return;
  }
  const _sessid = getSessid();
  const reply = await ajaxJsonpNoSession(
    'setLang.php',
    { lang: code, ...(_sessid && { _sessid }) },
    { hidesProgress: true },
  );
  // The player may have logged in meanwhile.
  if (reply && getSessid() === _sessid) keepSessionIds({ _sessid: reply._sessid });
}
