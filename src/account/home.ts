import { $app, AppType } from '../app/app';
import type { PartnerLaunch } from '../app/contracts/shell';
import { showDlgCommon } from '../app/dialogs/dialogs';
import { showNotice } from '../app/dialogs/notices';
import { isSet } from '../app/flags';
import { find, finder } from '../app/pages/elements';
import { initialPage } from '../app/pages/fragments';
import { isAtLogin } from '../app/pages/screens';
import { store } from '../app/store';
import { i18nTag } from '../app/texts/texts';
import { copyrightLine } from './copyrightLine';
import { onSubmit } from './onSubmit';

/** The time after which the login page is asked for again when it could not be had. */
const RETRY_MS = 3000;

/** The login page. A player who comes from a partner's site is logged in without seeing it. */
$app.routes.home = async () => {
  const { partnerLaunch } = $app;
  if (partnerLaunch) {
    if (!(await $app.partnerLogin(partnerLaunch))) offerReload(partnerLaunch);
    return;
  }
  await showPage();
  if ($app.appType !== AppType.club) logInAgain();
};

/**
 * Offers another try when the login by a partner has failed, since the page has nothing else to press. It uses the reply
 * to the launch again, if that can still let the player in: a new start sends the partner's key a second time,
 * which may be refused.
 */
function offerReload({ reply, isOver }: PartnerLaunch): void {
  const content = i18nTag('Failed to load data. Please try again later.');
  void showDlgCommon(
    { title: 'notice', content, btnClass: 'oneButtons', btnOneText: 'reload', overlayClose: false },
    { onClose: () => (reply.user && !isOver ? void $app.routes.home?.() : location.reload()) },
  );
}

/** Logs the player of the last session in again, without his password. The club edition never does so. */
function logInAgain(): void {
  if (!store.get('gameUser')?.isLogin) return;
  const token = store.get('headersParam');
  if (store.get('loginType') === 'fbLogin') void $app.socialLogin();
  else if (token) void $app.login(store.get('loginUser')?.acc ?? '', '', token);
}

/** Why the player was logged out just before the client started anew: he reads it on the login page, once. */
let farewell = store.get('farewell');
store.remove('farewell');

async function showPage(): Promise<void> {
  const page = await initialPage('home', 'dist/html/lobby_home.html');
  if (!page) {
    // The page is tried again by itself, since there is nothing else to see.
    setTimeout(() => isAtLogin() && void showPage(), RETRY_MS);
    return;
  }
  // The player may have gone on to another page.
  if (!isAtLogin()) return;
  if (!page.isConnected) build(page);
  $app.clubInfo?.clearClubInfoInterval();
  $app.navMenu?.hideAllNavMenu();
  $app.navMenu?.hideAllMainAreaTag();
  page.hidden = false;
  // The player may have registered meanwhile, so his name is read anew.
  const name = find<HTMLInputElement>(page, '#loginUsername');
  name.value = store.get('loginUser')?.acc ?? name.value;
  $app.loaded();
  greet(page);
}

interface LoginForm {
  username: HTMLInputElement;
  password: HTMLInputElement;
  /** "Remember me", of which only the tick is kept: the name is remembered anyhow, the password never. */
  savePwdBox: HTMLInputElement;
}

function build(page: HTMLElement): void {
  document.querySelector('#mainArea')?.append(page);
  const form = find<HTMLFormElement>(page, 'form');
  const field = finder<HTMLInputElement>(form);
  const fields = {
    username: field('#loginUsername'),
    password: field('#loginPassword'),
    savePwdBox: field('#savePwdBox'),
  };
  fields.savePwdBox.checked = isSet(store.get('savePwd'));
  // In spite of its name, `createAccount` decides about this link alone.
  find(page, '#forgotPwA').hidden = !$app.createAccount;
  onSubmit(form, () => logIn(fields));
  const texts = {
    '#homeTitle': $app.appModelName,
    '#creditsLine': copyrightLine(2024),
    '#version-number': `v${$app.version}`,
  };
  for (const [selector, text] of Object.entries(texts)) {
    const element = page.querySelector(selector);
    if (element) element.textContent = text;
  }
}

/**
 * Puts the focus in the first empty field, but not on touch screens, where a keyboard would cover part of the page; and
 * tells a player who was logged out why.
 */
function greet(page: HTMLElement): void {
  const empty = [...page.querySelectorAll<HTMLInputElement>('.field input')].find((field) => !field.value);
  if (matchMedia('(hover: hover)').matches) empty?.focus();
  if (farewell) showNotice({ msg: farewell, duration: 'slow', class: 'error' });
  farewell = undefined;
}

async function logIn({ username, password, savePwdBox }: LoginForm): Promise<void> {
  store.set('loginUser', { acc: username.value });
  store.set('savePwd', savePwdBox.checked ? 1 : 0);
  if (await $app.login(username.value, password.value)) password.value = '';
}
