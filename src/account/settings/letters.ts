/*
 * Has two separate pages for written messages: a form that sends the player's text to the service,
 * and a list that shows a club's news. The form takes the sender's account and email from the
 * stored user. The list is first emptied and then filled from the reply, if its page is still
 * open.
 */
import { $app } from '../../app/app';
import { showNotice } from '../../app/dialogs/notices';
import { finder, make, makeImage } from '../../app/pages/elements';
import { ajaxJsonp } from '../../app/requests';
import { store } from '../../app/store';
import { translate } from '../../app/texts/texts';
import { openPage } from '../../lobby/page';
import { clubEmblem } from '../../lobby/parts/clubEmblem';
import { formOf } from '../parts/form';
import { openSettingsPage } from './settingsPage';

export async function feedback(): Promise<void> {
  await openSettingsPage({ key: 'feedback', path: 'dist/html/lobby_feedback.html', build });
}

function build(root: HTMLElement): void {
  const form = formOf(root);
  const text = form.find<HTMLTextAreaElement>('textarea');
  form.onSubmit(async () => {
    // Trimmed only for this check: a message of nothing but blanks is refused, while other text is
    // sent as typed.
    if (!form.passes([[text.value.trim(), text, 'Please enter your message before submitting.']])) return;
    const { acc = '', email = '' } = store.get('gameUser')?.userInfo ?? {};
    const letter = { subject: `Feedback from: ${acc} (${email})`, content: text.value };
    // Without a reply the text stays in the form, so the player can send it again.
    if (!(await ajaxJsonp('setFeedBack.php', letter, form.requestOptions()))) return;
    form.clear();
    showNotice({ msg: 'Your valuable feedback has been well-received. Thank you!', class: 'success' });
  });
}

/** The page of what a club has written to its players. */
export async function inboxmsg(cid: string): Promise<void> {
  const club = $app.clubInfo.getClubInfoById(cid);
  const title = `${club?.name ?? ''} ${translate('message')}`;
  const page = await openPage({ key: 'inboxmsg', path: 'dist/html/lobby_inbox-message.html', title, back: 'back' });
  if (!page) return;
  // This page has no arrow back for a player who comes from a partner's site.
  if ($app.partnerLaunch) $app.navMenu.setBackRedirect();
  const find = finder(page.root);
  find('#inboxChatsUL').replaceChildren();
  // An unknown club gets the notice at once. For a known one it stays hidden until the reply shows
  // whether there is any news.
  find('#inboxNoMsgDIV').hidden = Boolean(club);
  if (!club) return;

  const reply = await ajaxJsonp('getInboxNews.php', { cid });
  // A failed request leaves the list empty and the notice hidden, since nothing is known about the
  // news.
  if (!reply || !page.isOpen) return;
  const rows = (reply.news ?? []).map(({ postCont }) =>
    make('li', '', makeImage(clubEmblem(club)), make('p', 'panel', postCont)),
  );
  find('#inboxChatsUL').replaceChildren(...rows);
  find('#inboxNoMsgDIV').hidden = rows.length > 0;
}
