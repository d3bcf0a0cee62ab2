/*
 * Logs a player in through Facebook's script: the script is loaded on demand, yields an access
 * token, and the token goes to the service, whose JSON answer is returned. Failures do not reach
 * the caller as exceptions from loading or asking: they become undefined, after a notice. The
 * `atoken` of an answer stays in `store` and accompanies the next request.
 */
import type { ApiReply } from '../wire/basics';
import type { LoginReply } from '../wire/http/session';
import { $app } from './app';
import { showNotice } from './notices';
import { withProgress } from './progress';
import { formOf } from './requests';
import { store } from './store';

/** What we use of the script that Facebook offers for its logins. */
interface Facebook {
  init(settings: { appId: string; xfbml: boolean; version: string }): void;
  getLoginStatus(done: (answer: FacebookAnswer) => void): void;
  login(done: (answer: FacebookAnswer) => void, options: { scope: string }): void;
  logout(done: () => void): void;
}
interface FacebookAnswer {
  authResponse?: { accessToken?: string } | null;
}
declare global {
  var FB: Facebook | undefined;
}

type SocialReply = LoginReply & ApiReply & { atoken?: string };

/** The service's answer to a player whom Facebook knows. Undefined: he thought better of it, or has read why not. */
export async function askWithFacebook(appId: string): Promise<SocialReply | undefined> {
  const facebook = await withProgress(loadFacebook(appId));
  if (!facebook) return warn();
  // The status is asked first, so a player already connected gets no dialog; `login` runs only
  // when that gives no token.
  const token = (await accessToken(facebook, 'getLoginStatus')) ?? (await accessToken(facebook, 'login'));
  if (!token) return undefined;
  const query = formOf({
    token,
    _sessid: $app._sessid ?? store.get('_sessid'),
    ...(store.get('atoken') ? { atoken: store.get('atoken') } : {}),
    vs: $app.version,
    isApp: 0,
    fuv: $app.forceUpdateVersion,
    uuid: 'empty',
  });
  // A failed request and an answer that is not JSON both end in the same notice.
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

/**
 * Turns the callback into a promise; without an `authResponse`, as when the player closes the
 * dialog, it resolves to undefined.
 */
function accessToken(facebook: Facebook, how: 'getLoginStatus' | 'login'): Promise<string | undefined> {
  return new Promise((resolve) => {
    const done = ({ authResponse }: FacebookAnswer) => resolve(authResponse?.accessToken);
    if (how === 'login') facebook.login(done, { scope: 'email' });
    else facebook.getLoginStatus(done);
  });
}

function loadFacebook(appId: string): Promise<Facebook | undefined> {
  // A script already present is reused without another `init`, so `appId` matters only when
  // loading.
  if (globalThis.FB) return Promise.resolve(globalThis.FB);
  return new Promise((resolve) => {
    const script = document.createElement('script');
    Object.assign(script, { id: 'facebook-jssdk', src: 'https://connect.facebook.net/en_US/sdk.js', async: true });
    script.onload = () => {
      // `init` must come before the promise resolves, since the caller asks for the login status
      // right away.
      globalThis.FB?.init({ appId, xfbml: true, version: 'v3.3' });
      resolve(globalThis.FB);
    };
    script.onerror = () => {
      // Removing the failed element lets a later attempt add a fresh one.
      script.remove();
      resolve(undefined);
    };
    document.head.append(script);
  });
}
