import { $app } from '../../app/app';
import { keepFocus } from '../../app/dialogs/modal';
import { hideMe2, showMe2 } from '../../app/pages/motion';
import { ajaxJsonp } from '../../app/requests';
import { createScope, type Scope } from '../../app/scope';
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
  fetchJackpotPayout: async (gid: GameId) =>
    (await ajaxJsonp('getJackpotPayout.php', { gid }, { hidesProgress: true }))?.item,
});

/** The scope of each panel from the last time that it was shown. */
const openPanels = new WeakMap<HTMLElement, Scope>();

/** Slides a panel in. The scope that it returns ends when the panel closes. */
function showMenu(selector: string): Scope {
  const scope = createScope();
  const panel = document.querySelector<HTMLElement>(selector);
  const content = panel?.querySelector<HTMLElement>('.wrapper');
  const outside = panel?.querySelector<HTMLElement>('.page-content-wrapper');
  if (!panel || !content || !outside) return scope;
  openPanels.get(panel)?.close();
  openPanels.set(panel, scope);
  const focusBefore = document.activeElement;
  scope.add(() => {
    if (!panel.contains(document.activeElement)) return;
    if (focusBefore instanceof HTMLElement) focusBefore.focus({ preventScroll: true });
    else (document.activeElement as HTMLElement).blur();
  });
  outside.onclick = () => hideMenu(selector);
  panel.onkeydown = (event) => {
    if (event.key === 'Tab') keepFocus(event, content);
    if (event.key === 'Escape') hideMenu(selector);
  };
  void showMe2(panel, 'panelIn');
  content.focus({ preventScroll: true });
  return scope;
}

function hideMenu(selector: string): void {
  const panel = document.querySelector<HTMLElement>(selector);
  if (!panel || panel.hidden) return;
  openPanels.get(panel)?.close();
  void hideMe2(panel, 'panelOut');
}
