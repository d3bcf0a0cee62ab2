import type { Room, Seat } from './room';

/** The seats that can play the next round. */
export const readySeats = ({ seats, dealer }: Room) =>
  seats.filter((seat): seat is Seat => !!seat && !seat.leaveReason && seat.wallet >= dealer.chipsNeeded(seat));

/** The number of players that are missing for the next round. */
export const missingPlayers = (room: Room) => Math.max(0, room.table.rules.minPersons - readySeats(room).length);
