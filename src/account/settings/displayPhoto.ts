/*
 * Keeps one of two variants of the page's markup, as `hasGameStore` says, and gives both the same
 * `visit`, which `display_photo` calls after opening. For the built-in photos `visit` makes the
 * choice anew from the stored profile, and the submit handler sends what is chosen then.
 */
import { $app } from '../../app/app';
import { find } from '../../app/pages/elements';
import { screenName } from '../../app/pages/screens';
import { ajaxJsonp } from '../../app/requests';
import { store } from '../../app/store';
import { webStorePage } from '../../lobby/parts/embedded';
import { formOf } from '../parts/form';
import { builtInPhotos, pictureChoice } from '../parts/pictureChoice';
import { openSettingsPage } from './settingsPage';

/** The page for the player's picture: from the web store, or without one from the twenty that everybody has. */
export async function display_photo(): Promise<void> {
  const page = await openSettingsPage({ key: 'display_photo', path: 'dist/html/lobby_displayphoto.html', build });
  page?.view.visit();
}

function build(root: HTMLElement): { visit(): void } {
  const { hasGameStore } = BUILD_SETTINGS;
  // The markup has parts for the web store and parts for the built-in photos.
  for (const unused of root.querySelectorAll(hasGameStore ? '.changeAvatar, form' : '.profile, iframe'))
    unused.remove();
  root.classList.toggle('framed', hasGameStore);
  return hasGameStore ? webStorePage(find<HTMLIFrameElement>(root, 'iframe'), 'setProfile') : builtInPhotoForm(root);
}

function builtInPhotoForm(root: HTMLElement) {
  const form = formOf(root);
  // Set by `visit`, which has to run before a submit. The handler calls whichever function the
  // latest visit left here.
  let chosenPhoto: ReturnType<typeof pictureChoice>;

  form.onSubmit(async () => {
    const url = (await ajaxJsonp('setHead.php', { icon: Number(chosenPhoto()?.id) }, form.requestOptions()))?.files
      ?.url;
    if (!url) return;
    $app.updateProfile('head', url);
    // The player may have left while the request ran, and is then not pulled away from his new
    // page.
    if (screenName() === 'display_photo') location.hash = '#/profile';
  });

  return {
    visit() {
      const photos = builtInPhotos();
      const head = store.get('gameUser')?.userInfo.head ?? '';
      // A head ending in "/21.png" selects the photo with id 21. The slash keeps "/121.png" from
      // matching too. Any other address selects the first photo.
      const currentPhoto = photos.find(({ id }) => head.endsWith(`/${id}.png`)) ?? photos[0];
      chosenPhoto = pictureChoice(form.find('#choicesDP'), photos, currentPhoto, form.find('#selectedDP'));
    },
  };
}
