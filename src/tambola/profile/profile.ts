import { onSubmit } from '../../account/onSubmit';
import { pictureChoice } from '../../account/parts/pictureChoice';
import { $app } from '../../app/app';
import { showNotice } from '../../app/dialogs/notices';
import { find } from '../../app/pages/elements';
import { ajaxJsonp } from '../../app/requests';
import { store } from '../../app/store';
import type { Id } from '../../wire/basics';
import { fragmentDialog } from '../parts/controls';
import { chosenFaceIn, FACES, pictureAddress } from '../parts/pictures';

export const SHORTEST_NAME = 4;

/** The player's nickname, and the address of his photo; empty for what he doesn't have. */
export function ownProfile(): { name: string; head: string } {
  const { name, head } = store.get('gameUser')?.userInfo ?? {};
  return { name: name ?? '', head: head ?? '' };
}

/** Gives one of the faces to a player who has no photo at all. A photo of his own stays what it is. */
export async function giveFirstFace(): Promise<void> {
  if (!ownProfile().head) await saveTblProPic(FACES[Math.floor(Math.random() * FACES.length)]!);
}

/** Makes one of the faces the player's photo. */
async function saveTblProPic(icon: Id): Promise<boolean> {
  const reply = await ajaxJsonp('setHead.php', { icon });
  if (reply) $app.updateProfile('head', reply.files.url);
  return Boolean(reply);
}

/**
 * Saves the face, if one is chosen, and then the name. `norp` 1 tells the server that the name comes from the page for
 * players new to tambola.
 */
export async function saveProfile(face: Id | undefined, fields: { name: string; norp?: 1 }): Promise<boolean> {
  if (face && !(await saveTblProPic(face))) return false;
  const reply = await ajaxJsonp('setName.php', fields);
  if (reply) $app.updateProfile('name', reply.name ?? fields.name);
  return Boolean(reply);
}

/** Shows the eight faces, of which one can be chosen. The function that it returns tells which. */
export function faceChoice(parent: HTMLElement, first: number | undefined): () => Id | undefined {
  const faces = FACES.map((id) => ({ id, image: pictureAddress(`player_${id}`) }));
  const chosen = pictureChoice(
    parent,
    faces,
    faces.find(({ id }) => id === first),
  );
  parent.onchange = () => $app.playSound('tbl_toggleSwitch');
  return () => chosen()?.id;
}

/**
 * Shows the dialog in which face and name are changed. `changed` is called after each attempt to save them, even a
 * failed one: the face may be new although the name was refused.
 */
export function showProfile(changed: () => void): void {
  void fragmentDialog('profile', 'icon-user2', 'app_modals/lobby_tbl-game-profile', (form) => {
    const { name, head } = ownProfile();
    const face = faceChoice(find(form, '#tblProfileDP'), chosenFaceIn(head));
    find(form, '.own-photo').hidden = !head || chosenFaceIn(head) !== undefined;
    const nameBox = find<HTMLInputElement>(form, '[name="nickname"]');
    nameBox.value = name;

    onSubmit(form as HTMLFormElement, async () => {
      $app.playSound('tbl_menuTap');
      const typed = nameBox.value.trim();
      if (typed.length < SHORTEST_NAME) {
        showNotice({ msg: 'Please fill in a nickname of minimum 4 characters', class: 'warn' });
        return;
      }
      if (await saveProfile(face(), { name: typed })) {
        store.set('userName', ownProfile().name);
        showNotice({ msg: 'Settings updated!', class: 'success', duration: 'fast' });
      }
      changed();
    });
  });
}
