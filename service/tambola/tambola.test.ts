import io from 'socket.io-client';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import type { Endpoint, ReplyOf } from '../../src/wire/http';
import { createService, type Service } from '../app';
import { createRandom } from '../luck';
import { ClubId } from '../model';
import { welcome } from '../stories';
import type { Room } from './room';
import { makeCard, NUMBERS, numbersOf, winsOf } from './rules';

/** The number of the quick room, where a ticket costs a dollar. */
const tid = 3201;
let service: Service;
let room: Room;

beforeAll(async () => {
  service = await createService();
  room = service.hall.room(tid) as Room;
});
afterAll(() => service.close());

/**
 * A player who plays through requests. `gain` is what his balance has won since he came. Some names have a story:
 * "broke" has no money, and "lucky" wins the top line and gets a second chance: he misses one number in the end, and
 * may buy up to three more balls.
 */
function player(acc: string) {
  const account = welcome(service.world, acc);
  const _sessid = service.world.startSession(account).id;
  const before = service.world.credit(account, ClubId.globalLobby);
  return {
    query: { uid: account.uid, _sessid, ucid: ClubId.globalLobby },
    gain: () => Math.round((service.world.credit(account, ClubId.globalLobby) - before) * 100) / 100,
    async ask<E extends Endpoint>(path: E, fields: object = {}): Promise<ReplyOf<E>> {
      const body = new URLSearchParams({ tid: String(tid), ucid: '1', cid: '1', _sessid, ...fields });
      return (await fetch(`http://localhost:${service.port}/mem/${path}`, { method: 'POST', body })).json();
    },
  };
}

it('a ticket has five numbers a row, and in every column its own numbers, which rise', () => {
  const random = createRandom(3);
  for (const card of Array.from({ length: 200 }, () => makeCard(random))) {
    expect(card.map((row) => numbersOf(row).length)).toEqual([5, 5, 5]);
    for (let column = 0; column < 9; column++) {
      const numbers = numbersOf(card.map((row) => row[column] ?? 0));
      expect(numbers).toEqual([...new Set(numbers)].sort((a, b) => a - b));
      expect([...new Set(numbers.map((num) => Math.min(Math.floor(num / 10), 8)))]).toEqual([column]);
    }
  }
});

it('the first to complete a pattern wins it, equals share, and the pool is paid to the cent', () => {
  // Each row has five numbers in sequence, from the given one.
  const card = (...rows: number[]) => rows.map((first) => NUMBERS.slice(first - 1, first + 4));
  const tickets = [card(1, 11, 21), card(1, 6, 31)].map((rows, id) => ({ id, card: rows }));
  // Of the 1007 cents the early five get 5 per cent, each row and the corners 15, and the full house what is left.
  const wins = winsOf(tickets, NUMBERS, 1007).map(({ pattern, at, ticket, cents }) => [
    pattern,
    at + 1,
    ticket.id,
    cents,
  ]);
  expect(wins).toEqual([
    ['Early5', 5, 0, 25],
    ['Early5', 5, 1, 25],
    ['TopLine', 5, 0, 76],
    ['TopLine', 5, 1, 75],
    ['MiddleLine', 10, 1, 151],
    ['Corners', 25, 0, 151],
    ['BottomLine', 25, 0, 151],
    ['FullHouse', 25, 0, 353],
  ]);
});

// The codes: 3201 and 3203 say that the round has begun, 3202 that the tickets are more than 24, 3206 that the credit
// is too small, and 3207 that a chosen ticket is not on offer.
it('what is refused, or cancelled in time, costs nothing', async () => {
  const [ann, broke] = [player('ann'), player('broke')];
  room.skipTo('end');
  expect((await broke.ask('tambola/buyTickets.php', { num: 1 })).errCode).toBe(3206);
  expect((await ann.ask('tambola/buyTickets.php', { num: 25 })).errCode).toBe(3202);
  expect((await ann.ask('tambola/buyTickets.php', { 'tickets[]': 'made up' })).errCode).toBe(3207);
  const { rid } = await ann.ask('tambola/buyTickets.php', { num: 6 });
  expect(ann.gain()).toBe(-6);
  await ann.ask('tambola/cancelTickets.php', { rid });
  expect(ann.gain()).toBe(0);

  await ann.ask('tambola/buyTickets.php', { num: 1 });
  room.skipTo('start');
  expect((await ann.ask('tambola/buyTickets.php', { num: 1 })).errCode).toBe(3201);
  expect((await ann.ask('tambola/cancelTickets.php', { rid })).errCode).toBe(3203);
  expect(ann.gain()).toBe(-1);
});

it('a round with prizes and a second chance: the statement tells what the balance did', async () => {
  const lucky = player('lucky');
  room.skipTo('end');
  const [offer] = (await lucky.ask('tambola/randomTickets.php', { num: 48 })).tickets;
  // He buys the ticket that he has chosen, and two others.
  const { rid } = await lucky.ask('tambola/buyTickets.php', { num: 2, 'tickets[]': offer?.hash });
  room.skipTo('end');
  const { event } = await lucky.ask('tambola/getLiveInfo.php');
  expect(event.find(({ command }) => command === 'extraBet')?.data).toMatchObject({ card: offer?.card, times: 0 });
  const reveals = [];
  for (let turn = 0; turn < 4; turn++) reveals.push(await lucky.ask('tambola/extraBet.php', { rid }));
  // The fourth ball is refused: a second chance has three.
  expect(reveals.at(-1)?.errCode).toBe(3205);

  // A day of the statement begins at half past two.
  const day = new Date(Date.now() - 2.5 * 3_600_000 - 5 * 60_000);
  const sums = [];
  // The round may lie on either side of the end of a day. Swedish dates have the form that is asked for, "2026-12-27".
  for (const date of new Set([day, new Date(+day + 5 * 60_000)].map((moment) => moment.toLocaleDateString('sv')))) {
    sums.push((await lucky.ask('/tambola/getTambolaReportItems.php', { date, page: 1 })).sum);
  }
  // Each of the three tickets has cost a dollar, and so has each ball.
  const stake = 3 + reveals.filter(({ ball }) => ball).length;
  expect(sums.find(({ rounds }) => rounds)).toMatchObject({ rounds: 1, ticketQty: 3, stake, winLoss: lucky.gain() });
  expect((await lucky.ask('tambola/getResultDetail.php', { rid })).card[0]?.pattern).toContain('TopLine');
});

it('an automatic purchase buys round by round, and after its cancel never again', async () => {
  const { query, ask } = player('otto');
  const socket = io(`http://localhost:${service.port}`, {
    path: '/housie',
    query,
    transports: ['websocket'],
    forceNew: true,
  });
  const reported: number[] = [];
  socket.on('housieTicketPlaced', ({ leftRounds }: { leftRounds: number }) => reported.push(leftRounds));
  room.skipTo('end');
  socket.emit('subHousieAuto', { tid, tickets: 2, rounds: 5 });
  await vi.waitUntil(() => reported.length === 1, 10_000);
  room.skipTo('end');
  socket.emit('cancelHousieAuto', { tid });
  // Without `rounds` this is no new order: it asks how the old one stands.
  socket.emit('subHousieAuto', { tid, tickets: 2, leftRounds: 3 });
  await vi.waitUntil(() => reported.length === 3, 10_000);
  room.skipTo('end');
  socket.close();
  expect(reported).toEqual([4, 3, 0]);
  // "cancelStake" would tell of tickets for the next round.
  const { event } = await ask('tambola/getLiveInfo.php');
  expect(event.map(({ command }) => command)).not.toContain('cancelStake');
});
