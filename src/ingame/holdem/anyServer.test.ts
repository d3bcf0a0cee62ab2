import { beforeAll, expect, test, vi } from 'vitest';
import { terse } from '../../../service/tables/holdem/holdemWords';
import { tersely } from '../../../service/terse';
import { $app } from '../../app/app';
import { GameType } from '../../app/GameType';
import { StakesMode } from '../../app/StakesMode';
import {
  comeToRest,
  expectSameAfterCuts,
  openTable,
  passSeconds,
  play,
  type Said,
  setStage,
} from '../../testing/harness';
import { finalPots, hand, rejoin, seating } from '../../testing/holdemScenario';
import type { PollPlayer } from '../../wire/betting';
import { YouWin } from '../table/turns/YouWin';
import { Holdem } from './Holdem';

beforeAll(() => setStage());

/** Opens a table. These tests tell it a hand as other servers may, not as the local service does. */
const open = () => openTable(Holdem, GameType.Holdem1);
/** The wallets of the four players. The hand ends with 990, 0, 1600 and 400: the player, on seat 2, has won. */
const wallets = (table: Holdem) => table.seats.list.slice(0, 4).map(({ wallet }) => wallet);
/** The number of events before the first one of this name. */
const indexOf = (name: string) => hand.findIndex(([event]) => event === name);

/** A table that has heard so many events of the hand. */
async function after(events: number) {
  const seat = await open();
  await play(seat, [...seating, ...hand.slice(0, events)]);
  return seat;
}

const changed = ([event, said]: Said, change: object): Said => [event, { ...(said as object), ...change }];

test('cut after any event, the hand goes on as if nothing had happened', async () => {
  await expectSameAfterCuts({
    open,
    before: seating,
    round: hand,
    rejoin,
    // The player misses none, one or five events. The whole picture has to be right as soon as he is back.
    missedCounts: [0, 1, 5],
    atOnce: ({ picture }) => picture(),
  });
});

test('a page that opens in the middle of the hand shows what the others see', async () => {
  const stayed = await after(0);
  for (const [index, event] of hand.slice(0, -1).entries()) {
    await play(stayed, [event]);
    const fresh = await open();
    await play(fresh, rejoin(hand.slice(0, index + 1)));
    expect(fresh.words(), `after ${index + 1}`).toEqual(stayed.words());
  }
});

test('a server that says little, and its numbers as texts, shows the same hand', async () => {
  const [plain, sparing] = [await open(), await open()];
  for (const [event, ...said] of [...seating, ...hand]) {
    await play(plain, [[event, ...said]]);
    await play(sparing, [[event, ...tersely(terse, event, said)]]);
    expect(sparing.picture(), event).toEqual(plain.picture());
  }
  expect(wallets(sparing.table)).toEqual([990, 0, 1600, 400]);
});

test('a seat id of null is no seat, and a player plays unless the server says that he sits out', async () => {
  const { table, tell } = await open();
  const own = { uid: 100, status: 'occupied' };
  tell(['playerInfo', [{ ...own, seatId: null }]]);
  expect([table.seated, table.seats.list[0]?.player]).toEqual([false, undefined]);
  tell(['playerInfo', [{ ...own, seatId: 2, isSitOut: 1 }]], ['playerInfo', [{ ...own, seatId: 2 }]]);
  expect([table.seated, table.isSitOut]).toEqual([true, false]);
  // A player who is told without a status has his seat all the same, if `seated` says so.
  tell(['playerInfo', [{ uid: 100, seatId: 2, seated: 1, wallet: 700 }]]);
  expect([table.seated, table.selfSeat?.wallet]).toEqual([true, 700]);
});

test.each(['JOIN', 'SHOWDOWN'])(
  'a new seat has the chips of `currentWallet`, whatever the list of seats says: %s',
  async (newState) => {
    const { table, tell } = await open();
    const seatInfo = [{ seatId: 2, uid: 100, status: 'occupied', wallet: 0 }];
    tell(['stateChange', { newState }]);
    tell(['seatAssigned', { assignedSeatId: 2, seatId: 2, currentWallet: 600, seatInfo }]);
    expect(table.mostUpdatedWallet).toBe(600);
  },
);

test.each(['fold', 'allIn'])(
  'a last move of a street counts, though only the next turn tells it: %s',
  async (effect) => {
    const flop = indexOf('stateChange');
    const [street, cards, turn] = hand.slice(flop, flop + 3) as [Said, Said, Said];
    const previousControl = { ...(turn[1] as PollPlayer).previousControl, effectiveCommand: effect };
    const [plain, sparing] = [await after(flop), await after(flop)];
    await play(plain, [changed(street, { previousControl }), cards, changed(turn, { previousControl })]);
    await play(sparing, [changed(street, { previousControl: undefined }), cards, changed(turn, { previousControl })]);
    expect(sparing.picture()).toEqual(plain.picture());
  },
);

test('a withdrawal waits no longer than the hand', async () => {
  const { table, tell } = await after(indexOf('result'));
  // The code says that the withdrawal waits for the end of the hand.
  tell(['withdrawRes', { uid: 100, code: '00-12-01', data: { buyOut: 100 } }]);
  expect(table.withdrawPending).toBe(true);
  tell(hand[indexOf('result')] as Said);
  expect(table.withdrawPending).toBe(false);
});

test('an event that is told a second time, however late, changes nothing', async () => {
  const { table, tell, picture } = await after(0);
  const told = seating.filter(([event]) => event === 'deal');
  for (const event of hand) {
    await play({ tell }, [event]);
    const before = picture();
    // A turn is the exception: the one that was told last is the running one.
    if (event[0] !== 'pollPlayer') told.push(event);
    const playSound = vi.spyOn($app, 'playSound').mockClear();
    await play({ tell }, told);
    expect(picture()).toEqual(before);
    expect(playSound).not.toHaveBeenCalled();
  }
  expect(wallets(table)).toEqual([990, 0, 1600, 400]);
});

test('no wallet gives the winner away before the chips have reached him', async () => {
  const { table, tell } = await after(indexOf('result'));
  const paid = rejoin(hand).filter(([event]) => event === 'playerInfo');
  await play({ tell }, paid);
  tell(hand[indexOf('result')] as Said, ...paid);
  await passSeconds(0.5);
  expect(wallets(table)).toEqual([990, 0, 0, 400]);
  await comeToRest();
  expect(wallets(table)).toEqual([990, 0, 1600, 400]);
});

test('the cards of a player who folded stay hidden when the hands open', async () => {
  const { table } = await after(indexOf('revealPrivateCards') + 1);
  expect(table.users.slice(0, 4).map(({ frmShowCard }) => frmShowCard.visible)).toEqual([false, true, true, true]);
});

test.each<[whose: string, winnerSeatId: number, plays: number]>([
  ['his', 2, 1],
  ['another’s, and only his insurance pays', 1, 0],
])('whether a player reads after a reload that he wins: the pot is %s', async (_, winnerSeatId, plays) => {
  const { tell } = await after(indexOf('result'));
  const youWin = vi.spyOn(YouWin.prototype, 'play').mockClear();
  const pots = finalPots.map((pot) => ({ ...pot, winnerSeatIds: [winnerSeatId] }));
  const players = [{ seatId: 2, uid: 100 }];
  const insurance = { turn: [{ targetUid: 100, win: 500 }] };
  // The 1 marks the result as told again.
  tell(['result', { pots, players, insurance }, 1]);
  expect(youWin).toHaveBeenCalledTimes(plays);
});

test('the board marks the cards with which a player has won who went all in and left', async () => {
  const { tell, picture } = await after(indexOf('result'));
  const seatInfo = [{ seatId: 3, uid: 103, status: 'playing', wallet: 400 }];
  await play({ tell }, [
    // The winner, user 100, is missing in the list. Were he named as the one who left, this page would close its table.
    ['playerLeft', { uid: 999, seatInfo }],
    ...hand.slice(indexOf('result'), indexOf('result') + 1),
  ]);
  // The player has won with three cards of the board.
  expect(picture().filter((part) => part.includes('pokerLight'))).toHaveLength(3);
});

test('a move for which there is no bubble and no sound leaves the next player his turn', async () => {
  const { tell, button, sent } = await after(indexOf('commonDeal') + 2);
  const [turn] = hand.slice(indexOf('commonDeal') + 2) as [Said];
  const { previousControl } = turn[1] as PollPlayer;
  const unknown = { ...previousControl, command: 'straddle', effectiveCommand: 'straddle' };
  tell(changed(turn, { previousControl: unknown }));
  expect([button('check-normal.png') !== undefined, sent('reportException')]).toEqual([true, []]);
});

test('where nobody has bet, the player can check ahead', async () => {
  // The player has heard the flop and the first turn after it, which is another player's.
  const { words } = await after(indexOf('commonDeal') + 2);
  expect(words()).toContain('Check');
});

test("the player's own cards are back after a list that named nobody", async () => {
  const { table, tell } = await after(1);
  await play({ tell }, [['playerInfo', []], ...seating.filter(([event]) => event === 'playerInfo')]);
  // The aces of spades and hearts.
  expect(table.users[2]?.showCard.map(({ card }) => card?.alias)).toEqual([1, 101]);
});

test.each([{ seatId: 2 }, {}])(
  'a turn that is long over has no buttons; more time brings them back: %j',
  async (seat) => {
    const { tell, button } = await after(0);
    // The hand begins with the player's turn.
    tell(changed(hand[0] as Said, { countDownSeconds: -4 }));
    expect(button('call-normal.png')).toBeUndefined();
    tell(['extendPollPlayer', { ...seat, extendSeconds: 10 }]);
    // After these ten seconds the player can still act for three more.
    await passSeconds(12);
    expect(button('call-normal.png')).toBeDefined();
    await passSeconds(2);
    expect(button('call-normal.png')).toBeUndefined();
  },
);

test('the cards fly to the seats once, also where the server tells the deal to players and watchers alike', async () => {
  const { tell } = await open();
  const playSound = vi.spyOn($app, 'playSound').mockClear();
  await play({ tell }, [...seating, ['dealed']]);
  // The sound of the deal is called so, misspelt.
  expect(playSound.mock.calls.filter(([sound]) => sound === 'fistributeCards')).toHaveLength(1);
});

test('a round that tells no stakes has those of the list of tables, and one that tells no mode has the last one', async () => {
  const { tell, words } = await openTable(Holdem, GameType.Holdem1, {
    tableInfo: { maxPersons: 6, name: 'Oak', forcedBet: '10/20' },
  });
  tell(['gameInfo', { roundId: 1 }]);
  expect(words()).toEqual(expect.arrayContaining(['Oak', '10/20']));
  tell(['gameInfo', { roundId: 2, mode: StakesMode.namedAntes, forcedBet: { smallAmount: 5 } }]);
  tell(['gameInfo', { roundId: 3, forcedBet: { smallAmount: 7 } }]);
  expect(words()).toContain('Ante 7');
});

test('a player who is left alone while the last cards still fall reads that the table waits', async () => {
  const { table, tell } = await after(indexOf('revealPrivateCards'));
  tell(...hand.slice(indexOf('revealPrivateCards')), ['updateWaitingPlayers', { waitingPlayers: 1 }]);
  await comeToRest();
  expect(table.frmWaiting?.visible).toBe(true);
});

test('a player who sits alone between the hands reads that the table waits', async () => {
  const { table, tell } = await open();
  tell(['playerInfo', [{ seatId: 2, uid: 100, status: 'occupied' }]], ['stateChange', { newState: 'JOIN' }]);
  expect(table.frmWaiting?.visible).toBe(true);
});

test('a table that is asked to connect anew while its pictures load still hears its game', async () => {
  class Hurried extends Holdem {
    override ini() {
      const drawn = super.ini();
      this.reconnect();
      return drawn;
    }
  }
  const { tell, button } = await openTable(Hurried, GameType.Holdem1);
  await play({ tell }, [...seating, ...hand.slice(0, 1)]);
  expect(button('call-normal.png')).toBeDefined();
});
