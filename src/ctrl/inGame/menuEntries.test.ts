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
const inRound = { ucid: 1, offTopUpInRound: 1 } as const;
const withdrawal = { ucid: 1, canWithdraw: 1 } as const;

/** Writes the entries in their order; those that can't be pressed in brackets. */
function written(...of: Parameters<typeof menuEntries>): string {
  const order = ['newAddGame', 'standUp', 'topUp', 'withdraw', 'cancelWithdraw', 'sitOut', 'gameInfo', 'gameSettings'];
  const entries: Record<string, string | undefined> = menuEntries(...of);
  const shown = [...order, 'leaveRoom'].filter((entry) => entries[entry]);
  return shown.map((entry) => (entries[entry] === 'disabled' ? `(${entry})` : entry)).join(' ');
}

it.each([
  ['a spectator', { seated: false }, 'newAddGame gameSettings leaveRoom'],
  ['a player', {}, 'newAddGame standUp topUp gameSettings leaveRoom'],
  ['one who will stand up', { willStandUp: true }, 'newAddGame (standUp) (topUp) gameSettings (leaveRoom)'],
  ['no top-up in a hand', { token: inRound }, 'newAddGame standUp (topUp) gameSettings leaveRoom'],
  [
    'a rule that is off',
    { token: { ucid: 1, offTopUpInRound: '0' } },
    'newAddGame standUp topUp gameSettings leaveRoom',
  ],
  ['but after a fold', { token: inRound, isFold: true }, 'newAddGame standUp topUp gameSettings leaveRoom'],
  ['or while waiting', { token: inRound, selfStatus: 'occupied' }, 'newAddGame standUp topUp gameSettings leaveRoom'],
  [
    'or between hands, also on the way out',
    { token: inRound, status: 'SHOWDOWN', willStandUp: true },
    'newAddGame (standUp) topUp gameSettings (leaveRoom)',
  ],
  ['withdrawals', { token: withdrawal }, 'newAddGame standUp topUp withdraw gameSettings leaveRoom'],
  [
    'a withdrawal on its way',
    { token: withdrawal, withdrawPending: true },
    'newAddGame standUp topUp cancelWithdraw gameSettings leaveRoom',
  ],
  ['ggniu', { gameId: GameType.ggniu }, 'newAddGame standUp topUp gameInfo gameSettings leaveRoom'],
] as const)('%s', (_, change, entries) => {
  expect(written(tableWith(change as unknown as Partial<MenuTable>))).toBe(entries);
});

it.each([
  ['not known yet', undefined, ''],
  ['one bullet', { bullets: 1, balanceBullets: 1 }, ''],
  ['none left', { bullets: 3, balanceBullets: 0 }, ''],
  ['two left', { bullets: 3, balanceBullets: 2 }, 'topUp '],
])('at a tournament nobody stands up; bullets: %s', (_, tourney, topUp) => {
  expect(written(tableWith({ isTournament: 1 }), tourney)).toBe(`newAddGame ${topUp}sitOut gameSettings leaveRoom`);
});

it('lets players sit out where the edition does', () => {
  $app.velkarmode = false;
  expect(written(tableWith({}))).toBe('newAddGame standUp topUp sitOut gameSettings leaveRoom');
  for (const gameId of gamesOf('DominoQQ', 'BankerPoker'))
    expect(written(tableWith({ gameId }))).toBe('newAddGame standUp topUp gameSettings leaveRoom');
});

it('leaves top-ups out where the launch does', () => {
  $app.lgParamSetting.showTableTopup = 0;
  expect(written(tableWith({}))).toBe('newAddGame standUp gameSettings leaveRoom');
});

it.each([
  ['video poker', GameType.videoPoker, ['newAddGame', 'leaveRoom']],
  ['ludo', GameType.LudoKing, ['newAddGame', 'leaveRoom', 'gameSettings']],
] as const)('without seats: %s', (_, gameId, entries) => {
  expect(Object.keys(commonEntries(gameId))).toEqual(entries);
});

it.each<[string, Partial<MenuTable>, object]>([
  ['a player who sits out may withdraw', { token: withdrawal, isSitOut: true }, { withdraw: 'enabled' }],
  [
    'so may one at any game',
    { token: withdrawal, gameId: GameType.Masuk2, withdrawPending: true },
    { cancelWithdraw: 'enabled' },
  ],
  ['domino qq tops up in the middle of a hand', { token: inRound, gameId: GameType.DominoQQ }, { topUp: 'enabled' }],
  ['its tournaments let him sit out', { gameId: GameType.DominoQQ, isTournament: 1 }, { sitOut: 'enabled' }],
])('in the own profile %s', (_, change, entries) => {
  expect(menuEntries(tableWith(change), undefined, 'quickMenu')).toMatchObject(entries);
});
