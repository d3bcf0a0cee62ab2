import { Point } from 'pixi.js';
import { beforeAll, expect, test } from 'vitest';
import { GameType } from '../../app/GameType';
import {
  expectSameAfterCuts,
  lastSaid,
  openTable,
  play,
  rest,
  type Said,
  type Sitting,
  setStage,
} from '../../testing/harness';
import type { Table } from '../Table';
import { FixedBankerCeme, PotCeme, RotatingBankerCeme } from './Ceme';

beforeAll(() => setStage());

const setup = { tableInfo: { maxPersons: 4 }, token: { ucid: 1, forcedBet: '1000/100000' } };
const seats = (wallets: number[], banker?: number): Said => [
  'seatSummary',
  wallets.map((wallet, seatId) => ({
    seatId,
    uid: 100 + seatId,
    status: 'playing',
    wallet,
    isBanker: seatId === banker,
  })),
];
const state = (newState: string): Said => ['stateChange', { newState }];

/** The hands of a round of ceme pot. Tiles are numbers as in `TileId`: 27 is the double six, 0 the double blank. */
const potPlayers = [
  { seatId: 0, cards: [27, 0], score: 2, win: 0, wallet: 18_500, winFinal: -1500 },
  { seatId: 1, cards: [20, 19], score: 9, win: 4500, wallet: 23_000, winFinal: 3000 },
  { seatId: 2, cards: [1, 3], score: 3, win: 0, wallet: 9000, winFinal: -1500 },
];
const potRound: Said[] = [
  ['gameInfo', { roundId: 31, forcedBet: { name: 1500 } }],
  seats([18_500, 18_500, 9000]),
  state('PLACEBET'),
  ['betInfo', { totalPot: 4500, bet: 1500 }],
  state('ANIMATION'),
  ['deal', { seatId: 0, cards: [27, 0], countDownSeconds: 10 }],
  state('SHOWDOWN'),
  ['result', { players: potPlayers }, false],
];
const openPot = () => openTable(PotCeme, GameType.PotCeme, setup);

test('ceme pot ends the same wherever the line was cut', () =>
  expectSameAfterCuts({
    open: openPot,
    before: potRound.slice(0, 2),
    round: potRound.slice(2),
    rejoin: (happened) => [
      potRound[0]!,
      seats([18_500, lastSaid(happened, 'result').length ? 23_000 : 18_500, 9000]),
      ...lastSaid(happened, 'stateChange'),
      ...lastSaid(happened, 'betInfo'),
      ...lastSaid(happened, 'deal').map(([event, deal]): Said => [event, { ...(deal as object), rejoin: 1 }]),
      ...lastSaid(happened, 'result').map(([event, result]): Said => [event, result, true]),
    ],
  }));

test('a page that is told the result before the players shows what the own hand has lost', async () => {
  const { tell, words } = await openPot();
  await play({ tell }, [potRound[0]!, ...potRound.slice(5), seats([18_500, 23_000, 9000])]);
  expect(words().filter((text) => text === '-1,500')).toHaveLength(2);
});

test('the pot goes to the one winner, though events come twice, a tile is unknown and a player has left', async () => {
  const sitting = await openPot();
  const players = [...potPlayers.with(2, { ...potPlayers[2]!, cards: [1, 77] }), { ...potPlayers[0], seatId: 3 }];
  await play(
    sitting,
    potRound.with(-1, ['result', { players }, false]).flatMap((event) => [event, event]),
  );
  const words = sitting.words().filter((text) => /^[+-]?[\d,]+( pts)?$/i.test(text));
  expect(words).toEqual([
    '2 PTS',
    '18,500',
    '-1,500',
    '9 pts',
    '23,000',
    '+3,000',
    '3 pts',
    '9,000',
    '-1,500',
    '2 pts',
    '-1,500',
  ]);
});

test('the label of the bank goes where the bank does; only a fixed one keeps it while nobody has it', async () => {
  const labelled = ({ table }: Sitting<Table>) =>
    table.users.filter(({ frmSeat }) => frmSeat.getChildByLabel('bankerLabel')?.visible).map(({ seatId }) => seatId);
  const turn = await openTable(RotatingBankerCeme, GameType.RotatingBankerCeme, setup);
  const fixed = await openTable(FixedBankerCeme, GameType.FixedBankerCeme, setup);
  turn.tell(seats([5000, 5000, 5000], 2), state('PLACEBET'), ['requestBet', { countDownSeconds: 15 }]);
  expect(labelled(turn)).toEqual([2]);
  // The first seat is a player's like any other.
  expect(turn.words()).toContain('BANKER BET');
  for (const { tell } of [turn, fixed]) tell(state('JOIN'), ['seatSummary', [null, null, null, null]], ['needBanker']);
  expect([labelled(turn), labelled(fixed)]).toEqual([[], [0]]);
});

/** Opens a table at which the player's two tiles are dealt, under the cover that his finger slides off. */
async function squeezing() {
  const sitting = await openPot();
  await play(sitting, potRound.slice(0, 6));
  const cover = sitting.table.frmTable!.getChildByLabel('cardback', true)!;
  const finger = (type: 'pointerdown' | 'globalpointermove', x: number) =>
    cover.emit(type, { pointerId: 1, button: 0, getLocalPosition: () => new Point(x, 0) } as never);
  return { ...sitting, cover, finger };
}

test('the cover follows the finger to the right, jumps back, and beyond its reach the table is told, once', async () => {
  const { cover, finger, sent, words } = await squeezing();
  finger('pointerdown', 20);
  finger('globalpointermove', -100);
  expect(cover.x).toBe(0);
  finger('globalpointermove', 319);
  expect(cover.x).toBe(299);
  window.dispatchEvent(Object.assign(new Event('pointerup'), { pointerId: 1 }));
  expect([cover.x, sent('cardPeeked').length, words().includes('2 PTS')]).toEqual([0, 0, false]);
  finger('pointerdown', 0);
  for (const x of [300, 400]) finger('globalpointermove', x);
  expect([sent('cardPeeked').length, words().includes('2 PTS')]).toEqual([1, true]);
});

test.each<[string, (sitting: Sitting) => void]>([
  ['the hands are compared', ({ tell }) => tell(state('SHOWDOWN'))],
  ['the line is lost', ({ cut }) => cut()],
])('when %s the cover goes without a word, also while the tiles are still on their way', async (_, happen) => {
  const open = await squeezing();
  const flying = await openPot();
  flying.tell(...potRound.slice(0, 6));
  for (const sitting of [open, flying]) {
    happen(sitting);
    await rest();
    expect([sitting.button('cardback'), sitting.sent('cardPeeked')]).toEqual([undefined, []]);
  }
});
