import { expect, test, vi } from 'vitest';
import { $app } from '../../app/app';
import { store } from '../../app/store';
import { JoinStatus, Stage } from '../words/stages';
import { queueTourneySummary } from './summary';

// The player presses the left button of the summary, which is to re-enter, and then the right one of the question
// whether he is sure.
const answers = [false, true];
vi.mock('../parts/ask', () => ({ ask: async () => answers.shift() }));

test('a re-entry is for the tournament and the club of its table, whatever the lobby has shown since', async () => {
  const asked: Record<string, string>[] = [];
  vi.stubGlobal('fetch', async (_: string, { body }: { body: URLSearchParams }) => {
    asked.push(Object.fromEntries(body));
    const tourney = { name: 'Cup', stage: Stage.LateEntry, joinStatus: JoinStatus.Eliminated };
    return new Response(JSON.stringify({ errCode: 0, tourney, rank: [] }));
  });
  Object.assign($app, {
    getHeadUrl: String,
    getCurrentTime: Date.now,
    timeKnown: async () => {},
    tournamentFunc: { unjoinLastTable() {} },
  });
  document.body.innerHTML = '<div class="notice-container"></div>';
  location.hash = '#/gametable';
  store.set('cid', 1);
  await queueTourneySummary({ tyid: 7, clubId: 9, selfUid: 100 });
  // The prizes, the event and the player's re-entry are asked for.
  expect(asked).toMatchObject([{ tyid: '7' }, { tyid: '7', cid: '9' }, { tyid: '7', ucid: '9' }]);
});
