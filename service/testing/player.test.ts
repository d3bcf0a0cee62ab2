// @vitest-environment node

import io from 'socket.io-client';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { GameType } from '../../src/app/GameType';
import { createService, type Service } from '../app';
import { logIn } from './player';

/**
 * One service serves all the tests below, so tables, accounts and sessions carry over from one
 * test to the next.
 */
let service: Service;
let host: string;
let tableId: number;
beforeAll(async () => {
  service = await createService({ speed: 40 });
  host = `http://localhost:${service.port}`;
  const tables = [...service.world.tables.values()];
  // A free seat must remain beside the bots, or nobody could sit down; with no such table the id
  // falls back to 0.
  tableId = tables.find(({ item, bots }) => item.gameID === GameType.Holdem1 && item.maxPersons > bots)?.id ?? 0;
});
afterAll(() => service.close());

test('a player sits down among the bots, plays a hand, drops out and finds the seat again', async () => {
  const ann = await logIn(host, 'ann');
  const play = {
    // Checks when that costs nothing and folds otherwise, so that no turn has to run out.
    turn: ({ betLimit }: { betLimit?: { canCheck: unknown } }) =>
      ({ command: betLimit?.canCheck ? 'check' : 'fold' }) as const,
  };
  const table = await ann.join(tableId, play);
  const [{ seatInfo }] = await table.wait('newObserver');
  const seatId = seatInfo.find(({ status }) => status === 'empty')?.seatId ?? -1;
  await table.sitDown(seatId);
  // Only a result that lists ann counts, since a hand may end in which she had no part; its `rid`
  // is looked up after the return.
  const [{ rid }] = await table.wait('result', ({ players }) => players.some(({ uid }) => uid === ann.uid));
  // Unlike `leave`, this sends no `leaveTable`, so the seat stays hers.
  table.drop();

  const annAgain = await logIn(host, 'ann');
  expect(service.world.rooms.openTables(ann.uid)).toEqual([{ tableId, clubId: ann.clubId, gid: GameType.Holdem1 }]);
  const again = await annAgain.join(tableId, play);
  // The table says that the player has joined again.
  expect(again.heard[0]?.args).toEqual([{ code: '00-04-001' }]);
  // Nobody calls `sitDown` on the new connection, so the seat is known only from what the table
  // sent.
  expect(again.seatId).toBe(seatId);

  const { players } = await annAgain.ask('getOneRound.php', { tid: tableId, rid });
  expect(players.find(({ detail }) => detail.isSelf)?.detail.selfCards).toHaveLength(2);
  again.leave();
});

// A table answers 00-04-002 to those whom it does not let in.
test('nobody joins with the token of somebody else', async () => {
  const [ben, eve] = [await logIn(host, 'ben'), await logIn(host, 'eve')];
  const { token } = await ben.join(tableId);
  // A bare socket is used because `join` in the helper would fetch a token of eve's own and throw
  // on a refusal.
  const socket = io(host, { path: `/${token.machine}`, transports: ['websocket'], forceNew: true });
  const answer = new Promise((resolve) => socket.once('joinResult', resolve));
  const session = service.world.sessionsOf(service.world.account(eve.uid) as never)[0];
  // The session comes after the spread token: ben's token goes out with the session of eve.
  socket.emit('joinTable', tableId, { ...token, _sessid: session?.id, rebuild: 0 });
  expect(await answer).toEqual({ code: '00-04-002' });
  socket.close();
});

test('video poker needs no session in its token, but a pass that was made up lets nobody in', async () => {
  const tid = [...service.world.tables.values()].find(({ gameId }) => gameId === GameType.videoPoker)?.id ?? 0;
  const vic = await logIn(host, 'vic');
  // The client's versions, `vs` and `fuv`, don't matter here.
  const { token, machine } = await vic.ask('getToken.php', { tid, ucid: vic.clubId, vs: '', fuv: '' });
  // At video poker the code 31-04-000 says that the player has joined.
  const join = (pass: string) =>
    new Promise((resolve) => {
      const socket = io(host, { path: `/${machine}`, transports: ['websocket'], forceNew: true });
      socket.emit('joinTable', tid, { token: pass, gameId: GameType.videoPoker });
      // `close` returns the socket, which is truthy, so the promise resolves with the code.
      socket.on('joinResult', ({ code }: { code: string }) => resolve(socket.close() && code));
    });
  expect([await join(token), await join(`x${token}`)]).toEqual(['31-04-000', '00-04-002']);
});
