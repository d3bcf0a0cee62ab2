import { expect, test, vi } from 'vitest';
import type { MyClubsInfo } from '../wire/http/lobby';
import { $app } from './app';
import { GameType, MiniGameType } from './GameType';
import { store } from './store';

vi.stubGlobal('BUILD_SETTINGS', {});
Object.assign($app, { mg: '1', getSid: () => store.get('sid') ?? '', gameTableFunc: {} });
await import('./extras');

test('the mini-game plays for the session and the club that the player is in', () => {
  const clubs = [1, 2, 3].map((id) => ({ id, permission: id === 3 ? [GameType.Holdem1] : [MiniGameType.bigSmall] }));
  Object.assign($app, {
    clubInfo: { getClubInfoById: (cid: number) => clubs.find(({ id }) => id === cid) },
    iniMiniGame: () => Object.assign($app, { minigameInstance: `${$app.getSid()} in ${store.get('cid')}` }),
    destroyMiniGame: () => Object.assign($app, { minigameInstance: undefined }),
  });
  const played = (sid: string, cid: number) => {
    store.set('sid', sid);
    store.set('cid', cid);
    $app.toggleMiniGame({ miniGame: 1 } as unknown as MyClubsInfo);
    return $app.minigameInstance;
  };
  expect([played('ann', 1), played('ann', 2), played('bob', 2), played('bob', 3), played('bob', 1)]).toEqual([
    'ann in 1',
    'ann in 2',
    'bob in 2',
    undefined,
    'bob in 1',
  ]);
});
