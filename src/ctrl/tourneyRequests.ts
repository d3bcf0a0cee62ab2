import { $app } from '../app/app';
import type { GameList } from '../app/contracts/lobby';
import { showNotice } from '../app/dialogs/notices';
import { currentClub } from '../app/pages/screens';
import { ajaxJsonp } from '../app/requests';

type TourneyRequests = Pick<
  GameList,
  | 'getTournamentsByGID'
  | 'getTourneyByDate'
  | 'getTourneyDetail'
  | 'getCompletedTourney'
  | 'registerTourneyAPI'
  | 'unRegisterTourneyAPI'
>;

/** What the lobby asks about tournaments, and how a player enters one. */
export const tourneyRequests: TourneyRequests = {
  getTournamentsByGID: async (of) => (await ajaxJsonp('getTourneyByGID.php', of))?.tourneys,
  async getTourneyByDate(date) {
    return (await ajaxJsonp('tourney/getCompleteItems.php', { cid: currentClub(), date }))?.tourneys;
  },

  async getTourneyDetail(tyid) {
    let refusal = '';
    const refused = (code: string) => {
      refusal = code;
      return isOver(code) || leaveTourney();
    };
    const of = { tyid, cid: currentClub() };
    const reply = await ajaxJsonp('tourney/getTourneyDetail.php', of, { quiet: true, refused });
    return isOver(refusal) ? tourneyRequests.getCompletedTourney(tyid) : reply?.tourney;
  },
  async getCompletedTourney(tyid) {
    const refused = (code: string) => isUnknown(code) && leaveTourney();
    return (await ajaxJsonp('tourney/getCompleteOne.php', { tyid }, { quiet: true, refused }))?.tourney;
  },

  async registerTourneyAPI(entry) {
    const reply = await ajaxJsonp('tourney/registerTourney.php', entry);
    if (reply && !reply.cloneTYID) succeed('You have successfully registered for this event!');
    return reply;
  },
  async unRegisterTourneyAPI(entry) {
    const reply = await ajaxJsonp('tourney/unregisterTourney.php', entry);
    if (reply) succeed('You have successfully unregistered from this tournament event!');
    return Boolean(reply);
  },
};

const succeed = (msg: string) => showNotice({ msg, class: 'success' });

const isOver = (code: string) => ['5001', '5002', '5003', '5004'].includes(code);
const isUnknown = (code: string) => ['1002', '1003', '1004'].includes(code);

/** To the other tournaments, unless the player is busy at several tables. He reads why: the refusal is not dealt with. */
function leaveTourney(): false {
  if ($app.gameTable.length <= 1) location.hash = `#/tournament/tournament_home/${currentClub()}`;
  return false;
}
