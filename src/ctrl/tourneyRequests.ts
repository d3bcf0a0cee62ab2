import { $app } from '../app/app';
import { clockTold } from '../app/clockTold';
import type { RequestOptions } from '../app/contracts/libraries';
import type { GameList } from '../app/contracts/lobby';
import { showNotice } from '../app/dialogs/notices';
import { currentClub, screenName } from '../app/pages/screens';
import { ajaxJsonp } from '../app/requests';
import { translate } from '../app/texts/texts';
import { inLocalTime } from '../tourney/words/format';
import { JoinStatus } from '../tourney/words/stages';
import type { Id } from '../wire/basics';
import type { RequestOf } from '../wire/http';
import type { Registration } from '../wire/http/tourney';
import type { EventDetail, Tourney } from '../wire/tourney';

/* The requests about tournaments, and the way into one. */

/** The requests that the lobby's lists of tournaments send. */
export const tourneyRequests = {
  getTournamentsByGID: async (request) =>
    tourneysOf(await ajaxJsonp('getTourneyByGID.php', request, { hidesProgress: true })),
  getTourneyByDate: async (date) =>
    tourneysOf(await ajaxJsonp('tourney/getCompleteItems.php', { cid: currentClub(), date }, { hidesProgress: true })),
  getTourneyDetail: async (tyid) => (await getEventDetailAPI({ tyid }))?.tourney,
  getCompletedTourney: async (tyid) => (await fromArchive({ tyid, cid: currentClub() }, location.hash))?.tourney,
  registerTourneyAPI: (entry) => register(entry, { isDraw: true }),
  unRegisterTourneyAPI: (entry) => unregister(entry),
} satisfies Partial<GameList>;

/** Asks for the tournaments of a club; undefined when that fails. */
export const getTournamentAPI = async (cid: Id, silent?: boolean) =>
  tourneysOf(await ajaxJsonp('getClubTables.php', { cid }, { hidesProgress: true, hidesFailure: silent }));

export async function checkJoinedTourneyExist(cid: Id): Promise<boolean> {
  return Boolean(
    (await ajaxJsonp('tourney/getMyTournaments.php', { cid }, { hidesProgress: true }))?.myTourneys?.length,
  );
}

/** The codes with which the service says that a tournament is over, or unknown to it: the archive is asked then. */
const OVER_CODES = ['5001', '5002', '5003', '5004'];
/** The codes with which the archive says that it has no such tournament. */
const NOT_ARCHIVED_CODES = ['1002', '1003', '1004'];

/**
 * Asks for the detail of a tournament, also of one that is over. `cid` is the club for which the player looks at it,
 * the current one if left out; `eliminated` tells that it is over for him.
 */
export async function getEventDetailAPI(
  request: { tyid: Id; cid?: Id; eliminated?: 1 },
  silent?: boolean,
): Promise<EventDetail | undefined> {
  const { tyid, cid = currentClub() } = request;
  const address = location.hash;
  let isOver = false;
  const refused = (code: string) => {
    isOver = OVER_CODES.includes(code);
    return isOver || leaveTourney(address);
  };
  const reply = await ajaxJsonp(
    'tourney/getTourneyDetail.php',
    { ...request, cid },
    { hidesProgress: true, hidesFailure: silent, refused },
  );
  if (isOver) return fromArchive({ tyid, cid }, address, { hidesFailure: silent });
  return detailOf(reply);
}

/** Asks for the detail of a tournament that is over. */
async function fromArchive(
  request: { tyid: Id; cid: Id },
  address: string,
  options?: RequestOptions,
): Promise<EventDetail | undefined> {
  const refused = (code: string) => NOT_ARCHIVED_CODES.includes(code) && leaveTourney(address);
  const reply = await ajaxJsonp('tourney/getCompleteOne.php', request, { ...options, hidesProgress: true, refused });
  return detailOf(reply);
}

/** The detail in an answer, in local time; undefined when there is none. */
async function detailOf(reply: EventDetail | undefined): Promise<EventDetail | undefined> {
  await clockTold();
  return reply?.tourney && { ...reply, tourney: localTourney(reply.tourney) };
}

/**
 * Leads to the list of tournaments, unless the player has gone on, is at his tables or has several of them open. Always
 * returns false, so that the refusal can get its notice.
 */
function leaveTourney(address: string): false {
  const mayLeave = location.hash === address && screenName() !== 'gametable' && $app.gameTable.length <= 1;
  if (mayLeave) location.hash = `#/tournament/tournament_home/${currentClub()}`;
  return false;
}

/** Asks what each player of a tournament has won. */
export const getTournamentSummaryPrize = async (tyid: Id) =>
  (await ajaxJsonp('tourney/getPrizeList.php', { tyid }, { hidesProgress: true }))?.pay;

/** The number in the notice about a registration that the service has not confirmed. */
const UNCONFIRMED = 4405;

/**
 * Registers the player for a tournament. With `isStrict`, a reply without an `errCode` counts as a failure. `isDraw` is
 * true in the pop-up of a prize that is drawn by lot.
 */
export async function register(
  entry: Registration,
  options: { isReEntry?: boolean; isStrict?: boolean; isDraw?: boolean } = {},
) {
  // The server may seat the player before it answers, and at a table that he has closed.
  const rejoin = $app.tournamentFunc.unjoinLastTable(entry.tyid);
  const refused = () => {
    rejoin();
    return false;
  };
  const reply = await ajaxJsonp('tourney/registerTourney.php', entry, { refused });
  if (reply && options.isStrict && reply.errCode === undefined) {
    showNotice({ msg: `${translate('Network unstable')}[${UNCONFIRMED}]`, class: 'error' });
    return undefined;
  }
  if (reply && options.isReEntry) succeed('You have successfully re-entered this event!');
  // Whoever fills a tournament with a drawn prize gets no notice there. `cloneTYID` is the further one that opens then.
  else if (reply && !(options.isDraw && reply.cloneTYID)) succeed('You have successfully registered for this event!');
  return reply;
}

/** Takes back the player's registration; true when it worked. */
export async function unregister(entry: RequestOf<'tourney/unregisterTourney.php'>): Promise<boolean> {
  const reply = await ajaxJsonp('tourney/unregisterTourney.php', entry);
  if (reply) succeed('You have successfully unregistered from this tournament event!');
  return Boolean(reply);
}

/** Changes with how many bullets, stacks of chips, the player enters a tournament; true when it worked. */
export async function setBullet(tyid: Id, bullet: number): Promise<boolean> {
  const reply = await ajaxJsonp('tourney/setBullet.php', { tyid, bullet });
  if (reply) succeed('You have successfully edited your bullet amount!');
  return Boolean(reply);
}

/** The tournaments of an answer, in local time. */
async function tourneysOf(reply: { tourneys?: Tourney[] } | undefined): Promise<Tourney[] | undefined> {
  await clockTold();
  return reply && (reply.tourneys ?? []).map(localTourney);
}

/** A tournament in local time. One that nobody has entered may come without its counts, which are 0 then. */
function localTourney<Told extends Tourney>(tourney: Told): Told {
  const { joinStatus = JoinStatus.NotEntered, players = 0, entries = 0 } = tourney;
  return inLocalTime({ ...tourney, joinStatus, players, entries }, $app.getCurrentTime());
}

const succeed = (msg: string) => showNotice({ msg, class: 'success' });
