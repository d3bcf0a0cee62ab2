import { Point } from 'pixi.js';
import { beforeAll, expect, test } from 'vitest';
import { GameType } from '../../app/GameType';
import {
  comeToRest,
  expectSameAfterCuts,
  lastSaid,
  openTable,
  passSeconds,
  play,
  type Said,
  type Sitting,
  setStage,
} from '../../testing/harness';
import type { Table } from '../Table';
import { FixedBankerCeme, PotCeme, RotatingBankerCeme } from './Ceme';

beforeAll(() => setStage());

/** A table for four. `token` is what the lobby hands to it: the club, and the limits of a bet against the banker. */
const setup = { tableInfo: { maxPersons: 4 }, token: { ucid: 1, forcedBet: '1000/100000' } };
/** The list of the seats, with their wallets; `banker` is the seat that has the bank. The player sits on seat 0. */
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

/**
 * The hands of a round of ceme pot. Tiles are numbers as in `TileId`: 27 is the double six, 0 the double blank. `win`
 * is what a player gets of the pot, `winFinal` that less what he has paid into it.
 */
const potPlayers = [
  { seatId: 0, cards: [27, 0], score: 2, win: 0, wallet: 18_500, winFinal: -1500 },
  { seatId: 1, cards: [20, 19], score: 9, win: 4500, wallet: 23_000, winFinal: 3000 },
  { seatId: 2, cards: [1, 3], score: 3, win: 0, wallet: 9000, winFinal: -1500 },
];
/** The beginning of the round. Servers call what each player pays into the pot `name`. */
const potInfo: Said = ['gameInfo', { roundId: 31, forcedBet: { name: 1500 } }];
const potDeal: Said = ['deal', { seatId: 0, cards: [27, 0], countDownSeconds: 10 }];
/**
 * A round of ceme pot. The 1,500 chips that each player pays into the pot have left his wallet already. The last value
 * of "result" is true where it is told again to a player who comes back.
 */
const potRound: Said[] = [
  potInfo,
  seats([18_500, 18_500, 9000]),
  state('PLACEBET'),
  ['betInfo', { totalPot: 4500, bet: 1500 }],
  state('ANIMATION'),
  potDeal,
  state('SHOWDOWN'),
  ['result', { players: potPlayers }, false],
];
const untilDeal = potRound.slice(0, potRound.indexOf(potDeal) + 1);
const openPot = () => openTable(PotCeme, GameType.PotCeme, setup);

test('ceme pot ends the same wherever the line was cut', () =>
  expectSameAfterCuts({
    open: openPot,
    before: potRound.slice(0, 2),
    round: potRound.slice(2),
    rejoin: (happened) => [
      potInfo,
      seats([18_500, lastSaid(happened, 'result').length ? 23_000 : 18_500, 9000]),
      ...lastSaid(happened, 'stateChange'),
      ...lastSaid(happened, 'betInfo'),
      ...lastSaid(happened, 'deal').map(([event, deal]): Said => [event, { ...(deal as object), rejoin: 1 }]),
      ...lastSaid(happened, 'result').map(([event, result]): Said => [event, result, true]),
    ],
  }));

test('a page that is told the result before the list of the seats shows what the player has lost', async () => {
  const { tell, words } = await openPot();
  await play({ tell }, [potInfo, ...potRound.slice(potRound.indexOf(potDeal)), seats([18_500, 23_000, 9000])]);
  // The player on seat 2 has lost as much.
  expect(words().filter((text) => text === '-1,500')).toHaveLength(2);
});

test('the pot goes to the one winner, though events come twice, a tile is unknown and a player has left', async () => {
  const sitting = await openPot();
  // No tile has the number 77, and nobody sits on seat 3 any more.
  const players = [...potPlayers.with(2, { ...potPlayers[2]!, cards: [1, 77] }), { ...potPlayers[0], seatId: 3 }];
  await play(
    sitting,
    potRound.with(-1, ['result', { players }, false]).flatMap((event) => [event, event]),
  );
  const pointsAndAmounts = sitting.words().filter((text) => /^[+-]?[\d,]+( pts)?$/i.test(text));
  // The player's own points are in capitals. On the free seat only the hand and its result are left.
  expect(pointsAndAmounts).toEqual([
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

test('a jackpot is celebrated at the seat of its winner, whom the result names by his seat alone', async () => {
  const sitting = await openTable(PotCeme, GameType.PotCeme, { ...setup, isJackpotEnabled: true });
  await play(sitting, potRound.slice(0, -1));
  sitting.tell(['result', { players: potPlayers.with(1, { ...potPlayers[1]!, jackpotWin: 4400 } as never) }, false]);
  // The three hands open first, one a second.
  await passSeconds(4);
  expect(sitting.words()).toContain('+4,400');
});

test('the label "banker" is at the seat of the banker; without one, only a fixed bank has it', async () => {
  const labelled = ({ table }: Sitting<Table>) =>
    table.users.filter(({ frmSeat }) => frmSeat.getChildByLabel('bankerLabel')?.visible).map(({ seatId }) => seatId);
  const rotating = await openTable(RotatingBankerCeme, GameType.RotatingBankerCeme, setup);
  const fixed = await openTable(FixedBankerCeme, GameType.FixedBankerCeme, setup);
  rotating.tell(seats([5000, 5000, 5000], 2), state('PLACEBET'), ['requestBet', { countDownSeconds: 15 }]);
  expect(labelled(rotating)).toEqual([2]);
  // The player on the first seat, which has the bank at ceme fixed, is asked here for his bet against the banker.
  expect(rotating.words()).toContain('BANKER BET');
  for (const { tell } of [rotating, fixed]) {
    tell(state('JOIN'), ['seatSummary', [null, null, null, null]], ['needBanker']);
  }
  expect([labelled(rotating), labelled(fixed)]).toEqual([[], [0]]);
});

/** Opens a table at which the player's two tiles are dealt, under the cover that his finger slides off. */
async function openCovered() {
  const sitting = await openPot();
  await play(sitting, untilDeal);
  const cover = sitting.table.frmTable!.getChildByLabel('cardback', true)!;
  const finger = (type: 'pointerdown' | 'globalpointermove', x: number) =>
    cover.emit(type, { pointerId: 1, button: 0, getLocalPosition: () => new Point(x, 0) } as never);
  return { ...sitting, cover, finger };
}

test('the cover follows the finger and jumps back; moved by 300, it shows the tiles and tells the server', async () => {
  const { cover, finger, sent, words } = await openCovered();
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
])('when %s the cover goes, and nothing is sent, also while the tiles are still on their way', async (_, happen) => {
  const covered = await openCovered();
  const dealing = await openPot();
  dealing.tell(...untilDeal);
  for (const sitting of [covered, dealing]) {
    happen(sitting);
    await comeToRest();
    expect([sitting.button('cardback'), sitting.sent('cardPeeked')]).toEqual([undefined, []]);
  }
});
