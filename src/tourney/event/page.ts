import { $app } from '../../app/app';
import { finder, write } from '../../app/pages/elements';
import { currentClub } from '../../app/pages/screens';
import { fetchTableClass } from '../../ingame/tableKinds';
import { openPage } from '../../lobby/page';
import type { GameId } from '../../wire/basics';
import { wayBack } from '../parts/wayBack';
import { isEntered } from '../words/stages';
import { eventView } from './eventView';

/**
 * The page of one tournament. The balance stays in view above it: this is where the player pays, from the club that he
 * is in now, whatever club an old address names.
 */
export async function tournament_event(_cid: string, tyid: string): Promise<void> {
  const page = await openPage({
    key: 'tournamentEvent',
    path: 'dist/html/lobby_tourney-event.html',
    back: wayBack(),
    noFooter: true,
  });
  if (!page) return;
  const find = finder(page.root);
  write(find('h1'), '');
  const cid = currentClub();
  const view = eventView(tyid, page.scope, {
    cid,
    isAtTable: false,
    // With `isStrict`, a reply that doesn't say that it worked is a failure.
    entry: { ucid: cid, isStrict: true },
    onEntryAnswered: () => void $app.clubInfo.getMyClubInfoApi(),
    onDetail({ tourney }) {
      write(find('h1'), tourney.name);
      if (isEntered(tourney)) fetchTableClass(Number(tourney.gameID) as GameId);
    },
  });
  find('.tn-refresh-btn').onclick = view.refresh;
  find('.event').replaceChildren(view.element);
}
