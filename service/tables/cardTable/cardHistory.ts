import type { SeatId } from '../../../src/wire/basics';
import type { Room } from '../room/room';
import { keepRecords, type Rounds } from '../room/rounds';
import type { CardGame } from './cardGames';
import type { Round, Share } from './round';

/** The finished rounds of a card table, where all hands are shown in the end. */
export interface CardRounds extends Rounds {
  add(round: Round, shares: Map<SeatId, Share>): void;
}

export function createCardHistory(room: Room, cards: CardGame): CardRounds {
  // Only the player may look up with whom he has bet.
  const { keep, ...rounds } = keepRecords(({ sideBetList, ...seen }) => seen);

  return {
    ...rounds,
    add({ id, seats, bets, hands, common }, shares) {
      const players = [...seats].map(([seatId, { person }]) => {
        const { uid, name, head } = person.account;
        const hand = hands.get(seatId);
        // `keepRecords` sets `isSelf` to 1 for the player who looks the round up.
        const about = { isSelf: 0 as const, userID: uid, seatId, cardType: hand?.type ?? ('' as const) };
        return {
          name,
          head,
          detail: { ...about, ...(hand && cards.write(hand, common)), ...shares.get(seatId)?.written },
        };
      });
      const pot = room.toAmount([...bets.values()].reduce((sum, bet) => sum + bet, 0));
      keep({ round: { id }, pot, players });
    },
  };
}
