/*
 * Tells which seats can play the next hand.
 */
import type { Room, Seat } from './room';

export const readySeats = ({ seats, dealer }: Room) =>
  seats.filter((seat): seat is Seat => !!seat && !seat.leaveReason && seat.wallet >= dealer.chipsNeeded(seat));

/**
 * Stays 0 when more are ready than needed.
 */
export const missingPlayers = (room: Room) => Math.max(0, room.table.rules.minPersons - readySeats(room).length);
