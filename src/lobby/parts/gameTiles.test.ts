import { beforeEach, expect, test, vi } from 'vitest';
import { $app } from '../../app/app';
import { GameType, gamesOf, TourneyKind } from '../../app/GameType';
import { offeredGames } from './gameTiles';

vi.stubGlobal('BUILD_SETTINGS', {});
await import('../../app/settings');

/** The permission of a club that offers all games of the lobby. The service may send a game's number as a text. */
const everything = [
  ...gamesOf('Holdem1', 'Holdem3', 'Holdem6', 'PotCeme', 'RotatingBankerCeme', 'FixedBankerCeme', 'DominoQQ'),
  ...gamesOf('BankerPoker', 'PokerCeme', 'LudoKing'),
  String(GameType.Masuk11),
];
const flags = { ...$app.lgParamSetting, showTourney: 1, showAOF: 1 };
beforeEach(() => {
  Object.assign($app, { lgParamSetting: flags, isPokerOnly: false });
});

/** The name of a number in `GameType` or `TourneyKind`. */
const nameOf = (numbers: Record<string, number>, wanted: number) =>
  Object.keys(numbers).find((name) => numbers[name] === wanted);

/** The tiles of a club by groups. Behind a game's name stands "aof" for all-in-or-fold, or the kind of tournament. */
const offer = (permission: (number | string)[]) =>
  offeredGames(permission).map(({ tiles }) =>
    tiles
      .map(({ gid, aof, tourneyType }) =>
        [nameOf(GameType, gid), aof ? 'aof' : nameOf(TourneyKind, tourneyType)].filter(Boolean).join(' '),
      )
      .join(', '),
  );

test.each<[title: string, permission: (number | string)[], settings: object, groups: string[]]>([
  [
    'every game, in each group the tournaments first and all-in-or-fold last',
    everything,
    {},
    [
      'Holdem1, DominoQQ, RotatingBankerCeme, FixedBankerCeme',
      'Holdem1 mtt, Holdem1 spng, Holdem6, Holdem3, Holdem1 aof, Holdem6 aof',
      'BankerPoker',
      'Masuk11, PotCeme, PokerCeme',
      'DominoQQ mtt, DominoQQ spng, LudoKing',
    ],
  ],
  [
    'the games of the club only',
    gamesOf('Holdem3', 'DominoQQ'),
    {},
    ['DominoQQ', 'Holdem3', 'DominoQQ mtt, DominoQQ spng'],
  ],
  ['no games in a club without any', [], {}, []],
  [
    'only the games of `POKER_ONLY` in the edition for poker alone',
    everything,
    { isPokerOnly: true },
    ['Holdem1', 'Holdem1 mtt, Holdem1 spng, Holdem6, Holdem3, Holdem1 aof, Holdem6 aof', 'BankerPoker'],
  ],
  [
    'neither tournaments nor all-in-or-fold where the launch has switched them off',
    gamesOf('Holdem1', 'Holdem6', 'DominoQQ'),
    { lgParamSetting: { ...flags, showTourney: 0, showAOF: 0 } },
    ['Holdem1, DominoQQ', 'Holdem6'],
  ],
])('the lobby offers %s', (_, permission, settings, groups) => {
  Object.assign($app, settings);
  expect(offer(permission)).toEqual(groups);
});
