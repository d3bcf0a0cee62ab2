import type { DlgCallbacks, DlgOptions } from '../../app/contracts/libraries';
import { hideDlgModal, newDialog, showDlgModal } from '../../app/dialogs/dialogs';
import type { Scope } from '../../app/scope';
import type { Id } from '../../wire/basics';

/** Makes a dialog of one table, so that several tables may ask their player something at the same time. */
export function createTableDialog(kind: string, table: { readonly tableId: Id; readonly scope: Scope }) {
  let dialog: Promise<HTMLElement> | undefined;
  let isWanted = false;

  function make(): Promise<HTMLElement> {
    const made = newDialog(`dlg-${kind}-${table.tableId}`);
    table.scope.add(async () => {
      const element = await made;
      void hideDlgModal(element);
      element.remove();
    });
    return made;
  }

  return {
    async show(options: DlgOptions, callbacks?: DlgCallbacks): Promise<void> {
      isWanted = true;
      dialog ??= make();
      const element = await dialog;
      // The code that waits for the answer must get one.
      if (isWanted) await showDlgModal(element, options, callbacks);
      else callbacks?.dropped?.();
    },

    async hide(): Promise<void> {
      isWanted = false;
      if (dialog) await hideDlgModal(await dialog);
    },
  };
}
