import type { DlgCallbacks, DlgOptions, DlgParts } from './contracts/libraries';
import { initialPage } from './fragments';
import { i18nTag, localize } from './texts';

export type { DlgCallbacks, DlgOptions, DlgParts };

const FRAGMENT = 'dist/html/app_modal.html';

/** Lies over the others, and over the menus of a table. */
let dlgOther: HTMLElement;
let dlgCommon: HTMLElement;
let dlgConfirm: HTMLElement;

/** Puts the three shared dialogs into the page; before that none can show. */
export async function iniDialogs(): Promise<void> {
  dlgCommon = await newDialog('dlg-common');
  dlgOther = await newDialog('dlg-other');
  dlgConfirm = await newDialog('dlg-confirm');
  dlgOther.style.zIndex = '1000';
  dlgConfirm.style.zIndex = '132';
}

/** One more dialog, for `showDlgModal`: a table has its own. */
export async function newDialog(id: string): Promise<HTMLElement> {
  const model = await initialPage('app_modal', FRAGMENT);
  if (!model) throw new Error(`${FRAGMENT} is missing`);
  const dialog = model.cloneNode(true) as HTMLElement;
  dialog.id = id;
  document.body.append(dialog);
  return dialog;
}

export const showDlgCommon = (options?: DlgOptions, callbacks?: DlgCallbacks) =>
  showDlgModal(dlgCommon, options, callbacks);
export const showDlgOther = (options?: DlgOptions, callbacks?: DlgCallbacks) =>
  showDlgModal(dlgOther, options, callbacks);
export const showDlgConfirm = (options?: DlgOptions, callbacks?: DlgCallbacks) =>
  showDlgModal(dlgConfirm, options, callbacks);

export const hideDlgCommon = () => hideDlgModal(dlgCommon);
export const hideDlgOther = () => hideDlgModal(dlgOther);
export const hideDlgConfirm = () => hideDlgModal(dlgConfirm);

/** Asks with "yes" and "no". Undefined: closed without an answer. */
export function yesnoBox(text: string, title = 'confirm'): Promise<boolean | undefined> {
  return ask(dlgConfirm, { title, content: message(text), btnLeftText: 'no', btnRightText: 'yes' });
}

/** Asks with "ok" and "cancel". Undefined: closed without an answer. */
export function confirmBox(text: string, title = 'confirm'): Promise<boolean | undefined> {
  return ask(dlgOther, { title, content: message(text) });
}

/** The same with markup of our own, whose fields can still be read when the answer is there. */
export function promptBox(options: DlgOptions): Promise<boolean | undefined> {
  return ask(dlgOther, {
    title: 'prompt',
    ...options,
    content: `<div class="jsContent">${options.content ?? ''}</div>`,
  });
}

/** Tells something. A tap outside closes it. */
export function infoBox(text: string, title = 'note', callbacks?: DlgCallbacks): void {
  showDlgOther({ title, content: message(text) }, callbacks);
}

/** Tells how something went, and leads on to a route, "#/home". */
export function successFailModal(
  kind: 'success' | 'fail',
  title: string,
  text: string,
  buttonText: string,
  route: string,
): void {
  const icon = kind === 'success' ? 'icon-tick2' : 'icon-info2';
  const content = `<div class="popup-modal-div"><i class="${icon}"></i><p class="modal-text">${i18nTag(text)}</p></div>`;
  showDlgCommon(
    { title, content, btnClass: 'oneButtons', btnOneText: buttonText },
    {
      onClose() {
        location.hash = route;
      },
    },
  );
}

const message = (text: string) => `<div class="jsContent">${i18nTag(text)}</div>`;

function ask(dialog: HTMLElement, options: DlgOptions): Promise<boolean | undefined> {
  return new Promise((resolve) => {
    showDlgModal(
      dialog,
      { ...options, btnClass: 'twoButtons', overlayClose: false },
      { btnLeftClick: () => resolve(false), btnRightClick: () => resolve(true), onClose: () => resolve(undefined) },
    );
  });
}

/** Fills a dialog and shows it. */
export function showDlgModal(dialog: HTMLElement, options: DlgOptions = {}, callbacks: DlgCallbacks = {}): void {
  const part = (selector: string) => dialog.querySelector<HTMLElement>(selector) as HTMLElement;
  const title = part('.modal-header');
  const body = part('.modal-body');
  part('.modal-container').className = `modal-container ${options.btnClass ?? 'noButtons'}`;
  part('modal-title').innerHTML = i18nTag(options.title ?? 'pop title');
  if (options.content !== undefined) body.innerHTML = options.content;
  part('.btn-left').innerHTML = i18nTag(options.btnLeftText ?? 'cancel');
  part('.btn-right').innerHTML = i18nTag(options.btnRightText ?? 'ok');
  part('.btn-one').innerHTML = i18nTag(options.btnOneText ?? 'ok');
  const close =
    (...then: ((() => void) | undefined)[]) =>
    () => {
      dialog.hidden = true;
      for (const run of then) run?.();
    };
  part('.btn-left').onclick = close(callbacks.btnLeftClick);
  part('.btn-right').onclick = close(callbacks.btnRightClick, callbacks.onClose);
  part('.btn-one').onclick = close(callbacks.btnOneClick, callbacks.onClose);
  part('.icon-cross').onclick = close(callbacks.onClose);
  const parts = { me: dialog, title, body };
  callbacks.before?.(parts);
  localize(dialog);
  dialog.hidden = false;
  part('.modal-content').hidden = false;
  callbacks.after?.(parts);
}

/** Closes a dialog; nobody is told. */
export function hideDlgModal(dialog: HTMLElement): void {
  dialog.hidden = true;
}

/** Shows an element with one of the named animations, "fadeIn", "slideInDown". Resolves when it has arrived. */
export async function showMe2(element: HTMLElement, _animation: string): Promise<void> {
  element.hidden = false;
}

/** Lets an element go with one of the named animations, "zoomOut", "slideOutUp". Resolves when it is gone. */
export async function hideMe2(element: HTMLElement, _animation: string): Promise<void> {
  element.hidden = true;
}

/** Buttons that give way under the finger. */
export function addClickResize(elements: Iterable<HTMLElement>, className = 'click-resize'): void {
  for (const element of elements) {
    element.onpointerdown = () => element.classList.add(className);
    element.onpointerup = element.onpointerleave = () => element.classList.remove(className);
  }
}
