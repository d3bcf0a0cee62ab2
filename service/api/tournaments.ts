import { timeOf } from '../books/lines';
import type { Account } from '../model';
import { Refusal } from '../refusal';
import type { Directed } from '../tourneys/director';
import { isStillIn } from '../tourneys/event';
import { setBullets, unregister } from '../tourneys/register';
import { detailOf, listed } from '../tourneys/words';
import { type Backend, done, type Endpoints } from './call';

/** The endpoints for the lists of tournaments, their pages, and the way into one. */
export function tournaments({ tourneys }: Backend): Endpoints {
  /**
   * A tournament of the player's clubs, and what can be done to it. For any other the request is refused with
   * `errCode`, as if there were none.
   */
  function find(account: Account, tyid: string | undefined, errCode: number): Directed {
    const directed = tourneys.find(tyid);
    if (directed && account.clubs.includes(directed.event.clubId)) return directed;
    throw new Refusal(errCode, 'There is no such tournament.');
  }

  /** A tournament as its page shows it, with the satellites that lead to it. */
  function detail({ event }: Directed, account: Account) {
    const satellites = tourneys.inClub(event.clubId).filter(({ target }) => target === event);
    return detailOf(event, account, satellites);
  }

  return {
    'getTourneyByGID.php': ({ account, fields }) => ({
      tourneys: tourneys
        .inClub(Number(fields.cid))
        .filter(({ plan }) => String(plan.gameId) === fields.gid && String(plan.type) === fields.type)
        .map((event) => listed(event, account)),
    }),
    'tourney/getMyTournaments.php': ({ account, fields }) => ({
      myTourneys: tourneys
        .inClub(Number(fields.cid))
        .filter(({ entrants }) => {
          const entrant = entrants.get(account.uid);
          return entrant !== undefined && isStillIn(entrant);
        })
        .map((event) => listed(event, account)),
    }),
    'tourney/getCompleteItems.php': ({ account, fields }) => ({
      tourneys: tourneys
        .ended(Number(fields.cid))
        .filter(({ endedAt = 0 }) => timeOf(endedAt).slice(0, 10) === fields.date)
        .map((event) => listed(event, account)),
    }),

    'tourney/getTourneyDetail.php': ({ account, fields }) => {
      // After 5001 and 5002 the client asks "getCompleteOne", where 1003 says that there is no such tournament.
      // `inClub` also puts up the club's programme, which nothing else may have done since the service has started.
      tourneys.inClub(Number(fields.cid));
      const directed = find(account, fields.tyid, 5001);
      if (directed.event.phase === 'over') throw new Refusal(5002, 'This tournament is over.');
      return detail(directed, account);
    },
    'tourney/getCompleteOne.php': ({ account, fields }) => detail(find(account, fields.tyid, 1003), account),
    'tourney/getPrizeList.php': ({ account, fields }) => ({
      pay: [...find(account, fields.tyid, 1003).event.entrants.values()].flatMap(({ account: { uid }, prize }) =>
        prize ? [{ uid, winloss: prize.isTicket ? 0 : prize.amount, ticket: Number(prize.isTicket) }] : [],
      ),
    }),

    // `bullet` is the number of bullets, stacks of chips, with which the player begins.
    'tourney/registerTourney.php': ({ account, fields }) => {
      const directed = find(account, fields.tyid, 1003);
      const { clubId, plan } = directed.event;
      directed.enter(account, Number(fields.bullet));
      tourneys.fillWithBots(directed);
      // A tournament without fixed times (`startsEvery`) starts when it is full. `inClub` then opens its successor, of
      // which the client is told.
      const isFull = !plan.startsEvery && directed.event.phase !== 'open';
      const clone = isFull && tourneys.inClub(clubId).find((event) => event.plan === plan && event.phase === 'open');
      return { errCode: 0, ...(clone && { cloneTYID: clone.tyid }) };
    },
    'tourney/unregisterTourney.php': ({ account, fields }) => {
      unregister(find(account, fields.tyid, 1003).event, account);
      return done;
    },
    'tourney/setBullet.php': ({ account, fields }) => {
      setBullets(find(account, fields.tyid, 1003).event, account, Number(fields.bullet));
      return done;
    },
  };
}
