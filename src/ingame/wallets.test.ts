import { beforeAll, describe, expect, test } from 'vitest';
import { GameType } from '../app/GameType';
import { GKP } from '../Class/arrange/GKP';
import { PotCeme, RotatingBankerCeme } from '../Class/domino/Ceme';
import { DominoQQ } from '../Class/domino/DominoQQ';
import { comeToRest, openTable, play, type Said, type Sitting, setStage } from '../testing/harness';
import { hand, seating } from '../testing/holdemScenario';
import { Holdem } from './holdem/Holdem';
import { Masuk } from './masuk/Masuk';
import type { GameTable } from './table/GameTable';
import type { SeatedTable } from './table/SeatedTable';
import { bulletEvents } from './tourney/bullets';

beforeAll(() => setStage());

/** How a game tells the wallets of the player and of his only rival. */
interface Game {
  open(): Promise<Sitting<GameTable>>;
  /** The event that lists the seats with these wallets. */
  list(wallets: number[]): Said;
  /** The result that leaves these wallets; `atOnce` when it is told to a player who has come back. */
  result(wallets: number[], atOnce?: boolean): Said;
}

/** Three seats in club 1 (`ucid`). Where players bet against a banker, `forcedBet` has the limits of a bet. */
const setup = { tableInfo: { maxPersons: 3 }, token: { ucid: 1, forcedBet: '100/10000' } };
const seatsOf = (wallets: number[]) =>
  wallets.map((wallet, seatId) => ({ seatId, uid: 100 + seatId, seated: 1, status: 'playing', wallet }));
const seatSummary = (wallets: number[]): Said => ['seatSummary', seatsOf(wallets)];
/** Makes the function that writes the results of a game. `handFields` is what the game tells of each hand. */
const resultOf =
  (handFields: object) =>
  (wallets: number[], atOnce = false): Said => {
    const players = seatsOf(wallets).map((seat) => ({
      ...seat,
      // Where there is a banker, it is the rival.
      isBanker: seat.seatId === 1 ? 1 : 0,
      updatedWallet: seat.wallet,
      ...handFields,
    }));
    return ['result', { players }, atOnce];
  };
/** What the result of a banker's game tells of each hand. */
const bankerHandFields = { cards: [1, 2], score: 3, bankerWinFinal: 0, sideBetWinFinal: 0, sideBetList: [] };

const games: Record<string, Game> = {
  'ceme pot': {
    open: () => openTable(PotCeme, GameType.PotCeme, setup),
    list: seatSummary,
    result: resultOf({ cards: [1, 2], score: 3, win: 0, winFinal: 0 }),
  },
  'ceme turn': {
    open: () => openTable(RotatingBankerCeme, GameType.RotatingBankerCeme, setup),
    list: seatSummary,
    result: resultOf(bankerHandFields),
  },
  '5KP': {
    open: () => openTable(GKP, GameType.GKP, setup),
    list: seatSummary,
    result: resultOf({ cards: [], winFinal: 0 }),
  },
  'domino qq': {
    open: () => openTable(DominoQQ, GameType.DominoQQ, setup),
    list: seatSummary,
    result: resultOf({ cards: [], scores: [], type: 'none', winAfterFee: 0 }),
  },
  masuk: {
    open: () => openTable(Masuk, GameType.Masuk2, setup),
    list: (wallets) => ['newPlayer', { seatInfo: seatsOf(wallets) }],
    // The first list has the hands, the second one the wallets. The last value is `noJackpot`: a result that is told
    // again shows no jackpots.
    result: (wallets, atOnce = false) => ['result', seatsOf(wallets), seatsOf(wallets), atOnce],
  },
};

const gameInfo = (roundId: number): Said => ['gameInfo', { roundId }];
const state = (newState: string): Said => ['stateChange', { newState }];
/** What a table hears when the line is lost and comes back in the same round. */
const lostLine: Said[] = [['disconnect'], ['connect'], gameInfo(5)];
/** The player has bought 5000 chips, and has them at once: only then does the server send this text (sic). */
const bought: Said = ['topUp', { uid: 100, msg: 'Top up effectvie!', amt: 5000 }];

/** The wallets of the player and his rival when the round begins. */
const START = [900, 900];
/** The wallets after the result: the player has lost everything. */
const END = [0, 1800];
/** The wallets when the player has bought chips since the result. */
const TOPPED = [5000, 1800];

describe.each(Object.entries(games))('%s', (_, { open, list, result }) => {
  const showDown = [state('SHOWDOWN'), result(END)];

  // What a table hears from the start of a round on, and the wallets that it shows then. A list of seats may have been
  // written before the result that it follows.
  test.each<[title: string, events: Said[], wallets: number[]]>([
    ['before the hands are compared the latest list counts', [list([800, 1000])], [800, 1000]],
    ['in the show-down a list gives no result away', [state('SHOWDOWN'), list(END)], START],
    ['after the result a list may be older', [...showDown, list(START)], END],
    [
      'a list after the result may be older, though the show-down is announced later',
      [result(END), list(START), state('SHOWDOWN')],
      END,
    ],
    [
      'chips that the player has bought since the result count, and are his alone',
      [...showDown, bought, list([5000, 900])],
      TOPPED,
    ],
    [
      'chips that the player has sat down with since the result count',
      [...showDown, ['buyInRes', { uid: 100, amt: 5000 }], list([5000, 900])],
      TOPPED,
    ],
    [
      'chips that the player gets only at the end of the round do not count',
      [...showDown, ['topUp', { uid: 100, msg: 'Later', amt: 5000 }], list(START)],
      END,
    ],
    [
      'chips that the player bought before the result do not count',
      [state('SHOWDOWN'), bought, result(END), list(START)],
      END,
    ],
    [
      'chips that somebody else has bought do not count',
      [...showDown, ['buyInRes', { uid: 101, amt: 5000 }], list(START)],
      END,
    ],
    ['the first list after a lost line is the latest', [...showDown, ...lostLine, list(TOPPED)], TOPPED],
    [
      'the second list after a lost line may be older again',
      [...showDown, ...lostLine, list(TOPPED), list(START)],
      TOPPED,
    ],
    [
      'a result that is told again corrects an older list',
      [...showDown, ...lostLine, list(START), result(END, true)],
      END,
    ],
    [
      'a result that is told again takes away no chips that the player has bought since',
      [...showDown, bought, list(TOPPED), ...lostLine, list(TOPPED), result(END, true)],
      TOPPED,
    ],
    ['with the next round every list counts', [...showDown, gameInfo(6), list(TOPPED)], TOPPED],
    ['after the show-down every list counts', [...showDown, state('RESET'), list(TOPPED)], TOPPED],
    [
      'a player who has missed the end of a show-down has what was told in it',
      [state('SHOWDOWN'), list(END), gameInfo(6)],
      END,
    ],
  ])('%s', async (_, events, wallets) => {
    // The events come one by one, as the table shows them, or all at once.
    for (const isInTime of [true, false]) {
      const sitting = await open();
      await play(sitting, [gameInfo(5), state('JOIN'), list(START)]);
      if (isInTime) await play(sitting, events);
      else sitting.tell(...events);
      await comeToRest();
      expect(sitting.table.seats.list.slice(0, 2).map(({ wallet }) => wallet)).toEqual(wallets);
      sitting.table.destroy();
    }
  });
});

test('at hold’em the latest list of players counts, after the result as well', async () => {
  const { table, tell } = await openTable(Holdem, GameType.Holdem1);
  const list = [990, 1500, 1600, 400].map((wallet, seatId) => ({ seatId, uid: [101, 102, 100, 103][seatId], wallet }));
  const isResult = ([event]: Said) => event === 'result';
  await play({ tell }, [...seating, ...hand.slice(0, hand.findIndex(isResult) + 1)]);
  // Seat 1 has lost everything in the hand, and has bought 1500 chips since.
  await play({ tell }, [['playerInfo', list.map((player) => ({ ...player, status: 'playing' }))]]);
  expect(table.seats.list.slice(0, 4).map(({ wallet }) => wallet)).toEqual([990, 1500, 1600, 400]);
});

test.each<[title: string, redeemed: Said]>([
  // A bullet is a stack of chips that a player of a tournament may still take. Code 82 says that he has got it.
  // With `forcedRedeem`, the server would have taken all his bullets for him.
  ['is redeemed at once', ['redeemBulletsRes', { code: 82 }]],
  ['was to be redeemed after the hand', ['bulletUsed', { forcedRedeem: 0, redeemBullets: 1 }]],
])('domino qq: the chips of a bullet that %s show in the show-down', async (_, redeemed) => {
  const { list, result } = games['domino qq']!;
  const playTourney = (table: SeatedTable) => table.connection.listen(bulletEvents(table));
  const { table, tell } = await openTable(DominoQQ, GameType.DominoQQ, {
    ...setup,
    isTournament: 1,
    playTourney,
  } as object);
  await play({ tell }, [gameInfo(5), list(START), state('SHOWDOWN'), result(END), redeemed, list([1500, 900])]);
  expect(table.seats.list.slice(0, 2).map(({ wallet }) => wallet)).toEqual([1500, 1800]);
});
