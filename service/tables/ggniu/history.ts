import type { GgniuResultPlayer } from '../../../src/wire/ggniu';
import type { Room } from '../room/room';
import { keepRecords, type Rounds } from '../room/rounds';

/** The settled rounds of a table: who has played, and what each player has won. */
export function createGgniuHistory(room: Room): Rounds & { add(id: number, result: GgniuResultPlayer[]): void } {
  const { keep, ...rounds } = keepRecords();
  return {
    ...rounds,
    add(id, result) {
      const players = result.map(({ uid, winAfterFee, bankerBidFee = 0, isBanker = 0, cardRate }) => {
        const person = room.people.get(String(uid));
        const win = room.toAmount(room.toChips(winAfterFee) - room.toChips(bankerBidFee));
        const detail = {
          // `keepRecords` makes it 1 for the player himself when he reads the record.
          isSelf: 0,
          userID: uid,
          seatId: person?.seat?.seatId ?? 0,
          isBanker,
          // This service ranks a card by its points.
          point: cardRate,
          win,
        } as const;
        return { name: person?.account.name ?? '', head: person?.account.head ?? '', detail };
      });
      const bets = result.reduce((sum, { bet = 0 }) => sum + room.toChips(bet), 0);
      keep({ round: { id }, pot: room.toAmount(bets), players });
    },
  };
}
