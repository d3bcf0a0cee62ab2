// @vitest-environment node

import { once } from 'node:events';
import { connect } from 'node:net';
import io from 'socket.io-client';
import type { InlineConfig } from 'vite';
import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest';
import { GameType } from '../src/app/GameType';
import { createService, type Service } from './app';
import { arenas } from './ludo/arenas';
import type { Match } from './ludo/match';
import { ClubId } from './model';
import { logIn } from './testing/player';

/** The number of a hold'em table in the Global Lobby. */
const TABLE = 103;

let service: Service;
let host: string;
beforeAll(async () => {
  service = await createService({ speed: 20 });
  host = `http://localhost:${service.port}`;
});
afterAll(() => service.close());

// biome-ignore lint/suspicious/noExplicitAny: a test looks at replies as they come
type Reply = any;

async function ask(endpoint: string, fields: Record<string, string | number> = {}): Promise<Reply> {
  const body = new URLSearchParams(Object.entries(fields).map(([name, value]) => [name, String(value)]));
  const reply = await fetch(`${host}/mem/${endpoint}`, { method: 'POST', body });
  return reply.json();
}
const login = async (acc: string): Promise<Reply> => ask('login.php', { acc, pwd: 'x' });
/** Sends an order for trouble as curl does. */
const order = (path: string, body: object, moreHeaders = {}) => {
  const headers = { 'Content-Type': 'application/x-www-form-urlencoded', ...moreHeaders };
  return fetch(host + path, { method: 'POST', headers, body: JSON.stringify(body) });
};

function info(uid: number, _sessid: string, options = {}) {
  return io(host, { path: '/info', transports: ['websocket'], forceNew: true, query: { uid, _sessid }, ...options });
}
const next = (socket: SocketIOClient.Socket, event: string) =>
  new Promise<Reply>((resolve) => socket.once(event, resolve));

test('a new player finds a game, picks a stake and is shown to a table with what he can afford', async () => {
  const { _sessid, user } = await login('ann');
  const cid = user.iniClubID;
  const { clubs } = await ask('getMyClubs.php', { _sessid });
  expect(clubs.find((club: Reply) => club.id === cid)).toMatchObject({ credit: 5000, name: 'Global Lobby' });

  // With `aof` 1 these would be the tables where players go all in or fold.
  const { tables: stakes } = await ask('getQJoinList.php', { _sessid, cid, gid: GameType.Holdem1, aof: 0 });
  const stake = stakes.find((row: Reply) => row.tbExCode === 'IDR');
  const { tid } = await ask('getQJoinTableID.php', { _sessid, cid, gid: GameType.Holdem1, aof: 0, key: stake.key });
  const { token } = await ask('getToken.php', { _sessid, tid, ucid: cid });
  const seat = { tid, seat: 0, isTopUp: 0, token: encodeURIComponent(token) };
  const limits = await ask('getRangeChips.php', { _sessid, ...seat });
  expect(limits).toMatchObject({ minChips: stake.buyIn, tbExCode: 'IDR', userExCode: 'USD', balance: 5000 });
  expect(limits.maxChips).toBeGreaterThan(limits.minChips);
  // Nobody else can buy chips with her pass.
  const other = await login('rosa');
  expect(await ask('getRangeChips.php', { _sessid: other._sessid, ...seat })).toHaveProperty('errCode');
});

test('a credit is exact to the cent and never below zero', async () => {
  const { user } = await login('penny');
  const { world } = service;
  const account = world.account(user.userID);
  if (!account) throw new Error('no account');
  for (let i = 0; i < 10; i++) world.change(account, ClubId.globalLobby, -0.1);
  expect(world.credit(account, ClubId.globalLobby)).toBe(4999);
  expect(world.change(account, ClubId.globalLobby, -4999.01)).toBe(false);
  // 80 rupiah are half a cent: 160 taken out at once and put back in halves must not become more.
  for (const rupiah of [-160, 80, 80]) world.change(account, ClubId.globalLobby, world.exchange(rupiah, 'IDR', 'USD'));
  expect(world.credit(account, ClubId.globalLobby)).toBe(4998.99);
});

test('the second device asks first, then the first one is told at its next request', async () => {
  const first = await login('bob');
  const socket = info(first.user.userID, first._sessid);
  expect(Math.abs((await next(socket, 'serverTime')) - Date.now())).toBeLessThan(2000);

  const second = await login('bob');
  expect(second.duplicateUser).toBe(1);
  expect(await ask('getInfo.php', first)).toHaveProperty('user');
  await ask('kickAndLogin.php', second);
  // 9000 says that another device has taken over.
  expect(await ask('getInfo.php', first)).toMatchObject({ errCode: 9000 });
  expect(await ask('getInfo.php', second)).toHaveProperty('user');
  socket.close();
});

test('an ended session is refused by the requests and by the socket', async () => {
  const { _sessid, user } = await login('carl');
  const socket = info(user.userID, _sessid);
  await next(socket, 'serverTime');
  const error = next(socket, 'error');
  await order('/faults/session', { acc: 'carl' });
  expect(await error).toBe('Authentication error');
  expect(await ask('getInfo.php', { _sessid })).toEqual({ isLogout: 1 });
  const again = info(user.userID, _sessid);
  expect(await next(again, 'error')).toBe('Authentication error');
  for (const one of [socket, again]) one.close();
});

test('a restart of the service keeps everybody logged in, and at his table', async () => {
  const { _sessid, user } = await login('dora');
  const socket = info(user.userID, _sessid, { reconnectionDelay: 50, reconnectionDelayMax: 50 });
  await next(socket, 'serverTime');
  await order('/faults/outage', { ms: 200 });
  await next(socket, 'disconnect');
  await next(socket, 'serverTime');
  socket.close();

  const table = { kind: 'table', uid: 1, tableId: TABLE, clubId: ClubId.globalLobby } as const;
  const tablePass = service.world.grant(table);
  const withdrawalPass = service.world.grant({ ...table, kind: 'withdraw', units: 1, max: 50 });
  const restarted = await createService();
  expect(restarted.world.session(_sessid)?.uid).toBe(user.userID);
  // Somebody else has registered this name, and has a password, since the session began.
  const staleSession = service.world.startSession(service.world.addAccount({ acc: 'dana' }));
  restarted.world.addAccount({ acc: 'dana', password: 'chosen since' });
  expect(restarted.world.session(staleSession.id)).toBeUndefined();
  expect(restarted.world.pass('table', tablePass)).toEqual(table);
  // What moves money has to be allowed anew.
  expect(restarted.world.pass('withdraw', withdrawalPass)).toBeUndefined();
  await restarted.close();
});

test('where no key can be kept, sessions hold until the service ends', async () => {
  vi.resetModules();
  const readOnly = () => {
    throw new Error('read-only');
  };
  vi.doMock('node:fs', () => ({ existsSync: () => false, mkdirSync: readOnly }));
  const alarm = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { seal, unseal } = await import('./seal');
  expect(unseal('session', seal('session', 'ann'))).toBe('ann');
  expect(alarm).toHaveBeenCalledOnce();
  alarm.mockRestore();
});

test('a player with a long name gets to a table', async () => {
  // The name is in the session's id, which gets longer than other texts may be.
  const player = await logIn(host, 'ผู้เล่นคนหนึ่งจากกรุงเทพมหานครที่มีชื่อยาวมาก');
  (await player.join(TABLE)).leave();
});

test('nobody can forge a session or a table pass', async () => {
  const { world } = service;
  // A sealed text has a random id, its content and a signature, with dots between them.
  const coded = (text: string) => Buffer.from(text).toString('base64url');
  const pass = JSON.stringify({ kind: 'table', uid: 1, tableId: TABLE, clubId: ClubId.globalLobby });
  const signature = world.grant(JSON.parse(pass)).split('.').at(-1);
  expect(world.session(`x.${coded('ann')}`)).toBeUndefined();
  expect(world.pass('table', `x.${coded(pass)}`)).toBeUndefined();
  expect(world.pass('table', `x.${coded(pass)}.${signature}`)).toBeUndefined();
  // A session holds the player's name, which may be anything: even then it is no table pass.
  expect(world.pass('table', world.startSession(world.addAccount({ acc: pass })).id)).toBeUndefined();
});

test('another site neither orders trouble nor reads the files of the project', async () => {
  const refused = await order('/faults', { status: 500 }, { Origin: 'https://elsewhere.example' });
  expect(refused.status).toBe(403);
  expect((await order('/faults/terse', { on: false }, { Origin: host })).status).toBe(200);
  const allowedOrigin = async (path: string) => (await fetch(host + path)).headers.get('Access-Control-Allow-Origin');
  // Clients at any address may read what the service itself answers.
  expect([await allowedOrigin('/downloadlink.php'), await allowedOrigin('/package.json')]).toEqual(['*', null]);
});

test.each([
  ['a session that came twice', 'getInfo.php', '_sessid=a&_sessid=b', '{"isLogout":1}'],
  ['a record for a name', 'login.php', 'acc[x]=ann&pwd=x', '{"errCode":3,"errMsg":"Wrong username or password."}'],
  ['half an escape in the address', '%zz', '', "Failed to decode param '%zz'"],
])('a broken request is answered, and nobody is alarmed: %s', async (_, endpoint, body, answer) => {
  const alarm = vi.spyOn(console, 'error');
  const headers = { 'Content-Type': 'application/x-www-form-urlencoded' };
  const reply = await fetch(`${host}/mem/${endpoint}`, { method: 'POST', headers, body });
  expect(await reply.text()).toBe(answer);
  expect(alarm).not.toHaveBeenCalled();
  alarm.mockRestore();
});

test('a page that closes while it connects leaves the service to the others', async () => {
  const upgrade = (path: string) =>
    `GET ${path} HTTP/1.1\r\nHost: x\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n\r\n`;
  // A path with a header of Vite's own sockets; "X:" hides what the request adds to it.
  const reload = '/ HTTP/1.1\r\nSec-WebSocket-Protocol: vite-hmr\r\nX:';
  // "//x:y" can't be read as an address.
  for (const path of ['/nowhere', '//x:y', '/info', reload]) {
    const socket = connect(service.port, '127.0.0.1');
    socket.write(upgrade(path), () => socket.resetAndDestroy());
    await once(socket, 'close');
  }
  expect(await ask('getMarquee.php')).toHaveProperty('items');
});

test('with Vite, too, an odd upgrade leaves the service to the others', async () => {
  vi.doMock('vite', async (original) => {
    const { createServer } = await original<typeof import('vite')>();
    // Vite prepares no libraries for pages here: it would replace those of a service that runs beside the tests.
    const bare = { configFile: false, optimizeDeps: { noDiscovery: true } } as const;
    return { createServer: (options: InlineConfig) => createServer({ ...options, ...bare }) };
  });
  const reloading = await createService({ client: 'vite' });
  const upgrade = 'HTTP/1.1\r\nHost: localhost\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n';
  const ping = 'Sec-WebSocket-Protocol: vite-ping\r\nSec-WebSocket-Version: 13\r\nSec-WebSocket-Key: ';
  // The rows are a broken address, and a page that waits for Vite's return and sends nonsense. The columns are the
  // path, the last headers with what is sent after them, and the status of the answer.
  for (const [path, more, answer] of [
    ['*:x', '\r\n', '404'],
    ['/', `${ping}${'A'.repeat(22)}==\r\n\r\n~~~~~~`, '101'],
  ]) {
    const socket = connect(reloading.port, '127.0.0.1');
    socket.write(`GET ${path} ${upgrade}${more}`);
    expect(String(await once(socket, 'data'))).toContain(answer);
    socket.end();
    await once(socket, 'close');
  }
  await reloading.close();
});

test('a socket that sends nonsense leaves the service to the others', async () => {
  const { user, _sessid } = await login('fred');
  const table = io(host, { path: `/${service.world.table(TABLE)?.rules.machine}`, transports: ['websocket'] });
  table.emit('joinTable', TABLE, { uid: { toString: 1 } });
  // The code says that the player isn't let in.
  expect(await next(table, 'joinResult')).toEqual({ code: '00-04-002' });
  const session = info(user.userID, _sessid);
  session.emit('ludoKing', { cmd: { toString: 1 } });
  session.emit('ludoKing', { cmd: 'join', tid: arenas[0]?.id, ucid: ClubId.globalLobby });
  const isHis = ({ game }: Match) => game.players.some(({ account }) => account.uid === user.userID);
  const match = await vi.waitUntil(() => [...service.ludo.matches].find(isHis));
  const answer = new Promise<void>((heard) => {
    session.on('ludoKing', ({ type }: Reply) => type === 'selectRes' && heard());
  });
  session.emit('ludoKing', { cmd: 'select', rid: match.game.rid, chess: { toString: 1 } });
  await answer;
  for (const one of [table, session]) one.close();
});

// The columns are the login name, in which a number at the end makes no difference, and what the service answers when
// it logs in. `isUm` means maintenance, and `hasHead` 0 that the player has no photo yet.
describe('names with a story', () => {
  test.each([
    ['wrong', { errCode: 3 }],
    ['closed', { isUm: true }],
    ['outdated', { errCode: 168, version: '1.3.0' }],
    ['reload', { errCode: 169 }],
    ['twin', { duplicateUser: 1 }],
    ['newcomer', { user: { hasHead: 0 } }],
    ['seated', { returnTables: [{ gid: GameType.Holdem1, clubId: ClubId.globalLobby }] }],
    ['broke', { user: { credit: 0 } }],
    ['crowded2', { user: { iniClubID: ClubId.crowd } }],
  ])('%s', async (name, reply) => expect(await login(name)).toMatchObject(reply));
});

test('settings come back as they were sent, and only what is owned can be worn', async () => {
  const { _sessid } = await login('eve');
  // `rBtn1_B2` is the choice for the second quick bet of hold'em.
  await ask('setPreferences.php', { _sessid, rBtn1_B2: 4, autoConfirm: 1 });
  // `g1` is hold'em. Everybody owns the table style 902 ("ts2"), and only those who have bought it the style 920.
  await ask('store/setPreferences.php', { _sessid, 'background[g1]': 902 });
  expect(await ask('store/setPreferences.php', { _sessid, 'background[g1]': 920 })).toHaveProperty('errCode');
  const { settings } = await ask('store/getPreferences.php', { _sessid });
  expect(settings).toEqual({
    autoConfirm: 1,
    raiseBtn: { [GameType.Holdem1]: { 2: 4 } },
    background: { g1: { pid: '902', identify: 'ts2' } },
  });
});

describe('trouble on demand', () => {
  test.each([
    ['a refusal', { reply: { errCode: 168 } }, 200, '{"errCode":168}'],
    ['no such page', { status: 404 }, 404, ''],
    ['text in place of JSON', { text: '<html>' }, 200, '<html>'],
  ])('%s, once', async (_name, fault, status, text) => {
    await order('/faults', { path: 'getMarquee.php', times: 1, ...fault });
    const reply = await fetch(`${host}/mem/getMarquee.php`, { method: 'POST' });
    expect([reply.status, await reply.text()]).toEqual([status, text]);
    expect(await ask('getMarquee.php')).toHaveProperty('items');
  });

  test.each([
    ['/faults', { status: 99 }],
    ['/faults/outage', { ms: { toString: 1 } }],
    ['/faults/sockets', { do: 'send', event: true }],
  ])('%s refuses what it could not carry out', async (path, body) => {
    expect((await order(path, body)).status).toBe(400);
    expect(await ask('getMarquee.php')).toHaveProperty('items');
  });
});
