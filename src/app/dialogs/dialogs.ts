import type { DlgCallbacks, DlgOptions, DlgParts } from '../contracts/libraries';
import type { Scope } from '../scope';
import { i18nTag } from '../texts/texts';
import { hideDlgModal, newDialog, showDlgModal } from './modal';

export type { DlgCallbacks, DlgOptions, DlgParts };
export { hideDlgModal, newDialog, showDlgModal };

// These three dialogs are shared. What is shown in one of them ends what it showed before, so a question that may come
// over another one takes another dialog.

/** The dialog for what belongs to the session, such as welcomes, results and the store. */
let dlgCommon: HTMLElement | undefined;
/** The dialog for what belongs to the page or table in sight: tables, tambola's rooms and the router close it. */
let dlgOther: HTMLElement | undefined;
/** The dialog for a "yes" or "no" over either of the others. */
let dlgConfirm: HTMLElement | undefined;

export async function iniDialogs(): Promise<void> {
  [dlgCommon, dlgOther, dlgConfirm] = await Promise.all(['dlg-common', 'dlg-other', 'dlg-confirm'].map(newDialog));
}

/** Shows what belongs to the session, such as a result or the store, in the dialog that is shared for it. */
export const showDlgCommon = (options?: DlgOptions, callbacks?: DlgCallbacks) =>
  showDlgModal(dlgCommon, options, callbacks);
/** Shows what belongs to the page or table in sight, in the dialog that is shared for it. */
export const showDlgOther = (options?: DlgOptions, callbacks?: DlgCallbacks) =>
  showDlgModal(dlgOther, options, callbacks);
/** Shows a question in the shared dialog that may lie over the two others. */
export const showDlgConfirm = (options?: DlgOptions, callbacks?: DlgCallbacks) =>
  showDlgModal(dlgConfirm, options, callbacks);

export const hideDlgCommon = (aniClass?: string) => hideDlgModal(dlgCommon, aniClass);
export const hideDlgOther = (aniClass?: string) => hideDlgModal(dlgOther, aniClass);
export const hideDlgConfirm = (aniClass?: string) => hideDlgModal(dlgConfirm, aniClass);
export const hideDlgModalNoAni = (dialog: HTMLElement | undefined) => hideDlgModal(dialog, 'none');

/** Empties a dialog, the one for what belongs to the session when none is named. */
export const clearModalBody = (dialog = dlgCommon) => dialog?.querySelector('.modal-body')?.replaceChildren();

/**
 * Asks with "yes" and "no". Resolves with undefined when the dialog closes without an answer, as it does when `scope`
 * ends.
 */
export function yesnoBox(text: string, title = 'confirm', scope?: Scope): Promise<boolean | undefined> {
  return ask(dlgConfirm, { title, content: message(text), btnLeftText: 'no', btnRightText: 'yes' }, { scope });
}

/**
 * Asks with "ok" and "cancel". Resolves with undefined when the dialog closes without an answer, as it does when
 * `scope` ends.
 */
export function confirmBox(text: string, title = 'confirm', scope?: Scope): Promise<boolean | undefined> {
  return ask(dlgOther, { title, content: message(text) }, { scope });
}

/**
 * Asks as `confirmBox` does, with markup of our own in place of a text. Its fields can still be read when the answer is
 * there; Enter in one of them presses the button on the right.
 */
export function promptBox(options: DlgOptions): Promise<boolean | undefined> {
  const content = `<div class="jsContent">${options.content ?? ''}</div>`;
  const after: DlgCallbacks['after'] = ({ me, body }) => {
    body.querySelector('.jsContent')?.addEventListener('keydown', (event) => {
      const { key, target } = event as KeyboardEvent;
      if (key === 'Enter' && target instanceof HTMLInputElement) me.querySelector<HTMLElement>('.btn-right')?.click();
    });
  };
  return ask(dlgOther, { title: 'prompt', ...options, content }, { after });
}

/** Shows a text in a dialog. A tap outside closes it. */
export function infoBox(text: string, title = 'note', callbacks?: DlgCallbacks): void {
  showDlgOther({ title, content: message(text) }, callbacks);
}

/** Tells how something went and leads on to a route, "#/home". */
export function successFailModal(
  kind: 'success' | 'fail',
  title: string,
  text: string,
  buttonText: string,
  route: string,
): void {
  const icon = kind === 'success' ? 'icon-tick2' : 'icon-info2';
  const content = `<div class="popup-modal-div"><i class="${icon}"></i><p class="modal-text">${i18nTag(text)}</p></div>`;
  const onClose = () => {
    location.hash = route;
  };
  showDlgCommon({ title, content, btnClass: 'oneButtons', btnOneText: buttonText }, { onClose });
}

/** The content of a dialog with one text, which may be a key or come from outside; it is never markup. */
const message = (text: string) => `<div class="jsContent">${i18nTag(text)}</div>`;

/** Shows a question with two buttons: the right one resolves it with true, the left one with false. */
function ask(
  dialog: HTMLElement | undefined,
  options: DlgOptions,
  { after, scope }: { after?: DlgCallbacks['after']; scope?: Scope | undefined } = {},
): Promise<boolean | undefined> {
  if (scope?.isClosed) return Promise.resolve(undefined);
  const asking = scope?.child();
  return new Promise((resolve) => {
    // False once this question is answered: what somebody else asks in the same dialog then stays.
    let isShown = true;
    const answered = (value?: boolean) => () => {
      isShown = false;
      asking?.close();
      resolve(value);
    };
    asking?.add(() => isShown && void hideDlgModal(dialog));
    showDlgModal(
      dialog,
      { ...options, btnClass: 'twoButtons', overlayClose: false },
      {
        btnLeftClick: answered(false),
        btnRightClick: answered(true),
        onClose: answered(),
        onClosedByApp: answered(),
        after,
      },
    );
  });
}
