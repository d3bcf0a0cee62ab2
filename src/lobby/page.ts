import { $app } from '../app/app';
import { withProgress } from '../app/dialogs/progress';
import { find } from '../app/pages/elements';
import { initialPage } from '../app/pages/fragments';
import { createScope, type Scope } from '../app/scope';
import '../styles/lobby.css';
import type { LgParamSetting } from '../wire/settings';
import { reloadOffer } from './parts/reloadOffer';

/**
 * Opens a page between the lobby's header and footer. Resolves with undefined when the page could not be had, or when
 * the player has gone on to another. The route of such a page calls it:
 *
 *     $app.routes.jackpot = async () => {
 *       const page = await openPage({ key: 'jackpot', path: 'dist/html/lobby_jackpot.html', back: lobbyRoute(), build });
 *       page?.view.selectNav(GameType.Holdem1);
 *     };
 */
export async function openPage<View = void>(options: PageOptions<View>): Promise<Page<View> | undefined> {
  current?.close();
  const scope = createScope();
  current = scope;
  const visit = { scope, isOpen: true };
  scope.add(() => {
    visit.isOpen = false;
  });
  const address = location.hash;
  scope.listen(window, 'hashchange', () => {
    if (location.hash !== address) scope.close();
  });

  const [root] = await withProgress(
    Promise.all([initialPage(options.key, options.path), $app.navMenu.makeHeaderAndFooter()]),
  );
  if (!visit.isOpen) return undefined;
  if (!root) {
    const offer = reloadOffer(() => dispatchEvent(new HashChangeEvent('hashchange')));
    container().append(offer);
    scope.add(() => offer.remove());
    show(offer, address, options);
    return undefined;
  }
  if (!root.isConnected) {
    container().append(root);
    removeSwitchedOff(root);
    views.set(root, options.build?.(root));
  }
  const page = Object.assign(visit, { root, view: views.get(root) as View });
  options.enter?.(page);
  show(root, address, options);
  return page;
}

/** The tabs of the lobby's footer, by the numbers in its markup. */
export const FooterTab = {
  lobby: 1,
  /** The tab of the cashier. Where there is none, the tutorials have its place. */
  cashier: 2,
  store: 3,
  settings: 4,
  events: 5,
} as const;

export interface PageOptions<View> {
  /**
   * The name under which the fragment is kept. The fragment's first element is the page's section. It has an `h1` where
   * the header shows no title.
   */
  key: string;
  /** The file with the page's fragment. */
  path: string;
  /** Binds the controls, at the first visit. What it returns stays with the page. */
  build?(root: HTMLElement): View;
  /**
   * Prepares each visit before the page is shown, so that the browser need not lay out what is left of the last visit.
   */
  enter?(page: Page<View>): void;
  /** A plain title: a text key, or any other words. Without it, the header has the player's photo and balances. */
  title?: string;
  /** The route to which the header's arrow leads, or "back" for the page before. Without it there is no arrow. */
  back?: string;
  /** The tab to mark in the footer, one of `FooterTab`. */
  tab?: number;
  noFooter?: boolean;
}

/** A page while the player is on it. */
export interface Page<View> {
  /** The page's section, the same at each visit. */
  root: HTMLElement;
  /** What `build` has returned. */
  view: View;
  /** The scope of the visit, which ends when the player leaves: the place for its timers and listeners. */
  scope: Scope;
  /** False once the player has left the page: look at it after each `await`. */
  isOpen: boolean;
}

/** The scope of the visit to the page that is open. */
let current: Scope | undefined;
/** What `build` has returned for each page. */
const views = new WeakMap<HTMLElement, unknown>();

/** Removes the elements of features that are switched off: their `data-flag` names the launch's setting. */
function removeSwitchedOff(root: HTMLElement): void {
  for (const element of root.querySelectorAll<HTMLElement>('[data-flag]')) {
    if (!$app.lgParamSetting[element.dataset.flag as keyof LgParamSetting]) element.remove();
  }
}

/** How far the player had scrolled on each page, by its address, for when he comes back. */
const scrollPositions = new Map<string, number>();

/** Shows a page, with the header and footer that its options ask for, scrolled to where the player left it. */
function show(root: HTMLElement, address: string, { title, back, tab, noFooter }: PageOptions<unknown>): void {
  const { navMenu, clubInfo } = $app;
  if (!title) clubInfo.startClubInfoInterval();
  navMenu.showAllNavMenu(!noFooter);
  navMenu.setPageTitle(title);
  navMenu.setBackRedirect(back);
  if (tab) navMenu.setMenu(tab);
  navMenu.hideAllMainAreaTag();
  root.hidden = false;
  const area = mainArea();
  area.scrollTop = scrollPositions.get(address) ?? 0;
  current?.add(() => scrollPositions.set(address, area.scrollTop));
  $app.loaded();
  $app.minigamePositionAdjustment?.();
  focusTitle(document.querySelector('#normalHeader:not([hidden]) h1') ?? root.querySelector('h1'));
}

/**
 * Puts the focus on the title of a new page, unless it is on something that is still in sight. From there the keyboard
 * and screen readers go on.
 */
function focusTitle(title: HTMLElement | null): void {
  const focused = document.activeElement as HTMLElement | null;
  if (!title || (focused !== document.body && focused?.offsetParent)) return;
  title.tabIndex = -1;
  title.focus({ preventScroll: true });
}

/** The part of the document that holds the pages and scrolls. */
const mainArea = () => find(document, '#mainArea');

/** The element that holds the pages of `openPage`, made for the first one. */
function container(): HTMLElement {
  const existing = mainArea().querySelector<HTMLElement>(':scope > .fq-pages-container');
  if (existing) return existing;
  const made = document.createElement('div');
  made.className = 'fq-pages-container';
  mainArea().append(made);
  return made;
}
