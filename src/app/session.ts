import type { RequestOf } from '../wire/http';
import type { GameUser, UserInfo } from '../wire/records';
import { $app } from './app';
import type { Session } from './contracts/shell';
import { addClickResize, yesnoBox } from './dialogs';
import { lineReport } from './lineReport';
import { getbandwidth } from './lines';
import { newDialog, showDlgModal } from './modal';
import { showNotice, showProgress } from './notices';
import { ajaxJsonp, formOf } from './requests';
import { atHome, screenName, screenOf } from './screens';
import type {} from './socialLogin';
import { store } from './store';
import { i18nTag, localize, translate } from './texts';

/** Who plays, for how long, by whose clock, and the ways out. */
const session: Session = {
  getSid: () => store.get<string>('sid') ?? '',
  getSessid: () => $app._sessid ?? null,
  loaded,
  extendSession,
  clearExtendSession,
  logout,
  forceLogout,
  forceLogoutNotice,
  setServerTime,
  getCurrentTime: () => Date.now() - serverTimeDiff,
  timeKnown: () => firstTime,
  getHeadUrl,
  getIngameHeadUrl: (head) => `${getHeadUrl(head)}?time=${Date.now()}`,
  updateProfile,
  getUserNetworkLatency,
};
Object.assign($app, session);

/* ---------- The page ---------- */

function loaded(): void {
  for (const icon of document.querySelectorAll<HTMLElement>('.icon-cross2')) bindClearIcon(icon);
  addClickResize(document.querySelectorAll<HTMLElement>('button'));
  showProgress(false);
  localize(document.body);
  if (!keepAlive && !screenOf().guests) extendSession();
}

// A link without a target leads nowhere: "#" alone would be the login page.
document.addEventListener('click', (event) => {
  if (event.target instanceof Element && event.target.closest('a[href="#"]')) event.preventDefault();
});

/** A cross at the end of a field empties it. */
function bindClearIcon(icon: HTMLElement): void {
  const before = [icon.previousElementSibling, icon.previousElementSibling?.previousElementSibling];
  const field = before.find((element) => element instanceof HTMLInputElement);
  if (!field) return;
  const update = () => {
    icon.hidden = field.value === '';
  };
  field.addEventListener('input', update);
  icon.onclick = () => {
    field.value = '';
    field.focus();
    update();
  };
  update();
}

/* ---------- Staying logged in ---------- */

const EXTEND_MS = 60_000;
/** So many reports use the same measurement of the lines. */
const REPORTS_A_MEASUREMENT = 5;

let keepAlive: ReturnType<typeof setInterval> | undefined;

/** Tells the service once a minute that the player is still here. */
function extendSession(): void {
  clearExtendSession();
  if (!store.get<GameUser>('gameUser')?.isLogin) {
    logout(false, 'app.func', { page: screenName() });
    return;
  }
  let reports = 0;
  keepAlive = setInterval(() => {
    if ($app.pauseAppTimer) return;
    if (atHome()) clearExtendSession();
    else $app.infoService.checkConnection();
    if (++reports > REPORTS_A_MEASUREMENT) {
      reports = 0;
      void getbandwidth();
    }
    void ajaxJsonp('extendSession.php', { ...lineReport(), crtUrl: $app.currentNetwork.url.api }, { quiet: true });
  }, EXTEND_MS);
}

function clearExtendSession(): void {
  clearInterval(keepAlive);
  keepAlive = undefined;
}

/* ---------- Ways out ---------- */

async function logout(confirm: boolean, pageLocation: string, param?: object): Promise<void> {
  if (confirm && !(await yesnoBox('Sure to logout?'))) return;
  const wasIn = !atHome();
  const heard = await endSession(confirm, pageLocation, param);
  // Who was sent out reads why, on the page that then opens.
  const reason = 'Your session is expired. Please relogin.';
  if (heard && !confirm) sessionStorage.setItem('farewell', reason);
  if (heard) location.reload();
  else if (wasIn && !confirm && !$app.partnerLaunch) showNotice({ msg: reason, class: 'warn' });
}

/** Without a question, and without waiting for the service to hear of it. */
function forceLogout(full: boolean, pageLocation: string): void {
  void endSession(full, pageLocation);
  if ($app.partnerLaunch) return;
  forget(full);
  location.reload();
}

/** True when the service has heard of it. */
async function endSession(full: boolean, pageLocation: string, param?: object): Promise<boolean> {
  if ($app.partnerLaunch) {
    alert(translate('you have been logged out!'));
    window.close();
    return false;
  }
  $app.hideMarquee();
  if (atHome()) return false;
  const heard = tellService({ pageLocation, ...(param && { param }) });
  location.hash = '#/';
  forget(full);
  clearExtendSession();
  $app.clubInfo?.clearClubInfoInterval();
  $app.infoService.disconnect();
  if ($app.gameTableFunc) $app.gameTableFunc.joinedTableList = [];
  return heard;
}

/** The message outlives the page. Any answer will do: a session that has ended already is as good. */
async function tellService(fields: RequestOf<'logout.php'>): Promise<boolean> {
  const body = formOf({ ...fields, _sessid: $app._sessid ?? store.get('_sessid'), sid: store.get('sid') });
  try {
    await fetch(`${$app.gameApiUrl}logout.php`, { method: 'POST', body, credentials: 'omit', keepalive: true });
    return true;
  } catch {
    return false;
  }
}

/** The session is over. When the player left by his own will, the device forgets him too. */
function forget(full: boolean): void {
  store.remove('sid', '_sessid', 'myClubsInfo');
  if (!full) return;
  store.remove('gameUser', 'headersParam');
  if (store.get('loginType') === 'fbLogin') {
    store.remove('atoken');
    globalThis.FB?.logout(() => {});
  }
  $app._sessid = undefined;
}

const NOTICE_SECONDS = 5;
let noticeShown = false;

/** Another device has the session. The player reads why he has to go. */
async function forceLogoutNotice(): Promise<void> {
  if (noticeShown) return;
  noticeShown = true;
  const dialog = await newDialog('forceLogoutModal');
  let left = NOTICE_SECONDS;
  const leave = (how: string) => {
    clearInterval(countdown);
    forceLogout(true, `KickandLogin ${how}`);
  };
  const countdown = setInterval(() => {
    left--;
    const shown = dialog.querySelector('time-left');
    if (shown) shown.textContent = String(left);
    if (left === 0) leave('timer');
  }, 1000);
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
        me.querySelector('.btn-one')?.insertAdjacentHTML('beforeend', `<span>(<time-left>${left}</time-left>s)</span>`);
      },
      btnOneClick: () => leave('click'),
    },
  );
}

/* ---------- The clock of the service ---------- */

let serverTimeDiff = 0;
let tellTime: () => void;
const firstTime = new Promise<void>((resolve) => {
  tellTime = resolve;
});

function setServerTime(ms: number): void {
  serverTimeDiff = Date.now() - ms;
  tellTime();
}

/* ---------- The player's record ---------- */

function getHeadUrl(head: string): string {
  return /^https?:/.test(head) ? head : $app.gameApiServer + head.replace(/^\//, '');
}

function updateProfile<Field extends keyof UserInfo>(field: Field, value: UserInfo[Field]): void {
  const user = store.get<GameUser>('gameUser');
  if (user) store.set('gameUser', { ...user, userInfo: { ...user.userInfo, [field]: value } });
}

/** Which way the player's connection takes, where an installation collects that. */
async function getUserNetworkLatency(uid: number | string): Promise<void> {
  if (!BUILD_SETTINGS.traceUrl) return;
  try {
    const data = await (await fetch(BUILD_SETTINGS.traceUrl, { credentials: 'omit' })).text();
    await ajaxJsonp('trace.php', { uid, data }, { quiet: true });
  } catch {
    // Nobody waits for it.
  }
}
