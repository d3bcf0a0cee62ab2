import { expect, test, vi } from 'vitest';
import type { MyClubsInfo } from '../wire/http/lobby';
import { $app } from './app';
import { GameType, MiniGameType } from './GameType';
import { store } from './store';

vi.stubGlobal('BUILD_SETTINGS', {});
// With an `mg` of "0", the mini-game would never start.
Object.assign($app, { mg: '1', getSid: () => store.get('sid') ?? '', gameTableFunc: {} });
await import('./extras');

test('the mini-game plays for the session and the club that the player is in', () => {
  // The third club offers no game of the mini-game.
  const clubs = [1, 2, 3].map((id) => ({ id, permission: id === 3 ? [GameType.Holdem1] : [MiniGameType.bigSmall] }));
  Object.assign($app, {
    clubInfo: { getClubInfoById: (cid: number) => clubs.find(({ id }) => id === cid) },
    iniMiniGame: () => Object.assign($app, { minigameInstance: `${$app.getSid()} in ${store.get('cid')}` }),
    destroyMiniGame: () => Object.assign($app, { minigameInstance: undefined }),
  });
  /** What the mini-game plays for once a player has come to a club. */
  const playedFor = (sid: string, cid: number) => {
    store.set('sid', sid);
    store.set('cid', cid);
    $app.toggleMiniGame({ miniGame: 1 } as unknown as MyClubsInfo);
    return $app.minigameInstance;
  };
  expect([
    playedFor('ann', 1),
    playedFor('ann', 2),
    playedFor('bob', 2),
    playedFor('bob', 3),
    playedFor('bob', 1),
  ]).toEqual(['ann in 1', 'ann in 2', 'bob in 2', undefined, 'bob in 1']);
});
