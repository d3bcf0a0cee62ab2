import { initialPage } from '../../app/fragments';
import { store } from '../../app/store';
import { getDefaultLanguage } from '../../app/texts';
import type { ClubRecord } from '../../wire/http/lobby';
import { write } from './elements';
import { pageDialog } from './pageDialog';

/**
 * What the player reads when he comes into a club. Each resolves when it is out of the way; whoever goes on without
 * reading it finds it again.
 */

let warning: Promise<void> | undefined;

/** The rules of fair play, once in a run. Whoever asks again waits for the same. */
export function warnPlayer(): Promise<void> {
  warning ??= warn();
  return warning;
}

async function warn(): Promise<void> {
  const lang = getDefaultLanguage() === 'id' ? 'id' : 'en';
  const text = await initialPage('WarningPopup', `dist/html/popup-warning-${lang}.html`);
  if (!text) return;
  if (await tell('warningPopup', text.dataset.title ?? '', text)) store.set('warningShow', 0);
  else warning = undefined;
}

/** Clubs whose notice has been read in this run. */
const noticed = new Set<string>();

/** The words of a club to those who come in. */
export async function showClubNotice({ name, pop }: ClubRecord): Promise<void> {
  if (!pop || noticed.has(name)) return;
  noticed.add(name);
  const text = await initialPage('club_notice', 'dist/html/lobby_club-notice-modal.html');
  if (!text) return;
  write(text.querySelector('#clubNoticeMsg'), pop);
  if (!(await tell('clubNotice', 'club notice', text))) noticed.delete(name);
}

const tell = (id: string, title: string, text: HTMLElement) => pageDialog(id, { title, btnClass: 'oneButtons' }, text);
