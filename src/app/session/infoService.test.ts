/*
 * Drives the info service through a fake socket, whose `on` keeps the handlers by event name in
 * `heard`, so that a test can call them as the server would. The queue for the lobby belongs to
 * the module and ends for good with `lobbyLoaded`.
 */
import { expect, test, vi } from 'vitest';
import { storeUser } from '../../testing/user';
import { $app } from '../app';
import { store } from '../store';

const heard: Record<string, (...values: unknown[]) => void> = {};
const socket = { on: (event: string, hear: () => void) => Object.assign(heard, { [event]: hear }), close() {} };
vi.mock('socket.io-client', () => ({ default: () => socket }));
// Loading the module puts the service on `$app`.
await import('./infoService');

test('while only ludo is open, every second attempt to connect again changes the server line', () => {
  storeUser({ userID: 5 });
  store.set('_sessid', 's');
  store.set('sid', 'u');
  const reconnectWSNetwork = vi.fn();
  Object.assign($app, { reconnectWSNetwork, gameTable: [{}] });
  $app.infoService.connect();
  // Attempts 2 and 4 are even, hence two calls.
  for (let attempt = 0; attempt < 4; attempt++) heard.reconnecting?.();
  expect(reconnectWSNetwork.mock.calls).toEqual([[true], [true]]);
  // Nothing changes without a table, or beside one with a socket of its own: only such a table has `hasHeartbeat`.
  for (const gameTable of [[], [{}, { hasHeartbeat: false }]]) {
    // An empty list fails on its length, the other because `false` isn't `undefined`.
    Object.assign($app, { gameTable });
    for (let attempt = 0; attempt < 4; attempt++) heard.reconnecting?.();
  }
  expect(reconnectWSNetwork).toHaveBeenCalledTimes(2);
  $app.infoService.disconnect();
});

test('seats and matches that are told while the lobby’s code is still on its way reach it once, in their order, and no other player', () => {
  storeUser({ userID: 5 });
  store.set('_sessid', 's');
  store.set('sid', 'u');
  $app.infoService.connect();
  const told: unknown[] = [];
  const hear = (message: unknown) => told.push(message);
  heard.playerMoved?.({ tid: 11 });
  // The next player logs in on the same page.
  storeUser({ userID: 6 });
  // Queued under player 6, whereas 11 was queued under player 5 and is dropped when the queue
  // runs.
  heard.playerMoved?.({ tid: 12 });
  heard.ludoKing?.({ type: 'roundList' });
  Object.assign($app, { tournamentFunc: { doPlayerMove: hear }, ludoKingEvents: { setLudoEvents: hear } });
  $app.infoService.lobbyLoaded();
  // The queue is gone, so this one is handled at once.
  heard.playerMoved?.({ tid: 13 });
  expect(told).toEqual([{ tid: 12 }, { type: 'roundList' }, { tid: 13 }]);
});
