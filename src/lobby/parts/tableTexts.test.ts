/*
 * Checks the texts and the fill colour that a table gets in a list. Each case lays its changes
 * over one plain table, passes the result to `tableTexts` and names only the texts that matter to
 * it. The global and the awaited imports have to be ready before the first case runs.
 */
import { expect, test, vi } from 'vitest';
import { GameType } from '../../app/GameType';
import { MainMode, SubMode } from '../../app/StakesMode';
import type { ClubTableItem } from '../../wire/http/lobby';
import { tableTexts } from './tableTexts';

// Static imports run before any statement of this module, so what has to load after this global is
// set is imported with `await` below.
vi.stubGlobal('BUILD_SETTINGS', {});
await import('../../app/settings');
await import('../../app/texts/catalogue');

const blinds: NonNullable<ClubTableItem['modeInfo']> = {
  mainMode: MainMode.blinds,
  mainStake: [1000, 2000],
  subMode: SubMode.nothing,
  subStake: 0,
  position: 0,
};
/**
 * The merge is shallow: a `mainStake` given here replaces the whole pair, so `[50]` leaves a
 * single stake. `position` stays 0, expected as "BTN", unless a case sets 1 for "BB".
 */
const modeInfo = (change: Partial<typeof blinds>) =>
  ({ gameID: GameType.Holdem1, modeInfo: { ...blinds, ...change } }) as const;

// An ante that one player alone pays is written with the first stake added to it: 500 and 1000 are "1.5k". A sum below
// 1 is cut to one decimal.
test.each<[title: string, table: object, texts: object]>([
  ['blinds', modeInfo({}), { stake: '1k/2k', label: 'BLINDS', extra: '' }],
  ['the number of its game as text', { ...modeInfo({}), gameID: '1' }, { stake: '1k/2k', label: 'BLINDS' }],
  ['an ante', modeInfo({ mainMode: MainMode.ante, mainStake: [50] }), { stake: '50', label: 'ANTE' }],
  ['blinds and an ante', modeInfo({ subMode: SubMode.antes, subStake: 500 }), { extra: '500 ANTE' }],
  [
    'an ante of the big blind',
    modeInfo({ subMode: SubMode.oneAnte, subStake: 500, position: 1 }),
    { extra: 'BB 1.5k ANTE' },
  ],
  [
    'a small ante of the button',
    modeInfo({ mainStake: [0.25, 0.5], subMode: SubMode.oneAnte, subStake: 0.52 }),
    { extra: 'BTN 0.7 ANTE' },
  ],
  [
    'bets from cents to thousands',
    { gameID: GameType.Banker6plus, forcedBet: '0.5/1000' },
    { stake: '0.5/1k', label: 'MIN/MAX BET' },
  ],
  [
    'the least bet and the least bid',
    { gameID: GameType.ggniu, forcedBet: '10/1000' },
    { stake: '10/1k', label: 'STAKE' },
  ],
  ['an ante at domino qq', { gameID: GameType.DominoQQ, forcedBet: '5000' }, { stake: '5k', label: 'STAKE' }],
  [
    'a point, with jokers',
    { gameID: GameType.Masuk8, forcedBet: '1000', isJoker: 1, is82: 1 },
    { stake: '1k', label: 'PER POINT', extra: 'Joker + 82 Mode' },
  ],
  [
    'all limits',
    { capLimit: 2000, isAutoTopUp: 1, minBalanceChips: 10, isAutoWithdraw: 1, autoWithdrawLimit: 99 },
    { limits: '2k Bet Limit / 10 Auto Top / 99 Auto WD' },
  ],
  [
    'rules that are off',
    { isJoker: '0', isAutoTopUp: '0', isAutoWithdraw: '0', capLimit: '0' },
    { extra: '', limits: '' },
  ],
  [
    'stakes told only as a text',
    { gameID: GameType.Holdem1, modeInfo: [], forcedBet: '1/2' },
    { stake: '1/2', label: '' },
  ],
  ['no name', { id: 123 }, { name: 'Table #123' }],
  ['nobody', { sitPersons: 0 }, { fill: 'white' }],
  ['half the seats taken', { sitPersons: 3 }, { fill: 'green' }],
  ['more than half the seats taken', { sitPersons: 4 }, { fill: 'yellow' }],
  ['no free seat', { sitPersons: 6 }, { fill: 'red' }],
  ['no seats at all', { sitPersons: 0, maxPersons: 0 }, { fill: 'red' }],
])('a table with %s', (_, change, expected) => {
  // The changes come last, so they win over these values. With six seats, 3 players are a share of
  // 0.5 and still green, while 4 are about 0.67 and yellow. With no seats, 0/0 is NaN, which fails
  // both comparisons and ends at red.
  const table = {
    id: 1,
    gameID: GameType.Masuk2,
    isAoF: 0,
    name: '',
    forcedBet: '1',
    maxPersons: 6,
    sitPersons: 1,
    ...change,
  };
  // Fields that a case leaves out of `expected` are not compared.
  expect(tableTexts(table as ClubTableItem)).toMatchObject(expected);
});
