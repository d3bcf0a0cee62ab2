import { onSubmit } from '../../account/onSubmit';
import { $app } from '../../app/app';
import { showNotice } from '../../app/dialogs/notices';
import { make } from '../../app/pages/elements';
import { ajaxJsonp } from '../../app/requests';
import { store } from '../../app/store';
import type { GameUser } from '../../wire/records';
import { fragmentDialog } from '../parts/controls';
import { part } from '../parts/page';
import { FACES, faceIn, picture } from '../parts/pictures';

export const SHORTEST_NAME = 4;

export function ownProfile(): { name: string; head: string } {
  const { name, head } = store.get<GameUser>('gameUser')?.userInfo ?? {};
  return { name: name ?? '', head: head ?? '' };
}

/** Who has no photo at all gets one of the faces. A photo of his own stays what it is. */
export async function giveFirstFace(): Promise<void> {
  if (!ownProfile().head) await saveTblProPic(FACES[Math.floor(Math.random() * FACES.length)] ?? 11);
}

async function saveTblProPic(icon: number): Promise<boolean> {
  const reply = await ajaxJsonp('setHead.php', { icon });
  if (reply) $app.updateProfile('head', reply.files.url);
  return Boolean(reply);
}

/** First the face, if one is chosen, then the name. */
export async function saveProfile(face: number | undefined, fields: { name: string; norp?: 1 }): Promise<boolean> {
  if (face && !(await saveTblProPic(face))) return false;
  const reply = await ajaxJsonp('setName.php', fields);
  if (reply) $app.updateProfile('name', reply.name);
  return Boolean(reply);
}

/** The eight faces, of which one can be chosen. The result tells which. */
export function faceChoice(place: HTMLElement, first: number | undefined): () => number | undefined {
  let chosen = first;
  for (const [index, id] of FACES.entries()) {
    const input = Object.assign(make('input'), { type: 'radio', name: 'face', ariaLabel: String(index + 1) });
    input.checked = id === first;
    input.onchange = () => {
      $app.playSound('tbl_toggleSwitch');
      chosen = id;
    };
    place.append(make('label', '', input, picture(`player_${id}`)));
  }
  return () => chosen;
}

/** The dialog in which face and name are changed. */
export function showProfile(changed: () => void): void {
  void fragmentDialog('profile', 'icon-user2', 'app_modals/lobby_tbl-game-profile', (form) => {
    const { name, head } = ownProfile();
    const face = faceChoice(part(form, '#tblProfileDP'), faceIn(head));
    part(form, '.own-photo').hidden = !head || faceIn(head) !== undefined;
    const nameBox = part<HTMLInputElement>(form, '[name="nickname"]');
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
