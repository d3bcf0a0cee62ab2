import type { RequestOf } from '../../wire/http';
import { $app } from '../app';
import type { Session } from '../contracts/shell';
import { countDown } from '../countDown';
import { yesnoBox } from '../dialogs/dialogs';
import { hideDlgModal, newDialog, showDlgModal } from '../dialogs/modal';
import { showNotice } from '../dialogs/notices';
import { isAtLogin } from '../pages/screens';
import { formOf, NO_ANSWER, warnUnstable } from '../requests';
import { createScope } from '../scope';
import { store } from '../store';
import { i18nTag, translate } from '../texts/texts';
import { forgetSessionIds, getSid, sessionFields } from './sessionIds';

/**
 * All ways to log out: by the player's wish, because the service ends the session, or because another device has taken
 * it.
 */
Object.assign($app, { logout, forceLogout, forceLogoutNotice } satisfies Partial<Session>);

/** True once the player is told that his session is over, so that he is not told again. */
let knowsSessionIsOver = false;

/**
 * Logs out. The login page then says `farewell`. With `confirm` the player is asked first, and the device forgets him.
 * `pageLocation` tells the service where the logout was asked for, and `param` why.
 */
async function logout(confirm: boolean, pageLocation: string, param?: object, farewell?: string): Promise<void> {
  if (confirm ? !(await yesnoBox('Sure to logout?')) : knowsSessionIsOver) return;
  const hasServiceAnswered = await endSession(confirm, pageLocation, param);
  // The answer may come late, when the player has logged in again.
  if (getSid()) return;
  if (hasServiceAnswered) {
    store.set('farewell', farewell);
    location.reload();
  } else if (farewell && !$app.partnerLaunch) showNotice({ msg: farewell, class: 'error' });
}

/** Logs out without a question, and without waiting for the service to hear of it. `full` also forgets the player. */
function forceLogout(full: boolean, pageLocation: string): void {
  void endSession(full, pageLocation);
  if ($app.partnerLaunch) return;
  // At the login page, `endSession` has forgotten nothing.
  forget(full);
  location.reload();
}

/** Ends the session, and with `full` forgets the player too. True when the service has answered. */
async function endSession(full: boolean, pageLocation: string, param?: object): Promise<boolean> {
  if ($app.partnerLaunch) {
    // The browser may leave the window open. When the service has ended the session, the refusals that follow say nothing
    // new; a player who has logged out himself still has it.
    knowsSessionIsOver ||= !full;
    alert(translate('you have been logged out!'));
    window.close();
    return false;
  }
  $app.hideMarquee();
  if (isAtLogin()) {
    // Nobody is logged in. But when `param` is a reply with `isLogout`, the service has ended the session whose ids the
    // device still has, and the next login must not go out with them.
    if (param && 'isLogout' in param) forgetSessionIds();
    return false;
  }
  const answer = tellService({ pageLocation, ...(param && { param }) });
  location.hash = '#/';
  forget(full);
  $app.clearExtendSession();
  $app.clubInfo?.clearClubInfoInterval();
  $app.destroyMiniGame?.();
  $app.infoService.disconnect();
  $app.tambolaService?.disconnect();
  $app.tournamentFunc?.forgetSeats();
  return answer;
}

/**
 * Tells the service that the player logs out, by a message that outlives the page. True for any answer: a session that
 * has ended already is as good.
 */
async function tellService(fields: RequestOf<'logout.php'>): Promise<boolean> {
  const body = formOf({ ...fields, ...sessionFields() });
  try {
    await fetch(`${$app.gameApiUrl}logout.php`, { method: 'POST', body, credentials: 'omit', keepalive: true });
    return true;
  } catch {
    warnUnstable(NO_ANSWER);
    return false;
  }
}

/** Forgets the session, and with `full` the player too. */
function forget(full: boolean): void {
  forgetSessionIds();
  if (!full) return;
  // `headersParam` is the login token of the native shell, `atoken` that of a login by Facebook.
  store.remove('gameUser', 'headersParam');
  if (store.get('loginType') === 'fbLogin') {
    store.remove('atoken');
    globalThis.FB?.logout(() => {});
    globalThis.nativeShell?.facebookLogout?.();
  }
}

/** The seconds for which the player reads why he has to go. */
const NOTICE_SECONDS = 5;

/** Tells the player that another device has his session, and logs him out at his tap or after `NOTICE_SECONDS`. */
async function forceLogoutNotice(): Promise<void> {
  if (knowsSessionIsOver) return;
  knowsSessionIsOver = true;
  const dialog = await newDialog('forceLogoutModal');
  const scope = createScope();
  const sid = getSid();
  const leave = (how: string) => {
    scope.close();
    void hideDlgModal(dialog);
    if (getSid() === sid) return forceLogout(true, `KickandLogin ${how}`);
    // Meanwhile the player has logged in again.
    knowsSessionIsOver = false;
  };
  const text = 'Your account has been logged in on another device. You will be logged out in 5s.';
  void showDlgModal(
    dialog,
    {
      title: 'notice',
      content: `<p>${i18nTag(text)}</p>`,
      btnClass: 'oneButtons',
      btnOneText: 'logout',
      overlayClose: false,
    },
    {
      before({ me }) {
        me.querySelector('.modal-header .icon-cross')?.setAttribute('hidden', '');
        me.querySelector('.btn-one')?.insertAdjacentHTML(
          'beforeend',
          `<span>(<time-left>${NOTICE_SECONDS}</time-left>s)</span>`,
        );
      },
      btnOneClick: () => leave('click'),
    },
  );
  countDown(scope, NOTICE_SECONDS, (left) => {
    const shown = dialog.querySelector('time-left');
    if (shown) shown.textContent = String(left);
    if (left <= 0) leave('timer');
  });
}
