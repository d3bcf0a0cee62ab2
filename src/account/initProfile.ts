import { $app } from '../app/app';
import { withProgress } from '../app/dialogs/progress';
import { isSet } from '../app/flags';
import { find, finder } from '../app/pages/elements';
import { initialPage } from '../app/pages/fragments';
import { lobbyRoute, screenName } from '../app/pages/screens';
import { ajaxJsonp } from '../app/requests';
import { store } from '../app/store';
import { onSubmit } from './onSubmit';
import { builtInPhotos, type Picture, pictureChoice } from './parts/pictureChoice';

/** The page on which a new player chooses a photo and a name, before he sees anything else. */
$app.routes.init_profile = async () => {
  const page = await initialPage('initProfilePage', 'dist/html/lobby_initprofile.html');
  // The player may have gone on to another page.
  if (!page || !isProfileShown()) return;
  if (!page.isConnected) build(page);
  $app.navMenu.hideAllMainAreaTag();
  $app.navMenu.hideAllNavMenu();
  page.hidden = false;
  lacksPhotos = false;
  $app.loaded();
  if (BUILD_SETTINGS.hasGameStore && !chosenPhoto) await offerStorePhotos(page);
};

const isProfileShown = () => screenName() === 'init_profile';

/** Returns the chosen photo; undefined until there are photos to choose from. */
let chosenPhoto: (() => Picture | undefined) | undefined;

/** True when the player has tried to make his profile on this visit, and there were no photos. */
let lacksPhotos = false;

const isGoodName = (name: string) => name.length >= 6 && name.length <= 12;

function build(page: HTMLElement): void {
  document.querySelector('#mainArea')?.append(page);
  const find = finder(page);
  const nameBox = find<HTMLInputElement>('#nameBox');
  const nameArea = find('.vxk-set-profile-name');
  const checkName = () => {
    const isGood = isGoodName(nameBox.value);
    nameArea.classList.toggle('success', isGood);
    nameArea.classList.toggle('fail', !isGood);
    return isGood;
  };
  nameBox.oninput = checkName;

  // The notice "You will not be able to edit afterwards" is only for editions without a store.
  find('.avatar-notice').hidden = BUILD_SETTINGS.hasGameStore;
  if (!BUILD_SETTINGS.hasGameStore) showPhotos(page, builtInPhotos(), 0);

  onSubmit(find('form'), async () => {
    if (!checkName()) return nameBox.focus();
    const name = nameBox.value;
    // The store's photos may have failed to come, or may still be on their way.
    if (!chosenPhoto) await withProgress(offerStorePhotos(page));
    // If they fail again, the profile is made without a photo.
    const maySave = chosenPhoto || lacksPhotos;
    lacksPhotos = !chosenPhoto;
    if (maySave && (await save(name)) && isProfileShown()) openNextPage();
  });
}

/** The number by which the store knows the photos for profiles among its kinds of products. */
const AVATARS = 2;

/** Resolves when the store has answered; undefined while it is not being asked for photos. */
let offering: Promise<void> | undefined;

/** Offers the store's photos. A call while they are on their way waits for the same answer. */
function offerStorePhotos(page: HTMLElement): Promise<void> {
  offering ??= fetchStorePhotos(page).finally(() => {
    offering = undefined;
  });
  return offering;
}

/** Fetches and shows those photos of the store that the player may use: `status` 1 asks for them alone. */
async function fetchStorePhotos(page: HTMLElement): Promise<void> {
  const reply = await ajaxJsonp('store/getProductList.php', { pType: AVATARS, status: 1 }, { hidesProgress: true });
  if (!reply) return;
  const photos = (reply.items ?? []).map(({ id, image = '' }) => ({ id, image: $app.getHeadUrl(image) }));
  const defaultIndex = reply.items?.findIndex((item) => isSet(item.default)) ?? -1;
  showPhotos(page, photos, defaultIndex);
}

function showPhotos(page: HTMLElement, photos: Picture[], chosenIndex: number): void {
  chosenPhoto = pictureChoice(find(page, '#choicesDP'), photos, photos[chosenIndex]);
}

/** Saves the photo and then the name; false when one of them was refused, and the player knows. */
async function save(name: string): Promise<boolean> {
  const head = await savePhoto();
  if (head === undefined) return false;
  // `norp` 0 tells the server that the name comes from this page.
  if (!(await ajaxJsonp('setName.php', { name, norp: 0 }))) return false;
  $app.updateProfile('head', head);
  $app.updateProfile('name', name);
  // When a partner's player comes back to the login page, the reply to his launch lets him in again.
  const launch = $app.partnerLaunch?.reply;
  if (launch) {
    launch.user.hasHead = 1;
    launch.returnTables = undefined;
  }
  return true;
}

/** Saves the chosen photo, and resolves with its address; undefined when it was refused. */
async function savePhoto(): Promise<string | undefined> {
  const chosen = chosenPhoto?.();
  const id = chosen?.id ?? 0;
  if (!BUILD_SETTINGS.hasGameStore) return (await ajaxJsonp('setHead.php', { icon: Number(id) }))?.files?.url;
  return (await ajaxJsonp('store/setPreferences.php', { avatar: id })) && (chosen?.image ?? '');
}

/**
 * Leads to the tables where the player still sits, or to the games. The address of this page is replaced, so that Back
 * doesn't lead to it again.
 */
function openNextPage(): void {
  const tables = $app.returnTables ?? [];
  $app.returnTables = undefined;
  if (tables.length) store.set('gameTable', tables);
  location.replace(tables.length ? '#/gametable' : lobbyRoute());
}
