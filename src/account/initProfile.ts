import { $app } from '../app/app';
import { initialPage } from '../app/pages/fragments';
import { lobbyRoute, screenName } from '../app/pages/screens';
import { ajaxJsonp } from '../app/requests';
import { store } from '../app/store';
import type { Id } from '../wire/basics';
import { onSubmit } from './onSubmit';

/** The first profile: a photo and a name, before anything else. */
$app.routes.init_profile = async () => {
  const page = await initialPage('initProfilePage', 'dist/html/lobby_initprofile.html');
  // The player may have gone on.
  if (!page || !isHere()) return;
  if (!page.isConnected) build(page);
  $app.navMenu?.hideAllMainAreaTag();
  $app.navMenu?.hideAllNavMenu();
  page.hidden = false;
  $app.loaded();
  if (BUILD_SETTINGS.hasGameStore && !photos) await offerStorePhotos(page);
};

const isHere = () => screenName() === 'init_profile';

interface Photo {
  id: Id;
  image: string;
}

/** Those of the store, once they are known. */
let photos: Photo[] | undefined;
let chosen: Photo | undefined;

const isGoodName = (name: string) => name.length >= 6 && name.length <= 12;

function build(page: HTMLElement): void {
  document.querySelector('#mainArea')?.append(page);
  const find = <E extends HTMLElement>(selector: string) => page.querySelector(selector) as E;
  const nameBox = find<HTMLInputElement>('#nameBox');
  const nameArea = find('.vxk-set-profile-name');
  const check = () => {
    const good = isGoodName(nameBox.value);
    nameArea.classList.toggle('success', good);
    nameArea.classList.toggle('fail', !good);
    return good;
  };
  nameBox.oninput = check;

  // Names from the store's profile can be changed later.
  find('.avatar-notice').hidden = BUILD_SETTINGS.hasGameStore;
  if (!BUILD_SETTINGS.hasGameStore) showPhotos(page, builtInPhotos(), builtInPhotos()[0]);

  onSubmit(find('form'), async () => {
    if (!check()) nameBox.focus();
    else if ((await save(nameBox.value)) && isHere()) goOn();
  });
}

async function offerStorePhotos(page: HTMLElement): Promise<void> {
  const reply = await ajaxJsonp('store/getProductList.php', { pType: 2, status: 1 }, { quiet: true });
  if (!reply) return;
  photos = (reply.items ?? []).map(({ id, image = '' }) => ({ id, image: $app.getHeadUrl(image) }));
  const usual = reply.items?.findIndex((item) => item.default) ?? -1;
  showPhotos(page, photos, photos[usual]);
  $app.extendSession();
}

function builtInPhotos(): Photo[] {
  const path = 'dist/images/variation-img/app_images/default_profiles/';
  return Array.from({ length: 20 }, (_, i) => ({ id: 19 + i, image: `${$app.gameHtmlPath}${path}${19 + i}.png` }));
}

/** One of them is chosen, as with radio buttons. */
function showPhotos(page: HTMLElement, list: Photo[], first: Photo | undefined): void {
  const area = page.querySelector('#choicesDP');
  area?.replaceChildren(
    ...list.map((photo, place) => {
      const label = document.createElement('label');
      const button = document.createElement('input');
      const picture = document.createElement('img');
      Object.assign(button, { type: 'radio', name: 'photo', ariaLabel: String(place + 1), checked: photo === first });
      Object.assign(picture, { src: photo.image, alt: '' });
      button.onchange = () => {
        chosen = photo;
      };
      label.append(button, picture);
      return label;
    }),
  );
  chosen = first;
}

async function save(name: string): Promise<boolean> {
  const head = await savePhoto();
  if (head === undefined) return false;
  if (!(await ajaxJsonp('setName.php', { name, norp: 0 }))) return false;
  $app.updateProfile('head', head);
  $app.updateProfile('name', name);
  return true;
}

/** Resolves with the address of the new photo. */
async function savePhoto(): Promise<string | undefined> {
  const id = chosen?.id ?? 0;
  if (!BUILD_SETTINGS.hasGameStore) return (await ajaxJsonp('setHead.php', { icon: Number(id) }))?.files.url;
  return (await ajaxJsonp('store/setPreferences.php', { avatar: id })) && (chosen?.image ?? '');
}

/** To the tables that were left open, or to the games. */
function goOn(): void {
  const tables = $app.returnTables ?? [];
  $app.returnTables = undefined;
  if (tables.length) store.set('gameTable', tables);
  location.hash = tables.length ? '#/gametable' : lobbyRoute();
  $app.extendSession();
}
