import type { DlgCallbacks, DlgOptions } from '../contracts/libraries';
import { DOUBLE_TAP_MS } from '../doubleTap';
import { find } from '../pages/elements';
import { initialPage } from '../pages/fragments';
import { animate } from '../pages/motion';
import { i18nTag, localize } from '../texts/texts';

/** Makes one more dialog for `showDlgModal`, hidden at the end of the page. */
export async function newDialog(id: string): Promise<HTMLElement> {
  const path = 'dist/html/app_modal.html';
  const model = await initialPage('app_modal', path);
  if (!model) throw new Error(`${path} is missing`);
  const dialog = model.cloneNode(true) as HTMLElement;
  dialog.id = id;
  document.body.append(dialog);
  return dialog;
}

/** What a dialog shows now, and the callbacks that hear how it ends. */
interface Showing {
  options: DlgOptions;
  callbacks: DlgCallbacks;
  /** The element that gets the focus back. */
  focusBefore: Element | null;
}

const showings = new Map<HTMLElement, Showing>();
/** The dialogs that are on their way out, each with the promise that it is gone. */
const leaving = new WeakMap<HTMLElement, Promise<void>>();

/** Fills a dialog and shows it. What it showed before goes first. */
export async function showDlgModal(
  dialog: HTMLElement | undefined,
  options: DlgOptions = {},
  callbacks: DlgCallbacks = {},
): Promise<void> {
  // The shared dialogs are missing until the launch has made them.
  if (!dialog) {
    callbacks.onClosedByApp?.();
    return;
  }
  const before = showings.get(dialog);
  const showing = { options, callbacks, focusBefore: before?.focusBefore ?? document.activeElement };
  showings.set(dialog, showing);
  before?.callbacks.onClosedByApp?.();
  if (!dialog.hidden) await leave(dialog, options.aniClass);
  // Yet another showing may have come in the meantime.
  if (showings.get(dialog) !== showing) return;

  const parts = { me: dialog, title: find(dialog, '.modal-header'), body: find(dialog, '.modal-body') };
  const content = find(dialog, '.modal-content');
  fill(dialog, options);
  listen(dialog, showing);
  callbacks.before?.(parts);
  localize(dialog);
  content.setAttribute('aria-label', find(dialog, 'modal-title').textContent);

  // The dialog that opened last lies on top.
  if (dialog.parentElement === document.body) document.body.append(dialog);
  dialog.hidden = false;
  parts.body.scrollTop = 0;
  // The keyboard can scroll a long text.
  parts.body.tabIndex = parts.body.scrollHeight > parts.body.clientHeight ? 0 : -1;
  (content.querySelector<HTMLElement>('[autofocus]:not([disabled], [hidden])') ?? content).focus({
    preventScroll: true,
  });
  void animate(content, 'fadeIn');
  callbacks.after?.(parts);
}

/** Closes a dialog without asking the player: of the callbacks, only `onClosedByApp` hears of it. */
export async function hideDlgModal(dialog: HTMLElement | undefined, aniClass?: string): Promise<void> {
  if (!dialog || dialog.hidden) return;
  const showing = showings.get(dialog);
  showings.delete(dialog);
  showing?.callbacks.onClosedByApp?.();
  await leave(dialog, aniClass);
  giveFocusBack(dialog, showing);
}

function fill(dialog: HTMLElement, options: DlgOptions): void {
  const { btnClass = 'noButtons', isTambola, reportPlayerSection, noHeaderBar, addGameMenu } = options;
  const container = find(dialog, '.modal-container');
  container.className = `modal-container ${btnClass}`;
  container.classList.toggle('tambola-modal', Boolean(isTambola));
  container.classList.toggle('report-player-section', Boolean(reportPlayerSection));
  container.classList.toggle('playerProfileModal', Boolean(noHeaderBar));
  container.classList.toggle('addGameMenu', Boolean(addGameMenu));

  // An element of this name, within the heading of the same class.
  const title = find(dialog, 'modal-title');
  title.innerHTML = i18nTag(options.title ?? 'pop title');
  if (isTambola && options.tambolaHeaderIcon) {
    const icon = document.createElement('i');
    icon.className = options.tambolaHeaderIcon;
    title.prepend(icon);
  }
  // The last showing may have counted seconds in place of the cross.
  find(dialog, '.icon-cross').classList.remove('no-background');
  if (options.content !== undefined) find(dialog, '.modal-body').innerHTML = options.content;

  const texts = {
    '.btn-left': options.btnLeftText ?? 'cancel',
    '.btn-right': options.btnRightText ?? 'ok',
    '.btn-one': options.btnOneText ?? 'ok',
  };
  for (const [selector, text] of Object.entries(texts)) {
    const button = find(dialog, selector);
    button.innerHTML = i18nTag(text);
    button.removeAttribute('disabled');
    button.classList.remove('disabled', 'btn-disabled');
  }
}

/** The callbacks that hear how the player has closed a dialog. The left button has its own, and no `onClose`. */
type ClosingCallback = 'btnLeftClick' | 'btnRightClick' | 'btnOneClick' | 'onClose';

function listen(dialog: HTMLElement, showing: Showing): void {
  const { options, callbacks } = showing;
  const closeAnd =
    (...told: ClosingCallback[]) =>
    () =>
      close(dialog, showing, told, options.aniClass);
  find(dialog, '.btn-left').onclick = closeAnd('btnLeftClick');
  find(dialog, '.btn-right').onclick = closeAnd('btnRightClick', 'onClose');
  find(dialog, '.btn-one').onclick = closeAnd('btnOneClick', 'onClose');
  const cross = find(dialog, '.icon-cross');
  cross.onclick = () => {
    coverPlace(cross);
    close(dialog, showing, ['onClose'], 'none');
  };
  find(dialog, '.icon-arrow-left').onclick = () => callbacks.addGameMenu?.();

  const container = find(dialog, '.modal-container');
  container.onmousedown = (event) => {
    if (event.target !== container) return;
    // The focus stays in the dialog.
    event.preventDefault();
    if (closesOutside(options)) closeAnd('onClose')();
  };
  dialog.onkeydown = (event) => {
    if (event.key === 'Tab') keepFocus(event, find(dialog, '.modal-content'));
    if (event.key !== 'Escape') return;
    event.stopPropagation();
    if (!cross.hidden) closeAnd('onClose')();
  };
}

/**
 * Whether a tap outside closes the dialog. A question stays, unless it has `reportPlayerSection`. A top-up stays, too,
 * and so does the choice of a further table (`addGamePopup`).
 */
function closesOutside({ overlayClose, btnClass, btnOneText, addGamePopup, reportPlayerSection }: DlgOptions): boolean {
  if (overlayClose === false) return false;
  return reportPlayerSection || (btnClass !== 'twoButtons' && btnOneText !== 'TOP-UP' && !addGamePopup);
}

/** Closes a dialog because the player wants it. The callbacks in `told` are called when it is gone. */
async function close(
  dialog: HTMLElement,
  showing: Showing,
  told: ClosingCallback[],
  animation?: string,
): Promise<void> {
  // A second tap while the dialog goes does nothing.
  if (showings.get(dialog) !== showing) return;
  showings.delete(dialog);
  await leave(dialog, animation);
  giveFocusBack(dialog, showing);
  for (const name of told) showing.callbacks[name]?.();
}

/** Covers the place of a button that goes, so that the second tap of a double tap does not reach what was behind. */
function coverPlace(button: HTMLElement): void {
  const { top, left, width, height } = button.getBoundingClientRect();
  const cover = document.createElement('div');
  cover.className = 'tap-cover';
  Object.assign(cover.style, { top: `${top}px`, left: `${left}px`, width: `${width}px`, height: `${height}px` });
  // Dialogs that open next lie above it.
  document.body.append(cover);
  setTimeout(() => cover.remove(), DOUBLE_TAP_MS);
}

/** Hides a dialog at the end of its animation. A call in the meantime waits for the same end. */
function leave(dialog: HTMLElement, animation = 'zoomOut'): Promise<void> {
  let gone = leaving.get(dialog);
  if (!gone) {
    gone = animate(find(dialog, '.modal-content'), animation).then(() => {
      dialog.hidden = true;
      leaving.delete(dialog);
    });
    leaving.set(dialog, gone);
  }
  return gone;
}

function giveFocusBack(dialog: HTMLElement, showing: Showing | undefined): void {
  const focused = document.activeElement;
  const { focusBefore } = showing ?? {};
  if (focused && focused !== document.body && !dialog.contains(focused)) return;
  if (focusBefore instanceof HTMLElement && focusBefore.isConnected) focusBefore.focus({ preventScroll: true });
}

/** Keeps the focus within `content`, a dialog or a panel: Tab goes round in it. */
export function keepFocus(event: KeyboardEvent, content: HTMLElement): void {
  const stops = [...content.querySelectorAll<HTMLElement>('a[href], button, input, select, textarea, [tabindex="0"]')];
  const reachable = stops.filter((stop) => !stop.hasAttribute('disabled') && stop.offsetParent);
  const first = reachable[0];
  const last = reachable.at(-1);
  if (!first || !last) return;
  const from = document.activeElement;
  if (event.shiftKey ? from === first || from === content : from === last) {
    event.preventDefault();
    (event.shiftKey ? last : first).focus();
  }
}
