/*
 * Opens a dialog in which the player ticks others from a round, and sends their ids with the
 * reason he typed. The form holds the whole state: the ticked boxes are read from it both to
 * enable the send button and to build the request.
 */
import { showDlgOther } from '../../../app/dialogs/dialogs';
import { showNotice } from '../../../app/dialogs/notices';
import { sameId } from '../../../app/ids';
import { find, make } from '../../../app/pages/elements';
import { initialPage } from '../../../app/pages/fragments';
import { ajaxJsonp } from '../../../app/requests';
import type { RoundPlayer } from '../../../rounds/hands';
import type { Id } from '../../../wire/basics';
import { photoOf } from './historyRows';

/** Lets the player report others who seem to have played together in a round: at least two. */
export async function reportPlayers(rid: Id, players: readonly RoundPlayer[], selfUid: Id): Promise<void> {
  const page = await initialPage('reportPlayer', 'dist/html/game_reportplayer.html');
  if (!page) return;
  // The players go into a copy, so the fetched page stays without them and can serve for another
  // round.
  const form = page.cloneNode(true) as HTMLFormElement;
  const others = players.filter(({ detail }) => !sameId(detail.userID, selfUid));
  form.querySelector('.players')?.append(...others.map(playerBox));
  // Form data has only the ticked boxes, so two ticks out of three give two ids.
  const chosen = () => new FormData(form).getAll('pid');

  async function send(): Promise<void> {
    const reason = form.querySelector('textarea')?.value ?? '';
    const isSent = await ajaxJsonp('reportPlayer.php', { pid: chosen().join(','), rid, reason });
    if (isSent) showNotice({ msg: 'Reported successfully.' });
  }

  // With `reportPlayerSection`, a tap outside closes the dialog.
  await showDlgOther(
    { title: 'report players', btnClass: 'twoButtons', btnRightText: 'send report', reportPlayerSection: true },
    {
      before({ me, body }) {
        body.replaceChildren(form);
        const button = find<HTMLButtonElement>(me, '.btn-right');
        button.disabled = true;
        // Changes of the boxes bubble up to the form: one tick leaves the button disabled, a
        // second enables it, and unticking disables it again.
        form.onchange = () => {
          button.disabled = chosen().length < 2;
        };
      },
      btnRightClick: send,
    },
  );
}

/**
 * The label encloses the hidden box, so a tap on the photo or the name ticks it.
 */
function playerBox({ name, head, detail }: RoundPlayer): HTMLElement {
  const box = Object.assign(make('input', 'visually-hidden'), { type: 'checkbox', name: 'pid', value: detail.userID });
  return make('label', '', box, photoOf(head), make('span', '', name));
}
