/*
 * Runs the page on which a player founds a club with a name and an emblem. Opening the page hands
 * `build` to `openPage`, and `build` ties the form to its request. An accepted request leads
 * through a note to the game list of the main club; a refused one leaves the player on the form.
 */
import { $app } from '../../app/app';
import { infoBox } from '../../app/dialogs/dialogs';
import { MAIN_CLUB } from '../../app/ids';
import { screenName } from '../../app/pages/screens';
import { ajaxJsonp } from '../../app/requests';
import { FooterTab, openPage } from '../../lobby/page';
import { formOf } from '../parts/form';
import { pictureChoice } from '../parts/pictureChoice';

/** The emblems that a new club may have, by the numbers of their pictures. */
const EMBLEMS = [1, 2, 4, 6, 7, 9, 11, 13, 17, 19, 20, 24];

export async function create_club(): Promise<void> {
  await openPage({
    key: 'createClub',
    tab: FooterTab.lobby,
    path: 'dist/html/lobby_createclub.html',
    title: 'create club',
    back: 'back',
    build,
  });
}

function build(root: HTMLElement): void {
  const form = formOf(root);
  const name = form.find('#newClubName');
  const emblems = EMBLEMS.map((id) => ({ id, image: `${$app.gameHtmlPath}dist/images/lobby_clubLogos/${id}.png` }));
  const chosenEmblem = pictureChoice(
    form.find('#createClubEmblem'),
    emblems,
    emblems[0],
    form.find('#createClubSelectedEmblem'),
  );

  form.onSubmit(async () => {
    // A name of spaces alone trims to an empty string, so it counts as missing and no request goes
    // out.
    if (!form.passes([[name.value.trim(), name, 'Please enter your desired club name!']])) return;
    // Without a chosen emblem the request carries 1, the number of the first in `EMBLEMS`.
    if (
      !(await ajaxJsonp(
        'createSelfClub.php',
        { name: name.value, icon: chosenEmblem()?.id ?? 1 },
        form.requestOptions(),
      ))
    )
      return;
    // Emptied only after a reply, so that a failed request keeps the typed name for another try.
    name.value = '';
    infoBox('Congratulations! Your club has successfully been created.', 'note', {
      onClose() {
        // The note stays in view when a tournament takes the player to his table.
        if (screenName() === 'create_club') location.hash = `#/gamelist/${MAIN_CLUB}`;
      },
    });
  });
}
