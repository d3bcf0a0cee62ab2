import { expect, test } from 'vitest';
import { readCards } from '../../../service/tables/room/cards';
import { GameType } from '../../app/GameType';
import type { GameId } from '../../wire/basics';
import type { MasukResultPlayer } from '../../wire/masuk';
import { masukGame } from './games';
import { handResults } from './results';

/** What the result tells of a hand that was laid in tiers: one card stands for all. */
const laid = { cardLevels: [readCards('AS')] };
/** What the result tells of a hand that was claimed. */
const claim = { cardCombo: readCards('AS') };
/** What the results have where nothing is shown. */
const nothing = undefined;

/**
 * `own` and `other` are what the server tells of user 100 and of user 101, with the bottom tier first; the `detail` of
 * `own` is what user 101 has won from user 100. The `viewer` is user 100, or user 7, who only watches. `shown` has for
 * each hand the points beside its rows, from the top one, and then the total. The points of a claim stand beside the
 * lowest row. At 4 treasures an opponent's rows have 1, 0 or -1 for won, tied or lost. Some hands have the total alone,
 * as the player's own at 4 treasures and 3 pic switch.
 */
test.each<[title: string, GameId, own: object, other: object, viewer: number, shown: unknown[][]]>([
  [
    'tiers against an opponent',
    GameType.Masuk5,
    { ...laid, levelSum: [30, -10, 5], detail: [{ seatId: 1, ...laid, levelWin: [-1, 1] }] },
    { ...laid, levelSum: [9, 9, 9] },
    100,
    [
      [5, -10, 30, 25],
      [0, 1, -1, 0],
    ],
  ],
  [
    'a claim of the player',
    GameType.Masuk11,
    // A claimed hand has no points of tiers: the 7 is not shown.
    { ...claim, levelSum: [7], comboSum: 4, detail: [{ seatId: '1', ...laid, levelWin: [], comboWin: '-4' }] },
    laid,
    100,
    [
      [nothing, nothing, 4, 4],
      [0, 0, -4, -4],
    ],
  ],
  [
    'an opponent’s claim',
    GameType.Masuk2,
    { ...laid, comboSum: -4, detail: [{ seatId: 1, levelWin: [], comboWin: 4 }] },
    claim,
    100,
    [
      [0, 0, -4, -4],
      [nothing, nothing, 4, 4],
    ],
  ],
  [
    '4 treasures',
    GameType.Masuk8,
    { ...laid, levelSum: [0.1, 0.2], detail: [{ seatId: 1, levelWin: [-5, 0], levelStatus: [-1, 0] }] },
    laid,
    100,
    [[0.3], [0, -1, -5]],
  ],
  [
    '3 pic switch',
    GameType.Masuk9,
    { ...laid, levelSum: [2], detail: [{ seatId: 1, ...laid, levelWin: [-2] }] },
    laid,
    100,
    [[2], [-2, -2]],
  ],
  [
    'a watcher',
    GameType.Masuk5,
    { ...laid, levelSum: [1, 2, 3] },
    { ...laid, levelSum: [-1, -2, -3] },
    7,
    [
      [3, 2, 1, 6],
      [-3, -2, -1, -6],
    ],
  ],
  [
    'a watcher of 4 treasures',
    GameType.Masuk8,
    { ...laid, levelSum: [1, 1] },
    { ...laid, levelSum: [-1, -1] },
    7,
    [[2], [-2]],
  ],
])('%s', (_, gameId, own, other, viewer, shown) => {
  const players = [
    { uid: '100', seatId: 0, ...own },
    { uid: 101, seatId: 1, ...other },
  ] as MasukResultPlayer[];
  expect(handResults(masukGame(gameId), players, viewer).map(({ tiers, total }) => [...tiers, total])).toEqual(shown);
});
