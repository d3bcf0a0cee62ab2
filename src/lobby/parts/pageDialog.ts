import type { DlgOptions } from '../../app/contracts/libraries';
import { hideDlgModal, newDialog, showDlgModal } from '../../app/dialogs';

/** A dialog that belongs to the page below it and goes with it. True: the player has closed it himself. */
export async function pageDialog(id: string, options: DlgOptions, content: HTMLElement): Promise<boolean> {
  const address = location.hash;
  const dialog = document.getElementById(id) ?? (await newDialog(id));
  // The player may have gone on.
  if (location.hash !== address) return false;
  window.addEventListener('hashchange', () => void hideDlgModal(dialog), { once: true });
  return new Promise((resolve) => {
    void showDlgModal(dialog, options, {
      before: ({ body }) => body.replaceChildren(content),
      onClose: () => resolve(true),
      dropped: () => resolve(false),
    });
  });
}
