/*
 * Fills a small store with `set`, changes it with `update`, and reads the outcome back from
 * `list`, `byUid` or an `onChange` listener. Each test makes its own store, and entries are built
 * from `ann`, so a test can tell a repeated player from a new one by uid alone.
 */
import { expect, it } from 'vitest';
import type { SeatEntry } from '../../app/contracts/table';
import { createSeatStore } from './SeatStore';

const ann: SeatEntry = { seatId: 1, uid: 7, status: 'playing', name: 'Ann', head: 'a.png', wallet: 50 };

it.each<[string, SeatEntry]>([
  ['an entry of a list of seats', ann],
  ['an entry of the players in a hand', { ...ann, seated: 1, isFold: 0, isSitOut: 0 } as SeatEntry],
  [
    'an entry with texts for numbers and other names for its fields',
    {
      seatId: '1',
      uid: '7',
      status: 'playing',
      playerName: 'Ann',
      playerHead: 'a.png',
      currentWallet: '50',
      isSitOut: '0',
    } as unknown as SeatEntry,
  ],
])('the store understands %s', (_, entry) => {
  const seats = createSeatStore(3);
  // A free seat may come as null, as a number alone, or not at all.
  seats.set([entry, null, { seatId: 2 }]);
  // In the third case 50 comes from the text `currentWallet: '50'`, and the text '0' must count as
  // false.
  expect(seats.list[1]).toMatchObject({ status: 'playing', wallet: 50, isSitOut: false });
  expect(seats.byUid('7')?.player).toMatchObject({ name: 'Ann', head: 'a.png' });
  // Seat 0 has no entry at all; seat 2 has one without a uid, which doesn't count as taken.
  expect([0, 2].map((seatId) => seats.list[seatId]?.player)).toEqual([undefined, undefined]);
});

it('the store keeps what a new list does not tell of a player, until somebody else sits in his place', () => {
  const seats = createSeatStore(2);
  seats.set([ann]);
  seats.update(1, { isFold: true, amount: 20 });
  // The uid is the same, so the seat starts from its former values: without a wallet in the entry,
  // 50 stays.
  seats.set([{ seatId: 1, uid: 7, status: 'playing' }]);
  expect(seats.list[1]).toMatchObject({ wallet: 50, amount: 20, isFold: true, player: { name: 'Ann' } });
  seats.set([{ seatId: 1, uid: 8, status: 'occupied' }]);
  expect(seats.list[1]).toMatchObject({ wallet: 0, amount: 0, isFold: false, player: { name: '' } });
});

it('the store has every seat drawn at first, then only those that have changed', () => {
  const seats = createSeatStore(3);
  let drawn: number[] = [];
  seats.onChange(({ seatId }) => drawn.push(seatId));
  seats.set([ann]);
  expect(drawn).toEqual([0, 1, 2]);
  drawn = [];
  // A copy with equal values must draw nothing, so the single 1 comes from the `update` below.
  seats.set([{ ...ann }]);
  seats.update(1, { wallet: 40 });
  expect(drawn).toEqual([1]);
});
