import type { ApiReply } from '../../wire/basics';
import type { LoginReply } from '../../wire/http/session';
import { $app } from '../app';
import { showNotice } from '../dialogs/notices';
import { withProgress } from '../dialogs/progress';
import { pushToken } from '../nativeShell';
import { formOf, refusalOf } from '../requests';
import { device } from '../settings';
import { store } from '../store';
import { NOT_AVAILABLE } from '../texts/numberedKeys';
import { getSessid } from './sessionIds';

/** The part that we use of the script which Facebook offers for its logins. */
interface Facebook {
  init(settings: { appId: string; xfbml: boolean; version: string }): void;
  getLoginStatus(done: (answer: FacebookAnswer) => void): void;
  login(done: (answer: FacebookAnswer) => void, options: { scope: string }): void;
  logout(done: () => void): void;
  AppEvents?: { logPageView(): void };
}
interface FacebookAnswer {
  authResponse?: { accessToken?: string } | null;
}
declare global {
  /** What Facebook's script offers; undefined until it has come. */
  var FB: Facebook | undefined;
}

type SocialReply = LoginReply & ApiReply & { atoken?: string };

/**
 * Logs in with the player's Facebook account, and returns the answer of the service; undefined when he has cancelled,
 * or has read what went wrong.
 */
export async function askWithFacebook(appId: string): Promise<SocialReply | undefined> {
  const reply = await ask(appId);
  if (!refusalOf(reply) || !store.get('atoken')) return reply;
  // The service's token of the last login, `atoken`, may have expired. Without it the player logs in anew.
  store.remove('atoken');
  return ask(appId);
}

async function ask(appId: string): Promise<SocialReply | undefined> {
  const atoken = store.get('atoken');
  const inApp = Boolean(globalThis.nativeShell);
  // In the app, the service's own token is enough, and Facebook is not asked for one.
  const token = inApp && atoken ? undefined : await accessToken(appId);
  if (!token && !(inApp && atoken)) return undefined;
  const deviceToken = await pushToken();
  const query = formOf({
    ...(token && { token }),
    ...(atoken && { atoken }),
    ...(deviceToken && { deviceToken }),
    _sessid: getSessid(),
    vs: $app.version,
    isApp: inApp ? 1 : 0,
    fuv: $app.forceUpdateVersion,
    uuid: inApp ? device.uuid : 'empty',
  });
  try {
    const answer = await withProgress(fetch(`${$app.gameApiUrl}loginFB.php?${query}`, { credentials: 'omit' }));
    const reply = (await answer.json()) as SocialReply;
    if (reply.atoken) store.set('atoken', reply.atoken);
    return reply;
  } catch {
    return warn();
  }
}

function warn(): undefined {
  showNotice({ msg: 'Network unstable', class: 'warn' });
}

async function accessToken(appId: string): Promise<string | undefined> {
  const shell = globalThis.nativeShell;
  if (shell?.facebookLogin) return shell.facebookLogin(appId).catch(warn);
  const facebook = shell ? undefined : await withProgress(loadFacebook(appId));
  if (!facebook) return void showNotice({ msg: NOT_AVAILABLE, class: 'warn' });
  return (await tokenBy(facebook, 'getLoginStatus')) ?? tokenBy(facebook, 'login');
}

function tokenBy(facebook: Facebook, how: 'getLoginStatus' | 'login'): Promise<string | undefined> {
  return new Promise((resolve) => {
    const done = ({ authResponse }: FacebookAnswer) => resolve(authResponse?.accessToken);
    if (how === 'login') facebook.login(done, { scope: 'email' });
    else facebook.getLoginStatus(done);
  });
}

function loadFacebook(appId: string): Promise<Facebook | undefined> {
  if (globalThis.FB) return Promise.resolve(globalThis.FB);
  return new Promise((resolve) => {
    const script = document.createElement('script');
    Object.assign(script, { id: 'facebook-jssdk', src: 'https://connect.facebook.net/en_US/sdk.js', async: true });
    script.onload = () => {
      globalThis.FB?.init({ appId, xfbml: true, version: 'v3.3' });
      globalThis.FB?.AppEvents?.logPageView();
      resolve(globalThis.FB);
    };
    script.onerror = () => {
      script.remove();
      resolve(undefined);
    };
    document.head.append(script);
  });
}
