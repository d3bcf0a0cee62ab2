import type { BettingEvents } from '../../../src/wire/betting';
import type { Room, Seat } from '../room/room';

/**
 * What events of a tournament's table tell of more time: that it costs one time chip, and how many the player has left.
 * Undefined at other tables.
 */
export function timeChipsOf(room: Room, seat: Seat | undefined) {
  // The stock of a player is what he has left: time chips, and bullets.
  const stock = seat && room.tourney?.stockOf(seat.person);
  return stock && { extendPollPlayerCost: 1, balanceTimeChips: stock.balanceTimeChips };
}

/**
 * Buys time for a seat with a time chip, and returns the seconds. Everybody is told how many time chips the player has
 * left. A player who has none is told so, and 0 is returned.
 */
export function buyTimeWithChip(room: Room, seat: Seat): number {
  const say = room.voice<BettingEvents>();
  const seconds = room.tourney?.spendTimeChip(seat.person) ?? 0;
  const answer = { seatId: seat.seatId, ...timeChipsOf(room, seat) };
  if (seconds) say.all('extendPollPlayerRes', { ...answer, code: 0 });
  else say.to(seat.person, 'extendPollPlayerRes', { ...answer, code: 1, msg: 'You have no time chips left.' });
  return seconds;
}
