/*
 * Puts the lobby's header and footer into the page and offers, as `$app.navMenu`, the functions
 * that show, hide and fill them. Most of these look their elements up at each call, so a call made
 * before the elements are in the page has no effect and isn't made up for later. The header is
 * filled through the watcher of the club info, while the footer gets its handlers once, when it is
 * attached, and where there is a web store also a timer for the red dot.
 */
import { $app } from '../app/app';
import type { NavMenu } from '../app/contracts/lobby';
import { showImage, write } from '../app/pages/elements';
import { initialPage } from '../app/pages/fragments';
import { currentClub, lobbyRoute, screenOf } from '../app/pages/screens';
import { ajaxJsonp } from '../app/requests';
import { store } from '../app/store';
import { checkNumCommas } from '../app/texts/numbers';
import { translate } from '../app/texts/texts';
import { FooterTab } from '../lobby/page';
import { makePopupIframe, openEvents } from '../lobby/parts/events';
import { makePopupHalloween } from '../lobby/parts/notes';
import type { MyClubsInfo } from '../wire/http/lobby';
import { balances } from './balances';

/** The header and footer of the lobby. `NavMenu` tells what each function does. */
const navMenu: NavMenu = {
  makeHeaderAndFooter,
  showAllNavMenu: (withFooter = true) => showFrame(true, withFooter),
  hideAllNavMenu: () => showFrame(false, false),
  hideAllMainAreaTag,
  showTagById: (id) => setShown(`#${id}`, true),
  hideTagById: (id) => setShown(`#${id}`, false),
  showMainAreaPage: (id) => setShown(`#mainArea #${id}`, true),
  showMenuOverlay: () => setShown('#lobbyOverlay', true),
  hideMenuOverlay,
  setMenuOverlay,
  setPageTitle,
  // Writes only the text. Unlike `setPageTitle`, it doesn't switch between the royal and the
  // normal header.
  setClubTitle: () =>
    write(document.querySelector('#pageTitle'), translate($app.clubInfo.getClubInfoById(currentClub())?.name, 'upper')),
  setMainContentPadding,
  setBackRedirect,
  setMenu,
  makePopupHalloween,
  makePopupIframe,
};
$app.navMenu = navMenu;

async function makeHeaderAndFooter(): Promise<void> {
  const [header, footer] = await Promise.all([
    initialPage('navHeader', 'dist/html/lobby_header.html'),
    initialPage('navFooter', 'dist/html/lobby_footer.html'),
  ]);
  // An element that is already in the page is skipped; otherwise a further call would register
  // `fillHeader` once more.
  if (header && !header.isConnected) {
    document.body.prepend(header);
    $app.clubInfo.watch(fillHeader);
  }
  if (footer && !footer.isConnected) {
    document.body.append(footer);
    // Comes after the header is in place, because `bindFooter` also hides the tickets in
    // `#royalHeader`, which it seeks in the whole document.
    bindFooter(footer);
  }
}

const findAll = (selector: string) => document.querySelectorAll<HTMLElement>(selector);

function setShown(selector: string, isShown: boolean): void {
  for (const element of findAll(selector)) element.hidden = !isShown;
}

function showFrame(withHeader: boolean, withFooter: boolean): void {
  setShown('#mainNavHeader', withHeader);
  setShown('#mainNavFooter', withFooter);
}

function hideMenuOverlay(): void {
  setShown('#lobbyOverlay, #royalMenuUL ul', false);
  // Only entries with a submenu lose their mark; an active entry without one keeps it.
  for (const entry of findAll('#royalMenuUL .active:has(ul)')) entry.classList.remove('active');
}

function setMenuOverlay(): void {
  // Assigning `onclick` replaces the former handler, so repeated calls don't pile up.
  for (const overlay of findAll('#lobbyOverlay')) overlay.onclick = hideMenuOverlay;
}

/** Hides all pages, also those without header and footer, such as the login page. */
function hideAllMainAreaTag(): void {
  // The container itself is left out: showing a page clears `hidden` on that page alone, which
  // would not help inside a hidden container.
  setShown('.fq-pages-container > *, #mainArea > :not(.fq-pages-container)', false);
}

/** The room above the pages in a phone's pixels when none is told. */
const DEFAULT_PADDING = 64;
const PIXELS_PER_REM = 16;

function setMainContentPadding(pixels = -1): void {
  // Zero is a real padding; only a negative number means the default, 64 / 16 = 4rem.
  const padding = pixels < 0 ? DEFAULT_PADDING : pixels;
  for (const pages of findAll('.fq-pages-container')) pages.style.paddingTop = `${padding / PIXELS_PER_REM}rem`;
}

/* ---------- Header ---------- */

function setPageTitle(title?: string): void {
  // An empty title counts as none and brings the royal header back.
  const isPlain = Boolean(title);
  setShown('#royalHeader', !isPlain);
  setShown('#normalHeader', isPlain);
  document.body.classList.toggle('plain-header', isPlain);
  write(document.querySelector('#pageTitle'), translate(title));
}

function setBackRedirect(route?: string): void {
  for (const header of findAll('#mainNavHeader > *')) header.classList.toggle('back', Boolean(route));
  for (const button of findAll('#mainNavHeader .round-btn')) {
    button.onclick = () => {
      $app.playSound('glassTick');
      // With a single entry in the history there is nothing to go back to, so 'back' then leads to
      // the lobby, as does a missing route.
      if (route === 'back' && history.length > 1) history.back();
      else location.hash = !route || route === 'back' ? lobbyRoute() : route;
    };
  }
}

function fillHeader(info: MyClubsInfo): void {
  const user = store.get('gameUser')?.userInfo;
  const { credit, gems, jackpotTickets, lotteryTickets } = balances(info, currentClub(), $app.lobbyDecimal);
  // Without `credit` its key is left out, and the element keeps the text it had.
  const texts = {
    username: user?.name ?? '',
    'player-gems': gems,
    'player-jackpot-tickets': jackpotTickets,
    'player-lottery-tickets': lotteryTickets,
    'online-players': checkNumCommas(info.onlinePlayers),
    ...(credit && { 'player-credits': credit }),
  };
  for (const [id, text] of Object.entries(texts)) write(document.getElementById(id), text);
  // The style sheet fits credit and gems to their room by the number of their letters.
  const money = document.querySelector<HTMLElement>('#royalHeader .money');
  // Has to follow the writing of the texts, since it counts what they hold. Commas count as well:
  // "1,250" has 5 letters.
  money?.style.setProperty('--letters', String(money.textContent.replace(/\s/g, '').length));
  const photo = document.querySelector<HTMLImageElement>('#royalHeader .photo');
  const address = user?.head && $app.getHeadUrl(user.head);
  if (photo && address) showImage(photo, address);
}

/* ---------- Footer ---------- */

function setMenu(tab: number): void {
  for (const link of findAll('#navMenuBtn a')) {
    // The attribute is text and `tab` a number, hence the conversion. A number that no link has
    // leaves all tabs inactive.
    const isActive = link.getAttribute('tab') === String(tab);
    link.classList.toggle('active', isActive);
    link.ariaCurrent = isActive ? 'page' : null;
  }
}

const RED_DOT_MS = 30_000;

function bindFooter(footer: HTMLElement): void {
  const link = (type: string) => footer.querySelector<HTMLAnchorElement>(`[type="${type}"]`);
  const [lobby, events, cashier, tutorials] = [link('lobby'), link('events'), link('cashier'), link('tutorials')];

  // Where there is no cashier, the tutorials have its place.
  const { showCashier } = $app.lgParamSetting;
  if (cashier) cashier.hidden = !showCashier;
  if (tutorials) tutorials.hidden = Boolean(showCashier);
  lobby?.addEventListener('click', (event) => {
    event.preventDefault();
    location.hash = lobbyRoute();
  });

  // Events and tickets belong to the web store.
  if (!BUILD_SETTINGS.hasGameStore) {
    // Returns before the click handler and the timer are set up, so without a store the red dot is
    // never asked for.
    footer.querySelector('#navMenuBtn')?.classList.add('no-store');
    events?.remove();
    setShown('#royalHeader .tickets', false);
    return;
  }
  events?.addEventListener('click', (event) => {
    event.preventDefault();
    setMenu(FooterTab.events);
    // The player comes back to the lobby when he closes them.
    void openEvents(() => {
      location.hash = lobbyRoute();
      setMenu(FooterTab.lobby);
    });
  });
  // The first question goes out at once, as the interval waits 30 seconds before its first run.
  void showRedDot();
  setInterval(showRedDot, RED_DOT_MS);
}

/** Shows a red dot on the events tab as long as something that the web store shows is unread. */
async function showRedDot(): Promise<void> {
  // Only this round is skipped. The timer runs on, so the dot is looked up again after a login.
  if (!$app.getSid() || screenOf().isForGuests) return;
  // Runs in the background every half minute, so neither progress nor a failure may disturb the
  // player.
  const reply = await ajaxJsonp('store/getTabsRedDot.php', {}, { hidesProgress: true, hidesFailure: true });
  // Without data the dot stays as it was.
  if (!reply?.data) return;
  const { event, news, ...others } = reply.data;
  // Events and news count only if the setting shows them. With event 2, news 1 and another count
  // of 0, the sum is 3 with the setting and 0 without it.
  const counts = [...Object.values(others), ...($app.lgParamSetting.showStoreEventsNews ? [event, news] : [])];
  // A count that is no number adds 0; a single NaN would spoil the sum and hide the dot.
  const unread = counts.reduce((sum, count) => sum + (Number(count) || 0), 0);
  document.querySelector('#navMenuBtn [type="events"]')?.classList.toggle('reddot', unread > 0);
}
