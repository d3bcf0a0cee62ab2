import { sha512 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import type { ApiReply, Id } from '../../wire/basics';
import type { LoginReply, LoginRequest } from '../../wire/http/session';
import type { GameUser } from '../../wire/records';
import { $app, AppType } from '../app';
import type { Login, PartnerLaunch } from '../contracts/shell';
import { showDlgCommon, yesnoBox } from '../dialogs/dialogs';
import { showNotice } from '../dialogs/notices';
import { isSet } from '../flags';
import { isGame } from '../GameType';
import { getGuid } from '../helpers';
import { MAIN_CLUB, sameId } from '../ids';
import { pushToken } from '../nativeShell';
import { onDemand } from '../onDemand';
import { ajaxJsonp, endsSession, openMaintenancePage, refusalOf } from '../requests';
import { device } from '../settings';
import { lineReport } from '../start/lineReport';
import { store } from '../store';
import { NOT_AVAILABLE } from '../texts/numberedKeys';
import { escapeHtml, translate } from '../texts/texts';
import { loginNotice, receiveGem } from './loginNotice';
import { keepSessionIds, sessionFields } from './sessionIds';

/** The ways to log in, what the player gets and reads after it, and the offer of a newer client. */
const loginService: Login = {
  login,
  loginVXK,
  socialLogin,
  partnerLogin,
  loginNotice,
  receiveGem,
  offerUpdate,
  ...onDemand(['updateApp'], () => import('../extras/updateApp')),
};
Object.assign($app, loginService);

function login(account: string, password: string, token?: string): Promise<boolean> {
  return loginAt($app.appLogin && $app.env === 'prod' ? 'apis/ZQK/' : 'login.php', account, password, token);
}

/**
 * Logs in as `login` does, but never sends the password as it was typed. A player whom a partner has sent is let in
 * as by `partnerLogin`, but only if he has a club to begin in. Nothing in this edition calls this function.
 */
async function loginVXK(account: string, password: string, token?: string): Promise<boolean> {
  const launch = $app.partnerLaunch;
  if (!launch) return loginAt('login.php', account, password, token);
  if (Number(launch.reply.user?.iniClubID) > 0) return partnerLogin(launch);
  alert('Invalid cid, please contact customer service. [7800]');
  return false;
}

type LoginEndpoint = 'login.php' | 'apis/ZQK/';

async function loginAt(endpoint: LoginEndpoint, account: string, password: string, token?: string): Promise<boolean> {
  $app.clearExtendSession();
  store.set('loginType', 'normal');
  return continueLogin(await requestLogin(endpoint, account, password, token));
}

async function socialLogin(): Promise<boolean> {
  const { fbAppId } = BUILD_SETTINGS;
  if (!fbAppId) {
    showNotice({ msg: NOT_AVAILABLE, class: 'warn' });
    return false;
  }
  const { askWithFacebook } = await import('./socialLogin');
  const reply = await askWithFacebook(fbAppId);
  if (isSet(reply?.isUm)) {
    openMaintenancePage();
    return false;
  }
  if (reply && endsSession(reply, sessionFields()._sessid)) return false;
  const code = refusalOf(reply);
  if (reply && code) {
    if (!explainRefusal(code, reply)) showNotice({ msg: reply.errMsg || 'errDefault', class: 'error' });
    return false;
  }
  $app.clearExtendSession();
  store.set('loginType', 'fbLogin');
  return continueLogin(reply);
}

/**
 * Lets a player in after the service has accepted him; where another device has his account, he is asked first. False
 * when he does not come in.
 */
async function continueLogin(reply: (LoginReply & ApiReply) | undefined): Promise<boolean> {
  if (!reply || isNobody(reply)) return false;
  remember(reply);
  if (isSet(reply.duplicateUser) && !(await takeOver())) return false;
  return enter(reply, firstPage(reply.user.iniClubID));
}

async function partnerLogin({ reply, gid, aof }: PartnerLaunch): Promise<boolean> {
  if (isNobody(reply)) return false;
  remember(reply);
  store.set('loginType', 'normal');
  // The partner's game opens with its stakes, even if the tile that was tapped last was one of tournaments.
  if (!reply.returnTables?.length) store.set('showArea', 'quick');
  if (!(await enter(reply, firstPage(reply.user.iniClubID, gid, aof)))) return false;
  // The same reply lets the player in again when he comes back to the login page. By then these fields are out of date.
  Object.assign(reply, { nickNames: undefined, popupMsg: undefined, addGem: undefined });
  // The tables of a player without a photo open only after his first profile.
  if (Number(reply.user.hasHead)) reply.returnTables = undefined;
  return true;
}

/** Whether an answer names no player; then a notice tells of the failure. */
function isNobody({ user, errMsg }: LoginReply & ApiReply): boolean {
  if (!user) showNotice({ msg: errMsg || 'errDefault', class: 'error' });
  return !user;
}

/* ---------- Asking the service ---------- */

async function requestLogin(
  endpoint: LoginEndpoint,
  account: string,
  password: string,
  token?: string,
): Promise<(LoginReply & ApiReply) | undefined> {
  const deviceToken = await pushToken();
  const fields: LoginRequest = {
    acc: account,
    pwd: password && bytesToHex(sha512(utf8ToBytes(password))),
    t1: getGuid(),
    vs: $app.version,
    fuv: $app.forceUpdateVersion,
    isApp: globalThis.nativeShell ? 1 : 0,
    uuid: device.uuid,
    model: device.model || 'Browser',
    ...lineReport(),
    ...(deviceToken && { deviceToken }),
    ...(token && { ltoken: token }),
  };
  // The endpoint for apps takes the password as it was typed, and the same `id` from all players.
  if (endpoint === 'apis/ZQK/')
    return ajaxJsonp(endpoint, { ...fields, pwd: password, id: 99 }, { refused: explainRefusal });
  return ajaxJsonp(endpoint, fields, { refused: explainRefusal });
}

/** Does what the code of a refused login asks for. True when no further notice shall show. */
function explainRefusal(code: string, reply: ApiReply): boolean {
  if (code === '3') {
    showNotice({ msg: 'Invalid account name or password', class: 'error' });
    return true;
  }
  if (code === '169') return offerUpdate(code, reply);
  // This is the token with which an app logs in by itself: it is not tried again.
  store.remove('headersParam');
  // This code leads to the login page without a word.
  if (code === '8100') {
    location.hash = '#/home';
    return true;
  }
  const field = document.querySelector<HTMLInputElement>('#loginPassword');
  if (field) field.value = '';
  // The service's own words show as well.
  offerUpdate(code, reply);
  return false;
}

/** Offers the player a newer client: 168 asks for a new app, 169 for a reload of the page. False for any other code. */
function offerUpdate(code: string, { version = '' }: ApiReply): boolean {
  if (code !== '168' && code !== '169') return false;
  // A client that is installed as a page gets its new version by a reload, too.
  const needsNewApp = code === '168' && $app.appMode !== 'pwa';
  const text =
    code === '168'
      ? 'Please update to the latest version available <br>'
      : 'Please reload to update to the latest version <br>';
  showDlgCommon(
    {
      title: 'update available',
      content: `<div class="jsContent">${translate(text)} (v${escapeHtml(version)}).</div>`,
      btnClass: 'oneButtons',
      btnOneText: code === '168' ? 'update' : 'reload',
      overlayClose: false,
    },
    { btnOneClick: () => (needsNewApp ? $app.updateApp() : location.reload()) },
  );
  return true;
}

/* ---------- The session ---------- */

function remember(reply: LoginReply): void {
  const { userID } = reply.user;
  const lastPlayer = store.get('gameUser')?.userID;
  keepSessionIds(reply);
  // The tables and balances of another player, who used this window before, are forgotten.
  if (!sameId(lastPlayer, userID)) {
    store.remove('gameUser', 'gameTable', 'myClubsInfo');
    $app.clubInfo?.clearClubInfoInterval();
  }
  // The names that a player gives others outlast his logout.
  if (!sameId(lastPlayer ?? store.get('nickNameOwner'), userID)) {
    store.remove('nickNameList');
    $app.nickNameList = {};
  }
  store.set('nickNameOwner', userID);
  store.set('canSetName', reply.canSetName);
  store.set('userExCode', reply.user.clubExCode);
  // These records say that the Halloween greeting and the rules of fair play are unseen. The client never reads them.
  store.set('halloweenShow', 1);
  store.set('warningShow', 1);
}

/** Asks the player whether this device goes on, when another one has the account. */
async function takeOver(): Promise<boolean> {
  const question = 'Your account is currently logged in on another device. Do you wish to continue?';
  if (await yesnoBox(question)) {
    return Boolean(await ajaxJsonp('kickAndLogin.php', { sid: $app.getSid() }));
  }
  $app.forceLogout(true, 'kickAndLogin close');
  return false;
}

/**
 * Stores who has logged in, and brings him to the choice of a missing name or photo, to his tables, or to `page`. False
 * when the service does not tell who he is.
 */
async function enter(reply: LoginReply, page: string): Promise<boolean> {
  const { user } = reply;
  const returnTables = reply.returnTables ?? [];
  $app.pauseAppTimer = 0;
  if (reply.nickNames) {
    $app.nickNameList = reply.nickNames;
    store.set('nickNameList', reply.nickNames);
  }
  store.set('cid', user.iniClubID || MAIN_CLUB);
  // The preferences, which are fetched below, leave this out for a player who has never set it.
  store.remove('autoReBuyParam');
  // Apps log in by themselves the next time.
  if (globalThis.nativeShell && reply.ltoken) store.set('headersParam', reply.ltoken);

  const [info] = await Promise.all([ajaxJsonp('getInfo.php', {}), $app.getUserPreferencesSettings()]);
  if (!info?.user) return false;
  // In some editions the service says which languages there are.
  if (info.user.langs && $app.appType !== AppType.anonymous && !$app.velkarmode) $app.langs = info.user.langs;
  const gameUser: GameUser = {
    sid: reply.sid,
    ...(reply.token1 && { t1: reply.token1 }),
    userID: user.userID,
    userName: user.userName,
    credit: user.credit,
    selfClubID: user.selfClubID,
    iniClubID: user.iniClubID,
    isLogin: true,
    userInfo: info.user,
  };
  store.set('gameUser', gameUser);
  store.copyToDevice();
  loginNotice(reply);

  if (store.get('loginType') === 'fbLogin') {
    // A player from Facebook needs no photo, only a name; and he is not asked for it when he goes back to his tables.
    if (!info.user.name && !returnTables.length) {
      location.hash = '#/fbregist';
      return true;
    }
  } else if (!Number(user.hasHead)) {
    $app.returnTables = returnTables;
    location.hash = '#/init_profile';
    return true;
  }
  if (returnTables.length) store.set('gameTable', returnTables);
  location.hash = returnTables.length ? '#/gametable' : page;
  $app.extendSession();
  return true;
}

/**
 * The games that partners call by numbers of their own, as the address of a game page has them: the game, and 0 for
 * tables that are not all in or fold.
 */
const PARTNER_GAMES: Record<string, string> = { 991: '1/0', 993: '3/0', 996: '6/0' };

/**
 * The address of the page that a player sees after his login, in this club: tambola where there is nothing else, the
 * game that his partner names, or the list of games. Ludo has no page of its own.
 */
export function firstPage(club: Id | undefined, gid = '0', aof = '0'): string {
  if ($app.isOnlyTbl) return `#/tambola/${$app.firstLogin ? 'tbl_createprofile' : 'lobby'}/${club || MAIN_CLUB}`;
  if (!Number(gid) || isGame(gid, 'LudoKing')) return `#/gamelist/${club || MAIN_CLUB}`;
  return `#/gamepage/${PARTNER_GAMES[gid] ?? `${gid}/${aof || 0}`}`;
}
