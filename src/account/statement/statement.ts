import { $app } from '../../app/app';
import { find, make } from '../../app/pages/elements';
import { store } from '../../app/store';
import { cap } from '../../app/texts/texts';
import { FooterTab, openPage, type Page } from '../../lobby/page';
import { reloadOffer } from '../../lobby/parts/reloadOffer';
import { type Expansion, loadExpansion } from './expansions';
import { type Level, loadLevel, type Target } from './levels';

/** The page that tells where the player's money went, from the periods down to a single round. */
export async function club_statement(cid: string): Promise<void> {
  // With `false` the player is not asked first.
  if (!cid) return $app.logout(false, 'statement no cid');
  const path = 'dist/html/lobby_statement.html';
  const page = await openPage({ key: 'clubStatement', path, tab: FooterTab.lobby, back: `#/gamelist/${cid}` });
  if (page) await drill(page);
}

/** What the browser's history keeps of each level that was opened, so that its back button leads to the one before. */
interface Step {
  /** The levels from the periods down to the one that is shown, without the periods themselves. */
  levels?: Level[];
}

/** The time in which details open below their row. */
const SLIDE_MS = 200;

/** Lets the player go down from the periods to a single round, and up again. */
async function drill(page: Page<void>): Promise<void> {
  const crumbs = find(page.root, '#vxkStatementBreadCrumbs');
  const area = find(page.root, '#vxkStatementTables');
  const name = store.get('gameUser')?.userInfo.name ?? '';
  const periods: Level = { view: 'dates', title: `${cap('statement for')} ${name}` };
  const expand = expander(page);
  const address = location.hash;
  /** The levels down to the table in view. */
  let shown: Level[] | undefined;
  /** The levels down to the table that was asked for last. */
  let wanted: Level[] | undefined;

  /**
   * Shows the last of these levels, or the periods when there is none. The table in view stays until the next one has
   * come, and only the one that was asked for last is shown. `isNewStep` gives it an entry in the browser's history.
   */
  async function show(levels: Level[], isNewStep = false): Promise<void> {
    wanted = levels;
    const table = await loadLevel(levels.at(-1) ?? periods, open);
    if (wanted !== levels || !page.isOpen) return;
    if (!table && shown) return;
    if (!table) return area.replaceChildren(reloadOffer(() => void show(levels)));
    shown = levels;
    if (isNewStep) history.pushState({ levels } satisfies Step, '');
    area.replaceChildren(table);
    showCrumbs(levels);
    document.querySelector('#mainArea')?.scrollTo(0, 0);
  }

  function showCrumbs(levels: Level[]): void {
    const buttons = [periods, ...levels].map(({ title }, depth) => {
      const button = make('button', '', title);
      button.onclick = () => show(levels.slice(0, depth), depth < levels.length);
      return button;
    });
    crumbs.replaceChildren(...buttons.map((button) => make('li', '', button)));
    const last = buttons.at(-1) as HTMLElement;
    last.classList.add('active');
    last.ariaCurrent = 'page';
    // The button that led here has gone, and the focus with it.
    if (document.activeElement === document.body) last.focus({ preventScroll: true });
  }

  function open(target: Target, button: HTMLElement): void {
    area.querySelector('tr.active')?.classList.remove('active');
    button.closest('tr')?.classList.add('active');
    // A level has a title, and details that open below a row have none.
    void ('title' in target ? show([...(shown ?? []), target], true) : expand(target, button));
  }

  const remembered = () => (history.state as Step | null)?.levels ?? [];
  page.scope.listen(window, 'popstate', () => {
    if (location.hash === address) void show(remembered());
  });
  // The page may still show the statement of another club, or of another player.
  crumbs.replaceChildren();
  area.replaceChildren();
  await show(remembered());
}

/**
 * Returns the function that opens the details of a cell below its row, or closes them. Only one cell has its details
 * open at a time, and they are fetched once.
 */
function expander(page: Page<void>) {
  /** The details that were fetched, by the button of their cell. */
  const loaded = new WeakMap<HTMLElement, HTMLElement>();
  /** The button that was pressed last. */
  let wanted: HTMLElement | undefined;
  let close = () => {};

  return async (expansion: Expansion, button: HTMLElement): Promise<void> => {
    wanted = button;
    if (button.ariaExpanded === 'true') return close();
    const content = loaded.get(button) ?? (await loadExpansion(expansion));
    if (!content) return;
    loaded.set(button, content);
    if (wanted !== button || !button.isConnected || !page.isOpen) return;
    close();
    const row = make('tr', 'expansion', make('td', '', content));
    button.closest('tr')?.after(row);
    button.ariaExpanded = 'true';
    close = () => {
      row.remove();
      button.ariaExpanded = 'false';
    };
    const slide = row.animate({ height: ['0px', `${row.offsetHeight}px`] }, { duration: SLIDE_MS, easing: 'ease-out' });
    slide.onfinish = () => row.scrollIntoView({ block: 'nearest', behavior: 'smooth' });
  };
}
