import { beforeAll, expect, test } from 'vitest';
import { $app } from '../../app/app';
import { GameType, MiniGameType, TourneyKind } from '../../app/GameType';
import { read, setPage } from '../../testing/page';
import { tableRow, tourneyRow } from './dayRows';
import { loadExpansion, resultTypes } from './expansions';
import { type Level, loadLevel, type Target } from './levels';
import { miniGameResultBlock } from './miniGames';
import { statementRoundRows } from './roundRows';
import { BookingType, GEMS, JACKPOT } from './words';

const UNKNOWN_GAME = 777;

/** What the service answers to all requests. */
let reply: object = {};
/** The requests, by the part of their names that differs: "getTotalData.php". */
const REPORTS = ['TotalData', 'WinLossByGame', 'TableData', 'JackpotDetails', 'DepositData'];

beforeAll(async () => {
  await setPage(Object.fromEntries(REPORTS.map((name) => [`get${name}.php`, () => reply])));
  Object.assign($app, { lgParamSetting: { showStatementDW: 1 } });
});

/** Loads a table of the statement, by the name of its view; returns its rows as texts, and what each button opens. */
async function view(name: string, answer: object) {
  reply = answer;
  const targets: Target[] = [];
  const table = await loadLevel({ view: name } as Level, (target) => targets.push(target));
  for (const button of table!.querySelectorAll('button')) button.click();
  return { rows: [...table!.querySelectorAll('tbody tr, tfoot tr')].map(read), targets };
}

// A withdrawal is a loss in the row of its period, but not in the total. The third button of the row, which has the
// result, opens the games.
test('a period tells deposits, withdrawals and the result, and a missing amount is no 0', async () => {
  const sums = { currType: 'usd', deposit: 1200.5, withdraw: 200 };
  const answer = { items: [{ startDate: '2024-02-29 12:00', ...sums }], total: { ...sums, winloss: '-3' } };
  const { rows, targets } = await view('dates', answer);
  expect(rows).toEqual(['Feb 29 12:00 - Mar 01 12:00 USD +1,200.50 -200 -', 'Total USD +1,200.50 +200 -3']);
  expect(targets[2]).toEqual({ view: 'games', date: '2024-02-29', title: '29-02-2024' });
  $app.lgParamSetting.showStatementDW = 0;
  expect((await view('dates', answer)).rows[1]).toBe('Total USD -3');
  expect((await view('dates', { total: [] })).rows).toEqual([]);
});

// Only the row of a jackpot tells the jackpot tickets that were spent, here as "- 2".
test('the games of a period include gems, jackpots, and a game that this client does not know', async () => {
  const game = (gid: number, currAmt: number | null) => ({ gid, rounds: 4, tickets: 0, currAmt, usedJPTicket: 2 });
  const items = [game(GEMS, -9), game(JACKPOT, 0), game(JACKPOT, null), game(UNKNOWN_GAME, 1)];
  const { rows, targets } = await view('games', { items });
  expect(rows).toEqual(['Gems - - -9', 'Jackpot 4 0 - 2', 'Jackpot 4 0 - 2', 'Game 777 4 0 +1']);
  expect(targets.map((target) => target.view)).toEqual(['gems', 'tables', 'tables', 'tables']);
  expect((await view('games', { items: null, total: { currAmt: 0 } })).rows).toEqual(['No Data Available']);
});

// A name of digits may come as a number.
test('a tournament opens its bookings, a table its rounds', async () => {
  const common = { gid: GameType.Holdem1, datetime: '2024-03-05 07:04', payupDate: 'D', currAmt: 5 };
  const items = [
    { ...common, type: TourneyKind.mtt, tyid: 8, name: { En: 'Cup' }, tickets: 1 },
    { ...common, type: 0, tid: 9, name: '<i>x</i>' },
    { ...common, type: TourneyKind.mtt, tyid: 10, name: { En: 777 } },
    { ...common, type: 0, tid: 11, name: 888 },
    { ...common, type: TourneyKind.mtt, tyid: 12, tickets: -1, winloss: null, currAmt: 0 },
    { ...common, type: TourneyKind.mtt, tyid: 13, tickets: -1, winloss: 5 },
  ];
  const { rows, targets } = await view('tables', { items });
  expect(rows).toEqual([
    "Mar 05 07:04 Hold'em MTT #8 Cup + 1 x Ticket",
    "Mar 05 07:04 Hold'em Cash Game #9 <i>x</i> +5",
    "Mar 05 07:04 Hold'em MTT #10 777 +5",
    "Mar 05 07:04 Hold'em Cash Game #11 888 +5",
    "Mar 05 07:04 Hold'em MTT #12 - - 1 x Ticket",
    "Mar 05 07:04 Hold'em MTT #13 - +5",
  ]);
  expect(targets).toMatchObject([
    { view: 'tourney', tyid: 8, date: 'D' },
    { view: 'rounds', tid: 9, title: 'Table #9 (<i>x</i>)' },
    { view: 'tourney', tyid: 10 },
    { view: 'rounds', tid: 11, title: 'Table #11 (888)' },
    { view: 'tourney', tyid: 12 },
    { view: 'tourney', tyid: 13 },
  ]);
});

test('a further registration for a tournament is a re-entry, unless the last one was refunded', () => {
  const { registration, result, refund } = BookingType;
  expect(resultTypes([registration, registration, result, registration, refund, registration])).toEqual([
    'register tournament',
    're-entry',
    'result',
    're-entry',
    'refund',
    'register tournament',
  ]);
});

// Cards are numbers: 1 is the ace of spades, 13 the king. Dominoes are numbered by their higher half: 0 is the double
// blank, 21 the first with a six.
test.each([
  [{ gid: GameType.Holdem1, prize: 'royalFlush', cards: '[[1,13],[12]]' }, 'A♠ K♠ Q♠ ROYAL FLUSH'],
  [{ gid: GameType.DominoQQ, prize: 'sixDewa', cards: '[[21]]' }, '0-6 SIX DEWA'],
  [{ gid: GameType.Holdem1, prize: 'flush', cards: '[[' }, 'FLUSH'],
  [{ gid: GameType.Holdem1, prize: '' }, 'No Jackpot Won'],
  [{ gid: GameType.Holdem1, prize: '0' }, 'No Jackpot Won'],
  [{ gid: GameType.Holdem1, prize: [] }, 'No Jackpot Won'],
])('the jackpot %j reads "%s"', async (item, text) => {
  reply = { items: [item] };
  expect(read((await loadExpansion({ view: 'jackpot', rid: 1 }))!)).toBe(text);
});

/** The rows of a round, as texts, with "?" for a hidden card or tile; each player has one of the `details`. */
const rowsOf = (gameId: number, details: object[]) =>
  statementRoundRows({ players: details.map((detail) => ({ detail })) } as never, gameId).map(read);

test('a round against a banker tells what the player won in his own row, and his side bets in the others', () => {
  const sideBetList = [{ seatId: 2, win: 50, tax: 5 }];
  // The last two digits of these ids are the seat's number, by which a side bet names it.
  const seats = [
    { seatId: 100, isBanker: 1, win: 7 },
    { seatId: 101, isSelf: 1, win: -20, point: 1, sideBetList },
    { seatId: 102 },
  ];
  expect(rowsOf(GameType.RotatingBankerCeme, seats)).toEqual([
    'Seat 0 Banker ? ? -',
    'Seat 1 (Self) ? ? 1 Pt Lose -20',
    'Seat 2 ? ? Win +45',
  ]);
  expect(rowsOf(GameType.PotCeme, seats)[2]).toBe('Seat 2 ? ?');
  expect(rowsOf(UNKNOWN_GAME, seats)).toEqual([]);
});

test('the fields that the record of a round leaves empty are not written', () => {
  const emptyDetail = { seatId: 1, seatName: null, selfCards: null, cardType: null, commonCards: [], sideBetList: [] };
  const [_communityCards, seat] = rowsOf(GameType.Holdem1, [emptyDetail]);
  expect(seat).toBe('Seat 1 ? ?');
});

test('ludo marks those who share a rank', () => {
  const [standings] = rowsOf(
    GameType.LudoKing,
    [1, 2, 2, 4].map((rank) => ({ rank, kills: 1, deaths: 0, steps: 9, potWinNet: 3 - rank, walletWinNet: 0 })),
  );
  expect(standings).toContain('1st 1/ 0/ 9 + 2 0 2nd 1/ 0/ 9 + 1 (TIE) 0 2nd 1/ 0/ 9 + 1 (TIE) 0 4th 1/ 0/ 9 -1 0');
});

// What the balls of a record are depends on the game: a ball, dice, hands of rock, paper, scissors, or cards, which at
// baccarat are dealt to both sides in turn, with 0 for none. The ball of odd and even is shown as four binary digits,
// and its ones are counted. At lucky ball the last ball gives the colour, and "l" says that the lucky number is among
// the balls. At goal 4 is a save on the left, and the `bonusType` 7 a bonus for any save. At blackjack `bonusType`
// begins with the number of the jackpot, which is won with the banker's first card and the player's first two.
test.each([
  [MiniGameType.bigSmall, { balls: [3] }, 'balls_3 Small'],
  [MiniGameType.oddEven, { balls: [7] }, 'chess_0 chess_1 chess_1 chess_1 Odd'],
  [MiniGameType.highLow, { balls: [3, 4, 4] }, 'dice_3 dice_4 dice_4 11'],
  [MiniGameType.baccarat, { balls: [1, 2, 3, 4, 0, 6] }, 'A♠ 3♠ Player 2♠ 4♠ 6♠ Banker'],
  [MiniGameType.rockPaperScissors, { balls: [2, 0] }, 'rps_2 lose-hand Puppy rps_0 Kitty Kitty wins'],
  [MiniGameType.rockPaperScissors, { balls: [2, 2] }, 'rps_2 Puppy rps_2 Kitty tie'],
  [MiniGameType.luckyBall, { balls: [9, 0], luckyNumber: '9' }, 'lucky_lyellow'],
  [MiniGameType.goal, { balls: [4], bonusType: 7 }, 'goal-sleft Bonus: Save'],
  [
    MiniGameType.blackjack,
    {
      balls: [
        [2, 1],
        [3, 104],
      ],
      bonusType: [2, 0],
    },
    "2♠ A♠ Banker's Hand 3♠ 4♥ Player's Hand 2♠ 3♠ 4♥ Jackpot: Straight",
  ],
  [MiniGameType.bigSmall, { balls: [] }, 'Please wait for the result'],
])('the result of mini-game %i with %j reads "%s"', (gameId, detail, text) => {
  expect(read(miniGameResultBlock(gameId, detail))).toBe(text);
});

test('the statement of a day has a row for each table, and for each booking of a tournament', () => {
  const table = {
    startTime: '07:04',
    tableID: 9,
    name: 'A',
    forcedBet: '1000/2000',
    gameLength: '01:05',
    result: '1,234,567.5',
  };
  expect(read(tableRow({ ...table, gameID: GameType.Holdem1 }))).toBe(
    '07:04 Table ID #9 A 1H 5M 1k/2k WIN/LOSS +1,234,567.50',
  );
  // At 6+ only the first of the stakes is written.
  expect(read(tableRow({ ...table, gameID: GameType.Holdem6, gameLength: '' }))).toContain('A 0 1k WIN');
  const bookingRow = (more: object) =>
    read(tourneyRow({ tyid: 8, tyName: 'The Very Long Autumn Cup', gameID: GameType.Holdem1, ...more } as never));
  // With -1 tickets the player has paid with one that he won at the tournament `satelliteID`.
  expect(bookingRow({ betType: BookingType.registration, tickets: -1, satelliteID: 3 })).toMatch(
    /^--:--.* The Very Long Autum\.\. \(#3 Prize\)$/,
  );
  expect(bookingRow({ betType: BookingType.result, myRank: 112, prize: 5 })).toMatch(/RANK & PRIZE 112 th \+5\.00$/);
});
