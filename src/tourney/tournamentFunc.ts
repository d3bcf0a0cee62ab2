import { $app } from '../app/app';
import type { GameTableFunc } from '../app/contracts/inGame';
import { showNotice } from '../app/dialogs/notices';
import { withProgress } from '../app/dialogs/progress';
import { getEventDetailAPI } from '../ctrl/tourneyRequests';
import { lazyPages } from '../lobby/lazyPages';
import { unsubscribeTournament, updateCurrentSubscriptionData, updateRealTimeDetail } from './seating/live';
import { checkTournamentTableQ, doPlayerMove, enterTable, removeJoinedTableListByTid } from './seating/moves';

/** A player may be seated at any moment, so that is always there. All that he looks at is fetched when he does. */
$app.tournamentFunc = {
  doPlayerMove,
  enterTable,
  checkTournamentTableQ,
  removeJoinedTableListByTid,
  unsubscribeTournament,
  updateRealTimeDetail,
  updateCurrentSubscriptionData,
  getEventDetailAPI,
};

lazyPages(['tournament_home', 'lobby_tourneyJoined'], () => import('./lists/home'));
lazyPages(['tournament_event'], () => import('./event/page'));

Object.assign($app.gameTableFunc, {
  joinedTableList: [],
  async showTourneyLiveScore(table) {
    const panel = await withProgress(import('./atTable/liveScore')).catch(() => showNotice({ msg: 'Network unstable', class: 'warn' }));
    await panel?.showTourneyLiveScore(table);
  },
} satisfies Partial<GameTableFunc>);
