import { onSubmit } from '../../account/onSubmit';
import { find, write } from '../../app/pages/elements';
import { ajaxJsonp } from '../../app/requests';
import { store } from '../../app/store';
import { translate } from '../../app/texts/texts';
import { lobbyAddress, openTambolaPage } from '../parts/page';
import { FACES } from '../parts/pictures';
import { tutorialsDue } from '../parts/tutorial';
import { faceChoice, SHORTEST_NAME, saveProfile } from './profile';

/** What stands below the nickname while it is typed: it is too short, is being asked for, free or taken. */
const HINTS = {
  short: 'Please choose a nickname with at least 4 characters',
  asking: '',
  free: 'Nickname is available!',
  taken: 'Nickname is taken! Please choose another nickname!',
};

/** The first page for a player who is new to tambola: he chooses a face and a nickname. */
export async function lb_tblCreateProfile(cid: string): Promise<void> {
  store.set('cid', cid);
  const page = await openTambolaPage('lobby_tbl-createprofile');
  if (!page) return;
  const { root } = page;
  const face = faceChoice(find(root, '.tbl-faces'), FACES[0]);
  const nameBox = find<HTMLInputElement>(root, '#tblProfileNameBox');
  const typed = () => nameBox.value.trim();

  function hint(state: keyof typeof HINTS): void {
    find(root, '.hint').dataset.state = state;
    write(find(root, '.hint'), translate(HINTS[state]));
  }

  /** Asks whether the name can be had. Only the answer for what stands in the box counts. */
  async function checkNameAvailable(): Promise<boolean> {
    const name = typed();
    hint(name.length < SHORTEST_NAME ? 'short' : 'asking');
    if (name.length < SHORTEST_NAME) return false;
    let isTaken = false;
    // The server refuses a name that somebody has. With `true` from `refused`, no notice tells that as an error.
    const refused = () => {
      isTaken = true;
      return true;
    };
    const isFree = Boolean(await ajaxJsonp('existedName.php', { name }, { hidesProgress: true, refused }));
    if (name !== typed()) return false;
    // A request that got no answer tells nothing about the name.
    if (isFree || isTaken) hint(isFree ? 'free' : 'taken');
    return isFree;
  }

  let isAvailable = checkNameAvailable();
  nameBox.oninput = () => {
    isAvailable = checkNameAvailable();
  };

  onSubmit(find(root, 'form'), async () => {
    // The name is asked for again, since a lost line may have left it without an answer.
    const isFree = (await isAvailable) || (await checkNameAvailable());
    if (!isFree) return nameBox.focus();
    // `norp` 1 tells the server that the name comes from this page.
    if (!(await saveProfile(face(), { name: typed(), norp: 1 }))) return;
    Object.assign(tutorialsDue, { lobby: true, game: true });
    if (page.isOpen) location.hash = lobbyAddress();
  });
}
