import { beforeAll, expect, test, vi } from 'vitest';
import { $app } from '../../../app/app';
import { GameType } from '../../../app/GameType';
import { store } from '../../../app/store';
import { read, setPage } from '../../../testing/page';
import { showHandDetail } from './handDetail';
import { historyRows } from './historyRows';

let roundIDs: number[] = [];
/** What the server answers when it is asked for a round. */
let answer = (rid: string): object | Promise<object> => ({ round: { id: rid }, players: [] });

beforeAll(async () => {
  await setPage({ 'getAllRoundIDs.php': () => ({ roundIDs }), 'getOneRound.php': ({ rid = '' }) => answer(rid) });
  await import('../panels');
});

const UNKNOWN_GAME = 77;

/** The rules of a table. By their exchange rates, an amount of 1 at the table is 40 baht for the player. */
const token = { ucid: 1, userExCode: 'THB', tbExRate: 1, userExRate: 0.025 };
/** The rows of a round whose players are all called Ann; each has one of the `details`. */
const rowsOf = (gameId: number, ...details: object[]) => {
  const players = details.map((detail) => ({ name: 'Ann', head: '', detail }));
  return historyRows(
    { round: { id: 7 }, pot: 1200, players } as never,
    { gameId, selfUid: 1, decimal: 0, token } as never,
  );
};

// Cards are numbers: 1 is the ace of spades, 113 the king of hearts. Dominoes are numbered by their higher half, from
// 0, the double blank, to 27, the double six. A record names the cards, types and points of tiers from the lowest tier
// to the top one. At 4 treasures, "8/2" (two eights and two twos) and "poPo" (any two pairs) are claims for the whole
// hand. In the texts, "?" is a hidden card or tile.
test.each([
  [
    GameType.Holdem1,
    { seatName: 'BB', selfCards: [1, 113], cardType: 'twoPair', win: -1500 },
    'Ann BB A♠ K♥ Two Pair -1,500',
  ],
  [GameType.Holdem3, { selfCards: [210], cardType: 'strange', win: 0 }, 'Ann 10♣ ? ? ? 0'],
  [GameType.Holdem1, {}, 'Ann ? ? -'],
  // At banker poker, ceme turn and ceme fixed, the banker's whole result is his `sideWinAfTax`.
  [
    GameType.BankerPoker,
    { isBanker: 1, cards: [{ alias: 2 }], sideWinAfTax: 9, bankerWinAfTax: 1 },
    'Ann (Banker) 2♠ ? +9',
  ],
  [
    GameType.RotatingBankerCeme,
    { cards: [0, 27], point: 2, sideWinAfTax: -3, bankerWinAfTax: 5 },
    'Ann 0-0 6-6 2 Pts +5 Side Bet -3',
  ],
  // Domino qq rounds wins and losses to the larger amount: a loss of 10.2 is written as 11.
  [GameType.DominoQQ, { cards: [1, 2], isFold: 1, win: -10.2 }, 'Ann 0-1 1-1 ? ? Fold -11'],
  [
    GameType.DominoQQ,
    { cards: [0, 1, 3, 6], cardType: 'sixDewa', isFold: 1, win: -10 },
    'Ann 0-0 0-1 0-2 0-3 Six Dewa · Fold -10',
  ],
  [
    GameType.DominoQQ,
    { cards: [9, 4, 0, 1], cardType: 'none', scores: [9, 1], win: 4 },
    'Ann 3-3 1-2 9 Pts 0-0 0-1 1 Pt +4',
  ],
  [
    GameType.Masuk8,
    { levelCards: [2, 102, 8, 108], levelTypes: ['', '8/2'], win: 2 },
    'Ann 8♥ 8♠ 82 Special 2♥ 2♠ +2 THB ≈ 80',
  ],
  [GameType.Masuk8, { levelCards: [3, 103, 4, 104], levelTypes: ['', 'poPo'] }, 'Ann 4♥ 4♠ Po Po 3♥ 3♠ -'],
  [
    GameType.BankerSKP,
    { levelCards: [1, 101, 4, 7], levelTypes: ['pair', '1'], isBanker: 1 },
    'Ann (Banker) 7♠ 4♠ 1 Pt A♥ A♠ Pair -',
  ],
  [GameType.Banker6plus, { cards: [{ alias: 6 }, { alias: 7 }], cardType: 'flush' }, 'Ann 6♠ 7♠ Flush -'],
  [GameType.ggniu, { point: 7, isBanker: 1, win: -1 }, 'Ann (Banker) 7 Pts -1 THB ≈ -40'],
  [UNKNOWN_GAME, {}, 'Ann ? ? -'],
  // `other` has the points against each opponent, which the row adds up for each tier.
  [
    GameType.Masuk2,
    {
      levelCards: [1, 2, 3, 4, 5, 6],
      win: 1,
      other: [{ levelWin: [1, 0, -1] }, { levelWin: [2, -1, 0], comboWin: 0 }],
    },
    'Ann 6♠ 5♠ 4♠ 3♠ 2♠ A♠ -1 / -1 / +3 = +1 Pt +1 THB ≈ 40',
  ],
])('the row of a player of game %i with %j', (gameId, detail, text) => {
  // The row is made twice, since the first time must not change the record.
  for (const _ of [1, 2]) expect(read(rowsOf(gameId, detail)[1]!)).toBe(text);
});

test('a table that names no exchange rates does not take the stored ones of another table', () => {
  for (const [key, rate] of [['tbExRate', 4] as const, ['userExRate', 2] as const]) store.set(key, rate);
  const record = { round: { id: 7 }, players: [{ name: 'Ann', head: '', detail: { win: 2 } }] };
  const rows = historyRows(
    record as never,
    { gameId: GameType.Masuk8, selfUid: 1, decimal: 0, token: { userExCode: 'THB' } } as never,
  );
  expect(read(rows[1]!)).toBe('Ann ? ? ? ? +2 THB ≈ 2');
});

test('the round tells as a loss of the house what insurance has paid a player', () => {
  const [round, insured, uninsured] = rowsOf(
    GameType.Holdem1,
    { commonCards: [1, 2, 3], win: -80, insurance: 50, insuranceCon: [{}] },
    { win: 80, insuranceCon: [] },
  );
  expect([round!, insured!, uninsured!].map(read)).toEqual([
    'Round: #7 A♠ 2♠ 3♠ ? ? Pot 1,200 Ins -50',
    'Ann ? ? -80 Ins +50',
    'Ann ? ? +80',
  ]);
});

const table = { tableId: 5, gameId: GameType.Holdem1, selfUid: 1, decimal: 0, token } as never;
const part = (selector: string) => document.querySelector(`#leftHandDetailSec ${selector}`) as HTMLInputElement;

test('the panel stays with its round when another one can’t be had, and shows the one asked for last', async () => {
  $app.gameTable = [table];
  roundIDs = [11, 12, 13];
  await showHandDetail(table);
  const expectShown = (round: number, counter: string) =>
    vi.waitFor(() =>
      expect([read(part('.round-middle b')), read(part('.steps b'))]).toEqual([`Round: #${round}`, counter]),
    );
  await expectShown(13, '3/3');
  expect(part('[data-step="next"]').disabled).toBe(true);

  answer = () => ({ errCode: 5, errMsg: 'Not now' });
  part('input').value = '1';
  for (const type of ['input', 'change']) part('input').dispatchEvent(new Event(type));
  await expectShown(13, '3/3');

  let arrive = () => {};
  const name = '<img src=x onerror=alert(1)>';
  const record = (id: string) => ({ round: { id }, players: [{ name }, null] });
  answer = (rid) => (rid === '11' ? new Promise((resolve) => (arrive = () => resolve(record(rid)))) : record(rid));
  part('[data-step="first"]').click();
  part('[data-step="previous"]').click();
  await expectShown(12, '2/3');
  arrive();
  await new Promise((resolve) => setTimeout(resolve, 20));
  await expectShown(12, '2/3');
  expect(part('.who b').textContent).toBe(name);
});

test('the table asked for last shows its rounds, whichever answer is first', async () => {
  const other = { tableId: 6, gameId: GameType.Holdem1, selfUid: 1, decimal: 0, token } as never;
  $app.gameTable = [table, other];
  roundIDs = [11];
  let arrive = (_record: object) => {};
  const asked = vi.fn(() => new Promise<object>((resolve) => (arrive = resolve)));
  answer = asked;
  const first = showHandDetail(table);
  await vi.waitFor(() => expect(asked).toHaveBeenCalled());
  answer = (rid) => ({ round: { id: rid } });
  await showHandDetail(other);
  arrive({ round: { id: 11 } });
  await first;
  expect(read(part('header'))).toContain('#6');
});

test('a table without rounds says so', async () => {
  $app.gameTable = [table];
  roundIDs = [];
  answer = () => ({ round: { id: '' } });
  await showHandDetail(table);
  expect([read(part('.round-rows')), part('footer').hidden]).toEqual(['No rounds available', true]);
});
