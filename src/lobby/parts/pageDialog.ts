import type { DlgOptions } from '../../app/contracts/libraries';
import { hideDlgModal, newDialog, showDlgModal } from '../../app/dialogs/dialogs';

interface PageDialog extends DlgOptions {
  body: HTMLElement;
}

/**
 * Shows a dialog that belongs to the page below it and goes with it. `fetchContent` fetches its content; if the player
 * has left the page by then, nothing is shown. Resolves with true when he has closed the dialog himself.
 */
export async function pageDialog(id: string, fetchContent: () => Promise<PageDialog | undefined>): Promise<boolean> {
  const address = location.hash;
  const content = await fetchContent();
  if (!content || location.hash !== address) return false;
  const dialog = document.getElementById(id) ?? (await newDialog(id));
  window.addEventListener('hashchange', () => void hideDlgModal(dialog), { once: true });
  return new Promise((resolve) => {
    void showDlgModal(dialog, content, {
      before: ({ body }) => body.replaceChildren(content.body),
      onClose: () => resolve(true),
      onClosedByApp: () => resolve(false),
    });
  });
}
