import { $app } from '../app/app';
import type { GameTableFunc } from '../app/contracts/inGame';
import { fetchPart } from '../app/onDemand';
import { getEventDetailAPI } from '../ctrl/tourneyRequests';
import { lazyPages } from '../lobby/lazyPages';
import { unsubscribeTournament, updateCurrentSubscriptionData, updateRealTimeDetail } from './seating/live';
import {
  checkTournamentTableQ,
  doPlayerMove,
  enterTable,
  forgetSeats,
  removeJoinedTableListByTid,
  unjoinLastTable,
} from './seating/moves';

/**
 * What may be called at any moment, as when the server moves the player to another table, is loaded with the lobby. The
 * pages and panels of tournaments are fetched when they are opened.
 */
$app.tournamentFunc = {
  doPlayerMove,
  enterTable,
  checkTournamentTableQ,
  removeJoinedTableListByTid,
  unjoinLastTable,
  forgetSeats,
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
    const panel = await fetchPart(import('./atTable/liveScore'));
    await panel?.showTourneyLiveScore(table);
  },
} satisfies Partial<GameTableFunc>);
