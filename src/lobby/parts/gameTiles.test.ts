import { beforeEach, expect, test, vi } from 'vitest';
import { $app } from '../../app/app';
import { offeredGames } from './gameTiles';

vi.stubGlobal('BUILD_SETTINGS', {});
await import('../../app/settings');

/** The permission of a club that offers all these games, by their numbers. */
const everything = [1, 3, 6, '11', 12, 13, 14, 15, 16, 20, 51];
const flags = { ...$app.lgParamSetting, showTourney: 1, showAOF: 1 };
beforeEach(() => {
  Object.assign($app, { lgParamSetting: flags, isPokerOnly: false });
});

/** The tiles for a club's permissions: "1" is hold'em, "1a" all-in-or-fold, "1t" a tournament. */
const offer = (permission: (number | string)[]) =>
  offeredGames(permission).map(({ tiles }) =>
    tiles.map(({ gid, aof, showArea }) => `${gid}${aof ? 'a' : ''}${showArea === 'tourney' ? 't' : ''}`).join(' '),
  );

test.each<[string, (number | string)[], object, string[]]>([
  [
    'every game, the tournaments first and all-in-or-fold last',
    everything,
    {},
    ['1 15 13 14', '1t 1t 6 3 1a 6a', '16', '11 12 20', '15t 15t 51'],
  ],
  ['the games of the club only', [3, 15], {}, ['15', '3', '15t 15t']],
  ['no games in a club without any', [], {}, []],
  ['poker only', everything, { isPokerOnly: true }, ['1', '1t 1t 6 3 1a 6a', '16']],
  [
    'a launch without tournaments and all-in-or-fold',
    [1, 6, 15],
    { lgParamSetting: { ...flags, showTourney: 0, showAOF: 0 } },
    ['1 15', '6'],
  ],
])('the lobby offers %s', (_, permission, settings, expected) => {
  Object.assign($app, settings);
  expect(offer(permission)).toEqual(expected);
});
