import { $app } from '../../app/app';
import { promptBox, yesnoBox } from '../../app/dialogs/dialogs';
import { find, make, write } from '../../app/pages/elements';
import { ajaxJsonp } from '../../app/requests';
import { escapeHtml, translate } from '../../app/texts/texts';
import type { ReplyOf } from '../../wire/http';
import { openFormPage } from '../parts/formPage';
import { iconButton } from './iconButton';

/** Another player's own `name`, and as `newNick` the nickname that he has now. */
type Nickname = ReplyOf<'getRemarkNames.php'>['items'][number];

/** The page of the nicknames that the player gives others. Only he reads them. */
export async function manage_nick(): Promise<void> {
  const path = 'dist/html/lobby_managenick.html';
  const page = await openFormPage({ key: 'manageNick', path, title: 'manage nicknames' });
  // A refusal is passed over: the player reads no error, and the page stays as it was.
  const reply = page && (await ajaxJsonp('getRemarkNames.php', {}, { refused: () => true }));
  if (reply && page.isOpen) show(page.root, reply.items ?? []);
}

function show(root: HTMLElement, nicknames: Nickname[]): void {
  /** Changes a nickname, or removes it when the new one is empty. The row changes once the service has stored it. */
  async function rename(record: Nickname, newNick: string | undefined): Promise<void> {
    if (newNick === undefined || !(await $app.setNickNameList({ uid: record.uid, newNick }))) return;
    const renamed = nicknames.map((other) => (other === record ? { ...record, newNick } : other));
    show(
      root,
      renamed.filter((other) => other.newNick),
    );
  }
  const row = (record: Nickname) => {
    const edit = iconButton('pen', translate('edit nickname'), async () =>
      rename(record, await askForNickname(record)),
    );
    const remove = iconButton('bin', translate('remove nickname'), async () => {
      const question = `${translate('Are you sure you would like to delete')} ${record.newNick} (${record.name})?`;
      if (await yesnoBox(question, 'remove nickname')) await rename(record, '');
    });
    return make('tr', '', make('td', '', record.name), make('td', '', record.newNick), make('td', '', edit, remove));
  };

  const head = make('tr', '', ...['username', 'nickname', ''].map((key) => make('th', '', translate(key, 'upper'))));
  const parts = nicknames.length ? [make('thead', '', head), make('tbody', '', ...nicknames.map(row))] : [];
  find(root, '.empty-state').hidden = nicknames.length > 0;
  find(root, '#nickTable').replaceChildren(...parts);
  write(root.querySelector('.nicknames-count'), nicknames.length);
}

/** Asks for a new nickname; undefined when the player cancels. */
async function askForNickname({ name, newNick }: Nickname): Promise<string | undefined> {
  const content = `
    <input class="form-control mb-2" disabled value="${escapeHtml(name)}" data-i18n="[aria-label]username">
    <input id="newNick" class="form-control" minlength="4" maxlength="12" autocomplete="off" autofocus
      value="${escapeHtml(newNick ?? '')}" data-i18n="[placeholder]Enter nickname">`;
  if (!(await promptBox({ title: 'edit nickname', content, btnRightText: 'update' }))) return undefined;
  return document.querySelector<HTMLInputElement>('#newNick')?.value.trim();
}
