/*
 * Checks that an event opened beside a table is requested with the club whose list it was chosen
 * from, not with the club of the table. The fake server knows the event for club 1 alone, so a
 * request with the table's club 2 gets an error reply, which has no tournament to take a title
 * from.
 */
import { expect, test, vi } from 'vitest';
import { $app } from '../../app/app';
import type { OpenTable } from '../../app/contracts/table';
import { GameType, TourneyKind } from '../../app/GameType';
import { createScope } from '../../app/scope';
import { store } from '../../app/store';
import { setPage } from '../../testing/page';
import { JoinStatus, Stage } from '../words/stages';
import { eventBesideTables } from './addGame';

test('an event that is chosen beside a table of another club shows, since it is asked for where it was listed', async () => {
  document.body.innerHTML = '<div class="notice-container"></div>';
  const tourney = {
    tyid: 7,
    // A name of digits may come as a number.
    name: 888,
    type: TourneyKind.mtt,
    stage: Stage.Open,
    gameID: GameType.Holdem1,
    leftTime: 60,
    joinStatus: JoinStatus.NotEntered,
  };
  const unknown = { errCode: 5001, errMsg: 'There is no such tournament.' };
  await setPage({ 'getTourneyDetail.php': ({ cid }) => (cid === '1' ? { tourney, rank: {} } : unknown) });
  // The player sits at a table of club 2, and chooses from the events of club 1.
  Object.assign($app, {
    thisTable: { clubId: 2 } as OpenTable,
    gameTable: [{}],
    getCurrentTime: Date.now,
    timeKnown: async () => {},
    infoService: { onConnect: () => () => {}, send() {} },
  });
  location.hash = '#/gametable';
  store.set('cid', 1);
  const scope = createScope();
  const setTitle = vi.fn();
  eventBesideTables(tourney.tyid, scope, { setTitle, close() {} });
  // The detail arrives asynchronously, so the title is waited for. The number 888 must reach the
  // host as text, since the matcher tells 888 from '888'.
  await vi.waitFor(() => expect(setTitle).toHaveBeenCalledWith('888'));
  scope.close();
});
