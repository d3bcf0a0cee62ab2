import { ClubId } from '../../service/model';
import type { Entrant } from '../../service/tourneys/event';
import { type Plan, plans } from '../../service/tourneys/plans';
import { sitAt } from './seated';
import { type Night, type Sitting, until } from './sitting';

/** Enters the player in a tournament of one table, to which the client takes him by itself. In the end he wins it. */
export function playTourney(night: Night): Sitting {
  const { service, page, account } = night;
  const small = { bots: 5, bullets: 1, chips: 1e6, levelMinutes: 5, breaks: undefined };
  const plan = { ...(plans[ClubId.globalLobby]?.[0] as Plan), ...small };
  const { event, enter, seatPlayers, order } = service.tourneys.add(ClubId.globalLobby, plan);
  // The player takes one bullet, which is a stack of chips.
  enter(account, 1);
  const entrant = event.entrants.get(account.uid) as Entrant;
  // The player has so many chips that he stays in the tournament.
  entrant.chips *= 1000;
  // This makes his entry a re-entry. After a lost line the service tells the client of his seat again, and a terse one
  // still calls it a re-entry: the client must not open the table anew for that.
  entrant.entries++;
  // The first hand is dealt after a second.
  seatPlayers(1);
  const room = event.tables[0]?.room;
  if (!room) throw new Error('The tournament has no table');

  const sitting = sitAt(night, room);
  const { end, compare, isJoined, tend } = sitting;
  const isOver = () => event.phase === 'over';
  return Object.assign(sitting, {
    name: `tournament ${event.tyid}`,
    isJoined: () => isOver() || isJoined(),
    compare: async () => (isOver() ? [] : compare()),
    // A tournament that is over has no moves, but has not come to a standstill.
    tend: async () => void (isOver() ? sitting.steps++ : await tend()),
    async end() {
      order(entrant, 'win');
      await until(isOver, 30_000);
      await page.locator('#dlg-tourneySummary .btn-one:visible').dispatchEvent('click');
      await end();
    },
  });
}
