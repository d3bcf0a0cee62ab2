import { sameId } from '../../../src/app/ids';
import type { GgniuResultPlayer } from '../../../src/wire/ggniu';
import type { RoundRecord } from '../../../src/wire/http/inGame';
import type { Room } from '../room/room';
import { type Rounds, remembered } from '../room/rounds';

/** The settled rounds: who played, and what came of it for him. */
export function createGgniuHistory(room: Room): Rounds & { add(id: number, result: GgniuResultPlayer[]): void } {
  const records: RoundRecord[] = [];
  return {
    add(id, result) {
      const players = result.map(({ uid, winAfterFee, bankerBidFee = 0, isBanker = 0, cardRate }) => {
        const person = room.people.get(String(uid));
        const win = room.toAmount(room.toChips(winAfterFee) - room.toChips(bankerBidFee));
        const detail = {
          isSelf: 0,
          userID: uid,
          seatId: person?.seat?.seatId ?? 0,
          isBanker,
          point: cardRate,
          win,
        } as const;
        return { name: person?.account.name ?? '', head: person?.account.head ?? '', detail };
      });
      const bets = result.reduce((sum, { bet = 0 }) => sum + room.toChips(bet), 0);
      records.push({ round: { id }, pot: room.toAmount(bets), players });
      if (records.length > remembered) records.shift();
    },
    ids: () => records.map(({ round }) => round.id),
    record(roundId, viewer) {
      const record = records.find(({ round }) => sameId(round.id, roundId));
      const players = record?.players.map((player) => {
        return {
          ...player,
          detail: { ...player.detail, isSelf: sameId(player.detail.userID, viewer) ? 1 : 0 },
        } as const;
      });
      return record && players && { ...record, players };
    },
    flow: () => undefined,
  };
}
