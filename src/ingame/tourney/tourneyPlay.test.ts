import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { $app } from '../../app/app';
import { GameType } from '../../app/GameType';
import { StakesMode } from '../../app/StakesMode';
import { DominoQQ } from '../../Class/domino/DominoQQ';
import { notices, openTable, passSeconds, setStage } from '../../testing/harness';
import { updateRealTimeDetail } from '../../tourney/seating/live';
import { Stage } from '../../tourney/words/stages';
import type { FullTourneyData } from '../../wire/tourney';
import { Holdem } from '../holdem/Holdem';
import type { SeatedTable } from '../table/SeatedTable';
import { playTourney } from './tourneyPlay';

/** What closes each summary that the player is reading. */
const reading = vi.hoisted(() => [] as (() => void)[]);
vi.mock('../../tourney/parts/ask', () => ({ ask: () => new Promise<void>((close) => reading.push(close)) }));

const leaveGameTable = vi.fn();
/** The service's replies by address; any other address gets an empty one. */
let replies: Record<string, object>;

beforeAll(() => {
  const infoService = { checkConnection() {}, onConnect: () => () => {}, send() {} };
  setStage({
    getCurrentTime: () => Date.now(),
    getHeadUrl: String,
    infoService,
    gameApiUrl: '',
    lines: [],
    gameTableFunc: { leaveGameTable },
  });
  vi.stubGlobal('fetch', async (url: string) => ({
    ok: true,
    json: async () => ({}),
    text: async () => JSON.stringify(replies[url] ?? {}),
  }));
});
beforeEach(() => {
  location.hash = '#/gametable';
  replies = { 'tourney/getTourneyDetail.php': { tourney: { name: 'Cup', stage: Stage.Running }, rank: [] } };
  leaveGameTable.mockClear();
  notices();
});

/** The codes of a "joinResult" which say that the player has joined the table, and that he has joined it again. */
const [JOINED, REJOINED] = ['00-04-000', '00-04-001'];
/** The stakes of a level at both games, and of a hand at hold'em. */
const blinds = (smallAmount: number) => ({ smallAmount, bigAmount: 2 * smallAmount, ante: 0, postAnte: 0 });
/** The player himself, whose `uid` is 100, and another one. */
const players = [100, 200].map((uid, seatId) => ({
  uid,
  seatId,
  name: `P${uid}`,
  status: 'occupied',
  wallet: 900,
  balanceBullets: 2,
  balanceTimeChips: 4 + seatId,
}));

describe.each([
  ["hold'em", Holdem, GameType.Holdem1, 'playerInfo'],
  ['domino qq', DominoQQ, GameType.DominoQQ, 'seatSummary'],
] as const)('at %s', (_, TableClass, gameId, seatsEvent) => {
  const stakes = { forcedBet: gameId === GameType.DominoQQ ? { name: '25' } : blinds(25) };

  /**
   * Sits the player down at tournament 7 (`tyid`), which starts in so many seconds, or has begun where they are below
   * 0. `from` is the id of the table that he was moved from, and `told` what the first round tells of its stakes.
   */
  async function sit(startsIn = -600, from?: number, told: object = stakes) {
    const setup = {
      tableInfo: { maxPersons: 6, forcedBet: '20/40' },
      isTournament: 1,
      tyid: 7,
      isBullet: true,
      tournamentBlindsMode: StakesMode.blinds,
      playTourney,
      playerMoved: { tourneyTime: Date.now() + startsIn * 1000, isReEntry: 1, from },
    };
    const sitting = await openTable<SeatedTable>(TableClass, gameId, setup as object);
    sitting.tell(
      ['joinResult', { code: JOINED }],
      ['gameInfo', { roundId: 1, isTimeChips: 1, ...told }],
      [seatsEvent, players],
    );
    return sitting;
  }

  test('the start is counted down, a level is announced once, and its clock rests in a break', async () => {
    const { table, tell, words, cut } = await sit(5);
    expect(words()).toContain('Tournament starts in 0:05');
    await passSeconds(5.1);
    expect(words().join()).not.toContain('starts in');

    // The server counts levels from 0, the player from 1.
    const level = { level: '1', nextLevelTime: Date.now() + 60_000, current: blinds(50), next: blinds(100) };
    tell(['levelUp', level]);
    expect(notices()).toEqual(['Blinds Up: Level 2']);
    tell(['levelUp', level]);
    await passSeconds(2.1);
    expect(notices()).toEqual([]);
    tell(['breakStart', { endTime: Date.now() + 4000 }]);
    await passSeconds(3.1);
    expect(words()).toEqual(expect.arrayContaining(['0:58 To Next Level', 'Level 2: 50/100', 'BREAK TIME', '0:01']));

    // The end of the break is told while the line is lost.
    await passSeconds(2);
    cut();
    tell(['joinResult', { code: REJOINED }]);
    expect(words()).not.toContain('BREAK TIME');
    table.destroy();
  });

  test('the stakes are those that were told last, and none before that', async () => {
    const { table, tell, words } = await sit(-600, undefined, {});
    expect(words()).not.toContain('20/40');
    tell(['gameInfo', { roundId: 2, ...stakes }], ['gameInfo', { roundId: 3 }]);
    expect(words()).toContain(gameId === GameType.DominoQQ ? 'Ante 25' : '25/50');
    table.destroy();
  });

  test('badges show time chips and bullets in turn, and a final table keeps its label', async () => {
    const { table, tell, words } = await sit();
    const counts = () => words().filter((word) => /^x\d/.test(word));
    tell(['extendPollPlayerRes', { seatId: 1, balanceTimeChips: 0 }], ['handForHandStart']);
    await passSeconds(1);
    expect([counts(), words().includes('PLAYING HAND-FOR-HAND')]).toEqual([['x4', 'x0'], true]);
    tell(['gameInfo', { roundId: 2, isFinalTable: 1 }], ['handForHandCancel']);
    await passSeconds(3);
    expect([counts(), words().includes('FINAL TABLE')]).toEqual([['x2', 'x2'], true]);
    table.destroy();
  });

  test('missing players hold nothing up, so there is no box that asks to wait for them', async () => {
    const { table, tell } = await sit();
    tell(['updateWaitingPlayers', { waitingPlayers: 2 }]);
    expect(table.frmWaiting?.visible).toBe(false);
    table.destroy();
  });

  test('a player who sits out is marked until he sits in again', async () => {
    const { table, tell } = await sit();
    const isMarked = () => table.seats.list[1]?.isSitOut;
    tell(['sitOut', { seatId: 1 }]);
    expect(isMarked()).toBe(true);
    tell(['sitIn', { seatId: 1 }]);
    expect(isMarked()).toBe(false);
    table.destroy();
  });

  test('the felt has the level before a table tells of one: from the live data, or from the player’s last table', async () => {
    const { table, words } = await sit();
    expect(words()).toContain(gameId === GameType.DominoQQ ? 'Ante 25' : '25/50');
    // The player's table has the id 9.
    const live = { tables: [{ tid: '9' }], level: 2, nextLevelTime: Date.now() + 60_000, levelRemainTime: 0 };
    // The live data of another tournament may still be on its way, and need not say whose it is.
    updateRealTimeDetail({ ...live, tables: [{ tid: 70 }], current: blinds(75) } as unknown as FullTourneyData);
    expect(words().join()).not.toContain('75');
    updateRealTimeDetail({ ...live, current: blinds(50), next: blinds(100) } as unknown as FullTourneyData);
    const level = expect.arrayContaining(['1:00 To Next Level', 'Level 3: 50/100', 'Next Level: 100/200']);
    expect(words()).toEqual(level);
    table.destroy();
    // Here the player was moved from another table of the same tournament; its id makes no difference.
    const next = await sit(-600, 8);
    expect(next.words()).toEqual(level);

    // The player may have missed that a break began: the level's clock stands, with `levelRemainTime` left.
    next.cut();
    next.tell(['joinResult', { code: REJOINED }], ['gameInfo', { roundId: 1 }]);
    const resting = { ...live, levelRemainTime: 30_000, current: blinds(50) };
    updateRealTimeDetail(resting as unknown as FullTourneyData);
    await passSeconds(3);
    expect(next.words()).toContain('0:30 To Next Level');

    // A time that was told in the break may leave out how long the break is.
    const inBreak = { ...live, nextLevelTime: Date.now() + 30_000, current: blinds(50) };
    next.tell(['levelUp', inBreak], ['breakEnd'], ['gameInfo', { roundId: 2 }]);
    updateRealTimeDetail({ ...inBreak, nextLevelTime: Date.now() + 90_000 } as unknown as FullTourneyData);
    expect(next.words()).toContain('1:30 To Next Level');
    next.table.destroy();
  });

  test('a table that the player has to leave stays open until another one is named, but for 20 seconds at most', async () => {
    const { table, tell, sent } = await sit();
    tell(['switchTable'], ['playerLeft', { uid: '100' }], ['tableClosed']);
    expect([notices(), leaveGameTable.mock.calls]).toEqual([['Switching table...'], []]);
    leaveGameTable.mockImplementationOnce((closing) => closing.leaveTable(true));
    await vi.advanceTimersByTimeAsync(20_000);
    // The server is not told that the player leaves: he would sit out.
    expect([leaveGameTable.mock.calls.length, sent('leaveTable')]).toEqual([1, []]);
    table.destroy();
  });

  test('two tables that end together close when both summaries are read, also without a list of prizes', async () => {
    replies['tourney/getPrizeList.php'] = { errCode: 1, errMsg: 'No.' };
    const [first, second] = [await sit(), await sit()];
    // Only the player's own end has a summary, and has one however often it is told.
    first.tell(
      ['tourneyLosers', [200]],
      ['tourneyLosers', ['100']],
      ['tourneyLosers', [100]],
      ['playerLeft', { uid: 100 }],
    );
    second.tell(['tourneyWinners', [100]]);
    for (const _summary of [first, second]) {
      await passSeconds(0.1);
      expect([reading.length, leaveGameTable.mock.calls.length]).toEqual([1, 0]);
      reading.shift()?.();
    }
    await passSeconds(0.1);
    expect([reading, leaveGameTable.mock.calls.length]).toEqual([[], 1]);
    // At the second table the server lets the player go only now.
    second.tell(['playerLeft', { uid: 100 }]);
    expect(leaveGameTable).toHaveBeenCalledTimes(2);
    // The re-entry that brought the player here is over: the next one, perhaps at this very table, is a new one.
    expect(first.table.playerMoved?.isReEntry).toBe(0);
    for (const { table } of [first, second]) table.destroy();
  });

  test('a summary that cannot be read leaves no table behind', async () => {
    replies['tourney/getTourneyDetail.php'] = { errCode: 1, errMsg: 'No.' };
    const { table, tell } = await sit();
    $app.gameTable = [table];
    tell(['tourneyLosers', [100]], ['playerLeft', { uid: 100 }]);
    await passSeconds(0.1);
    // Elsewhere this refusal leads to the list of tournaments, but never away from the tables.
    expect([reading, leaveGameTable.mock.calls.length, location.hash]).toEqual([[], 1, '#/gametable']);
    table.destroy();
  });
});
