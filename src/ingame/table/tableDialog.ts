import type { DlgCallbacks, DlgOptions } from '../../app/contracts/libraries';
import { hideDlgModal, newDialog, showDlgModal } from '../../app/dialogs/dialogs';
import type { Scope } from '../../app/scope';
import type { Id } from '../../wire/basics';

/**
 * Makes a dialog that belongs to one table, so that several tables may ask the player something at the same time.
 * `name` tells it from the table's other dialogs.
 */
export function createTableDialog(name: string, table: { readonly tableId: Id; readonly scope: Scope }) {
  let dialog: Promise<HTMLElement> | undefined;
  let isWanted = false;

  function make(): Promise<HTMLElement> {
    const made = newDialog(`dlg-${name}-${table.tableId}`);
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
      // A dialog that was hidden before it could show counts as closed: the code that waits for its answer must hear
      // so.
      if (isWanted) await showDlgModal(element, options, callbacks);
      else callbacks?.onClosedByApp?.();
    },

    async hide(): Promise<void> {
      isWanted = false;
      if (dialog) await hideDlgModal(await dialog);
    },
  };
}
