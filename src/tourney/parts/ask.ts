import { type DlgOptions, hideDlgModal, newDialog, showDlgModal } from '../../app/dialogs/dialogs';
import { createScope } from '../../app/scope';

interface Question extends DlgOptions {
  body: Node;
  /** The name of the dialog. Questions of different names don't take one another's place. */
  name?: string;
  /** Whether the dialog stays when another page opens; by default it closes. */
  stays?(): boolean;
}

/**
 * Asks the player, or lets him read something, in a dialog of its own, which stays when a table closes the shared one.
 * Resolves with true for the right or the only button, false for the left one, and undefined when the dialog was closed
 * or has gone with its page.
 */
export async function ask({ body, name = 'tourney', stays, ...options }: Question): Promise<boolean | undefined> {
  const id = `dlg-${name}`;
  const dialog = document.getElementById(id) ?? (await newDialog(id));
  const scope = createScope();
  scope.listen(window, 'hashchange', () => {
    if (!stays?.()) void hideDlgModal(dialog);
  });
  const answer = await new Promise<boolean | undefined>((resolve) => {
    void showDlgModal(dialog, options, {
      before: (parts) => parts.body.replaceChildren(body),
      btnLeftClick: () => resolve(false),
      btnRightClick: () => resolve(true),
      btnOneClick: () => resolve(true),
      onClose: () => resolve(undefined),
      onClosedByApp: () => resolve(undefined),
    });
  });
  scope.close();
  return answer;
}
