import { beforeAll, expect, test, vi } from 'vitest';
import { readCards } from '../../service/tables/room/cards';
import { openTrial } from '../../service/tables/trial';
import { $app } from '../app/app';
import { DOUBLE_TAP_MS } from '../app/doubleTap';
import { GameType } from '../app/GameType';
import {
  comeToRest,
  expectSameAfterCuts,
  lastSaid,
  notices,
  openTable,
  passSeconds,
  play,
  type Said,
  type Sitting,
  setStage,
  tap,
} from '../testing/harness';
import { BankerPoker } from './BankerPoker';
import { PokerCeme } from './PokerCeme';
import { BET_PLACED, CHALLENGES_PLACED } from './round';

// Servers leave events out, tell them twice or in another order: a table has to show the same round with any of them.

beforeAll(() => setStage());

/** What the lobby hands to the table: the club, the lowest and the highest bet, and that there are side bets. */
const token = { ucid: 1, forcedBet: '100/10000', isSideBet: 1 } as const;
const open = () => openTable(BankerPoker, GameType.BankerPoker, { token });
/** The wallets of the banker, the player and Ben. */
const wallets = ({ table }: Sitting<BankerPoker>) => [0, 2, 3].map((seatId) => table.seats.list[seatId]?.wallet);

/**
 * The list of the seats: the banker on seat 0, the player on seat 2, and Ben on seat 3, with their three wallets and
 * the bets of the player and Ben.
 */
function summary([bankerWallet, ownWallet, bensWallet]: number[], bets: number[] = []): Said {
  const seat = (seatId: number, uid: number, wallet?: number, more = {}) => ({
    seatId,
    uid,
    status: 'playing',
    wallet,
    ...more,
  });
  const [ownBet, bensBet] = bets.map((bankerAmount) => ({ bankerAmount }));
  return [
    'seatSummary',
    [
      seat(0, 1, bankerWallet, { isBanker: 1 }),
      null,
      seat(2, 100, ownWallet, ownBet),
      seat(3, 2, bensWallet, bensBet),
      null,
      null,
    ],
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
/** The hands of the banker, the player and Ben. */
const hands = [
  { seatId: 0, uid: 1, cards: readCards('2S 7D'), type: 'highCard' },
  { seatId: 2, uid: 100, cards: readCards('AS AH'), type: 'onePair' },
  { seatId: 3, uid: 2, cards: readCards('9C 4H'), type: 'onePair' },
];
/**
 * The result of a round, with what it tells of the banker, the player and Ben besides their hands. The `false` becomes
 * `true` when it is told again to a player who comes back.
 */
const result = (...outcomes: object[]): Said => [
  'result',
  { commonCards, players: hands.map((hand, index) => ({ ...hand, ...outcomes[index] })) },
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

/** The wallets of the banker, the player and Ben before the round; `END` has those after it. */
const START = [90_000, 5000, 5000];
const END = [89_500, 5400, 5100];
const before = [gameInfo, summary(START)];

const betRequest: Said = ['requestBet', { countDownSeconds: 15 }];
const ownBet: Said = ['placeBetRes', { code: BET_PLACED, seatId: 2, amount: 300 }];
const bensBet: Said = ['placeBetRes', { code: BET_PLACED, seatId: 3, amount: 200 }];
/** The player challenges Ben to a side bet. */
const ownChallenge: Said = [
  'placeSideBetRes',
  { code: CHALLENGES_PLACED, seatId: 2, sentChallenges: [0, 0, 0, 1, 0, 0] },
];
/** Ben challenges the player, too: now they have a side bet, which is always for the least bet, 100. */
const bensChallenge: Said = [
  'placeSideBetRes',
  { code: CHALLENGES_PLACED, seatId: 3, sentChallenges: [0, 0, 1, 0, 0, 0] },
];
const showDown = state('SHOWDOWN');
const outcome = result(
  { isBanker: 1, wallet: 89_500, bankerWinFinal: -500, sideBetList: [] },
  won(5400, 300, 3, 100),
  won(5100, 200, 2, -100),
);
const round: Said[] = [
  state('PLACEBET'),
  betRequest,
  ownBet,
  bensBet,
  ownChallenge,
  bensChallenge,
  state('ANIMATION'),
  deal,
  showDown,
  outcome,
];

/** The events of the round up to this one; without it, none. */
const roundUntil = (last?: Said) => round.slice(0, round.indexOf(last as Said) + 1);

/**
 * What a player who comes back is told: the state, the events `between`, the deal and the result, as far as there are
 * any. Nobody is asked to bet a second time.
 */
function retold(happened: Said[], ...between: Said[]): Said[] {
  const dealt = lastSaid(happened, 'deal').map(([event, said]): Said => [event, { ...(said as object), rejoin: 1 }]);
  const shown = lastSaid(happened, 'result').map(([event, said]): Said => [event, said, true]);
  return [...lastSaid(happened, 'stateChange'), ...between, ...dealt, ...shown];
}

/** The replies to a player who comes back when so much of the round has happened. */
function rejoin(happened: Said[]): Said[] {
  // 1 when the event has happened, else 0.
  const has = (event: Said) => Number(happened.includes(event));
  const [ownStake, bensStake] = [300 * has(ownBet), 200 * has(bensBet)] as const;
  const bets = {
    amount: ownStake,
    sideBetPlaced: has(ownChallenge),
    sentChallenges: [0, 0, 0, has(ownChallenge)],
    receivedChallenges: [0, 0, 0, has(bensChallenge)],
  };
  const seats = has(outcome)
    ? summary(END)
    : summary([90_000, 5000 - ownStake, 5000 - bensStake], [ownStake, bensStake]);
  return [gameInfo, seats, ...retold(happened, ['rebuildInfo', bets])];
}

/** Opens a table that has heard the round up to this event; without it, the table waits for the round. */
async function openAfter(last?: Said) {
  const sitting = await open();
  await play(sitting, [...before, ...roundUntil(last)]);
  return sitting;
}

test('a round of banker poker ends the same wherever the line was cut', async () => {
  // The wallets and the side bets are right as soon as the player is back, whether he has missed no event, one or four.
  const atOnce = (sitting: Sitting) => {
    const sideBets = sitting.picture().filter((part) => part.includes('misc-vs-label'));
    return [wallets(sitting as Sitting<BankerPoker>), sideBets];
  };
  await expectSameAfterCuts({ open, before, round, rejoin, missedCounts: [0, 1, 4], atOnce });
});

test('a round of poker pot ends the same wherever the line was cut', async () => {
  // Each player pays 100 chips into the pot (`forcedBet.name`), which have left his wallet already.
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

test('at a table with cents, whose server leaves out what it may, the wallets are right to the cent', async () => {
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
  let betsWithCents = 0;
  for (let step = 0; step < 150; step++) {
    // Lets the service do one thing that it has planned: `skip` checks before each of them.
    let checks = 0;
    room.clock.skip(() => checks++ === 1);
    await comeToRest();
    expect(table.seats.list.map(({ wallet }) => wallet)).toEqual(
      room.seats.map((seat) => room.toAmount(seat?.wallet ?? 0)),
    );
    betsWithCents += table.round.seats.filter(({ bet }) => !Number.isInteger(bet)).length;
  }
  expect(betsWithCents).toBeGreaterThan(0);
});

test.each<[string, last: Said, box: string]>([
  ['has not bet yet', betRequest, 'BANKER BET'],
  ['has bet', ownBet, 'SIDE BET'],
])('a page that opens for a player who %s shows the box for his next bet', async (_, last, box) => {
  const fresh = await open();
  await play(fresh, rejoin(roundUntil(last)));
  expect(fresh.words().join().toUpperCase()).toContain(box);
});

const nextGameInfo: Said = ['gameInfo', { ...(gameInfo[1] as object), roundId: 503 }];
const retoldBet = (amount: number): Said => ['rebuildInfo', { amount }];
/** The player's bets of the last round, of which a server may still tell when it has named the next one. */
const lastBets: Said = ['rebuildInfo', { amount: 300, sideBetPlaced: true, sentChallenges: [0, 0, 0, 1] }];

test('a player who comes back to the next round, and hears of no state, can bet in it, and only once', async () => {
  const sitting = await openAfter(showDown);
  sitting.cut();
  await play(sitting, [nextGameInfo, summary(START), retoldBet(0)]);
  expect(sitting.words()).toContain('BANKER BET');
  const wallets = [90_000, 4700, 5000];
  await play(sitting, [ownBet, summary(wallets)]);
  expect(sitting.words()).toContain('SIDE BET');

  const fresh = await open();
  await play(fresh, [nextGameInfo, summary(wallets, [300]), retoldBet(300)]);
  expect(fresh.words()).toContain('SIDE BET');
});

test.each<[string, heard: Said[]]>([
  ['has just opened the page', []],
  ['has waited for the next round', [...before, ...round, state('RESET'), nextGameInfo, state('JOIN')]],
  ['has missed the end of the last round', [...before, ...roundUntil(ownBet)]],
])('a player who %s and is told his last bets, but no state, bets in the next round', async (_, heard) => {
  for (const replies of [
    [summary(END), lastBets],
    [lastBets, summary(END)],
  ]) {
    const sitting = await open();
    await play(sitting, heard);
    sitting.cut();
    await play(sitting, [nextGameInfo, ...replies]);
    expect(sitting.words()).not.toContain('SIDE BET');
    await play(sitting, [state('PLACEBET'), betRequest]);
    expect(sitting.words()).toContain('BANKER BET');
    await play(sitting, [ownBet]);
    expect(sitting.words()).toContain('SIDE BET');
  }
});

test.each<[string, heard: Said[], replies: Said[]]>([
  ['is told a state that he has missed', round, [state('RESET'), lastBets]],
  ['is told the state that he knows', [...round, state('RESET')], [state('RESET'), lastBets]],
  ['is told the state after his last bets', [...round, state('RESET')], [lastBets, state('RESET')]],
  ['is told no state', [...round, state('RESET')], [lastBets]],
  ['is told no state, while players are missing', [...round, state('RESET'), state('JOIN')], [lastBets]],
  ['has just opened the page', [state('JOIN')], [state('JOIN'), lastBets]],
])('a player who comes back between two rounds and %s bets in the next one only', async (_, heard, replies) => {
  const sitting = await openAfter();
  await play(sitting, heard);
  sitting.cut();
  await play(sitting, [gameInfo, summary(END), ...replies]);
  const boxes = () => sitting.words().filter((text) => text === 'BANKER BET' || text === 'SIDE BET');
  expect([boxes(), sitting.table.round.seats[2]?.bet]).toEqual([[], 0]);
  await play(sitting, [state('PLACEBET'), betRequest]);
  expect(boxes()).toEqual(['BANKER BET']);
  await play(sitting, [ownBet]);
  expect(boxes()).toEqual(['SIDE BET']);
});

test('a player who is told no state can bet and see the time to look at his cards all the same', async () => {
  const fresh = await open();
  await play(fresh, [...before, betRequest]);
  expect(fresh.words().join().toUpperCase()).toContain('BANKER BET');
  fresh.cut();
  await play(
    fresh,
    rejoin(roundUntil(deal)).filter(([event]) => event !== 'stateChange'),
  );
  expect(fresh.table.view?.dealTimer.visible).toBe(true);
});

test.each<[answer: string, last: Said, buttons: string[], box: string]>([
  ['placeBetRes', betRequest, ['misc-bankerBetChip1.png', 'CONFIRM'], 'BANKER BET'],
  ['placeSideBetRes', ownBet, ['GIVE UP'], 'SIDE BET'],
])('a "%s" with an unknown code gives the box back, and so does a refusal', async (answer, last, buttons, box) => {
  const { tell, press, words } = await openAfter(last);
  for (const refusal of [answer, 'gameControlError']) {
    for (const button of buttons) press(button, DOUBLE_TAP_MS + 1);
    // A refused purchase has nothing to do with the bet.
    tell(['gameControlError', { command: 'reBuyIn', code: '00-00-001' }]);
    expect(words()).not.toContain(box);
    tell([refusal, { code: '13-99-99' }]);
    expect(words()).toContain(box);
  }
});

test('a player who confirms his bet by a double tap does not give up his side bets', async () => {
  const { tell, press, button, sent, words } = await openAfter(betRequest);
  press('misc-bankerBetChip1.png');
  press('CONFIRM');
  tell(ownBet);
  expect(words()).toContain('SIDE BET');
  const giveUp = () => {
    tap(button('GIVE UP'));
    return sent('placeSideBet').length;
  };
  await passSeconds(0.3);
  expect(giveUp()).toBe(0);
  // The box is drawn anew with each second that is left, but the button does not make the player wait again.
  await passSeconds(0.7);
  expect(giveUp()).toBe(1);
});

test.each<[string, told: Said[], leave: (table: BankerPoker) => unknown]>([
  ['leaves when a round ends', [state('RESET')], (table) => table.leaveSeat()],
  ['leaves between two rounds', [state('RESET'), state('JOIN')], (table) => table.leaveSeat()],
  ['stands up', [state('RESET')], (table) => Object.assign(table, { willStandUp: table.playerAction('standUp') })],
])('a player who %s bets no more, though "AUTO LAST BET" is ticked', async (_, told, leave) => {
  const { table, tell, press, sent } = await openAfter(ownBet);
  press('AUTO LAST BET');
  const nextRound = (roundId: number) =>
    tell(state('RESET'), ['gameInfo', { roundId }], state('JOIN'), state('PLACEBET'), betRequest);
  nextRound(503);
  expect(sent('placeBet')).toEqual([{ amount: 300 }]);
  tell(...told);
  void leave(table);
  nextRound(504);
  expect(sent('placeBet')).toHaveLength(1);
});

test('the network light is green as soon as the line is back', async () => {
  const { table, tell } = await openAfter();
  const light = () => table.users[2]?.plate.latency.texture.label;
  tell(['disconnect']);
  expect(light()).toBe('misc-redLight.png');
  tell(['connect']);
  expect(light()).toBe('misc-greenLight.png');
});

test('a table whose time is over says so, closes, and stops its sounds', async () => {
  const { table, tell } = await openAfter();
  vi.spyOn($app.gameTableFunc, 'leaveGameTable').mockImplementationOnce(async () => table.destroy());
  const stopAllSound = vi.spyOn($app, 'stopAllSound');
  notices();
  tell(['exceedTableEndTime']);
  expect(notices()).toEqual(['table #9 has ended.', 'You have left the table.']);
  expect(stopAllSound).toHaveBeenCalled();
});

test('events that come twice cost and win no more than once', async () => {
  const sitting = await openAfter();
  await play(
    sitting,
    round.slice(0, -1).flatMap((event) => [event, event]),
  );
  expect(wallets(sitting)).toEqual([90_000, 4700, 4800]);
  sitting.tell(outcome, ownBet, bensBet, showDown, outcome);
  await passSeconds(1);
  expect(wallets(sitting)).toEqual([90_000, 4700, 4800]);
  await comeToRest();
  expect(wallets(sitting)).toEqual(END);
});

test('an entry of the seat summary is a player, also without a seat number or a status', async () => {
  const { table, tell } = await open();
  tell(['seatSummary', [null, { uid: 100, status: null }, { uid: 2 }]]);
  expect([table.selfSeatId, table.seats.list.map(({ player }) => player?.uid)]).toEqual([
    1,
    [undefined, 100, 2, ...Array(3)],
  ]);
});

test('a seat summary that comes before the result does not give it away', async () => {
  const sitting = await openAfter(showDown);
  await play(sitting, [summary(END)]);
  expect(wallets(sitting)).toEqual([90_000, 4700, 4800]);
  await play(sitting, [state('RESET')]);
  expect(wallets(sitting)).toEqual(END);
});

test('a result that comes just before the state "SHOWDOWN" is not given away either', async () => {
  const sitting = await openAfter(deal);
  sitting.tell(outcome, showDown);
  await passSeconds(0.1);
  expect([wallets(sitting), sitting.words().includes('+200')]).toEqual([[90_000, 4700, 4800], false]);
  await comeToRest();
  expect([wallets(sitting), sitting.words().includes('+200')]).toEqual([END, true]);
});

test('after the result no seat summary changes a wallet', async () => {
  const sitting = await openAfter(outcome);
  await play(sitting, [summary(START), state('RESET')]);
  expect(wallets(sitting)).toEqual(END);
});

test.each(['before', 'after'])(
  'the hand of a player who leaves %s the result shows until somebody else sits down there',
  async (when) => {
    const sitting = await openAfter(showDown);
    const [event, seats] = summary(END) as [string, unknown[]];
    const free: Said = [event, seats.with(3, null)];
    const newcomer: Said = [event, seats.with(3, { seatId: 3, uid: 7, status: 'occupied', wallet: 600 })];
    await play(sitting, when === 'before' ? [free, outcome, free] : [outcome, free, free]);
    // "SIT" stands on free seats, and "ONE PAIR" on the player's hand and on Ben's. The amounts are Ben's wins and
    // his wallet.
    const seen = () => sitting.words().filter((text) => ['ONE PAIR', '+200', '-100', '5,100', 'SIT'].includes(text));
    expect(seen()).toEqual(['SIT', 'ONE PAIR', 'ONE PAIR', '+200', '-100', 'SIT', 'SIT']);
    sitting.tell(newcomer);
    expect(seen()).toEqual(['SIT', 'ONE PAIR', 'SIT', 'SIT']);
    await play(sitting, [free, outcome, state('RESET')]);
    expect(seen()).toEqual(['SIT', 'SIT', 'SIT', 'SIT']);
  },
);

test('a result that does not say who the banker is looks the same: the seats have told it', async () => {
  const [plain, terse] = [await openAfter(showDown), await openAfter(showDown)];
  const [event, { players, ...said }, atOnce] = outcome as [string, { players: object[] }, boolean];
  plain.tell(outcome);
  terse.tell([event, { ...said, players: players.map((player) => ({ ...player, isBanker: undefined })) }, atOnce]);
  for (let second = 0; second < 8; second++) {
    await passSeconds(1);
    expect(terse.picture()).toEqual(plain.picture());
  }
});

test('the banker opens his hand last, also when he has left his seat', async () => {
  const { tell, words } = await openAfter(showDown);
  const [event, seats] = summary(START) as [string, unknown[]];
  tell([event, seats.with(0, null)], outcome);
  const openHands = () => words().filter((text) => ['HIGH CARD', 'ONE PAIR'].includes(text)).length;
  // The high card is the banker's.
  for (let tenths = 0; tenths < 80 && !words().includes('HIGH CARD'); tenths++) await passSeconds(0.1);
  expect(openHands()).toBe(3);
});

test('while hands open, an open one stays when its player leaves, and goes when another player comes', async () => {
  const { table, tell } = await openAfter(showDown);
  const [event, seats] = summary(END) as [string, unknown[]];
  tell(outcome);
  await passSeconds(1.5);
  const isSeen = () => table.users[3]?.frmUser.visible && table.users[3].frmShowCard.visible;
  tell([event, seats.with(3, null)]);
  expect(isSeen()).toBe(true);
  tell([event, seats.with(3, { seatId: 3, uid: 7, status: 'occupied' })]);
  expect(isSeen()).toBe(false);
  await passSeconds(1);
  expect(isSeen()).toBe(false);
});

test('the panel to peel a card lies above the buttons of the table, and closes when the line is lost', async () => {
  const { table, cut } = await openAfter(deal);
  const layers = table.frmTable?.children.map(({ label }) => label) ?? [];
  expect(layers.indexOf('frmPanels')).toBeGreaterThan(layers.indexOf('frmNavIcons'));
  expect(table.view?.reveal.isOpen).toBe(true);
  cut();
  expect(table.view?.reveal.isOpen).toBe(false);
});

test('a refusal is told in the client’s words and in the server’s', async () => {
  const { tell } = await openAfter();
  notices();
  tell(['gameControlError', { command: 'takeSeat', code: '00-00-001', msg: 'Not today.' }]);
  expect(notices()).toEqual(['Buy-in was not successful.', 'Not today.']);
});
