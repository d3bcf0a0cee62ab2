import { sameId } from '../../../src/app/ids';
import type { Id, SeatId } from '../../../src/wire/basics';
import type { RoundRecord } from '../../../src/wire/http/inGame';
import type { Room } from '../room/room';
import { type Rounds, remembered } from '../room/rounds';
import type { CardGame } from './cardGames';
import type { Round, Share } from './cardTable';

/** The finished rounds of a card table, where all hands are shown in the end. */
export interface CardRounds extends Rounds {
  add(round: Round, shares: Map<SeatId, Share>): void;
}

export function createCardHistory(room: Room, cards: CardGame): CardRounds {
  const records: (RoundRecord & { round: { id: number } })[] = [];

  return {
    add({ id, seats, bets, hands, common }, shares) {
      const players = [...seats].map(([seatId, { person }]) => {
        const { uid, name, head } = person.account;
        const hand = hands.get(seatId);
        const about = { isSelf: 0 as const, userID: uid, seatId, cardType: hand?.type ?? ('' as const) };
        return {
          name,
          head,
          detail: { ...about, ...(hand && cards.write(hand, common)), ...shares.get(seatId)?.written },
        };
      });
      const pot = room.toAmount([...bets.values()].reduce((sum, bet) => sum + bet, 0));
      records.push({ round: { id }, pot, players });
      if (records.length > remembered) records.shift();
    },

    ids: () => records.map(({ round }) => round.id),

    record(roundId: Id, viewer: Id) {
      const record = records.find(({ round }) => sameId(round.id, roundId));
      if (!record) return;
      const players = record.players.map(({ detail, ...player }) => {
        if (sameId(detail.userID, viewer)) return { ...player, detail: { ...detail, isSelf: 1 as const } };
        // Whom a player bet with is for him to know.
        const { sideBetList, ...seen } = detail;
        return { ...player, detail: seen };
      });
      return { ...record, players };
    },

    // Everybody bets at once: there is nothing to play back.
    flow: () => undefined,
  };
}
