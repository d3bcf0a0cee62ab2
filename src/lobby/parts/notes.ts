import { write } from '../../app/pages/elements';
import { initialPage } from '../../app/pages/fragments';
import { store } from '../../app/store';
import { getDefaultLanguage } from '../../app/texts/texts';
import type { ClubRecord } from '../../wire/http/lobby';
import { pageDialog } from './pageDialog';

/**
 * Notes that the player reads without asking for them. A note that he left without closing it is shown again the next
 * time.
 */

/** Shows the rules of fair play, once in a run of the client. */
export const warnPlayer = onceInARun(async () => {
  const isRead = await pageDialog('warningPopup', async () => {
    const body = await initialPage('WarningPopup', `dist/html/popup-warning-${languageOfNotes()}.html`);
    return body && { title: body.dataset.title ?? '', btnClass: 'oneButtons', body };
  });
  // The login sets this record to 1 again. The client only writes it: `onceInARun` knows what was shown.
  if (isRead) store.set('warningShow', 0);
  return isRead;
});

/** The key of the text "Events". */
const EVENTS = 'ST_02992';

/** Shows the greeting for Halloween, once in a run of the client. */
export const makePopupHalloween = onceInARun(async () => {
  const isSeen = await pageDialog('halloweenPopup', async () => {
    const body = await initialPage('halloweenPopup', 'dist/html/popup-halloween.html');
    // The content is a single picture.
    body?.setAttribute('src', `dist/images/variation-img/halloween-${languageOfNotes()}.jpg`);
    return body && { title: EVENTS, body };
  });
  if (isSeen) store.set('halloweenShow', 0);
  return isSeen;
});

const languageOfNotes = () => (getDefaultLanguage() === 'id' ? 'id' : 'en');

/**
 * Makes a function that shows a note, and no more in this run of the client once the player has read it. All who call
 * it while the note is open wait until it is gone. `show` resolves with whether he has read it.
 */
function onceInARun(show: () => Promise<boolean>): () => Promise<void> {
  let reading: Promise<void> | undefined;
  return () => {
    reading ??= show().then((isRead) => {
      if (!isRead) reading = undefined;
    });
    return reading;
  };
}

/** The names of the clubs whose notice the player is reading, or has read in this run of the client. */
const shownNotices = new Set<string>();

/** Shows a club's notice to a player who comes in, once in a run of the client. */
export async function showClubNotice({ name = '', pop }: ClubRecord): Promise<void> {
  if (!pop || shownNotices.has(name)) return;
  shownNotices.add(name);
  const isRead = await pageDialog('clubNotice', async () => {
    const body = await initialPage('club_notice', 'dist/html/lobby_club-notice-modal.html');
    write(body?.querySelector('#clubNoticeMsg') ?? null, pop);
    return body && { title: 'club notice', btnClass: 'oneButtons', body };
  });
  if (!isRead) shownNotices.delete(name);
}
