import { beforeAll, expect, test, vi } from 'vitest';
import { openTrial } from '../../../service/tables/trial';
import { GameType, isGame } from '../../app/GameType';
import {
  comeToRest,
  expectSameAfterCuts,
  lastSaid,
  openTable,
  passSeconds,
  play,
  type Said,
  setStage,
} from '../../testing/harness';
import type { BetLimit } from '../../wire/betting';
import { DominoQQ } from './DominoQQ';

/** The question whether the player wants to fold, and how he answers it. */
const question = vi.hoisted(() => ({ answer: (_: boolean) => {}, close: vi.fn() }));
vi.mock('../../app/dialogs/dialogs', async (original) => ({
  ...(await original<object>()),
  yesnoBox: () => new Promise((resolve) => Object.assign(question, { answer: resolve })),
  hideDlgConfirm: question.close,
}));

beforeAll(() => setStage());

const open = (decimal: 0 | 2 = 0) =>
  openTable(DominoQQ, GameType.DominoQQ, { decimal, tableInfo: { maxPersons: 3, forcedBet: '100/200' } });

/** The list of the seats with their wallets, and with `more` about each. The player sits on seat 0. */
const seats = (wallets: number[], more: object[] = []): Said => [
  'seatSummary',
  wallets.map((wallet, seatId) => ({
    seatId,
    uid: 100 + seatId,
    name: `P${seatId}`,
    status: 'playing',
    wallet,
    ...more[seatId],
  })),
];
/** A player's last move, as the next event tells it. */
const move = (seatId: number, command: string, amount: number, currentWallet: number, state = 'PRE_FLOP') => ({
  seatId,
  command,
  effectiveCommand: command,
  amount,
  currentWallet,
  state,
});
/** The turn of the player on this seat, with the chips that can be won, what he may do, and the move before. */
const poll = (seatId: number, totalPool: number, limit: Partial<BetLimit>, previousControl?: object): Said => [
  'pollPlayer',
  {
    seatId,
    countDownSeconds: 15,
    totalPool,
    previousControl,
    betLimit: { canAllIn: true, max: 9900, poolAmount: totalPool, ...limit },
  },
];
/** The choices of a player while nobody has bet. */
const noBet = { canCheck: true, canBet: true, lastBet: 0, minRaise: 100 };
/** The choices of a player who has to answer a bet. */
const facing = (bet: number) => ({
  canCall: true,
  canRaise: true,
  callIncrement: bet,
  lastBet: bet,
  minRaise: 2 * bet,
});
/** A new state of the hand, with the pot and the last move of the betting round before. */
const state = (newState: string, pot?: number, previousControl?: object): Said => [
  'stateChange',
  { newState, previousControl, currentPots: pot && [{ pot, fromSeatId: [0, 1, 2] }] },
];
/** The player's hand: four tiles, which are numbers as in `TileId`, and the scores of its two pairs. */
const ownHand = { seatId: 0, cards: [12, 18, 0, 8], scores: [4, 5], type: 'none' };

const gameInfo: Said = ['gameInfo', { roundId: 77, forcedBet: { name: '100/200' } }];
const threeTiles: Said = ['deal', { ...ownHand, cards: [12, 18, 0], scores: [4, 0] }];
const fourTiles: Said = ['deal', ownHand];
/** The events that lead to a hand. The ante, 100 of "100/200", has left each wallet already. */
const beforeHand: Said[] = [gameInfo, seats([9900, 9900, 9900])];
/** The events that begin a hand: the dealer's button, the antes, the first tiles and the first turn. */
const firstTurn: Said[] = [
  ['buttonSelected', { buttonSeat: 0 }],
  state('PRE_FLOP', 300),
  threeTiles,
  poll(1, 300, noBet),
];
const start = [...beforeHand, ...firstTurn];
/** What the result tells of the three players. */
const players = [
  { uid: 100, ...ownHand, winAfterFee: -300, updatedWallet: 9700 },
  {
    uid: 101,
    seatId: 1,
    cards: [27, 20, 5, 9],
    scores: [2, 0],
    type: 'double',
    winAfterFee: 400,
    updatedWallet: 10_400,
  },
  { uid: 102, seatId: 2, cards: [], scores: [], type: 'none', winAfterFee: -100, updatedWallet: 9900 },
];
// Each of these events tells the last move, and whose turn it is or what betting round begins.
const raise = poll(2, 500, facing(200), move(1, 'raise', 200, 9700));
const fold = poll(0, 500, facing(200), move(2, 'fold', 0, 9900));
const call = state('FLOP', 700, move(0, 'call', 200, 9700));
/** The result. Its last value is true where it is told again to a player who comes back. */
const result: Said = ['result', { players }, false];
const untilFourTiles = [...start, raise, fold, call, fourTiles];
const hand: Said[] = [
  ...untilFourTiles,
  poll(1, 700, noBet, move(0, 'call', 200, 9700)),
  poll(0, 700, noBet, move(1, 'check', 0, 9700, 'FLOP')),
  state('SHOWDOWN', 700, move(0, 'check', 0, 9700, 'FLOP')),
  result,
];
const untilResult = hand.slice(0, -1);

test('a player who has got chips back since his all-in is not shown as all in after a reload', async () => {
  const { table, tell } = await open();
  const allIn = move(0, 'allIn', 500, 0);
  tell(gameInfo, seats([400, 900, 900], [{ isAllIn: 0 }]));
  tell(['stateChange', { newState: 'FLOP', rejoin: 1, previousControl: allIn }]);
  expect(table.hand.seats[0]?.isAllIn).toBe(false);
});

test('the table ends the same wherever the line was cut', async () => {
  const retold = (events: Said[], name: string) =>
    lastSaid(events, name).map(([event, said]): Said => [event, { ...(said as object), rejoin: 1 }]);
  await expectSameAfterCuts({
    open,
    before: beforeHand,
    round: hand.slice(beforeHand.length),
    rejoin(happened) {
      const has = (event: Said) => happened.includes(event);
      const wallets = has(result) ? [9700, 10_400, 9900] : [has(call) ? 9700 : 9900, has(raise) ? 9700 : 9900, 9900];
      const turn = happened.at(-1)?.[0] === 'pollPlayer' ? happened.slice(-1) : [];
      return [
        gameInfo,
        seats(wallets, [{}, { amount: has(raise) && !has(call) ? 200 : 0 }, { isFold: has(fold) }]),
        ...lastSaid(happened, 'buttonSelected'),
        ...retold(happened, 'stateChange'),
        ...retold(happened, 'deal'),
        ...turn,
        ...lastSaid(happened, 'result').map(([event, result]): Said => [event, result, true]),
      ];
    },
    // What a player who comes back sees at once: all amounts but the pot, which may still be on its way.
    atOnce: ({ words }) => words().filter((text) => /\d/.test(text) && !text.startsWith('POT') && text !== '700'),
  });
});

test('a page that is told the result first shows the four tiles that the player gave up, and sells none', async () => {
  const { tell, button, table } = await open();
  const folded = players.with(0, { ...players[0]!, cards: [], scores: [] });
  await play({ tell }, [
    gameInfo,
    state('SHOWDOWN'),
    ['result', { players: folded, rabbitCost: 10 }, true],
    ['deal', { ...ownHand, rejoin: 1 }],
    seats([9700, 10_400, 9900], [{ isFold: 1 }]),
  ]);
  expect([table.hand.seats[0]?.tiles?.cards, button('frmRabbit')]).toEqual([ownHand.cards, undefined]);
});

/** The seats after the hand, with the player on his. */
const seated = seats([9700, 10_400, 9900]);
const standUp: Said = ['downgradeToStander', { uid: 100, seatSummary: (seated[1] as unknown[]).with(0, null) }];
/** The result of a hand that ended with three tiles. The fourth is for sale. */
const early: Said = ['result', { players: players.with(0, { ...players[0]!, cards: [] }), rabbitCost: 10 }];

test.each<[string, events: Said[], orders: number]>([
  ['keeps his seat', [...start, state('SHOWDOWN'), early], 1],
  ['comes back, and is told the result before his seat', [gameInfo, state('SHOWDOWN'), early, threeTiles, seated], 1],
  ['stands up before the result', [...start, state('SHOWDOWN'), standUp, early], 0],
  ['stands up after the result', [...start, state('SHOWDOWN'), early, standUp], 0],
  ['had four tiles, stands up and sits down again', [...untilResult, early, standUp, seated], 0],
])('whether a player can buy the fourth tile who %s', async (_, events, orders) => {
  const sitting = await open();
  await play(sitting, events);
  sitting.press('frmRabbit');
  expect(sitting.sent('buyRabbit')).toHaveLength(orders);
});

test('the dealer’s button stays with the new dealer, though it was still on its way to the last one', async () => {
  const sitting = await open();
  const button = () => sitting.picture().find((part) => part.startsWith('dButton'));
  const dealer = (buttonSeat: number): Said => ['buttonSelected', { buttonSeat }];
  await play(sitting, [...beforeHand, dealer(1)]);
  const expected = button();
  await play(sitting, [dealer(0)]);
  sitting.tell(dealer(2), state('RESET'), dealer(1));
  await comeToRest();
  expect([expected, button()]).toEqual([expect.any(String), expected]);
});

test('events told twice and a result for an unknown seat change nothing, an unknown tile shows a back', async () => {
  const [plain, odd] = [await open(), await open()];
  await play(plain, hand);
  // There is neither a seat 5 nor a tile 99.
  const stranger = { ...players[1], uid: 999, seatId: 5, cards: [99, -1, 3, 4] };
  const events = hand.with(-1, ['result', { players: [...players, stranger] }, false]);
  await play(
    odd,
    events.flatMap((event) => [event, event]),
  );
  expect(odd.picture()).toEqual(plain.picture());
  expect(odd.words()).toEqual(expect.arrayContaining(['DOUBLE', '+400', '10,400', '-300', '-100']));

  const oddTiles: Said = ['deal', { ...ownHand, cards: [0, 99, 3] }];
  await play(odd, [state('RESET'), ...start.with(start.indexOf(threeTiles), oddTiles)]);
  const tiles = odd.table.users[0]!.showCard.map(({ picture }) => picture.label);
  // "tb" is the back of a tile, "tbEmpty" the place of one that was not dealt.
  expect(tiles).toEqual(['t0b0', 'tb', 't0b2', 'tbEmpty']);
});

test.each<[string, seatId: number, seen: string[]]>([
  ['before the result still shows his hand', 1, ['DOUBLE', '+400']],
  ['after the result still shows his hand', 1, ['DOUBLE', '+400']],
  ['before the result, and has folded, shows none', 2, []],
  ['after the result, and has folded, shows none', 2, []],
])('the seat of a player who leaves %s', async (when, seatId, seen) => {
  const { tell, words } = await open();
  const [event, allSeats] = seats([9700, 10_400, 9900], [{}, {}, { isFold: 1 }]) as [string, object[]];
  const free: Said = [event, allSeats.map((seat, id) => (id === seatId ? null : seat))];
  // The server also tells the tiles of the player on seat 2, who has folded.
  const fullResult: Said = [
    'result',
    { players: players.with(2, { ...players[2]!, cards: [16, 1, 7, 10], scores: [7, 8] }) },
  ];
  const end = when.startsWith('before') ? [free, fullResult, free] : [fullResult, free, free];
  await play({ tell }, [...untilResult, ...end]);
  // His name, his hand, what he has won or lost, and his wallet.
  const hisWords = (seatId === 1 ? 'P1 DOUBLE +400 10,400' : 'P2 7 8 -100 9,900').split(' ');
  const shown = () => words().filter((text) => hisWords.includes(text.toUpperCase()));
  expect(shown()).toEqual(seen);
  await play({ tell }, [[event, allSeats.with(seatId, { seatId, uid: 7, status: 'occupied', wallet: 5 })]]);
  expect(shown()).toEqual([]);
});

test('what a player who has left wins shows no sooner than what the others win', async () => {
  const { tell, words } = await open();
  const [event, allSeats] = seats([9700, 9700, 9900]) as [string, object[]];
  await play({ tell }, untilResult);
  tell([event, allSeats.with(1, null as never)], result);
  const wins = () => words().filter((text) => text === '+400' || text === '-300');
  expect(wins()).toEqual([]);
  await comeToRest();
  expect(wins()).toHaveLength(2);
});

test.each<[string, tellOddly: (events: Said[]) => Said[]]>([
  [
    'the text "undefined" stands for no rejoin',
    (events) =>
      events.map((said) =>
        said[0] === 'stateChange' ? [said[0], { ...(said[1] as object), rejoin: 'undefined' }] : said,
      ),
  ],
  [
    'players also hear the deal of the others, before their own',
    (events) => events.flatMap((said): Said[] => (said[0] === 'deal' ? [['dealOthers', {}], said] : [said])),
  ],
  [
    'the id of the hand comes after its beginning',
    ([info, list, dealer, preFlop, ...others]) => {
      const lastInfo: Said = ['gameInfo', { roundId: 76 }];
      return [lastInfo, list!, dealer!, preFlop!, info!, ...others];
    },
  ],
])('the table looks the same with a server where %s', async (_, tellOddly) => {
  const [plain, odd] = [await open(), await open()];
  await play(plain, untilFourTiles);
  await play(odd, tellOddly(untilFourTiles));
  expect(odd.picture()).toEqual(plain.picture());
});

test('a player who folded in the last hand gets his tiles, though an old list still calls him folded', async () => {
  const sitting = await open();
  const folded = seats([9900, 9900, 9900], [{ isFold: 1 }]);
  await play(sitting, [...start, state('RESET'), ['gameInfo', { roundId: 78 }], folded, ...firstTurn]);
  await play(sitting, [state('FLOP', 300), fourTiles]);
  expect(sitting.table.users[0]?.showCard.map(({ picture }) => picture.label)).not.toContain('tbEmpty');
});

test('a player who has folded is dealt no fourth tile', async () => {
  const sitting = await open();
  await play(sitting, [...start, state('FLOP', 300, move(0, 'fold', 0, 9900)), fourTiles]);
  expect(sitting.table.users[0]?.showCard[3]?.picture.label).toBe('tbEmpty');
});

test('a player who is all in has no buttons, though only the first turn with four tiles tells it', async () => {
  const sitting = await open();
  await play(sitting, [...start, state('FLOP', 700), fourTiles, poll(1, 700, noBet, move(0, 'allIn', 200, 0))]);
  expect(sitting.button('fc-clear.png')).toBeUndefined();
});

test('a bet of a third of the pot is sent as the button shows it, to the cent', async () => {
  const sitting = await open(2);
  await play(sitting, [...start, poll(0, 100, { ...noBet, minRaise: 1 })]);
  expect(sitting.words()).toContain('33.33');
  sitting.press('33.33');
  expect(sitting.sent('gameControl')).toEqual([{ command: 'raise', amount: '33.33' }]);
});

test('a player has his buttons until he moves, and again after a refusal that may be about his move', async () => {
  const sitting = await open();
  // A list in which the player is not playing takes no buttons away in his turn.
  const waiting = seats([9900, 9900, 9900], [{ status: 'occupied' }]);
  await play(sitting, [...start, poll(0, 500, facing(200)), waiting]);
  sitting.press('call-normal.png');
  expect(sitting.button('call-normal.png')).toBeUndefined();
  sitting.tell(['gameControlError', { command: 'reBuyIn', code: '00-00-001', msg: 'No chips.' }]);
  expect(sitting.button('call-normal.png')).toBeUndefined();
  sitting.tell(['gameControlError', { code: '00-00-000', msg: 'Not now.' }]);
  expect(sitting.button('call-normal.png')).toBeDefined();
  await play(sitting, [seats([9900, 9900, 9900], [{ isFold: 1 }])]);
  expect(sitting.button('call-normal.png')).toBeUndefined();
});

// What counts here is the order of the events: their amounts are not those of one hand.
test.each<[string, last: Said[], wallet: number]>([
  [
    'an earlier move does not undo a refund',
    [
      ['refund', { refund: { seatId: 0, stake: 9900, refundAmount: 6900, wallet: 6900 } }],
      state('FLOP', 6000, move(0, 'allIn', 9900, 0)),
      ['revealPrivateCards', { players: [] }],
    ],
    6900,
  ],
  ['an earlier move does not undo a win', [result, state('SHOWDOWN', 700, move(0, 'call', 200, 9300))], 9700],
  ['earlier wallets do not undo a win', [state('SHOWDOWN', 700), result, seats([9300, 6900, 9900])], 9700],
  [
    'earlier wallets and an earlier state do not undo a win',
    [result, seats([9300, 6900, 9900]), state('SHOWDOWN', 700)],
    9700,
  ],
])('%s, though the server tells it later', async (_, last, wallet) => {
  const sitting = await open();
  await play(sitting, [...start, poll(0, 3300, facing(3000), move(1, 'allIn', 3000, 0)), ...last]);
  expect(sitting.table.seats.list[0]?.wallet).toBe(wallet);
  sitting.table.destroy();
  const hurried = await open();
  await play(hurried, [...start, poll(0, 3300, facing(3000), move(1, 'allIn', 3000, 0))]);
  hurried.tell(...last);
  await comeToRest();
  expect(hurried.table.seats.list[0]?.wallet).toBe(wallet);
});

test('in a quadrant side pots stand below one another, since open tiles reach in from both sides', async () => {
  const { table, tell, picture } = await open();
  table.setCollapsed(true);
  const currentPots = [900, 700, 500, 300].map((pot) => ({ pot, fromSeatId: [0, 1] }));
  await play({ tell }, [...start, ['stateChange', { newState: 'FLOP', currentPots }]]);
  const places = picture().flatMap((part) => /ChipStack.png at (\d+), \d+/.exec(part)?.[1] ?? []);
  expect(places).toHaveLength(4);
  expect(new Set(places.slice(1)).size).toBe(1);
});

// A small amount stands behind the word, a large one in its place.
test.each([
  [2400, 'Call 2,400', 'USD ≈ 4,800'],
  [10_000, '10,000', 'USD ≈ 20,000'],
])('a call of %d reads "%s", and in the player’s own money', async (bet, ...words) => {
  const sitting = await open();
  Object.assign(sitting.table.token, { tbExCode: 'THB', tbExRate: 2, userExCode: 'USD', userExRate: 1 });
  await play(sitting, [...start, poll(0, 300, facing(bet))]);
  expect(sitting.words()).toEqual(expect.arrayContaining(words));
});

/** The choices of a player whose 9,900 chips don't cover a bet of 20,000. */
const onlyAllIn = { mustAllIn: true, lastBet: 20_000, callIncrement: 9900 };

// The button "F/C" checks where that is free, and else folds.
test.each<[string, ahead: Partial<BetLimit>, button: string, turns: Partial<BetLimit>[], moves: string]>([
  ['F/C holds for the whole betting round', noBet, 'fc-clear.png', [noBet, facing(200)], 'check fold'],
  ['a check does not hold once somebody has bet', noBet, 'check-clear.png', [facing(200)], ''],
  ['a call holds for its price and one turn', facing(200), 'call-clear.png', [facing(200), facing(200)], 'call'],
  ['a call does not hold for another price', facing(200), 'call-clear.png', [onlyAllIn], ''],
  ['a call with all chips is all in, however high others raise', facing(9900), 'call-clear.png', [onlyAllIn], 'allIn'],
])('decided ahead: %s', async (_, ahead, button, turns, moves) => {
  const sitting = await open();
  await play(sitting, [...start, poll(2, 500, ahead)]);
  sitting.press(button);
  // Each turn of the player is told twice.
  for (const limit of turns) await play(sitting, [poll(0, 500, limit), poll(0, 500, limit), poll(1, 500, limit)]);
  expect(sitting.sent('gameControl').map((sent) => (sent as { command: string }).command)).toEqual(
    moves.split(' ').filter(Boolean),
  );
});

test('the question whether to fold goes with the turn, and its answer folds no later hand', async () => {
  const sitting = await open();
  await play(sitting, [...start, poll(0, 300, noBet)]);
  sitting.press('fold-normal.png');
  // The turn lasts 15 seconds, and the buttons stay for two more.
  await passSeconds(17.5);
  expect(question.close).toHaveBeenCalled();
  await play(sitting, [state('RESET'), ...start, poll(0, 300, noBet)]);
  question.answer(true);
  await comeToRest();
  expect(sitting.sent('gameControl')).toEqual([]);
});

test('a player who was all in has his buttons in the next hand, though no seats were told', async () => {
  const sitting = await open();
  await play(sitting, [...start, poll(1, 10_200, facing(9900), move(0, 'allIn', 9900, 0))]);
  expect(sitting.button('fc-clear.png')).toBeUndefined();
  await play(sitting, [state('RESET'), ...firstTurn, poll(0, 300, noBet)]);
  expect(sitting.button('check-normal.png')).toBeDefined();
});

test('with a service that leaves out what it may, the wallets are the same as there, hand after hand', async () => {
  const { room, world, enter } = openTrial(({ item }) => isGame(item.gameID, 'DominoQQ') && item.name === 'Cents', {
    bots: true,
  });
  world.isTerse = true;
  const { person, sit, send, account } = enter('ann');
  const setup = { selfUid: account.uid, decimal: 2 as const, tableInfo: room.table.item };
  const { table, line } = await openTable(DominoQQ, GameType.DominoQQ, setup);
  person.line = line;
  const freeSeat = room.seats.findIndex((seat) => !seat);
  // The most that a player can buy in for at this table.
  const buyIn = 125;
  sit(freeSeat, buyIn);
  room.dealer.greet(person);
  for (let step = 0; step < 400; step++) {
    // Lets the service do one thing that it has planned: `skip` checks before each of them.
    let checks = 0;
    room.clock.skip(() => checks++ === 1);
    await comeToRest();
    const wallets = room.seats.map((seat) => room.toAmount(seat?.wallet ?? 0));
    expect(table.seats.list.map(({ wallet }) => wallet)).toEqual(wallets);
    const limit = table.isSelfTurn && table.hand.turn?.betLimit;
    // Now and then the player goes all in.
    if (limit) send('gameControl', { command: step % 5 ? (limit.canCheck ? 'check' : 'fold') : 'allIn' });
  }
});
