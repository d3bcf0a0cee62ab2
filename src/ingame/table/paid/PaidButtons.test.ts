import { beforeAll, expect, test, vi } from 'vitest';
import { readCards } from '../../../../service/tables/room/cards';
import { openTrial } from '../../../../service/tables/trial';
import { $app } from '../../../app/app';
import { GameType, isGame } from '../../../app/GameType';
import { DominoQQ } from '../../../Class/domino/DominoQQ';
import { comeToRest, notices, openTable, passSeconds, play, type Said, setStage, tap } from '../../../testing/harness';
import { hand, rejoin, seating } from '../../../testing/holdemScenario';
import { Holdem } from '../../holdem/Holdem';

const setMyGems = vi.fn();
beforeAll(() => setStage({ setMyGems }));

/**
 * Opens a table of hold'em at which the player (id 100) sits on seat 2, and plays these events. The table sells
 * compulsory show-downs, as its `isCSD` says.
 */
async function holdem(events: Said[], isTournament: 0 | 1 = 0) {
  const seat = await openTable(Holdem, GameType.Holdem1, { isTournament, token: { ucid: 1, isCSD: 1 } });
  await play(seat, [...seating, ...events]);
  notices();
  return seat;
}

/** The event that begins the player's own turn, with these changes. */
const ownTurn = (more: object): Said => ['pollPlayer', { ...(hand[0]![1] as object), ...more }];

/** The event that tells everybody that the player's turn has been extended. */
const moreTime: Said = ['extendPollPlayer', { seatId: 2, extendSeconds: 30 }];
/** The answer to the player who has bought time. */
const granted: Said = ['extendPollPlayerRes', { code: 0, seatId: 2, extendPollPlayerCost: 20, gemLeft: 5 }];

/**
 * A hand that ended on the flop. The player can buy the "rabbit", a look at the cards that would have come, for 50
 * gems, and the show-down, a look at the hands of the others, for 1,500.
 */
const foldedOnTheFlop: Said[] = [
  ...hand.slice(0, 7),
  ['stateChange', { newState: 'SHOWDOWN' }],
  [
    'result',
    {
      countDownSeconds: 10,
      rabbitCost: 50,
      compulsorySDCost: 1500,
      pots: [],
      players: [{ seatId: 0, uid: 101, isFold: 1 }],
    },
  ],
];

/** The picture of the card that would have been the river card of `foldedOnTheFlop`. */
const NINE_OF_DIAMONDS = 'card 309';

test.each<[string, object, isTournament: 0 | 1, isThere: boolean]>([
  ['for gems', { extendPollPlayerCost: 10 }, 0, true],
  ['for free', { extendPollPlayerCost: 0 }, 0, true],
  ['no price is told', {}, 0, false],
  ['extended twice', { extendPollPlayerCost: 10, extendPollPlayerCounter: 2 }, 0, false],
  ['another’s turn', { extendPollPlayerCost: 10, seatId: 3 }, 0, false],
  ['for a time chip', { balanceTimeChips: 2 }, 1, true],
  ['no time chip is left', { extendPollPlayerCost: 1, balanceTimeChips: 0 }, 1, false],
])('whether the clock button shows: %s', async (_, turn, isTournament, isThere) => {
  const { button } = await holdem([ownTurn(turn)], isTournament);
  expect(button('frmClock') !== undefined).toBe(isThere);
});

// At a cash table of hold'em, a turn can be extended twice. With `velkarmode`, bought time only counts when the
// turn is told again.
test.each<[string, object, events: Said[], velkarmode: boolean, isThere: boolean]>([
  ['a turn whose time was already up', { countDownSeconds: -4 }, [moreTime], true, true],
  ['the first extension', {}, [moreTime, granted], false, true],
  ['the second extension', { extendPollPlayerCounter: 1 }, [moreTime, granted], false, false],
  ['the second extension, told the other way round', { extendPollPlayerCounter: 1 }, [granted, moreTime], false, false],
  ['the second extension, with `velkarmode`', { extendPollPlayerCounter: 1 }, [moreTime, granted], true, true],
])('whether the clock button shows after more time: %s', async (_, turn, events, velkarmode, isThere) => {
  Object.assign($app, { velkarmode });
  const { tell, button } = await holdem([ownTurn({ extendPollPlayerCost: 10, ...turn })]);
  tell(...events);
  expect(button('frmClock') !== undefined).toBe(isThere);
});

test('a double tap buys time once; the next has its own price, and may be refused', async () => {
  const { press, tell, sent, words, button } = await holdem([ownTurn({ extendPollPlayerCost: 11 })]);
  press('frmClock');
  tell(['extendPollPlayerRes', { code: 0, seatId: 2, extendPollPlayerCost: 22, gemLeft: 5 }]);
  press('frmClock');
  expect([sent('extendPollPlayer'), setMyGems.mock.lastCall]).toEqual([[{ uid: 100 }], [5]]);
  expect(words()).toContain('22');

  await passSeconds(1);
  press('frmClock');
  tell(['extendPollPlayerRes', { code: -13, seatId: 2 }]);
  expect([sent('extendPollPlayer').length, notices()]).toEqual([2, ['Insufficient Gems']]);
  expect(button('frmClock')).toBeDefined();
});

// Each case: the events between two taps, and the number of orders that the taps have sent.
test.each<[string, Said[], orders: number]>([
  ['after a long silence', [], 1],
  ['when the turn is told once more', [ownTurn({ extendPollPlayerCost: 11 })], 1],
  ['after a refusal that names no seat', [['extendPollPlayer', { code: 5, msg: 'No' }]], 2],
  ['after the line was lost', [['disconnect'], ['connect'], ownTurn({ extendPollPlayerCost: 11 })], 2],
  ['on the next turn', [hand[1]!, ownTurn({ extendPollPlayerCost: 11 })], 2],
])('a second tap on the clock button %s', async (_, events, orders) => {
  const { press, tell, sent } = await holdem([ownTurn({ extendPollPlayerCost: 11 })]);
  press('frmClock');
  await passSeconds(8);
  tell(...events);
  press('frmClock');
  expect(sent('extendPollPlayer')).toHaveLength(orders);
});

test('the buttons for rabbit and show-down have their prices, and can be bought once', async () => {
  const { press, tell, sent, words, picture, button } = await holdem(foldedOnTheFlop);
  expect(words()).toEqual(expect.arrayContaining(['50', '1.5k']));
  for (const name of ['frmRabbit', 'frmCompulsoryShowDown']) {
    const pressed = button(name);
    press(name);
    await passSeconds(4);
    tap(pressed);
  }
  expect([sent('buyRabbit'), sent('compulsoryShowDown')]).toEqual([[{ uid: 100 }], [{ uid: 100 }]]);

  tell(['buyRabbitRes', { code: 0, rabbit: readCards('KS 7D 2C 4S 9D') }], ['compulsoryShowDownRes', { uid: 100 }]);
  await comeToRest();
  expect(picture().join()).toContain(NINE_OF_DIAMONDS);
  expect(button('frmCompulsoryShowDown')).toBeUndefined();
});

test.each<[string, Said[], hasRabbit: boolean]>([
  ['of a hand that ended on the flop', foldedOnTheFlop, true],
  ['of a hand with all its cards', hand.slice(0, -1), false],
])(
  'after a reload, rabbit and show-down are offered as before it, though the result %s is told before the players',
  async (_, happened, hasRabbit) => {
    const { tell, button } = await openTable(Holdem, GameType.Holdem1, { token: { ucid: 1, isCSD: 1 } });
    const [joined, info, ...replies] = rejoin(happened) as [Said, Said, ...Said[]];
    await play({ tell }, [joined, info, ...replies.toReversed()]);
    const isOffered = () => ['frmRabbit', 'frmCompulsoryShowDown'].map((name) => button(name) !== undefined);
    expect(isOffered()).toEqual([hasRabbit, true]);
  },
);

test.each<[first: string, Said]>([
  ['his seat alone', ['seatAssigned', { assignedSeatId: 2, seatId: 2 }]],
  ['that his seat is taken', ['playerInfo', [{ uid: 100, seatId: 2, seated: 1, status: 'occupied' }]]],
])('after a reload, rabbit and show-down are offered though the server first tells %s', async (_, first) => {
  const { tell, button } = await openTable(Holdem, GameType.Holdem1, { token: { ucid: 1, isCSD: 1 } });
  const [joined, info, ...replies] = rejoin(foldedOnTheFlop) as [Said, Said, ...Said[]];
  const players = replies.filter(([event]) => event === 'playerInfo');
  await play({ tell }, [joined, info, ...foldedOnTheFlop.slice(-2), first, ...players]);
  expect([button('frmRabbit'), button('frmCompulsoryShowDown')]).not.toContain(undefined);
});

test('a player who was cut off before the hand is offered rabbit and show-down, though the result comes first', async () => {
  const { tell, button, cut } = await openTable(Holdem, GameType.Holdem1, { token: { ucid: 1, isCSD: 1 } });
  // He has sat down, and the hand has yet to begin.
  await play({ tell }, seating.slice(0, 4));
  cut();
  const [joined, info, ...replies] = rejoin(foldedOnTheFlop) as [Said, Said, ...Said[]];
  await play({ tell }, [joined, info, ...replies.toReversed()]);
  const offers = () => ['frmRabbit', 'frmCompulsoryShowDown'].map((name) => button(name) !== undefined);
  expect(offers()).toEqual([true, true]);
  // He sits out from the next hand on, as a later list tells.
  tell(['playerInfo', [{ uid: 100, seatId: 2, seated: 1, status: 'occupied', isSitOut: 1, wallet: 600 }]]);
  await passSeconds(2);
  expect(offers()).toEqual([true, true]);
});

test('a player who was cut off is not offered the show-down of a later hand, in which he has no cards', async () => {
  const { tell, button, cut } = await holdem(hand.slice(0, 1));
  cut();
  const own = { uid: 100, seatId: 2, seated: 1, status: 'occupied', wallet: 600 };
  tell(['gameInfo', { roundId: 5002 }], ...foldedOnTheFlop.slice(-2), ['playerInfo', [own]]);
  await passSeconds(2);
  expect(button('frmCompulsoryShowDown')).toBeUndefined();
});

// -13 stands for too few gems; the others are any other refusals.
test.each([-13, '-13', 8, '10-05-002'])(
  'refused with %j, the rabbit shows no cards and takes no gems',
  async (code) => {
    const { press, tell, picture } = await holdem(foldedOnTheFlop);
    press('frmRabbit');
    const gems = setMyGems.mock.calls.length;
    tell(['buyRabbitRes', { code, msg: 'No', gemLeft: 0, rabbit: readCards('KS 7D 2C 4S 9D') }]);
    await comeToRest();
    expect([picture().join().includes(NINE_OF_DIAMONDS), setMyGems.mock.calls.length]).toEqual([false, gems]);
    expect(notices()).toHaveLength(1);
  },
);

// The result has told that the next hand begins in 10 seconds.
test.each<[string, Said[], seconds: number]>([
  ['a second before the next hand', [], 9],
  ['a second before the end of a new countdown', [['countDown', { countDownSeconds: 3 }]], 2],
  ['at the same time after a countdown that tells none', [['countDown', {}]], 9],
  ['at the end of the hand', [['stateChange', { newState: 'RESET' }]], 0],
  ['when the player stands up', [['downgradeToStander', { uid: 100, stoodUpSeatId: 2 }]], 0],
])('rabbit and show-down are withdrawn %s', async (_, events, seconds) => {
  const { tell, press, sent, words } = await holdem(foldedOnTheFlop);
  tell(...events);
  await passSeconds(seconds - 0.2);
  expect(words().includes('50')).toBe(seconds > 0);
  await passSeconds(0.3);
  press('frmRabbit');
  press('frmCompulsoryShowDown');
  expect([...sent('buyRabbit'), ...sent('compulsoryShowDown')]).toEqual([]);
});

test('rabbit and show-down stay when the countdown is cancelled', async () => {
  const { tell, button } = await holdem(foldedOnTheFlop);
  tell(['cancelCountDown']);
  await passSeconds(10);
  expect([button('frmRabbit'), button('frmCompulsoryShowDown')]).not.toContain(undefined);
});

test('there is no rabbit after five cards, nor at a tournament', async () => {
  expect((await holdem(hand.slice(0, -1))).button('frmRabbit')).toBeUndefined();
  expect((await holdem(foldedOnTheFlop, 1)).button('frmRabbit')).toBeUndefined();
});

test('at domino qq the rabbit is the fourth tile', async () => {
  const { room, enter } = openTrial(({ gameId }) => isGame(gameId, 'DominoQQ'), { bots: true });
  const { person, account, sit, act, send } = enter('ann');
  account.gems = 25;
  sit(room.seats.findIndex((seat) => !seat));
  act('fold');
  const seat = await openTable(DominoQQ, GameType.DominoQQ, {
    selfUid: account.uid,
    tableInfo: { maxPersons: room.seats.length },
  });
  person.line = seat.line;
  room.dealer.greet(person);
  room.clock.skip(() => seat.table.hand.isOver);
  await comeToRest();
  seat.press('frmRabbit');
  // The service gets a second order, and sells the tile once.
  for (const order of [...seat.sent('buyRabbit'), {}]) send('buyRabbit', order);
  await comeToRest();
  // The player has folded, and has paid 10 of his 25 gems to see a tile: only that one is bright.
  const tiles = seat.table.users[person.seat!.seatId]!.showCard;
  expect([tiles.map(({ alpha }) => alpha).sort(), account.gems]).toEqual([[0.5, 0.5, 0.5, 1], 15]);
});
