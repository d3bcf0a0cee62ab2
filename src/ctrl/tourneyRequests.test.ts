import { expect, test, vi } from 'vitest';
import { $app } from '../app/app';
import { GameType, TourneyKind } from '../app/GameType';
import { format_date } from '../app/texts/dates';
import { JoinStatus, Stage } from '../tourney/words/stages';
import { tourneyRequests } from './tourneyRequests';

const evening = { tyid: 700, name: 'Evening 50' };
const refuse = (errCode: number) => ({ errCode, errMsg: `No. ${errCode}` });

test.each<[string, { detail: object; archive?: object; tables?: number; at?: string }, object | undefined, string]>([
  ['one that is to come', { detail: { tourney: evening } }, evening, '#/here'],
  ['one that is over', { detail: refuse(5003), archive: { tourney: evening } }, evening, '#/here'],
  [
    'one that nobody knows',
    { detail: refuse(5003), archive: refuse(1003) },
    undefined,
    '#/tournament/tournament_home/1',
  ],
  ['one that can’t be shown', { detail: refuse(7) }, undefined, '#/tournament/tournament_home/1'],
  ['the same, at the table', { detail: refuse(9), at: '#/gametable' }, undefined, '#/gametable'],
  ['the same, for a player at two tables', { detail: refuse(8), tables: 2 }, undefined, '#/here'],
])('a tournament is looked up: %s', async (_, { detail, archive, tables = 0, at = '#/here' }, found, address) => {
  document.body.innerHTML = '<div class="notice-container"></div>';
  location.hash = at;
  Object.assign($app, { gameTable: Array(tables).fill({}), getCurrentTime: Date.now, timeKnown: async () => {} });
  vi.stubGlobal('fetch', async (url: string) => {
    return new Response(JSON.stringify(url.endsWith('getCompleteOne.php') ? archive : detail));
  });
  expect(await tourneyRequests.getTourneyDetail(700)).toEqual(found && expect.objectContaining(found));
  expect(location.hash).toBe(address);
  expect(document.body.textContent?.slice(0, 3)).toBe(found ? '' : 'No.');
});

test('a tournament that nobody has entered yet counts none, and the player may enter it', async () => {
  const nobody = { ...evening, joinStatus: null, players: null, entries: null };
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify({ tourneys: [nobody] })));
  const tourneys = await tourneyRequests.getTournamentsByGID({ gid: GameType.Holdem1, cid: 1, type: 2 });
  expect(tourneys).toEqual([{ ...evening, joinStatus: JoinStatus.NotEntered, players: 0, entries: 0 }]);
});

test('a start is told right on a device whose clock is fast, also when the answer comes before the clock of the service', async () => {
  const FAST_MS = 600_000;
  let diff = 0;
  const tourneyTime = format_date(Date.now() - FAST_MS + 3_600_000, 'YYYY-MM-DD HH:mm');
  const tourney = { ...evening, type: TourneyKind.mtt, stage: Stage.Open, tourneyTime, leftTime: 3600 };
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify({ tourney })));
  Object.assign($app, {
    getCurrentTime: () => Date.now() - diff,
    timeKnown: async () => {
      await new Promise((resolve) => setTimeout(resolve, 50));
      diff = FAST_MS;
    },
  });
  expect(await tourneyRequests.getTourneyDetail(700)).toMatchObject({ tourneyTime });
});
