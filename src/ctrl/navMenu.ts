import { $app } from '../app/app';
import type { NavMenu } from '../app/contracts/lobby';
import { initialPage } from '../app/fragments';
import { checkNumCommas, displayNumber } from '../app/numbers';
import { store } from '../app/store';
import { translate } from '../app/texts';
import { lobbyRoute } from '../lobby/page';
import type { Id } from '../wire/basics';
import type { MyClubsInfo } from '../wire/http/lobby';
import type { GameUser } from '../wire/records';

/** Header and footer of the lobby, and the pop-ups above its pages. */
const navMenu: NavMenu = {
  makeHeaderAndFooter,
  showAllNavMenu: () => showFrame(true),
  hideAllNavMenu: () => showFrame(false),
  hideAllMainAreaTag,
  setPageTitle,
  setBackRedirect,
  setHeader,
  updateHeader,
  setMenu,
  makePopupIframe() {},
  makePopupWarning() {},
  async makePopupXERates() {},
};
$app.navMenu = navMenu;

const find = <E extends HTMLElement>(selector: string) => document.querySelector<E>(selector);

async function makeHeaderAndFooter(): Promise<void> {
  const parts = await Promise.all([
    initialPage('navHeader', 'dist/html/lobby_header.html'),
    initialPage('navFooter', 'dist/html/lobby_footer.html'),
  ]);
  for (const part of parts) {
    if (!part || part.isConnected) continue;
    part.hidden = true;
    document.body.append(part);
  }
}

function showFrame(visible: boolean): void {
  for (const part of document.querySelectorAll<HTMLElement>('#mainNavHeader, #mainNavFooter')) part.hidden = !visible;
}

/** The pages in their container, and those beside it. */
function hideAllMainAreaTag(): void {
  const pages = '#mainArea > :not(.fq-pages-container), #mainArea > .fq-pages-container > *';
  for (const page of document.querySelectorAll<HTMLElement>(pages)) page.hidden = true;
}

/* ---------- Header ---------- */

function setPageTitle(title?: string): void {
  for (const [header, visible] of [
    ['#royalHeader', !title],
    ['#normalHeader', Boolean(title)],
  ] as const) {
    const element = find(header);
    if (element) element.hidden = !visible;
  }
  document.body.classList.toggle('plain-header', Boolean(title));
  write('pageTitle', translate(title));
}

function setBackRedirect(route?: string): void {
  find('#royalHeader')?.classList.toggle('back', Boolean(route));
  for (const button of document.querySelectorAll<HTMLElement>('#mainNavHeader .round-btn')) {
    button.onclick = () => {
      $app.playSound('glassTick');
      if (route !== 'back') location.hash = route ?? lobbyRoute();
      else if (history.length > 1) history.back();
      else location.hash = lobbyRoute();
    };
  }
}

function setHeader(info: MyClubsInfo): void {
  const user = store.get<GameUser>('gameUser')?.userInfo;
  write('username', user?.name ?? '');
  const photo = find<HTMLImageElement>('#royalHeader .photo');
  if (photo && user?.head) photo.src = $app.getHeadUrl(user.head);
  write('player-jackpot-tickets', checkNumCommas(info.jTix));
  write('player-lottery-tickets', checkNumCommas(info.lTix));
  updateHeader(info);
}

function updateHeader(info: MyClubsInfo): void {
  write('online-players', checkNumCommas(info.onlinePlayers));
  write('player-gems', checkNumCommas(info.gem));
  const club = $app.clubInfo.getClubInfoById(store.get<Id>('cid') ?? '');
  if (!club) return;
  const credit = checkNumCommas(displayNumber(club.credit, $app.lobbyDecimal, $app.lobbyDecimal));
  write('player-credits', `${credit} ${store.get<string>('userExCode') ?? ''}`);
}

function write(id: string, text: string): void {
  const element = document.getElementById(id);
  if (element && element.textContent !== text) element.textContent = text;
}

/* ---------- Footer ---------- */

function setMenu(tab: number): void {
  for (const link of document.querySelectorAll('#navMenuBtn a')) {
    link.classList.toggle('active', link.getAttribute('tab') === String(tab));
  }
}
