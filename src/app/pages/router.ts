import { $app } from '../app';
import type { Routes } from '../contracts/lobby';
import { hideDlgOther } from '../dialogs/dialogs';
import { fetchPart } from '../onDemand';
import { isLoggedIn } from '../session/sessionIds';
import { screenName, screenOf } from './screens';
// The history is put right before a page opens: that module's listener for new addresses has to come first.
import './backButton';

/**
 * The addresses of the pages. A part with a colon is handed to the page. An address that is not in the table leads
 * home.
 */
const ROUTES: Record<string, keyof Routes> = {
  '/': 'home',
  '/home': 'home',
  '/init_profile': 'init_profile',
  '/regist': 'regist',
  '/fbregist': 'fbregist',
  '/reset_pswd': 'reset_pswd',
  '/lb_resetpw_setnew': 'lb_resetpw_setnew',
  '/lb_verifycode': 'lb_verifycode',
  '/lb_verifypin': 'lb_verifypin',
  '/pwa': 'pwa',

  '/gamelist/:cid': 'gamelist',
  '/gamepage/:gid/:aof': 'gamepage',
  // The page of the tables reads none of these parts: the tables to open stand in the stored records.
  '/gametable/:gid/:tid/:unused/:isLudo': 'gametable',
  '/gametable/:isPop': 'gametable',
  '/gametable': 'gametable',
  '/leaderboard': 'leaderboard',
  '/jackpot': 'jackpot',
  '/tutorials': 'tutorials',
  '/tournament/tournament_home/:cid': 'tournament_home',
  '/tournament/lobby_tourney-joined/:cid': 'lobby_tourneyJoined',
  '/tournament/tournament_event/:cid/:tyid/:isCompleted': 'tournament_event',

  '/profile': 'profile',
  '/update_profile': 'update_profile',
  '/update_head': 'update_head',
  '/display_photo': 'display_photo',
  '/updatepwd': 'updatepwd',
  '/preferences': 'preferences',
  '/feedback': 'feedback',
  '/inboxmsg/:cid': 'inboxmsg',
  '/terms_service': 'terms_service',
  '/privacy_policy': 'privacy_policy',
  '/version_info': 'version_info',
  '/store': 'store',
  '/lb_cashier': 'lb_cashier',
  '/club_statement/:cid/:week': 'club_statement',
  '/club_statement_detail/:cid/:dt/:week': 'club_statement_detail',
  '/create_club': 'create_club',
  '/manage_club/:cid': 'manage_club',
  '/manage_players/:cid': 'manage_players',
  '/manage_nick': 'manage_nick',

  '/tambola/lobby/:cid': 'lb_tblLobby',
  '/tambola/tbl_statement/:cid': 'lb_tblStatement',
  '/tambola/tbl_createprofile/:cid': 'lb_tblCreateProfile',
  '/tambola/tbl_gametable/:tid': 'tambola_gametable',
};

const patterns = Object.entries(ROUTES).map(([path, page]) => ({
  page,
  matches: new RegExp(`^${path.replace(/:\w+/g, '([\\w.%()-]+)')}$`),
}));

/** The page that an address asks for, with the parts of the address that are handed to it. */
export function findRoute(hash: string): { page: keyof Routes; values: string[] } | undefined {
  const path = hash.replace(/^#?\/?/, '/').replace(/\?.*/, '');
  for (const { page, matches } of patterns) {
    const found = matches.exec(path);
    if (found) return { page, values: found.slice(1) };
  }
  return undefined;
}

let fetchPages: () => Promise<unknown> = async () => {};

/**
 * Opens the page of the address, now and whenever it changes. `loadPages` brings those that are not there yet. Resolves
 * when the first address has opened its page or led home.
 */
export async function startRouter(loadPages = fetchPages): Promise<void> {
  fetchPages = loadPages;
  window.addEventListener('hashchange', dispatch);
  if (location.hash.length < 2) history.replaceState(null, '', '#/');
  await dispatch();
}

let isPageShown = false;

async function dispatch(): Promise<void> {
  const address = location.hash;
  const route = findRoute(address);
  if (route && !$app.routes[route.page]) {
    await fetchPart(fetchPages());
    // The player may have gone on to another page.
    if (location.hash !== address) return;
  }
  const page = route && ($app.routes[route.page] as ((...values: string[]) => unknown) | undefined);
  const isAllowed = screenOf().isForGuests || isLoggedIn();
  if (!page || !isAllowed) {
    location.hash = '#/';
    endSessionServices();
    return;
  }
  if (isPageShown) leavePage();
  isPageShown = true;
  const opened = page(...route.values);
  enterPage();
  await opened;
}

/**
 * Closes the open tables, unless the next page is theirs. `screenName` tells the next page already, since the address
 * has changed.
 */
function leavePage(): void {
  window.scrollTo(0, 0);
  if (screenName() === 'gametable') return;
  for (const table of [...($app.gameTable ?? [])].reverse()) {
    table.destroy();
    $app.gameTable.splice($app.gameTable.indexOf(table), 1);
  }
  // No table is on its way any more.
  $app.addingTid = 0;
}

function enterPage(): void {
  const { hasNotices, info, stage } = screenOf();
  const inGame = stage === 'game';
  show('#gameStage', inGame);
  show('div.fq-pages-fixed', !inGame);
  show('div.fq-pages-container', !inGame);
  if (!inGame) hideDlgOther();

  if (stage === 'game') $app.stage?.enterGame();
  if (stage === 'lobby') $app.stage?.enterLobby();

  if (hasNotices) $app.startMarqueeInterval();
  else $app.hideMarquee();
  // This fetches the web store's page of events ahead, out of sight.
  if (hasNotices && isLoggedIn()) void $app.navMenu?.makePopupIframe();
  if (info === 'on') $app.infoService.connect();
  if (info === 'off') endSessionServices();
  $app.iniAppLiveStream();
}

function endSessionServices(): void {
  $app.hideMarquee();
  $app.infoService.disconnect();
  $app.tournamentFunc?.forgetSeats();
}

function show(selector: string, visible: boolean): void {
  for (const element of document.querySelectorAll<HTMLElement>(selector)) element.hidden = !visible;
}
