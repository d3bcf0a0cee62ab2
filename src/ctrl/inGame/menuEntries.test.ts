import { beforeEach, expect, it } from 'vitest';
import { $app } from '../../app/app';
import { GameType, gamesOf } from '../../app/GameType';
import type { SeatStatus } from '../../wire/basics';
import type { LgParamSetting } from '../../wire/settings';
import { commonEntries, type MenuTable, menuEntries } from './menuEntries';

beforeEach(() => {
  $app.velkarmode = true;
  $app.pokerGameIds = gamesOf('Holdem1', 'Holdem3', 'Holdem6', 'Holdem10', 'BankerPoker', 'PokerCeme');
  $app.lgParamSetting = { showTableTopup: 1 } as LgParamSetting;
});

/** A table of hold'em at which the player sits and plays, with these changes. */
function tableWith({ selfStatus = 'playing', ...change }: Partial<MenuTable> & { selfStatus?: SeatStatus }) {
  const seats = { list: [{ status: selfStatus }] } as unknown as MenuTable['seats'];
  const table = {
    gameId: GameType.Holdem1,
    isTournament: 0,
    seated: true,
    selfSeatId: 0,
    seats,
    token: { ucid: 1 },
    ...change,
  };
  return table as MenuTable;
}
/** The token of a table whose menu lets no player top up while he still plays for the pot. */
const noTopUpInHand = { ucid: 1, offTopUpInRound: 1 } as const;
const withdrawal = { ucid: 1, canWithdraw: 1 } as const;

/** Writes the entries in their order; those that can't be pressed in brackets. */
function written(...args: Parameters<typeof menuEntries>): string {
  const order = ['newAddGame', 'standUp', 'topUp', 'withdraw', 'cancelWithdraw', 'sitOut', 'gameInfo', 'gameSettings'];
  const entries: Record<string, string | undefined> = menuEntries(...args);
  const shown = [...order, 'leaveRoom'].filter((entry) => entries[entry]);
  return shown.map((entry) => (entries[entry] === 'disabled' ? `(${entry})` : entry)).join(' ');
}

it.each([
  ['a spectator', { seated: false }, 'newAddGame gameSettings leaveRoom'],
  ['a player', {}, 'newAddGame standUp topUp gameSettings leaveRoom'],
  ['a player who will stand up', { willStandUp: true }, 'newAddGame (standUp) (topUp) gameSettings (leaveRoom)'],
  [
    'a player in a hand, where top-ups have to wait for its end',
    { token: noTopUpInHand },
    'newAddGame standUp (topUp) gameSettings leaveRoom',
  ],
  [
    'a player in a hand, where top-ups need not wait',
    { token: { ucid: 1, offTopUpInRound: '0' } },
    'newAddGame standUp topUp gameSettings leaveRoom',
  ],
  [
    'a player who has folded, where top-ups have to wait',
    { token: noTopUpInHand, isFold: true },
    'newAddGame standUp topUp gameSettings leaveRoom',
  ],
  [
    'a player who waits for the next hand',
    { token: noTopUpInHand, selfStatus: 'occupied' },
    'newAddGame standUp topUp gameSettings leaveRoom',
  ],
  [
    // Where top-ups have to wait for the end of a hand, only the hand decides, and not the wish to stand up.
    'a player between two hands who will stand up',
    { token: noTopUpInHand, status: 'SHOWDOWN', willStandUp: true },
    'newAddGame (standUp) topUp gameSettings (leaveRoom)',
  ],
  [
    'a player who may withdraw chips',
    { token: withdrawal },
    'newAddGame standUp topUp withdraw gameSettings leaveRoom',
  ],
  [
    'a player whose withdrawal is on its way',
    { token: withdrawal, withdrawPending: true },
    'newAddGame standUp topUp cancelWithdraw gameSettings leaveRoom',
  ],
  ['a player of ggniu', { gameId: GameType.ggniu }, 'newAddGame standUp topUp gameInfo gameSettings leaveRoom'],
] as const)('the menu of %s', (_, change, entries) => {
  expect(written(tableWith(change as unknown as Partial<MenuTable>))).toBe(entries);
});

// Bullets are the stacks of chips that an entry has, and `balanceBullets` those that the player has not taken yet.
it.each([
  ['unknown as yet', undefined, ''],
  ['one in all', { bullets: 1, balanceBullets: 1 }, ''],
  ['none left', { bullets: 3, balanceBullets: 0 }, ''],
  ['two left', { bullets: 3, balanceBullets: 2 }, 'topUp '],
])('a player at a tournament can’t stand up, and tops up only with several bullets: %s', (_, tourney, topUp) => {
  expect(written(tableWith({ isTournament: 1 }), tourney)).toBe(`newAddGame ${topUp}sitOut gameSettings leaveRoom`);
});

it('the menu of the older editions lets players sit out at hold’em, but not at domino qq and banker poker', () => {
  $app.velkarmode = false;
  expect(written(tableWith({}))).toBe('newAddGame standUp topUp sitOut gameSettings leaveRoom');
  for (const gameId of gamesOf('DominoQQ', 'BankerPoker'))
    expect(written(tableWith({ gameId }))).toBe('newAddGame standUp topUp gameSettings leaveRoom');
});

it('the menu has no top-up where the launch has switched it off', () => {
  $app.lgParamSetting.showTableTopup = 0;
  expect(written(tableWith({}))).toBe('newAddGame standUp gameSettings leaveRoom');
});

it.each([
  ['video poker', GameType.videoPoker, ['newAddGame', 'leaveRoom']],
  ['ludo', GameType.LudoKing, ['newAddGame', 'leaveRoom', 'gameSettings']],
] as const)('the menu of a table without seats: %s', (_, gameId, entries) => {
  expect(Object.keys(commonEntries(gameId))).toEqual(entries);
});

it.each<[title: string, change: Partial<MenuTable>, entries: object]>([
  ['a player who sits out may withdraw', { token: withdrawal, isSitOut: true }, { withdraw: 'enabled' }],
  [
    'a player of masuk may cancel his withdrawal',
    { token: withdrawal, gameId: GameType.Masuk2, withdrawPending: true },
    { cancelWithdraw: 'enabled' },
  ],
  [
    // At a cash table of domino qq, only the table's own menu makes a player wait for the end of the hand.
    'a player of domino qq may top up in the middle of a hand',
    { token: noTopUpInHand, gameId: GameType.DominoQQ },
    { topUp: 'enabled' },
  ],
  [
    'a player at a tournament of domino qq may sit out',
    { gameId: GameType.DominoQQ, isTournament: 1 },
    { sitOut: 'enabled' },
  ],
])('in his own profile %s', (_, change, entries) => {
  expect(menuEntries(tableWith(change), undefined, 'quickMenu')).toMatchObject(entries);
});
