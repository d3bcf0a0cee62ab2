import { sameId } from '../../../src/app/ids';
import { bookedTableOf } from '../../model';
import type { Person, Room, Score } from './contract';

/**
 * Writes each round of a cash table with seats into its players' books. What they have won or lost shows in their
 * chips, so the dealer doesn't have to tell.
 */
export function bookkeeper(room: Room) {
  const { books } = room.world;
  const bookedTable = bookedTableOf(room.table);
  /** The chips won at this table that stand in the books, by player. */
  const booked = new WeakMap<Score, number>();

  /** The chips that a player has won or lost since the last entry in his books. */
  function unbooked({ seat, score }: Person): number {
    const held = seat ? seat.wallet + seat.topUp : 0;
    return held + score.withdraw - score.buyIn - (booked.get(score) ?? 0);
  }

  /**
   * Closes a player's stay when his seat is free. If he has won or lost chips in a round that still runs, `roundEnded`
   * closes it.
   */
  function seatFreed(person: Person): void {
    if (!room.isTournament && !unbooked(person)) books.leave(person.account, bookedTable);
  }

  /** Writes the round that has just ended into the books of all who played. */
  function roundEnded(): void {
    if (room.isTournament) return;
    const { history } = room.dealer;
    const roundId = history.ids().at(-1) ?? room.roundId;
    for (const person of [...room.people.values(), ...room.gone.values()]) {
      const { account, score } = person;
      if (account.isBot) continue;
      const chips = unbooked(person);
      const record = history.record(roundId, account.uid);
      if (!chips && !record?.players.some(({ detail }) => sameId(detail.userID, account.uid))) continue;
      booked.set(score, (booked.get(score) ?? 0) + chips);
      books.round(account, bookedTable, room.toAmount(chips), roundId, record);
      if (!person.seat) books.leave(account, bookedTable);
    }
  }

  return { roundEnded, seatFreed };
}
