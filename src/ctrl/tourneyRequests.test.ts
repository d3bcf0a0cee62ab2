import { expect, test, vi } from 'vitest';
import { $app } from '../app/app';
import { GameType, TourneyKind } from '../app/GameType';
import { format_date } from '../app/texts/dates';
import { JoinStatus, Stage } from '../tourney/words/stages';
import { register, tourneyRequests } from './tourneyRequests';

const evening = { tyid: 700, name: 'Evening 50' };
const refuse = (errCode: number) => ({ errCode, errMsg: `No. ${errCode}` });
/** The answer that a tournament is over, so that only the archive knows it. */
const over = refuse(5003);
/** The archive's answer that it has no such tournament. */
const notArchived = refuse(1003);

/** The answers of the service and its archive, the number of open tables, and the page on which the player is. */
interface Lookup {
  detail: object;
  archive?: object;
  tables?: number;
  page?: string;
}

// Unless the archive can answer, a refusal leads to the list of tournaments, but not from the tables, and not while
// several of them are open. The codes 7, 8 and 9 stand for refusals that don't send the client to the archive. They
// differ, since a notice that is still in view is not shown a second time.
test.each<[title: string, lookup: Lookup, found: object | undefined, address: string]>([
  ['is to come', { detail: { tourney: evening } }, evening, '#/here'],
  ['is over', { detail: over, archive: { tourney: evening } }, evening, '#/here'],
  ['nobody knows', { detail: over, archive: notArchived }, undefined, '#/tournament/tournament_home/1'],
  ['can’t be shown', { detail: refuse(7) }, undefined, '#/tournament/tournament_home/1'],
  ['can’t be shown at the table', { detail: refuse(8), page: '#/gametable' }, undefined, '#/gametable'],
  ['can’t be shown to a player at two tables', { detail: refuse(9), tables: 2 }, undefined, '#/here'],
])(
  'the player looks up a tournament that %s',
  async (_, { detail, archive, tables = 0, page = '#/here' }, found, address) => {
    document.body.innerHTML = '<div class="notice-container"></div>';
    location.hash = page;
    Object.assign($app, { gameTable: Array(tables).fill({}), getCurrentTime: Date.now, timeKnown: async () => {} });
    vi.stubGlobal('fetch', async (url: string) => {
      return new Response(JSON.stringify(url.endsWith('getCompleteOne.php') ? archive : detail));
    });
    expect(await tourneyRequests.getTourneyDetail(evening.tyid)).toEqual(found && expect.objectContaining(found));
    expect(location.hash).toBe(address);
    expect(document.body.textContent?.slice(0, 3)).toBe(found ? '' : 'No.');
  },
);

test.each([
  ['reads nothing in the pop-up of a drawn prize', { isDraw: true }, ''],
  ['reads elsewhere that he has registered', {}, 'You have successfully registered for this event!'],
])('a player who takes the last place of a tournament %s', async (_, options, notice) => {
  document.body.innerHTML = '<div class="notice-container"></div>';
  Object.assign($app, { tournamentFunc: { unjoinLastTable: () => () => {} } });
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify({ errCode: 0, cloneTYID: 701 })));
  await register({ tyid: 700, bullet: 1, ucid: 1, dv: 0 }, options);
  expect(document.body.textContent).toBe(notice);
});

test('a tournament that nobody has entered yet has 0 players and entries, and the player may enter it', async () => {
  const empty = { ...evening, joinStatus: null, players: null, entries: null };
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify({ tourneys: [empty] })));
  const tourneys = await tourneyRequests.getTournamentsByGID({ gid: GameType.Holdem1, cid: 1, type: TourneyKind.mtt });
  expect(tourneys).toEqual([{ ...evening, joinStatus: JoinStatus.NotEntered, players: 0, entries: 0 }]);
});

test('a device whose clock is fast shows the right start, even if it learns the time of the service only later', async () => {
  /** How far the device's clock is ahead. */
  const FAST_MS = 600_000;
  /** The difference between the clocks as far as the client knows it. */
  let knownDifference = 0;
  // By the time of the service the tournament starts in an hour. The client works out the service's time zone from
  // `leftTime`, to a quarter of an hour: a clock that is ten minutes fast would make it the next one.
  const tourneyTime = format_date(Date.now() - FAST_MS + 3_600_000, 'YYYY-MM-DD HH:mm');
  const tourney = { ...evening, type: TourneyKind.mtt, stage: Stage.Open, tourneyTime, leftTime: 3600 };
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify({ tourney })));
  Object.assign($app, {
    getCurrentTime: () => Date.now() - knownDifference,
    timeKnown: async () => {
      await new Promise((resolve) => setTimeout(resolve, 50));
      knownDifference = FAST_MS;
    },
  });
  expect(await tourneyRequests.getTourneyDetail(evening.tyid)).toMatchObject({ tourneyTime });
});
