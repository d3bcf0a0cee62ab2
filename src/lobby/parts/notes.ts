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

/** The rules of fair play, once in a run. Whoever asks again waits for the same. */
export const warnPlayer = onceInARun(async () => {
  const text = await initialPage('WarningPopup', `dist/html/popup-warning-${languageOfNotes()}.html`);
  if (!text || !(await tell('warningPopup', text.dataset.title ?? '', text))) return false;
  store.set('warningShow', 0);
  return true;
});

/** The greeting of the season. */
export const makePopupHalloween = onceInARun(async () => {
  const picture = await initialPage('halloweenPopup', 'dist/html/popup-halloween.html');
  if (!picture) return false;
  picture.setAttribute('src', `dist/images/variation-img/halloween-${languageOfNotes()}.jpg`);
  if (!(await pageDialog('halloweenPopup', { title: 'ST_02992' }, picture))) return false;
  store.set('halloweenShow', 0);
  return true;
});

const languageOfNotes = () => (getDefaultLanguage() === 'id' ? 'id' : 'en');

/** `show` tells whether it has been read. */
function onceInARun(show: () => Promise<boolean>): () => Promise<void> {
  let reading: Promise<void> | undefined;
  return () => {
    reading ??= show().then((isRead) => {
      if (!isRead) reading = undefined;
    });
    return reading;
  };
}

/** Clubs whose notice has been read in this run. */
const noticed = new Set<string>();

/** The words of a club to those who come in. */
export async function showClubNotice({ name, pop }: ClubRecord): Promise<void> {
  if (!pop || noticed.has(name)) return;
  noticed.add(name);
  const address = location.hash;
  const text = await initialPage('club_notice', 'dist/html/lobby_club-notice-modal.html');
  if (!text) return;
  write(text.querySelector('#clubNoticeMsg'), pop);
  // Whoever sits at a table by now has other things to read.
  const isRead = location.hash === address && (await tell('clubNotice', 'club notice', text));
  if (!isRead) noticed.delete(name);
}

const tell = (id: string, title: string, text: HTMLElement) => pageDialog(id, { title, btnClass: 'oneButtons' }, text);
