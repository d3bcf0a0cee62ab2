import type { SeatInfo } from '../../../src/wire/basics';
import type { Room, Seat } from './room';

/** All seats of a table, as ggniu and the families of hold'em and masuk tell of them. */
export function seatInfo(room: Room): SeatInfo[] {
  return room.seats.map((seat, seatId) => (seat ? takenSeat(room, seat) : { seatId, status: 'empty' }));
}

function takenSeat(room: Room, seat: Seat): SeatInfo {
  const { account } = seat.person;
  const wallet = room.toAmount(seat.wallet);
  return {
    seatId: seat.seatId,
    uid: account.uid,
    status: room.dealer.isPlaying(seat) ? 'playing' : 'occupied',
    // Clients read `currentWallet` at the games of the masuk family, and `wallet` at all others.
    wallet,
    currentWallet: wallet,
    isSitOut: seat.isSitOut ? 1 : 0,
    name: account.name,
    head: account.head,
    // The store's items that others see on the player.
    ...account.wears,
  };
}
