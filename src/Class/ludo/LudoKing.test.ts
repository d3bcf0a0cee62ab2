import type { Container, PointData } from 'pixi.js';
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { addClubs } from '../../../service/clubs';
import { arenas } from '../../../service/ludo/arenas';
import { openDesk } from '../../../service/ludo/desk';
import { welcome } from '../../../service/stories';
import { createWorld } from '../../../service/world';
import { $app } from '../../app/app';
import type { OpenTable } from '../../app/contracts/table';
import { GameType } from '../../app/GameType';
import { store } from '../../app/store';
import { closeTable } from '../../ingame/slots';
import { storeUser } from '../../testing/user';
import '../../ctrl/ludo';
import { MarqueeManager } from '../../ingame/MarqueeManager';
import { leaveTables, openStoredTables } from '../../ingame/tables';
import { comeToRest, notices, passSeconds, setStage, tap } from '../../testing/harness';
import type { LudoCommand, LudoMatch, LudoPosition } from '../../wire/ludo';
import { ownerOf, type Positions, positionAfter } from './board';
import type { LudoKing } from './LudoKing';
import './open';
import { arrange, cellCentre } from './places';
import { TEXTS } from './texts';

/** The tables of the first arena. The lobby offers the one for four players until the player chooses another. */
const [TABLE_FOR_TWO, TABLE_FOR_FOUR] = [5101, 5102];

/** Lets the time pass after which an answer to "join" is shown, and after which a closed socket connects anew. */
const passJoinDelay = () => passSeconds(0.6);
/** Lets the time pass after which a search sends its "join": 4 seconds at most. */
const passSearchDelay = () => passSeconds(4.1);

/** The session's socket, whose line the tests cut and connect. */
const line = {
  isUp: true,
  sent: [] as LudoCommand[],
  onConnect: new Set<() => void>(),
  onLost: new Set<() => void>(),
  lose() {
    line.isUp = false;
    for (const run of line.onLost) run();
  },
  connect() {
    line.isUp = true;
    for (const run of line.onConnect) run();
  },
};
const getTableByGid = vi.fn();
const marquee = vi.spyOn(MarqueeManager.instance, 'addTopMarquee').mockReturnValue();

beforeAll(() =>
  setStage({
    gameTableFunc: $app.gameTableFunc,
    gameList: { getTableByGid },
    tournamentFunc: { checkTournamentTableQ() {} },
    storeItemMap: { generateGameSetting: async () => ({ EmojiList: [] }) },
    getCurrentTime: () => Date.now(),
    stopAllSound() {},
    enlargeTable() {},
    collapseTables() {},
    infoService: {
      connect: line.connect,
      checkConnection() {},
      disconnect: () => Object.assign(line, { isUp: false }),
      send: (_: string, command: LudoCommand) => line.sent.push(command),
      onConnect(run: () => void) {
        line.onConnect.add(run);
        if (line.isUp) run();
        return () => line.onConnect.delete(run);
      },
      onLost(run: () => void) {
        line.onLost.add(run);
        return () => line.onLost.delete(run);
      },
    },
  }),
);

/**
 * The number of the test's match. Each test has numbers of its own, since the client remembers the matches that were
 * left.
 */
let rid = 0;

beforeEach(() => {
  rid += 10;
  Object.assign(line, { isUp: true, sent: [] });
  marquee.mockClear();
  getTableByGid.mockResolvedValue(arenas);
  storeUser({ userID: 100 });
});
afterEach(() => {
  tell({ type: 'roundList', rids: [] });
  for (const table of [...$app.gameTable]) closeTable(table, '#/');
  notices();
});

/** Lets the server say this of the test's match, or of another one that a message names. */
function tell(...messages: object[]): void {
  for (const message of messages) $app.ludoKingEvents.setLudoEvents(JSON.parse(JSON.stringify({ rid, ...message })));
}

/**
 * Opens the table page, with a ludo table for each of these numbers, by which the answer to a "join" finds its table.
 */
async function visit(...ids: number[]): Promise<void> {
  location.hash = '#/gametable';
  store.set(
    'gameTable',
    ids.map((id) => ({ isLudoKing: true, tableId: TABLE_FOR_TWO, clubId: 1, id })),
  );
  openStoredTables();
  await vi.waitFor(() => expect($app.addingTid).toBe(0), 5000);
}

const player = (uid: number) => ({ uid, name: `P${uid}`, wallet: 500, head: '' });

/** The server's answer to "join": the player sits in the west, and it is his turn. Positions may come as texts. */
const joinRes = (more: Partial<LudoMatch> = {}) => ({
  type: 'joinRes',
  idx: 1,
  tid: TABLE_FOR_TWO,
  state: 'MATCH',
  players: { w: player(100), e: player(200) },
  positions: { wa: 15, ea: '19' },
  currentSeatId: 'w',
  countDownExpired: Date.now() + 14_700,
  rerollCost: 2,
  ...more,
});

/** Opens one table, and gives it the test's match, of which `more` is told differently. */
async function sitDown(more?: Partial<LudoMatch>): Promise<void> {
  await visit(1);
  tell(joinRes(more));
  await passJoinDelay();
}

const tables = () => $app.gameTable as LudoKing[];
/** The match at each table, counted from the test's own, which is 0; undefined for a table that shows its lobby. */
const matches = () => tables().map(({ match }) => match && Number(match.rid) - rid);
/** A part of the picture and all parts within it, as far as they are visible. */
const seen = (part: Container | undefined): Container[] =>
  part?.visible ? [part, ...part.children.flatMap(seen)] : [];
const find = (label: string) => seen(tables()[0]?.frmTable).find((part) => part.label === label);
/** All that can be read at the first table. */
const words = () => seen(tables()[0]?.frmTable).map((part) => Reflect.get(part, 'text'));
const sent = (cmd: string) => line.sent.filter((command) => command.cmd === cmd);

const [FIND, CANCEL, ROLL, REROLL, SKIP] = [TEXTS.findTable, TEXTS.cancel, TEXTS.rollDice, TEXTS.reroll, TEXTS.skip];
/** The buttons of a turn that the player sees. */
const buttons = () => [ROLL, REROLL, SKIP].filter(find);

/** Taps a button, when it has been there long enough to be meant. */
async function press(label: string): Promise<void> {
  await passSeconds(0.6);
  tap(find(label));
}

/** Expects each token in its place on the screen of the player who sits on `ownSeat`. */
function expectOnBoard(positions: Positions, ownSeat: 's' | 'w' | 'n' | 'e' = 'w'): void {
  for (const [token, { x, y }] of arrange(positions, ownSeat)) expect(find(token), token).toMatchObject({ x, y });
}

describe('the way to a match', () => {
  it('keeps a "join" until the socket has connected, sends it once, and none that was cancelled', async () => {
    await visit(1);
    line.isUp = false;
    await press(FIND);
    await passSearchDelay();
    await press(CANCEL);
    await press(FIND);
    await passSearchDelay();
    line.connect();
    line.connect();
    // After a new connection, a "join" waits 3 seconds for a match that the server may still tell.
    await passSeconds(3.1);
    expect(sent('join')).toEqual([{ cmd: 'join', tid: TABLE_FOR_FOUR, ucid: 1, idx: tables()[0]?.id }]);
  });

  // The server's own `errMsg` is shown only with a code that explains a refused "join". The table stays open, unless
  // ludo is unavailable.
  it.each<[refusal: object, notice: string, tablesLeft: 0 | 1]>([
    [{ code: '00-04' }, TEXTS.insufficientFunds, 1],
    [{ code: '00-04', errCode: '2001', errMsg: 'No money' }, 'No money [2001]', 1],
    [{ code: '77-77', errCode: '5', errMsg: 'Stack overflow' }, `${TEXTS.contactService} [5]`, 1],
    [{ code: '00-10' }, TEXTS.unavailable, 0],
  ])('tells a player whose "join" is refused with %j the text "%s"', async (refusal, notice, tablesLeft) => {
    await visit(1);
    await press(FIND);
    tell({ type: 'joinRes', idx: 1, ...refusal });
    await passJoinDelay();
    expect([notices(), tables().length, Boolean(find(FIND))]).toEqual([[notice], tablesLeft, tablesLeft === 1]);
  });

  it('gives each match the table that asked for it, and a match without one a new table', async () => {
    await visit(1, 2);
    // No table has the number 7, and the last match is over.
    tell(...[2, 7, 1].map((idx) => joinRes({ idx, rid: rid + idx })), joinRes({ idx: 8, state: 'SUMMARY' }));
    await passSeconds(1);
    expect(matches()).toEqual([1, 2, 7]);
    // One subscription tells all lobbies how many players wait.
    expect(sent('subscribePlayerCount')).toHaveLength(1);
  });

  it('loses nothing that happens while the match waits for its table', async () => {
    await visit(1);
    tell(joinRes(), { type: 'selectRes', seatId: 'w', dice: 2, newPositions: { wa: 17 } });
    await passJoinDelay();
    expectOnBoard({ wa: 17 });
  });

  it('brings the player to his match who goes back to the lobby while its table opens, and then returns', async () => {
    const arrivals: (() => void)[] = [];
    getTableByGid.mockImplementation(() => new Promise((resolve) => arrivals.push(() => resolve(arenas))));
    location.hash = '#/gamelist/1';
    leaveTables();
    tell(joinRes());
    await passJoinDelay();
    openStoredTables();
    await vi.waitFor(() => expect(arrivals).toHaveLength(1));
    // The router does this when it leaves the table page.
    $app.addingTid = 0;
    openStoredTables();
    await vi.waitFor(() => expect(arrivals).toHaveLength(2));
    arrivals[0]?.();
    await passSeconds(0.1);
    arrivals[1]?.();
    await vi.waitFor(() => expect(matches()).toEqual([0]));
  });

  it('brings back a match that was left only when the rejoin bar is pressed, and into that table', async () => {
    await visit(1, 2);
    tell(joinRes());
    await passJoinDelay();
    tables()[0]?.close();
    tell(joinRes());
    await passJoinDelay();
    expect(matches()).toEqual([undefined]);
    await press('lobbyRejoinGroup');
    await passJoinDelay();
    tell({ type: 'roundList', rids: [rid] }, joinRes());
    await passJoinDelay();
    expect(matches()).toEqual([0]);
  });

  it('takes the answer to a new "join" that names a match which was left', async () => {
    await visit(1, 2);
    tell(joinRes());
    await passJoinDelay();
    tables()[0]?.close();
    tell(joinRes({ idx: 2 }));
    await passJoinDelay();
    expect(matches()).toEqual([0]);
    // The match goes on in its table after a change of line.
    tell(joinRes({ idx: 2, positions: { wa: 17 } }));
    expectOnBoard({ wa: 17 });
  });

  it('pays for no second seat while the first "join" may still be answered', async () => {
    await visit(1);
    // Searches for a seat, and returns how often the player has asked for one so far.
    const search = async () => {
      await press(FIND);
      await passSearchDelay();
      return sent('join').length;
    };
    expect(await search()).toBe(1);
    await press(CANCEL);
    expect(await search()).toBe(1);
    // No seat was free: the first "join" is answered.
    tell({ type: 'joinRes', idx: tables()[0]?.id, code: '00-02' });
    await passJoinDelay();
    expect(await search()).toBe(2);
    await press(CANCEL);
    await search();
    tell(joinRes({ idx: tables()[0]?.id as number }));
    await passSeconds(10);
    expect([matches(), sent('join').length]).toEqual([[0], 2]);
  });

  it('ends the search when the line is lost, and still takes the match that it has found', async () => {
    await visit(1);
    await press(FIND);
    await passSearchDelay();
    line.lose();
    expect([notices(), Boolean(find(FIND))]).toEqual([['LatencyErrorMsg'], true]);
    line.connect();
    tell(joinRes({ idx: tables()[0]?.id as number }));
    await passJoinDelay();
    expect([matches(), sent('join').length]).toEqual([[0], 1]);
  });

  it.each([
    ['pays for no second seat when an earlier search has found a match', true, 1],
    ['goes on when no earlier search has found a match', false, 2],
  ])('a search that had to wait for the line %s', async (_, isFound, joins) => {
    await visit(1);
    await press(FIND);
    await passSearchDelay();
    const idx = tables()[0]?.id as number;
    line.lose();
    // After 10 seconds, another "join" may go out.
    await passSeconds(10);
    await press(FIND);
    await passSearchDelay();
    line.connect();
    if (isFound) tell({ type: 'roundList', rids: [rid] }, joinRes({ idx }));
    await passSeconds(4);
    expect([matches(), sent('join').length]).toEqual([[isFound ? 0 : undefined], joins]);
  });

  it('searches in the club in which the table was opened, whatever club is open now', async () => {
    await visit(1);
    store.set('cid', 7);
    await press(FIND);
    await passSearchDelay();
    expect([sent('join'), getTableByGid.mock.lastCall]).toMatchObject([[{ ucid: 1 }], [GameType.LudoKing, 1]]);
    store.set('cid', 1);
  });

  it('a match that has ended opens no table, and at an open one nothing can be chosen any more', async () => {
    await visit(1);
    tell(joinRes(), joinRes({ state: 'SUMMARY' }));
    await passJoinDelay();
    expect(matches()).toEqual([undefined]);
    tell(joinRes());
    await passJoinDelay();
    expect(buttons()).toEqual([ROLL]);
    tell(joinRes({ state: 'SUMMARY' }));
    expect(buttons()).toEqual([]);
  });

  it('turns the board when the player’s own seat is told later, and shows the pot that was told last', async () => {
    await sitDown({ state: 'WAITING', players: { e: player(200) }, pot: 700, killPenalty: 7 });
    tell({ type: 'newPlayer', seatId: 'w', ...player(100) }, { type: 'stateChange', newState: 'MATCH' });
    // The position told for "wa" did not count, since its seat was empty.
    expectOnBoard({ wa: 'base' });
    expect(buttons()).toEqual([ROLL]);
    tell(joinRes({ pot: 800, killPenalty: 8 }));
    expect(words()).toEqual(expect.arrayContaining(['800', '8']));
    expect(words()).not.toContain('700');
  });

  it.each([
    ['opens when a slot is free', true],
    ['is forgotten when it is over', false],
  ])('a match for which all four tables are taken waits, and %s', async (_, isRunning) => {
    await visit(2, 3, 4, 5);
    tell(joinRes());
    await passJoinDelay();
    // The notice along the upper edge says that no slot is free.
    expect(marquee).toHaveBeenCalledOnce();
    if (!isRunning) tell({ type: 'roundList', rids: [] });
    closeTable(tables()[3] as OpenTable, '#/');
    // For a match that waits, the client connects anew: then the server tells it again.
    expect(line.isUp).toBe(!isRunning);
    await passJoinDelay();
    if (isRunning) tell(joinRes());
    await passSeconds(1);
    expect(matches().slice(3)).toEqual(isRunning ? [0] : []);
  });

  it.each<[string, messages: object[], tablesLeft: 0 | 1]>([
    ['the result', [{ type: 'result', players: [] }], 1],
    ['the player’s own surrender', [{ type: 'surrenderRes', seatId: 'w' }], 1],
    ['the end of the match without its result', [{ type: 'stateChange', newState: 'SUMMARY' }], 0],
  ])('after %s, a table outlasts a lost line only if it shows its score board', async (_, messages, tablesLeft) => {
    await sitDown();
    tell(...messages);
    line.lose();
    line.connect();
    tell({ type: 'roundList', rids: [] });
    expect(tables()).toHaveLength(tablesLeft);
    if (tablesLeft) await press(TEXTS.leaveTable);
    expect(tables()).toEqual([]);
  });

  it('a table that cannot be opened takes no slot, and the next one opens', async () => {
    getTableByGid.mockResolvedValueOnce(undefined);
    await visit(1, 2);
    expect(tables().map(({ id }) => id)).toEqual([2]);
  });
});

describe('a turn', () => {
  const rolled = (more: object) => ({ type: 'rollRes', seatId: 'w', dice: 4, ...more });

  it.each<[string, messages: object[], offered: string[]]>([
    ['a throw', [rolled({})], []],
    ['a throw that can be bought again', [rolled({ canReroll: true })], [REROLL]],
    ['a throw that moves no token', [rolled({ onlyReroll: true })], [REROLL, SKIP]],
    ['a throw that loses the turn', [rolled({ skipTurn: true })], []],
    ['a lost turn that can be bought back', [rolled({ skipTurn: true, onlyReroll: true })], [REROLL, SKIP]],
    [
      'a new throw that is told before its re-roll',
      [rolled({ onlyReroll: true }), { type: 'selectRes', seatId: 'w', reroll: 1 }],
      [REROLL, SKIP],
    ],
    ['auto play that is switched on', [{ type: 'autoPlayRes', on: true }], []],
    ['a refusal that says that auto play is on', [{ type: 'rollRes', code: '01-05' }], []],
    ['a throw with its flags as texts', [rolled({ canReroll: '1', onlyReroll: '0', skipTurn: '0' })], [REROLL]],
    ['auto play that is switched off, as text', [{ type: 'autoPlayRes', on: '0' }], [ROLL]],
    ['an answer that moves nothing', [rolled({ canReroll: true }), { type: 'selectRes', seatId: 'w' }], [REROLL]],
    [
      'a move of the turn before, told once more',
      [rolled({ canReroll: true }), { type: 'selectRes', seatId: 'w', newPositions: { wa: 15 } }],
      [REROLL],
    ],
    ['the beginning of another player’s turn', [{ type: 'currentPlayer', currentSeatId: 'e' }], []],
    ['a move that is told after the next turn has begun', [{ type: 'selectRes', seatId: 'w' }], [ROLL]],
  ])('offers the right buttons after %s', async (_, messages, offered) => {
    await sitDown();
    expect([buttons(), words()]).toEqual([[ROLL], expect.arrayContaining(['14s'])]);
    tell(...messages);
    await passSeconds(1);
    expect(buttons()).toEqual(offered);
  });

  it('does not take a second tap on "roll" for a re-roll, which costs gems', async () => {
    await sitDown();
    await press(ROLL);
    tell(rolled({ canReroll: true }));
    // The die is still in the air: the tap finds no button.
    await press(REROLL);
    // The first command was that of the lobby, which asks how many players wait.
    expect(line.sent.slice(1)).toEqual([{ cmd: 'roll', tid: TABLE_FOR_TWO, rid }]);
  });

  it.each([
    ['names its match', {}],
    ['names no match', { rid: undefined }],
  ])(
    'sells no second re-roll while the first is on its way, but one again after a refusal that %s',
    async (_, matchId) => {
      await sitDown({ dice: 4, canReroll: true });
      await press(REROLL);
      await passSeconds(3);
      expect(buttons()).toEqual([]);
      tell({ type: 'selectRes', code: '02-10', ...matchId });
      expect(buttons()).toEqual([REROLL]);
    },
  );

  it('lets a player pass whose re-roll is not answered, and sells no other before the match is retold', async () => {
    await sitDown({ dice: 4, onlyReroll: true });
    await press(REROLL);
    // The button to pass comes back after 6 seconds without an answer.
    await passSeconds(6.1);
    expect(buttons()).toEqual([SKIP]);
    tell(joinRes({ dice: 4, onlyReroll: true }));
    expect(buttons()).toEqual([REROLL, SKIP]);
  });

  it('gives back a button only after the refusal of its own command, however late another one comes', async () => {
    await sitDown();
    await press(ROLL);
    // A throw that is not answered can be asked for again after 1.5 seconds.
    await passSeconds(1.6);
    await press(ROLL);
    tell(rolled({ canReroll: true }), { type: 'rollRes', code: '01-04' });
    expect(buttons()).toEqual([]);
    // The die has come to rest.
    await passSeconds(0.7);
    await press(REROLL);
    // These refuse a throw and the choice of a token, not the re-roll.
    tell({ type: 'rollRes', code: '01-04' }, { type: 'selectRes', code: '02-06' });
    expect(buttons()).toEqual([]);
  });

  it('does not send a choice later when there was no line', async () => {
    await sitDown();
    line.isUp = false;
    await press(ROLL);
    line.connect();
    expect([sent('roll'), notices()]).toEqual([[], ['LatencyErrorMsg']]);
  });

  /**
   * Taps a point of the board. Cells count from the player's entry, and his own lane is the southern one: as he sits in
   * the west, cell 0 is the server's position 13, and "S1" is its "W1".
   */
  function tapBoard({ x, y }: PointData): void {
    const board = find('boardGroup')?.parent as Container;
    board.emit('pointertap', { global: board.toGlobal({ x, y }) } as never);
  }

  it('finds the player’s token on a cell with others, and only in his own turn', async () => {
    await sitDown({ positions: { wc: 21, ea: 21, eb: 21, ec: 21 }, dice: 3 });
    tapBoard(cellCentre(8));
    tell({ type: 'currentPlayer', currentSeatId: 'e' });
    tapBoard(cellCentre(8));
    expect(sent('select')).toEqual([{ cmd: 'select', tid: TABLE_FOR_TWO, rid, chess: 'wc' }]);
  });

  // One of the player's tokens may move. Beside it stand one that can't, which is chosen all the same and which the
  // server refuses, and a token of another player.
  it.each<[string, chosen: string[], LudoPosition]>([
    ['the token that may move', ['wa'], 0],
    ['an empty cell beside the token that may move', ['wa'], 51],
    ['an empty cell far away', [], 30],
    ['another player’s token', [], 1],
    ['an own token that can’t move', ['wb'], 'S1'],
  ])('a tap on %s chooses %j', async (_, chosen, cell) => {
    await sitDown({ positions: { wa: 13, wb: 'W1', ea: 14 }, dice: 6 });
    tapBoard(cellCentre(cell));
    expect(sent('select').map((command) => Reflect.get(command, 'chess'))).toEqual(chosen);
  });

  it('takes a tap on the foot of a token for that token, not for the head of the one in front', async () => {
    await sitDown({ positions: { wa: 14, wb: 13 }, dice: 3 });
    for (const cell of [1, 0]) tapBoard({ x: cellCentre(cell).x, y: cellCentre(cell).y + 12 });
    expect(sent('select')).toMatchObject([{ chess: 'wa' }, { chess: 'wb' }]);
  });

  it('names the player who was tapped when an emoji is thrown at everybody', async () => {
    await sitDown();
    tables()[0]?.sendThrowEmoji(3, 200, true);
    const data = { idx: 3, toUid: 200, all: 1, throw: 1, fromUid: 100 };
    expect(sent('throwEmoji')).toEqual([{ cmd: 'throwEmoji', rid, all: 1, toSeatId: '', data }]);
  });
});

describe('the board ends as the server says', () => {
  /** A move of the player in the west, with the new positions of all tokens that it moves. */
  const move = (newPositions: object, more: object = {}) => ({ type: 'selectRes', seatId: 'w', newPositions, ...more });
  const newWallets = { w: { wallet: 550, actualKillPenalty: 50 }, e: { wallet: 450, actualKillPenalty: -50 } };
  const capture = move({ wa: 19, ea: 'base' }, { dice: 4, newWallets });

  it('after a capture: the token hops first, and the chips move when it has struck', async () => {
    await sitDown();
    tell(capture);
    // The token has made two of its four hops, from cell 2 as the screen counts.
    await passSeconds(0.55);
    expect(find('wa')?.y).toBeCloseTo(cellCentre(4).y, -1);
    expect(words()).not.toContain('550');
    await passSeconds(2);
    expect(words()).toEqual(expect.arrayContaining(['550', '+50', '-50']));
    await passSeconds(2);
    expectOnBoard({ wa: 19, ea: 'base' });
  });

  it.each<[string, object[], Positions]>([
    ['a move told twice', [capture, capture], { wa: 19, ea: 'base' }],
    ['a capture by a token that leaves its base', [move({ wb: 13, ea: 'base' })], { wb: 13, ea: 'base' }],
    ['a die that does not fit', [move({ wa: 'W6' }, { dice: 2 })], { wa: 'W6' }],
    ['a move backwards', [move({ wa: 14 })], { wa: 14 }],
    ['unknown tokens, cells and matches', [move({ xz: 3, sa: 4, wa: 99 }), move({ wa: 16 }, { rid: 1 })], { wa: 15 }],
    ['more moves than can be shown', [16, 17, 18, 20, 21].map((wa) => move({ wa })), { wa: 21 }],
    ['a move with an empty seat in its wallets', [move({ wa: 17 }, { newWallets: { s: null } })], { wa: 17 }],
    ['a surrender while a token is moving', [move({ ea: 23 }), { type: 'surrenderRes', seatId: 'e' }], { ea: 'base' }],
  ])('after %s', async (_, messages, positions) => {
    await sitDown();
    tell(...messages);
    await comeToRest();
    expectOnBoard(positions);
  });

  it('after the line is changed in the middle of a hop', async () => {
    await sitDown();
    tell(capture);
    await passSeconds(0.35);
    tables()[0]?.setTablePause();
    expectOnBoard({ wa: 19, ea: 'base' });
  });

  it('through a whole match of four in which the line is lost again and again', async () => {
    const world = createWorld({ seed: 5 });
    addClubs(world);
    const ann = Object.assign(welcome(world, 'ann'), { uid: 100 });
    let heard = 0;
    // Of every 23 messages five in a row are lost, but never the result.
    const isLost = () => heard % 23 > 17;
    const desk = openDesk(
      world,
      (_, said) => {
        heard++;
        if (!isLost() || said.type === 'result') tell(said);
      },
      () => {},
    );
    await visit(1);
    desk.hear(ann, { cmd: 'join', tid: TABLE_FOR_FOUR, ucid: 1, idx: 1 });
    await passJoinDelay();
    const { game } = [...desk.matches][0]!;
    const { seat } = game.players.find(({ account }) => account === ann)!;
    const isOver = () => game.state === 'SUMMARY';
    while (!isOver()) {
      game.clock.skip(isLost);
      game.clock.skip(() => !isLost());
      if (isOver()) break;
      tell(...desk.welcome(ann));
      // The player hears six messages before the boards are compared.
      const until = heard + 6;
      game.clock.skip(() => heard >= until);
      await comeToRest();
      const positions = [...game.board].map(([token, steps]) => [token, positionAfter(ownerOf(token), steps)]);
      if (!isOver()) expectOnBoard(Object.fromEntries(positions), seat);
    }
    expect(heard).toBeGreaterThan(300);
    await press(TEXTS.leaveTable);
    expect([tables(), sent('unsubscribePlayerCount').length, location.hash]).toEqual([[], 1, '#/gamelist/1']);
  });
});
