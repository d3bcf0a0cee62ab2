import { beforeAll, expect, test, vi } from 'vitest';
import { readCards } from '../../service/tables/room/cards';
import { openTrial } from '../../service/tables/trial';
import { $app } from '../app/app';
import { DOUBLE_TAP_MS } from '../app/doubleTap';
import { GameType } from '../app/GameType';
import {
  expectSameAfterCuts,
  lastSaid,
  notices,
  openTable,
  play,
  rest,
  type Said,
  type Sitting,
  setStage,
  tap,
  watch,
} from '../testing/harness';
import { BankerPoker } from './BankerPoker';
import { PokerCeme } from './PokerCeme';

beforeAll(() => setStage());

const token = { ucid: 1, forcedBet: '100/10000', isSideBet: 1 } as const;
const open = () => openTable(BankerPoker, GameType.BankerPoker, { token });
/** The wallets of the banker, the player and Ben. */
const wallets = ({ table }: Sitting<BankerPoker>) => [0, 2, 3].map((seatId) => table.seats.list[seatId]?.wallet);

/** The list of the seats: the banker on seat 0, the player on seat 2, and Ben; with their wallets and bets. */
function summary([bank, own, ben]: number[], bets: number[] = []): Said {
  const seat = (seatId: number, uid: number, wallet?: number, more = {}) => ({
    seatId,
    uid,
    status: 'playing',
    wallet,
    ...more,
  });
  const [mine, his] = bets.map((bankerAmount) => ({ bankerAmount }));
  return [
    'seatSummary',
    [seat(0, 1, bank, { isBanker: 1 }), null, seat(2, 100, own, mine), seat(3, 2, ben, his), null, null],
  ];
}

const state = (newState: string): Said => ['stateChange', { newState }];
const gameInfo: Said = [
  'gameInfo',
  { roundId: 502, forcedBet: { minBet: 100, maxBet: 10_000, minBankerChips: 50_000 } },
];
const commonCards = readCards('5C 9D QS 3H 8C');
const deal: Said = [
  'deal',
  { countDownSeconds: 20, seatId: 2, cards: readCards('AS AH'), type: 'onePair', commonCards },
];
const hands = [
  { seatId: 0, uid: 1, cards: readCards('2S 7D'), type: 'highCard' },
  { seatId: 2, uid: 100, cards: readCards('AS AH'), type: 'onePair' },
  { seatId: 3, uid: 2, cards: readCards('9C 4H'), type: 'onePair' },
];
const result = (...shares: object[]): Said => [
  'result',
  { commonCards, players: hands.map((hand, index) => ({ ...hand, ...shares[index] })) },
  false,
];
/** What the result tells of a player: his wallet, and his wins from the banker and from his rival on another seat. */
const won = (wallet: number, fromBank: number, rival: number, fromRival: number) => ({
  wallet,
  bankerWinFinal: fromBank,
  sideBetWinFinal: fromRival,
  sideBetList: [
    { seatId: 0, win: fromBank },
    { seatId: rival, win: fromRival },
  ],
});

/** The wallets of the banker, the player and Ben before the round, and after it. */
const START = [90_000, 5000, 5000];
const END = [89_500, 5400, 5100];
const before = [gameInfo, summary(START)];
const round: Said[] = [
  state('PLACEBET'),
  ['requestBet', { countDownSeconds: 15 }],
  ['placeBetRes', { code: '13-00-00', seatId: 2, amount: 300 }],
  ['placeBetRes', { code: '13-00-00', seatId: 3, amount: 200 }],
  ['placeSideBetRes', { code: '13-01-00', seatId: 2, sentChallenges: [0, 0, 0, 1, 0, 0] }],
  ['placeSideBetRes', { code: '13-01-00', seatId: 3, sentChallenges: [0, 0, 1, 0, 0, 0] }],
  state('ANIMATION'),
  deal,
  state('SHOWDOWN'),
  result(
    { isBanker: 1, wallet: 89_500, bankerWinFinal: -500, sideBetList: [] },
    won(5400, 300, 3, 100),
    won(5100, 200, 2, -100),
  ),
];

/**
 * What a player who comes back is told: the state, the deal and the result, as far as there are any. Nobody is asked to
 * bet a second time.
 */
function retold(happened: Said[], ...between: Said[]): Said[] {
  const dealt = lastSaid(happened, 'deal').map(([event, said]): Said => [event, { ...(said as object), rejoin: 1 }]);
  const shown = lastSaid(happened, 'result').map(([event, said]): Said => [event, said, true]);
  return [...lastSaid(happened, 'stateChange'), ...between, ...dealt, ...shown];
}

/** The replies to a player who comes back when so much of the round has happened. */
function rejoin(happened: Said[]): Said[] {
  // 1 when the event at this place of the round has happened, else 0.
  const has = (index: number) => Number(happened.length > index);
  const [own, ben] = [300 * has(2), 200 * has(3)] as const;
  const challenges = { sentChallenges: [0, 0, 0, has(4)], receivedChallenges: [0, 0, 0, has(5)] };
  const seats = has(9) ? summary(END) : summary([90_000, 5000 - own, 5000 - ben], [own, ben]);
  return [gameInfo, seats, ...retold(happened, ['rebuildInfo', { amount: own, sideBetPlaced: has(4), ...challenges }])];
}

/** Opens a table that has heard so many events of the round. */
async function after(events: number) {
  const sitting = await open();
  await play(sitting, [...before, ...round.slice(0, events)]);
  return sitting;
}

test('banker poker: cut after any event, the round ends the same', async () => {
  const atOnce = (sitting: Sitting) => {
    const sideBets = sitting.picture().filter((part) => part.includes('misc-vs-label'));
    return [wallets(sitting as Sitting<BankerPoker>), sideBets];
  };
  await expectSameAfterCuts({ open, before, round, rejoin, lost: [0, 1, 4], atOnce });
});

test('poker pot: cut after any event, the round ends the same', async () => {
  const pot: Said = ['betInfo', { totalPot: 300, bet: 100 }];
  const loses = { win: -100, winFinal: -100, wallet: 900 };
  const end = result(loses, { win: 300, winFinal: 200, wallet: 1200 }, loses);
  const info: Said = ['gameInfo', { roundId: 9, forcedBet: { name: 100 } }];
  await expectSameAfterCuts({
    open: () => openTable(PokerCeme, GameType.PokerCeme),
    before: [info, summary([900, 900, 900])],
    round: [state('PLACEBET'), pot, state('ANIMATION'), deal, state('SHOWDOWN'), end],
    rejoin: (happened) => [info, summary([900, happened.includes(end) ? 1200 : 900, 900]), ...retold(happened, pot)],
  });
});

test('at a table with cents and a terse server, the wallets are the server’s to the cent', async () => {
  const trial = openTrial(({ item, rules }) => item.gameID === GameType.BankerPoker && rules.decimal > 0, {
    bots: true,
  });
  const { room, world } = trial;
  world.isTerse = true;
  const { person } = trial.enter('ann');
  const { table, line } = await openTable(BankerPoker, GameType.BankerPoker, {
    decimal: 2,
    selfUid: person.account.uid,
  });
  person.line = line;
  room.dealer.greet(person);
  let bets = 0;
  for (let step = 0; step < 150; step++) {
    let steps = 0;
    room.clock.skip(() => steps++ === 1);
    await rest();
    expect(table.seats.list.map(({ wallet }) => wallet)).toEqual(room.seats.map((seat) => (seat?.wallet ?? 0) / 100));
    bets += table.round.seats.filter(({ bet }) => !Number.isInteger(bet)).length;
  }
  expect(bets).toBeGreaterThan(0);
});

test.each([
  ['has not bet yet', 2, 'BANKER BET'],
  ['has bet', 3, 'SIDE BET'],
])('a page that opens for a player who %s lets him go on', async (_, events, title) => {
  const fresh = await open();
  await play(fresh, rejoin(round.slice(0, events)));
  expect(fresh.words().join().toUpperCase()).toContain(title);
});

const next: Said = ['gameInfo', { ...(gameInfo[1] as object), roundId: 503 }];
const rebuilt = (amount: number): Said => ['rebuildInfo', { amount }];
const lastRound: Said = ['rebuildInfo', { amount: 300, sideBetPlaced: true, sentChallenges: [0, 0, 0, 1] }];

test('who comes back to the next round, and hears of no state, can bet in it, and only once', async () => {
  const sitting = await after(9);
  sitting.cut();
  await play(sitting, [next, summary(START), rebuilt(0)]);
  expect(sitting.words()).toContain('BANKER BET');
  const wallets = [90_000, 4700, 5000];
  await play(sitting, [['placeBetRes', { code: '13-00-00', seatId: 2, amount: 300 }], summary(wallets)]);
  expect(sitting.words()).toContain('SIDE BET');

  const fresh = await open();
  await play(fresh, [next, summary(wallets, [300]), rebuilt(300)]);
  expect(fresh.words()).toContain('SIDE BET');
});

test.each<[string, heard: Said[]]>([
  ['has only just come', []],
  ['has waited for it', [...before, ...round, state('RESET'), next, state('JOIN')]],
  ['has missed the rest of the last one', [...before, ...round.slice(0, 3)]],
])('who %s and is told his last bet, but no state, bets in the next round', async (_, heard) => {
  for (const replies of [
    [summary(END), lastRound],
    [lastRound, summary(END)],
  ]) {
    const sitting = await open();
    await play(sitting, heard);
    sitting.cut();
    await play(sitting, [next, ...replies]);
    expect(sitting.words()).not.toContain('SIDE BET');
    await play(sitting, [state('PLACEBET'), ['requestBet', { countDownSeconds: 15 }]]);
    expect(sitting.words()).toContain('BANKER BET');
    await play(sitting, [['placeBetRes', { code: '13-00-00', seatId: 2, amount: 300 }]]);
    expect(sitting.words()).toContain('SIDE BET');
  }
});

test.each<[string, heard: Said[], retold: Said[]]>([
  ['has missed the end of the last one', round, [state('RESET'), lastRound]],
  ['is told the state that he knows', [...round, state('RESET')], [state('RESET'), lastRound]],
  ['is told it last', [...round, state('RESET')], [lastRound, state('RESET')]],
  ['is told none', [...round, state('RESET')], [lastRound]],
  ['is told none, while players are missing', [...round, state('RESET'), state('JOIN')], [lastRound]],
  ['has only just come', [state('JOIN')], [state('JOIN'), lastRound]],
])('who comes back between two rounds and %s bets in the next one only', async (_, heard, retold) => {
  const sitting = await after(0);
  await play(sitting, heard);
  sitting.cut();
  await play(sitting, [gameInfo, summary(END), ...retold]);
  const boxes = () => sitting.words().filter((text) => text === 'BANKER BET' || text === 'SIDE BET');
  expect([boxes(), sitting.table.round.seats[2]?.bet]).toEqual([[], 0]);
  await play(sitting, [state('PLACEBET'), ['requestBet', { countDownSeconds: 15 }]]);
  expect(boxes()).toEqual(['BANKER BET']);
  await play(sitting, [['placeBetRes', { code: '13-00-00', seatId: 2, amount: 300 }]]);
  expect(boxes()).toEqual(['SIDE BET']);
});

test('a player who comes back is told no state, and can bet and see the time all the same', async () => {
  const fresh = await open();
  await play(fresh, [...before, ...round.slice(1, 2)]);
  expect(fresh.words().join().toUpperCase()).toContain('BANKER BET');
  fresh.cut();
  await play(
    fresh,
    rejoin(round.slice(0, 8)).filter(([event]) => event !== 'stateChange'),
  );
  expect(fresh.table.view?.dealTimer.visible).toBe(true);
});

test.each<[answer: string, events: number, confirm: string[], box: string]>([
  ['placeBetRes', 2, ['misc-bankerBetChip1.png', 'CONFIRM'], 'BANKER BET'],
  ['placeSideBetRes', 3, ['GIVE UP'], 'SIDE BET'],
])('a "%s" that nobody understands gives the box back, and so does a refusal', async (answer, events, buttons, box) => {
  const { tell, press, words } = await after(events);
  for (const refusal of [answer, 'gameControlError']) {
    for (const button of buttons) press(button, DOUBLE_TAP_MS + 1);
    tell(['gameControlError', { command: 'reBuyIn', code: '00-00-001' }]);
    expect(words()).not.toContain(box);
    tell([refusal, { code: '13-99-99' }]);
    expect(words()).toContain(box);
  }
});

test('whoever confirms his bet by a double tap does not give up his side bets', async () => {
  const { tell, press, button, sent, words } = await after(2);
  press('misc-bankerBetChip1.png');
  press('CONFIRM');
  tell(...round.slice(2, 3));
  expect(words()).toContain('SIDE BET');
  const giveUp = () => {
    tap(button('GIVE UP'));
    return sent('placeSideBet').length;
  };
  await watch(0.3);
  expect(giveUp()).toBe(0);
  // The box is drawn anew with each second.
  await watch(0.7);
  expect(giveUp()).toBe(1);
});

test.each<[string, Said[], (table: BankerPoker) => unknown]>([
  ['leaves when a round ends', [state('RESET')], (table) => table.leaveSeat()],
  ['leaves between two rounds', [state('RESET'), state('JOIN')], (table) => table.leaveSeat()],
  ['stands up', [state('RESET')], (table) => Object.assign(table, { willStandUp: table.playerAction('standUp') })],
])('who %s bets no more, though his last bet would be made again', async (_, told, go) => {
  const { table, tell, press, sent } = await after(3);
  press('AUTO LAST BET');
  const nextRound = (roundId: number) =>
    tell(state('RESET'), ['gameInfo', { roundId }], state('JOIN'), state('PLACEBET'), [
      'requestBet',
      { countDownSeconds: 15 },
    ]);
  nextRound(503);
  expect(sent('placeBet')).toEqual([{ amount: 300 }]);
  tell(...told);
  void go(table);
  nextRound(504);
  expect(sent('placeBet')).toHaveLength(1);
});

test('the light is green as soon as the line is back', async () => {
  const { table, tell } = await after(0);
  const light = () => table.users[2]?.plate.latency.texture.label;
  tell(['disconnect']);
  expect(light()).toBe('misc-redLight.png');
  tell(['connect']);
  expect(light()).toBe('misc-greenLight.png');
});

test('a table whose time is over says so, and goes with its sounds', async () => {
  const { table, tell } = await after(0);
  vi.spyOn($app.gameTableFunc, 'leaveGameTable').mockImplementationOnce(async () => table.destroy());
  const stopAllSound = vi.spyOn($app, 'stopAllSound');
  notices();
  tell(['exceedTableEndTime']);
  expect(notices()).toEqual(['table #9 has ended.', 'You have left the table.']);
  expect(stopAllSound).toHaveBeenCalled();
});

test('every event twice costs and wins no more than once', async () => {
  const sitting = await after(0);
  await play(
    sitting,
    round.slice(0, -1).flatMap((event) => [event, event]),
  );
  expect(wallets(sitting)).toEqual([90_000, 4700, 4800]);
  sitting.tell(...round.slice(-1), ...round.slice(2, 4), ...round.slice(-2));
  await watch(1);
  expect(wallets(sitting)).toEqual([90_000, 4700, 4800]);
  await rest();
  expect(wallets(sitting)).toEqual(END);
});

test('an entry of the seat summary is a player, whatever it leaves out', async () => {
  const { table, tell } = await open();
  tell(['seatSummary', [null, { uid: 100, status: null }, { uid: 2 }]]);
  expect([table.selfSeatId, table.seats.list.map(({ player }) => player?.uid)]).toEqual([
    1,
    [undefined, 100, 2, ...Array(3)],
  ]);
});

test('a seat summary does not give the outcome away', async () => {
  const sitting = await after(9);
  await play(sitting, [summary(END)]);
  expect(wallets(sitting)).toEqual([90_000, 4700, 4800]);
  await play(sitting, [state('RESET')]);
  expect(wallets(sitting)).toEqual(END);
});

test('after the result no seat summary changes a wallet', async () => {
  const sitting = await after(10);
  await play(sitting, [summary(START), state('RESET')]);
  expect(wallets(sitting)).toEqual(END);
});

test.each(['before', 'after'])('who leaves %s the result shows his hand until somebody sits there', async (when) => {
  const sitting = await after(9);
  const [event, seats] = summary(END) as [string, unknown[]];
  const free: Said = [event, seats.with(3, null)];
  const newcomer: Said = [event, seats.with(3, { seatId: 3, uid: 7, status: 'occupied', wallet: 600 })];
  const [result] = round.slice(-1) as [Said];
  await play(sitting, when === 'before' ? [free, result, free] : [result, free, free]);
  const seen = () => sitting.words().filter((text) => ['ONE PAIR', '+200', '-100', '5,100', 'SIT'].includes(text));
  expect(seen()).toEqual(['SIT', 'ONE PAIR', 'ONE PAIR', '+200', '-100', 'SIT', 'SIT']);
  sitting.tell(newcomer);
  expect(seen()).toEqual(['SIT', 'ONE PAIR', 'SIT', 'SIT']);
  await play(sitting, [free, result, state('RESET')]);
  expect(seen()).toEqual(['SIT', 'SIT', 'SIT', 'SIT']);
});

test('who has the bank the seats know, where the result leaves it out', async () => {
  const [plain, sparing] = [await after(9), await after(9)];
  const [event, { players, ...said }, atOnce] = round.at(-1) as [string, { players: object[] }, boolean];
  plain.tell([event, { players, ...said }, atOnce]);
  sparing.tell([event, { ...said, players: players.map((player) => ({ ...player, isBanker: undefined })) }, atOnce]);
  for (let second = 0; second < 8; second++) {
    await watch(1);
    expect(sparing.picture()).toEqual(plain.picture());
  }
});

test('the banker opens his hand last, also when he has left his seat', async () => {
  const { tell, words } = await after(9);
  const [event, seats] = summary(START) as [string, unknown[]];
  tell([event, seats.with(0, null)], ...round.slice(-1));
  const hands = () => words().filter((text) => ['HIGH CARD', 'ONE PAIR'].includes(text)).length;
  for (let tenths = 0; tenths < 80 && !words().includes('HIGH CARD'); tenths++) await watch(0.1);
  expect(hands()).toBe(3);
});

test('a hand that lies open stays when its player leaves, and goes with the next one, while others still open', async () => {
  const { table, tell } = await after(9);
  const [event, seats] = summary(END) as [string, unknown[]];
  tell(...round.slice(-1));
  await watch(1.5);
  const isSeen = () => table.users[3]?.frmUser.visible && table.users[3].frmShowCard.visible;
  tell([event, seats.with(3, null)]);
  expect(isSeen()).toBe(true);
  tell([event, seats.with(3, { seatId: 3, uid: 7, status: 'occupied' })]);
  expect(isSeen()).toBe(false);
  await watch(1);
  expect(isSeen()).toBe(false);
});

test('the peel lies above the buttons of the table, and ends with the line', async () => {
  const { table, cut } = await after(8);
  const layers = table.frmTable?.children.map(({ label }) => label) ?? [];
  expect(layers.indexOf('frmPanels')).toBeGreaterThan(layers.indexOf('frmNavIcons'));
  expect(table.view?.reveal.isOpen).toBe(true);
  cut();
  expect(table.view?.reveal.isOpen).toBe(false);
});

test('a refusal is told in the server’s words as well', async () => {
  const { tell } = await after(0);
  notices();
  tell(['gameControlError', { command: 'takeSeat', code: '00-00-001', msg: 'Not today.' }]);
  expect(notices()).toEqual(['Buy-in was not successful.', 'Not today.']);
});
