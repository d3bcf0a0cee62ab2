import { write } from '../../app/pages/elements';
import { initialPage } from '../../app/pages/fragments';
import { store } from '../../app/store';
import { getDefaultLanguage } from '../../app/texts/texts';
import type { ClubRecord } from '../../wire/http/lobby';
import { pageDialog } from './pageDialog';

/**
 * What the player reads when he comes into a club. Each resolves when it is out of the way; whoever goes on without
 * reading it finds it again.
 */

/** Shows the rules of fair play, once in a run. All who ask wait for the same answer. */
export const warnPlayer = onceInARun(async () => {
  const isRead = await pageDialog('warningPopup', async () => {
    const body = await initialPage('WarningPopup', `dist/html/popup-warning-${languageOfNotes()}.html`);
    return body && { title: body.dataset.title ?? '', btnClass: 'oneButtons', body };
  });
  if (isRead) store.set('warningShow', 0);
  return isRead;
});

/** The key of the text "Events". */
const EVENTS = 'ST_02992';

/** Shows the greeting of the season. */
export const makePopupHalloween = onceInARun(async () => {
  const isSeen = await pageDialog('halloweenPopup', async () => {
    const body = await initialPage('halloweenPopup', 'dist/html/popup-halloween.html');
    body?.setAttribute('src', `dist/images/variation-img/halloween-${languageOfNotes()}.jpg`);
    return body && { title: EVENTS, body };
  });
  if (isSeen) store.set('halloweenShow', 0);
  return isSeen;
});

const languageOfNotes = () => (getDefaultLanguage() === 'id' ? 'id' : 'en');

/** Shows something until it has been read, once in a run. `show` tells whether it has. */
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

/** Shows the words of a club to those who come in. */
export async function showClubNotice({ name = '', pop }: ClubRecord): Promise<void> {
  if (!pop || noticed.has(name)) return;
  noticed.add(name);
  const isRead = await pageDialog('clubNotice', async () => {
    const body = await initialPage('club_notice', 'dist/html/lobby_club-notice-modal.html');
    write(body?.querySelector('#clubNoticeMsg') ?? null, pop);
    return body && { title: 'club notice', btnClass: 'oneButtons', body };
  });
  if (!isRead) noticed.delete(name);
}
