import { $app } from '../../app/app';
import { hideMe2, showMe2 } from '../../app/dialogs';
import { keepFocus } from '../../app/modal';
import { ajaxJsonp } from '../../app/requests';
import type { GameId } from '../../wire/basics';
import '../../styles/ingame.css';

/**
 * Panels that slide in from the side of the table. Each is a fragment of its own:
 *
 *     <aside id="leftGameMenuSec" class="side-panel" hidden>
 *       <div class="wrapper" role="dialog" aria-modal="true" tabindex="-1">…</div>
 *       <div class="page-content-wrapper"></div>
 *     </aside>
 */
Object.assign($app.gameTableFunc, {
  showMenu,
  hideMenu,
  showNewAddGame: () => $app.addGameFunc.ini(),
  fetchJackpotPayout: async (gid: GameId) => (await ajaxJsonp('getJackpotPayout.php', { gid }, { quiet: true }))?.item,
});

/** Who gets the focus back. */
const focusBefore = new WeakMap<HTMLElement, Element | null>();

function showMenu(selector: string): void {
  const panel = document.querySelector<HTMLElement>(selector);
  const content = panel?.querySelector<HTMLElement>('.wrapper');
  const beside = panel?.querySelector<HTMLElement>('.page-content-wrapper');
  if (!panel || !content || !beside) return;
  if (panel.hidden) focusBefore.set(panel, document.activeElement);
  beside.onclick = () => hideMenu(selector);
  panel.onkeydown = (event) => {
    if (event.key === 'Tab') keepFocus(event, content);
    if (event.key === 'Escape') hideMenu(selector);
  };
  void showMe2(panel, 'panelIn');
  content.focus({ preventScroll: true });
}

function hideMenu(selector: string): void {
  const panel = document.querySelector<HTMLElement>(selector);
  if (!panel || panel.hidden) return;
  const before = focusBefore.get(panel);
  if (panel.contains(document.activeElement)) {
    if (before instanceof HTMLElement) before.focus({ preventScroll: true });
    else (document.activeElement as HTMLElement).blur();
  }
  void hideMe2(panel, 'panelOut');
}
