/*
 * Has the list of settings and the form that edits the player's own texts. The form is filled from
 * the stored user by `fill`, which `update_profile` calls after opening. A submit sends the three
 * fields, writes the saved values to the profile and the store, and only then leads back to the
 * list.
 */
import { $app, AppType } from '../../app/app';
import { showNotice } from '../../app/dialogs/notices';
import { finder } from '../../app/pages/elements';
import { addClickResize } from '../../app/pages/motion';
import { screenName } from '../../app/pages/screens';
import { ajaxJsonp } from '../../app/requests';
import { store } from '../../app/store';
import { FooterTab, openPage } from '../../lobby/page';
import { formOf } from '../parts/form';
import { openFormPage } from '../parts/formPage';

/** The page with the list of settings. */
export async function profile(): Promise<void> {
  await openPage({ key: 'profile', path: 'dist/html/lobby_profile.html', tab: FooterTab.settings, build });
}

function build(root: HTMLElement): void {
  const find = finder(root);
  // The markup has two entries for the photo, one of them for installations with a store.
  find(BUILD_SETTINGS.hasGameStore ? '.changeAvatar' : '.profile').remove();
  // Collected after the removal above, so the entry taken out gets neither effect nor sound.
  const entries = root.querySelectorAll<HTMLElement>('li > *');
  addClickResize(entries);
  // Added as a listener, so that an `onclick` on the same element does not replace the sound.
  for (const entry of entries) entry.addEventListener('click', () => $app.playSound('glassTick'));
  // With `true` the player is asked first. The service is told the page on which he logged out.
  find('#profileLogoutBtn').onclick = () => $app.logout(true, 'profile');
}

/** The page for name, status line and biography. */
export async function update_profile(): Promise<void> {
  const path = 'dist/html/lobby_updateprofile.html';
  const page = await openFormPage({ key: 'updateProfile', path, title: 'update profile', build: buildUpdate });
  page?.view.fill();
}

function buildUpdate(root: HTMLElement) {
  const form = formOf(root);
  const name = form.find('#updateUsername');
  const quote = form.find('#updateQuote');
  const biography = form.find<HTMLTextAreaElement>('#updateBiography');

  form.onSubmit(async () => {
    // "Ann" with its 3 characters is refused, "Anna" with 4 passes.
    if (!form.passes([[name.value.length >= 4, name, 'Please fill in a username of minimum 4 characters!']])) return;
    const typed = { name: name.value, quote: quote.value, bio: biography.value };
    const reply = await ajaxJsonp('setName.php', typed, form.requestOptions());
    if (!reply) return;
    // Fields of the reply win over the typed ones. If the player typed "Anna" and the reply has
    // the name "Anna2", "Anna2" is saved; a field that the reply lacks stays as typed.
    const saved = { ...typed, ...reply };
    $app.updateProfile('name', saved.name);
    $app.updateProfile('quote', saved.quote);
    $app.updateProfile('biography', saved.bio);
    store.set('userName', saved.name);
    // Asks for the screen's name, "update_profile", which differs from the page's key,
    // "updateProfile". A player who has moved on meanwhile stays where he is.
    if (screenName() === 'update_profile') location.hash = '#/profile';
    showNotice({ msg: 'Player information updated successfully!', class: 'success' });
  });

  return {
    // Overwrites whatever was typed but not saved, and removes old complaints.
    fill() {
      const info = store.get('gameUser')?.userInfo;
      form.clearComplaints();
      name.value = info?.name ?? '';
      quote.value = info?.quote ?? '';
      biography.value = info?.biography ?? '';
      // A missing `canSetName` locks the name just as 0 does, because `Number(undefined)` is NaN.
      // A locked name is still read and sent on submit.
      name.disabled = $app.appType === AppType.anonymous || !Number(store.get('canSetName'));
      form.find('#usernameField').classList.toggle('disable-field', name.disabled);
    },
  };
}
