import { $app } from '../app';
import { ajaxJsonp, ajaxJsonpNoSession } from '../requests';
import { store } from '../store';

/** Tells the server which language to answer in. Without a session at the start, before any login. */
export async function setServerLanguage(code: string, noSession = false): Promise<void> {
  if (!noSession) {
    await ajaxJsonp('setLang.php', { lang: code }, { quiet: true });
    return;
  }
  const _sessid = store.get<string>('_sessid');
  const reply = await ajaxJsonpNoSession('setLang.php', { lang: code, ...(_sessid && { _sessid }) }, { quiet: true });
  if (reply?.isUm) location.assign(`${$app.gameHtmlPath}error.html?type=um&lang=${encodeURIComponent(code)}`);
  // The player may have logged in meanwhile.
  else if (reply?._sessid && store.get('_sessid') === _sessid) store.set('_sessid', reply._sessid);
}
