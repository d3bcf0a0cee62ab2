import type { CardTableEvents, SeatSummary, Seats } from '../../../src/wire/cardTable';
import type { Dealer, Room, Seat } from './room';

/**
 * The seats in the words of the card and domino tables, which always tell all of them at once. `inRound` returns what
 * the game knows of a seat.
 */
export function openSummary(room: Room, inRound: (seat: Seat) => Partial<SeatSummary>) {
  const say = room.voice<CardTableEvents>();

  function seats(): Seats {
    return room.seats.map((seat) => {
      if (!seat) return null;
      const { uid, name, head, wears } = seat.person.account;
      const waiting = { status: 'occupied', amount: 0, bankerAmount: 0, isBanker: 0, isAllIn: 0, isFold: 0 } as const;
      return {
        seatId: seat.seatId,
        uid,
        name,
        head,
        // The store's items that others see on the player.
        ...wears,
        wallet: room.toAmount(seat.wallet),
        ...waiting,
        // The time chips and bullets that the player has left.
        ...room.tourney?.stockOf(seat.person),
        ...inRound(seat),
      };
    });
  }

  const tell = () => say.all('seatSummary', seats());

  const tellFreed: Dealer['seatFreed'] = (person, _, why) => {
    const { uid } = person.account;
    if (why === 'stoodUp') return say.all('downgradeToStander', { uid, seatSummary: seats() });
    // A player who has left knows it already, from the room or from his tournament.
    say.others(person, 'playerLeft', { uid, reason: why });
    tell();
  };

  return { seats, tell, tellFreed };
}
